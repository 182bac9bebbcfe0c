/*
 * Checks the content type chosen from an image path and the file name derived from its URL.
 */
#include "module_api/utils/imaging/downloaded_image.h"

#include <gtest/gtest.h>

namespace velmo_common::utils {
namespace {

TEST(DownloadedImage, ContentTypeFollowsTheName) {
  // Case is ignored, and a suffix after ".jpg" is accepted here.
  for (const char* path : {"a.jpg", "a.JPG", "a.jpeg", "dir.x/a.JpEg", "a.jpg.tmp"}) {
    EXPECT_EQ(GetImageContentType(path), "image/jpeg") << path;
  }
  for (const char* path : {"", "jpg", "a.png", "a.jpeg.png", "a.JPG/b"}) {
    EXPECT_EQ(GetImageContentType(path), "image/png") << path;
  }
}

TEST(DownloadedImage, FileIsNamedAfterTheDigestOfTheUrl) {
  // The name is the MD5 digest of "abc" in hexadecimal.
  EXPECT_EQ(GenerateDownloadImagePath("abc", "/images"), "/images/900150983cd24fb0d6963f7d28e17f72");
}

}  // namespace
}  // namespace velmo_common::utils
