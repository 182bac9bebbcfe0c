#include "module_api/utils/foundation/local_server_data.h"

#include <set>

#include "module_api/utils/foundation/scope_singleton.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using Delegates = std::set<IWebRequestServerDelegate*>;

Delegates& AllDelegates() { return *ScopeSingleton<Delegates>::Get(); }

using Question = bool (IWebRequestServerDelegate::*)(const std::string&, Variant*, Variant*);

bool AskDelegates(Question question, const std::string& key, Variant* params, Variant* result) {
  const Delegates round = AllDelegates();  // one may register or unregister while it answers
  for (auto* delegate : round) {
    if (AllDelegates().count(delegate) && (delegate->*question)(key, params, result)) return true;
  }
  return false;
}

}  // namespace

void RegisterRequestServerDataDelegate(IWebRequestServerDelegate* delegate) {
  if (delegate) AllDelegates().insert(delegate);
}

void UnRegisterRequestServerDataDelegate(IWebRequestServerDelegate* delegate) { AllDelegates().erase(delegate); }

bool RequestLocalServerData(const std::string& key, Variant* params, Variant* result) {
  return AskDelegates(&IWebRequestServerDelegate::RequestLocalServerData, key, params, result);
}

bool ResetLocalServerData(const std::string& key, Variant* params) {
  return AskDelegates(&IWebRequestServerDelegate::ResetLocalServerData, key, params, nullptr);
}

bool CheckIsPreServerDataRequest(const std::string& key, Variant* params, Variant* result) {
  return AskDelegates(&IWebRequestServerDelegate::CheckIsPreServerDataRequest, key, params, result);
}

}  // namespace velmo
