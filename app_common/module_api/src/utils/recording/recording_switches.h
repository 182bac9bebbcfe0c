#pragma once

namespace velmo_common::utils::record {

// The group of the server switches for recording.
constexpr char kRecording[] = "recording";

// The values of the group's integer switches that turn something on or off.
constexpr int kOn = 1, kOff = 2;

}  // namespace velmo_common::utils::record
