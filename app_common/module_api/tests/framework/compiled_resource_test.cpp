#include "module_api/framework/compiled_resource.h"

#include <gmock/gmock.h>

#include <fstream>
#include <iterator>

#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "resource_file_generated.h"
#include "resources.h"
#include "testing/client.h"
#include "util/crypto.h"

namespace framework {
namespace {

using velmo_common::utils::GetLocalizedString;

struct ResourceFile : testing::Test {
  ResourceFile() { Resource::InitInstance(); }
  ~ResourceFile() override { Resource::UninitInstance(); }

  static std::string ReadGoodFile() {
    std::ifstream file(std::string(kResourceFolder) + "/velmo.res", std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
  }

  // Writes the resource file and returns its MD5.
  std::string Write(const std::string& bytes) const {
    std::ofstream(client.folder + "/velmo.res", std::ios::binary) << bytes;
    return util::crypto::Md5(bytes);
  }

  platform_test::Client client;
};

TEST_F(ResourceFile, StringsFollowTheLanguage) {
  EXPECT_EQ(GetLocalizedString(0xDF5B367F_id), "");  // Not loaded yet.

  ASSERT_TRUE(CompiledResource::Init({"zh-cn", "", kResourceMd5}, kResourceFolder));
  EXPECT_EQ(GetLocalizedString(0xDF5B367F_id), "离开？");
  EXPECT_EQ(GetLocalizedString(2), "OK");
  EXPECT_EQ(Resource::GetInstance()->GetColor(7), 0xFF2266EE_id);

  client.log.clear();
  EXPECT_EQ(GetLocalizedString(3), "");
  EXPECT_EQ(GetLocalizedString(3), "");
  EXPECT_THAT(client.TakeLog(1), testing::ElementsAre("not found string :3"));

  ASSERT_TRUE(CompiledResource::ReloadResource({"en", "", kResourceMd5}));
  EXPECT_EQ(GetLocalizedString(0xDF5B367F_id), "Leave?");
  EXPECT_EQ(GetLocalizedString(3), "Only English");

  Resource::UninitInstance();
  EXPECT_EQ(GetLocalizedString(2), "");
  EXPECT_FALSE(CompiledResource::ReloadResource({"en", "", kResourceMd5}));
}

TEST_F(ResourceFile, ReturnsEmptyValuesAfterUninit) {
  client.texts[1] = "text";
  client.colors[1] = 5;
  client.theme_colors["vel_color_primary"] = "0000FF";
  IResourceProvider* resource = Resource::GetInstance();
  EXPECT_EQ(resource->GetString(1), "text");
  EXPECT_EQ(resource->GetColor(1), 5);
  EXPECT_EQ(resource->GetThemeColor("vel_color_primary"), 0xFFu);
  EXPECT_EQ(resource->GetThemeColorStr("vel_color_primary"), "0000FF");

  Resource::UninitInstance();
  client.log.clear();
  EXPECT_EQ(Resource::GetInstance(), resource);
  EXPECT_EQ(resource->GetString(1), "");
  EXPECT_EQ(resource->GetColor(1), 0);
  EXPECT_EQ(resource->GetThemeColor("vel_color_primary"), 0u);
  EXPECT_EQ(resource->GetThemeColorStr("vel_color_primary"), "");
  EXPECT_THAT(client.TakeLog(1), testing::ElementsAre("get theme color failed!", "get theme color str failed!"));
}

TEST_F(ResourceFile, DamagedFilesChangeNeitherTheStringsNorTheLanguage) {
  const std::string good = ReadGoodFile();
  std::string wrong_offset = good;
  wrong_offset[4] = '\x7F';  // Points past the end of the file.

  EXPECT_FALSE(CompiledResource::Init({"en", "", Write("res")}, client.folder));
  EXPECT_EQ(GetLocalizedString(0xDF5B367F_id), "");
  ASSERT_TRUE(CompiledResource::Init({"en", "", Write(good)}, client.folder));
  for (const std::string& bytes :
       {good.substr(0, good.size() / 2), wrong_offset, good.substr(0, 4), std::string("res"), std::string()}) {
    EXPECT_FALSE(CompiledResource::ReloadResource({"zh-cn", "", Write(bytes)})) << bytes.size();
    EXPECT_EQ(GetLocalizedString(0xDF5B367F_id), "Leave?");
    EXPECT_EQ(Resource::GetInstance()->GetColor(7), 0xFF2266EE_id);
  }
  const std::string md5 = Write(good);
  EXPECT_FALSE(CompiledResource::ReloadResource({"zh-cn", "", "another MD5"}));
  EXPECT_EQ(GetLocalizedString(0xDF5B367F_id), "Leave?");
  EXPECT_TRUE(CompiledResource::Init({"zh-cn", "", md5}, client.folder));  // Keeps the current language.
  EXPECT_EQ(GetLocalizedString(0xDF5B367F_id), "Leave?");
}

TEST_F(ResourceFile, IgnoresTheSizePrefixAndPadding) {
  std::string bytes = ReadGoodFile();
  bytes.replace(0, 4, "\xFF\xFF\xFF\xFF");
  for (const char* padding : {"", "pad"}) {
    ASSERT_TRUE(CompiledResource::Init({"en", "", Write(bytes + padding)}, client.folder));
    EXPECT_EQ(GetLocalizedString(2), "OK");
  }
}

TEST_F(ResourceFile, SkipsOutOfRangeIndexesAndDuplicateIds) {
  resource_file::ResourceRootT root;
  root.texts = {"first", "second"};
  root.variants.push_back(std::make_unique<resource_file::ResourceVariantT>());
  root.variants[0]->name = "en";
  const auto add = [&](int id, uint32_t value, uint32_t variant, uint32_t def) {
    root.string_entries.push_back(std::make_unique<resource_file::ResourceEntryT>());
    root.string_entries.back()->id = id;
    root.string_entries.back()->values = {{value, variant}};
    root.string_entries.back()->default_value = std::make_unique<resource_file::ResourceDefault>(def);
  };
  add(1, 99, 0, 0);  // Invalid string index.
  add(2, 1, 99, 0);  // Invalid language index.
  add(3, 99, 99, 99);
  add(4, 1, 0, 0);
  add(4, 0, 0, 0);  // Duplicate id.
  flatbuffers::FlatBufferBuilder builder;
  builder.FinishSizePrefixed(resource_file::ResourceRoot::Pack(builder, &root));
  const std::string md5 = Write({reinterpret_cast<const char*>(builder.GetBufferPointer()), builder.GetSize()});

  ASSERT_TRUE(CompiledResource::Init({"en", "", md5}, client.folder));
  EXPECT_THAT(client.TakeLog(1),
              testing::ElementsAre("no found string value for 3", "name = 4, value1 = second, value2 = first"));
  EXPECT_EQ(GetLocalizedString(1), "first");
  EXPECT_EQ(GetLocalizedString(2), "first");
  EXPECT_EQ(GetLocalizedString(3), "");
  EXPECT_EQ(GetLocalizedString(4), "second");
}

}  // namespace
}  // namespace framework
