#pragma once

#include <string>

#include "module_api/utils/foundation/variant.h"

// Server data that a module of the client holds already, for the web pages that ask for it by a key. Main looper.
namespace velmo {

// A module that answers some of the keys. Each function answers whether it did.
class IWebRequestServerDelegate {
 public:
  virtual bool RequestLocalServerData(const std::string& key, Variant* params, Variant* result) = 0;
  virtual bool ResetLocalServerData(const std::string& key, Variant* params, Variant* result) = 0;  // `result` is null
  virtual bool CheckIsPreServerDataRequest(const std::string& key, Variant* params, Variant* result) = 0;

 protected:
  ~IWebRequestServerDelegate() = default;
};

// Not owned: it unregisters before it is destroyed.
void RegisterRequestServerDataDelegate(IWebRequestServerDelegate* delegate);
void UnRegisterRequestServerDataDelegate(IWebRequestServerDelegate* delegate);

// Ask the delegates until one answers; false when none does.
bool RequestLocalServerData(const std::string& key, Variant* params, Variant* result);
bool ResetLocalServerData(const std::string& key, Variant* params);
bool CheckIsPreServerDataRequest(const std::string& key, Variant* params, Variant* result);

}  // namespace velmo
