#include "module_api/framework/compiled_resource.h"

#include <algorithm>
#include <optional>
#include <string_view>
#include <utility>

#include "base/file.h"
#include "framework/resource_tables.h"
#include "resource_file_generated.h"
#include "util/crypto.h"
#include "util/file.h"
#include "util/stringhelp.h"
#include "util/time.h"

namespace framework {
namespace {

using resource_file::ResourceEntry;
using resource_file::ResourceRoot;
using Entries = flatbuffers::Vector<flatbuffers::Offset<ResourceEntry>>;

constexpr char kFileName[] = "velmo.res";
constexpr int kReadMode = 2;

CompiledResource* instance = nullptr;

// Used until CompiledResource::Init() is called.
class EmptyResource : public ResourceProviderBase {
 public:
  bool ChangeLanguage(const char*) override { return false; }

 protected:
  int32_t GetImpColor(int32_t) override { return 0; }
  const std::string& GetImpString(int32_t) override { return util::stringhelp::GetEmptyString(); }
};

// Treats a vector that is absent from the file as empty.
template <class Vector>
uint32_t SizeOf(const Vector* vector) {
  return vector ? vector->size() : 0;
}

bool IsVariant(const ResourceRoot& root, uint32_t index, const std::string& language) {
  if (index >= SizeOf(root.variants())) return false;
  const auto* name = root.variants()->Get(index)->name();
  return name && name->string_view() == language;
}

// Returns the index of the entry's value for `language`, falling back to its default. Returns nullopt if it has
// neither. Indexes of `count` or more are out of range and are skipped.
std::optional<uint32_t> FindValue(const ResourceRoot& root, const ResourceEntry& entry, const std::string& language,
                                  uint32_t count) {
  for (uint32_t i = 0; i < SizeOf(entry.values()); ++i) {
    const auto* value = entry.values()->Get(i);
    if (value->value_index() < count && IsVariant(root, value->variant_index(), language)) return value->value_index();
  }
  const auto* def = entry.default_value();
  if (def && def->value_index() < count) return def->value_index();
  return std::nullopt;
}

template <class Values, class Add>
void ForEachValue(const ResourceRoot& root, const Entries* entries, const Values* values, const std::string& language,
                  const char* kind, Add add) {
  for (uint32_t i = 0; i < SizeOf(entries); ++i) {
    const ResourceEntry& entry = *entries->Get(i);
    if (auto index = FindValue(root, entry, language, SizeOf(values))) {
      add(entry.id(), values->Get(*index));
    } else {
      VELMO_LOG(Error) << "no found " << kind << " value for " << entry.id();
    }
  }
}

}  // namespace

CompiledResource::CompiledResource(const ResConfig& config, const std::string& res_dir)
    : strings_(std::make_shared<StringResource>()),
      colors_(std::make_shared<ColorResource>()),
      config_(config),
      res_dir_(res_dir) {}

CompiledResource::~CompiledResource() = default;

bool CompiledResource::Init(const ResConfig& config, const std::string& res_dir) {
  const uint64_t begin = util::time::GetTimestampMsec();
  if (!instance) instance = new CompiledResource(config, res_dir);
  const bool loaded = instance->LoadResource(config.md5);
  VELMO_LOG(Trace) << "init cost:" << util::time::GetTimestampMsec() - begin << ",language:" << config.language;
  return loaded;
}

bool CompiledResource::ReloadResource(const ResConfig& config) {
  if (!instance) return false;
  const ResConfig previous = std::exchange(instance->config_, config);
  const bool loaded = instance->LoadResource(config.md5);
  if (!loaded) instance->config_ = previous;
  return loaded;
}

void CompiledResource::UnInitInstance() { delete std::exchange(instance, nullptr); }

ResourceProviderBase& CompiledResource::GetInstance() {
  static auto* empty = new EmptyResource;
  if (instance) return *instance;
  VELMO_LOG(Error) << "should init first";
  return *empty;
}

bool CompiledResource::LoadResource(const std::string& expected_md5) {
  VELMO_LOG(Warning) << "res_dir_ = " << res_dir_;
  std::string file;
  if (base::file::ParseAppResFile(util::file::MakeFilePath(res_dir_, kFileName), kReadMode, &file) < 0) {
    VELMO_LOG(Warning) << "velmo.res file is not good ";
    return false;
  }
  const std::string md5 = util::crypto::Md5(file);
  VELMO_LOG(Warning) << "file:md5:" << md5 << ",expect md5:" << expected_md5;
  if (md5 != expected_md5) {
    VELMO_LOG(Error) << " md5 not matched ,velmo.res file md5:" << md5 << ",expect md5:" << expected_md5;
    return false;
  }
  // The size prefix is not checked, because it may be wrong or leave out padding.
  const std::string_view buffer = std::string_view(file).substr(std::min(file.size(), sizeof(flatbuffers::uoffset_t)));
  flatbuffers::Verifier verifier(reinterpret_cast<const uint8_t*>(buffer.data()), buffer.size());
  if (!resource_file::VerifyResourceRootBuffer(verifier)) {
    VELMO_LOG(Error) << "velmo.res is damaged";
    return false;
  }

  strings_->Clear();
  colors_->Clear();
  const ResourceRoot& root = *resource_file::GetResourceRoot(buffer.data());
  ForEachValue(root, root.string_entries(), root.texts(), config_.language, "string",
               [&](int32_t id, const flatbuffers::String* text) { strings_->Add(id, text->str()); });
  ForEachValue(root, root.color_entries(), root.colors(), config_.language, "color",
               [&](int32_t id, uint32_t color) { colors_->Add(id, static_cast<int32_t>(color)); });
  return true;
}

bool CompiledResource::ChangeLanguage(const char*) { return true; }

int32_t CompiledResource::GetImpColor(int32_t id) {
  const int32_t* color = colors_->Find(id);
  return color ? *color : 0;
}

const std::string& CompiledResource::GetImpString(int32_t id) {
  if (const std::string* text = strings_->Find(id)) return *text;
  VELMO_LOG(Error) << "not found string :" << id;
  return strings_->Add(id, "");  // Ensures that each missing id is logged only once.
}

}  // namespace framework
