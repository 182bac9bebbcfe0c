#pragma once

#include <string>

// Pictures of people. Main looper.
namespace velmo_common::utils {

std::string GetAvatar();                                 // address of the local user's; empty when there is none
std::string GetAvatarImagePath(const std::string& url);  // the file that keeps it; its folder exists afterwards

}  // namespace velmo_common::utils
