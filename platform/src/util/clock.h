#pragma once

#include <cstdint>

// Sets the one clock of the platform. It follows the machine until a test takes it over.
namespace util::time {

void BeginClock(bool test_time);                            // at its start again; in test time it stands still
bool IsTestTime();                                          // any thread
void AdvanceClock(uint64_t tick);                           // test time only; never goes back
void SetWallClocks(uint64_t local_ms, uint64_t server_ms);  // the tick time doesn't notice

}  // namespace util::time
