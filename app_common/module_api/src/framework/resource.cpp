#include "module_api/framework/resource.h"

#include <utility>

#include "module_api/framework/compiled_resource.h"
#include "module_api/utils/foundation/log.h"
#include "util/stringhelp.h"

namespace framework {
namespace {

class StringProviderImpl : public StringProvider {};
class ColorProviderImpl : public ColorProvider {};

StringProvider* strings = nullptr;
ColorProvider* colors = nullptr;

}  // namespace

IResourceProvider* Resource::GetInstance() {
  static auto* resource = new Resource;
  return resource;
}

void Resource::InitInstance() {
  GetInstance();
  InitColor();
  InitString();
}

void Resource::InitColor() {
  if (!colors) colors = new ColorProviderImpl;
}

void Resource::InitString() { StringProvider::InitInstance(); }

void Resource::UninitInstance() {
  delete std::exchange(colors, nullptr);
  StringProvider::UninitInstance();
  CompiledResource::UnInitInstance();
}

const std::string& Resource::GetString(int32_t id) {
  return strings ? StringProvider::GetString(id) : util::stringhelp::GetEmptyString();
}

int32_t Resource::GetColor(int32_t id) { return colors ? CompiledResource::GetInstance().GetColor(id) : 0; }

uint32_t Resource::GetThemeColor(const std::string& token) {
  if (colors) return CompiledResource::GetInstance().GetThemeColor(token);
  VELMO_LOG(Error) << "get theme color failed!";
  return 0;
}

const std::string& Resource::GetThemeColorStr(const std::string& token) {
  if (colors) return CompiledResource::GetInstance().GetThemeColorStr(token);
  VELMO_LOG(Error) << "get theme color str failed!";
  return util::stringhelp::GetEmptyString();
}

bool Resource::ChangeLanguage(const char*) { return false; }

void StringProvider::InitInstance() {
  if (!strings) strings = new StringProviderImpl;
}

void StringProvider::UninitInstance() { delete std::exchange(strings, nullptr); }

StringProvider* StringProvider::GetInstance() { return strings; }

const std::string& StringProvider::GetString(int32_t id) { return CompiledResource::GetInstance().GetString(id); }

}  // namespace framework
