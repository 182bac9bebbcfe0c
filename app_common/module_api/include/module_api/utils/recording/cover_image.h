#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "module_api/export.h"
#include "velmosdk/graphics.h"

// The cover pictures of recordings.
namespace velmo_common::utils::record {

struct GenerateCoverImageItem {
  std::string meeting_code;
  uint64_t meeting_time = 0;  // In seconds since 1970.
  std::string creator_nick_name;
  std::string title;
  std::string reserved;

  // In pixels. If either is 0, the picture is 1920 x 1080.
  uint64_t width = 0;
  uint64_t height = 0;

  std::string save_path;
};

// Asks the client's render service to draw the cover and save it. There is no result. Main thread only.
VELMO_EXPORT void GenerateCoverImage(const GenerateCoverImageItem& item);

// Loads the pictures for local covers. A picture that cannot be decoded is set to null.
VELMO_EXPORT void GetRecordCoverImage(std::shared_ptr<velmosdk::utils::graphics::Image>& logo,
                                      std::shared_ptr<velmosdk::utils::graphics::Image>& background);

// Returns the decrypted content of a cover file, or null if it cannot be read or decrypted.
VELMO_EXPORT std::unique_ptr<std::string> DecryptRecordCoverImageData(const std::string& path);

// Returns a text such as "2024/03/02 01:05:09", in local time.
VELMO_EXPORT std::string GetFormatDate(uint64_t seconds);

}  // namespace velmo_common::utils::record
