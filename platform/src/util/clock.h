#pragma once

#include <cstdint>

// Controls the platform's clock. It follows the system clock until a test takes control.
namespace util::time {

// Resets the clock. In test time, it then only moves with AdvanceClock().
void BeginClock(bool test_time);

// May be called on any thread.
bool IsTestTime();

// Moves the clock forward to `tick`. Does nothing if that is in the past. Only for use in test time.
void AdvanceClock(uint64_t tick);

// Sets the local and server wall clocks. Does not affect the tick count.
void SetWallClocks(uint64_t local_ms, uint64_t server_ms);

}  // namespace util::time
