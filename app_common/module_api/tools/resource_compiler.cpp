// Compiles a client's strings and colors into "velmo.res", and writes a header with the file's folder and MD5:
//
//   resource_compiler texts.json folder_of_velmo_res resources.h
//
// The input has this form:
//
//   {
//     "texts": {
//       "DD7E21D7": {"default": "Velmo Meeting", "zh-cn": "Velmo 会议"}
//     },
//     "colors": {
//       "1A2B3C4D": {"default": "FF2266EE"}
//     }
//   }
//
// Ids and colors are hexadecimal. "default" applies to languages that an entry does not list.
#include <exception>
#include <fstream>
#include <iostream>
#include <iterator>
#include <stdexcept>

#include "base/json.h"
#include "resource_file_generated.h"
#include "util/crypto.h"

namespace {

using base::json::JsonValue;
using namespace framework::resource_file;

uint32_t ParseHex(const std::string& text) {
  size_t length = 0;
  const unsigned long long value = std::stoull(text, &length, 16);
  if (length != text.size() || value > UINT32_MAX) throw std::invalid_argument("no 32-bit number: " + text);
  return static_cast<uint32_t>(value);
}

// Returns the index of the language `name`, adding it if it is new.
uint32_t FindVariant(ResourceRootT& root, const std::string& name) {
  uint32_t index = 0;
  while (index < root.variants.size() && root.variants[index]->name != name) ++index;
  if (index == root.variants.size()) {
    root.variants.push_back(std::make_unique<ResourceVariantT>());
    root.variants.back()->name = name;
  }
  return index;
}

template <class Value, class Parse>
void AddEntries(const JsonValue& source, ResourceRootT& root, std::vector<Value>& values,
                std::vector<std::unique_ptr<ResourceEntryT>>& entries, Parse parse) {
  for (const std::string& id : source.MemberNames()) {
    auto entry = std::make_unique<ResourceEntryT>();
    entry->id = static_cast<int32_t>(ParseHex(id));
    const JsonValue by_language = source[id];
    for (const std::string& language : by_language.MemberNames()) {
      const auto index = static_cast<uint32_t>(values.size());
      values.push_back(parse(by_language[language].AsString()));
      if (language == "default") {
        entry->default_value = std::make_unique<ResourceDefault>(index);
      } else {
        entry->values.emplace_back(index, FindVariant(root, language));
      }
    }
    entries.push_back(std::move(entry));
  }
}

void Write(const std::string& path, const std::string& bytes) {
  if (!(std::ofstream(path, std::ios::binary) << bytes).flush()) throw std::runtime_error("can't write " + path);
}

void Compile(const std::string& source_path, const std::string& folder, const std::string& header_path) {
  std::ifstream file(source_path);
  const std::string text{std::istreambuf_iterator<char>(file), {}};
  JsonValue source;
  if (source.ParseFromJson(text.data(), text.size()) != 0) throw std::invalid_argument("no JSON");

  ResourceRootT root;
  AddEntries(source["texts"], root, root.texts, root.string_entries, [](const std::string& text) { return text; });
  AddEntries(source["colors"], root, root.colors, root.color_entries, ParseHex);
  flatbuffers::FlatBufferBuilder builder;
  builder.FinishSizePrefixed(ResourceRoot::Pack(builder, &root));

  const std::string bytes(reinterpret_cast<const char*>(builder.GetBufferPointer()), builder.GetSize());
  Write(folder + "/velmo.res", bytes);
  Write(header_path, "#pragma once\n\n// Written by the build from " + source_path +
                         "\nconstexpr char kResourceFolder[] = \"" + folder +
                         "\";\nconstexpr char kResourceMd5[] = \"" + util::crypto::Md5(bytes) + "\";\n");
}

}  // namespace

int main(int argc, char** argv) {
  if (argc != 4) return 1;
  try {
    Compile(argv[1], argv[2], argv[3]);
    return 0;
  } catch (const std::exception& error) {
    std::cerr << argv[1] << ": " << error.what() << std::endl;
    return 1;
  }
}
