/*
 * Passes requests for local data to the registered delegates until one of them returns true. The
 * three request functions differ in the delegate method they hand to AskDelegates(), which walks
 * the shared set. The set is sorted by pointer, so the order of registration doesn't decide who is
 * asked first.
 */
#include "module_api/utils/foundation/local_server_data.h"

#include <set>

#include "module_api/utils/foundation/scope_singleton.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;
using Delegates = std::set<IWebRequestServerDelegate*>;

Delegates& AllDelegates() { return *ScopeSingleton<Delegates>::Get(); }

using Method = bool (IWebRequestServerDelegate::*)(const std::string&, Variant*, Variant*);

bool AskDelegates(Method method, const std::string& key, Variant* params, Variant* result) {
  const Delegates snapshot = AllDelegates();  // Copied, because a delegate may register or unregister during the call.
  for (auto* delegate : snapshot) {
    // The live set is checked again, so that a delegate unregistered by an earlier one isn't
    // called through a stale pointer. One that registers during the loop is first asked at the
    // next request.
    if (AllDelegates().count(delegate) && (delegate->*method)(key, params, result)) return true;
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
  return AskDelegates(&IWebRequestServerDelegate::ResetLocalServerData, key, params, /*result=*/nullptr);
}

bool CheckIsPreServerDataRequest(const std::string& key, Variant* params, Variant* result) {
  return AskDelegates(&IWebRequestServerDelegate::CheckIsPreServerDataRequest, key, params, result);
}

}  // namespace velmo
