#pragma once

#include <string>
#include <vector>

#include "framework/value.h"
#include "velmosdk/meeting_info.h"

// Texts that are made of a meeting's data.
namespace velmo_common::utils {

// How room systems reach the meeting: {"mra": text, "mra_ics": the same for a calendar entry}; null without entries.
base::variant::Variant MakeRoomAccessText(const std::vector<velmosdk::RoomAccessEntry>& entries);
std::string GetRoomAccessLocationText(const std::string& code);  // empty for an unknown location

}  // namespace velmo_common::utils
