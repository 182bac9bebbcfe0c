#pragma once

#include <string>

// What the prompts about unsupported video features have in common.
namespace velmo_common::utils::video {

// The key under which a model explains why a feature cannot run, and its value if the operating system is too old.
constexpr char kUnsupportedReasonKey[] = "unsupportdesc";
constexpr char kSystemVersionUnsupported[] = "SystemVersionUnsupported";

// Returns the URL of the support article about unsupported hardware and drivers.
std::string GetUnsupportedDeviceHelpUrl();

}  // namespace velmo_common::utils::video
