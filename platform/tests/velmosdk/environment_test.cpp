/*
 * Checks that the reported folders lie inside the client's folder and differ from each other, and
 * that a returned path outlives its client.
 */
#include "velmosdk/environment.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "testing/client.h"

namespace velmosdk::utils {
namespace {

TEST(Environment, FoldersAreDistinctAndInsideTheClientFolder) {
  std::string database;
  const char* kept;
  {
    platform_test::Client client;
    const std::pair<std::string, bool> kFolders[] = {
        {environment::GetInstallDir(), true},
        {environment::GetGlobalDirectory(), true},
        {environment::GetResourceDirectory(), true},
        {environment::GetAppResDirectory(), true},
        {storage::cache::GetImagesStorageReference().path, true},
        {GetDatabasePath(), true},
        {GetAvatarPath(), false},  // the library creates this folder and the next
        {GetBizDirPath("im_directory"), false},
    };
    std::set<std::string> all;
    for (const auto& [folder, exists] : kFolders) {
      // The slash matters: without it, a sibling folder whose name merely starts like the client's
      // would pass.
      EXPECT_EQ(folder.find(client.folder + "/"), 0u) << folder;
      EXPECT_EQ(std::filesystem::is_directory(folder), exists) << folder;
      all.insert(folder);
    }
    // The set drops duplicates, so it has the full size only if no two folders are equal.
    EXPECT_EQ(all.size(), std::size(kFolders));
    EXPECT_EQ(std::filesystem::path(GetBizDirPath("im_directory")).filename(), "IM");
    // Keeps the pointer as well as a copy of its text. After this client is gone and another has
    // its own path, the pointer must still show the old text.
    database = kept = GetDatabasePath();
  }
  platform_test::Client next;
  EXPECT_STRNE(GetDatabasePath(), database.c_str());
  EXPECT_EQ(kept, database) << "good until the process ends";
}

}  // namespace
}  // namespace velmosdk::utils
