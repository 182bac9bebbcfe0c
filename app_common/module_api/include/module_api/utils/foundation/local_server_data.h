#pragma once

#include <string>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Lets web pages request, by key, server data that a module has already loaded. Main thread only.
namespace velmo {

// Implemented by a module that provides data. Each function returns true if it handled `key`. ResetLocalServerData()
// receives a null `result`.
class VELMO_EXPORT IWebRequestServerDelegate {
 public:
  virtual bool RequestLocalServerData(const std::string& key, Variant* params, Variant* result) = 0;
  virtual bool ResetLocalServerData(const std::string& key, Variant* params, Variant* result) = 0;
  virtual bool CheckIsPreServerDataRequest(const std::string& key, Variant* params, Variant* result) = 0;

 protected:
  ~IWebRequestServerDelegate() = default;
};

// The caller owns `delegate` and must unregister it before destroying it.
VELMO_EXPORT void RegisterRequestServerDataDelegate(IWebRequestServerDelegate* delegate);
VELMO_EXPORT void UnRegisterRequestServerDataDelegate(IWebRequestServerDelegate* delegate);

// These call the delegates until one handles `key`, and return false if none does.
VELMO_EXPORT bool RequestLocalServerData(const std::string& key, Variant* params, Variant* result);
VELMO_EXPORT bool ResetLocalServerData(const std::string& key, Variant* params);
VELMO_EXPORT bool CheckIsPreServerDataRequest(const std::string& key, Variant* params, Variant* result);

}  // namespace velmo
