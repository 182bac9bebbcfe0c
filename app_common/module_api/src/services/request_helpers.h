#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <utility>

#include "base/json.h"
#include "velmosdk/cgi.h"

// Helpers for the CGI requests and the services that send them.
namespace velmo {

// Sets the URL, the method and the parameters that all our requests have in common. Returns `request`.
velmosdk::plugin::VelmoSignalRequest* PreparePost(velmosdk::plugin::VelmoSignalRequest* request,
                                                  const std::string& url);

// Sets `field` to `object[key]` if that has the field's type, and leaves it alone otherwise. Integers are truncated to
// 32 bits.
void ReadField(const base::json::JsonValue& object, const char* key, int32_t& field);
void ReadField(const base::json::JsonValue& object, const char* key, std::string& field);

// Formats JSON for the log. Its strings are masked, because they may include URLs with queries.
std::string ToLogText(const base::json::JsonValue& json);

// Creates a Request from `arguments` and starts it. Returns whether it started. `on_reply` receives the request's
// Record, or null, on any thread.
template <class Request, class Record, class Handler, class... Arguments>
bool SendRequest(Handler on_reply, Arguments&&... arguments) {
  auto request = std::make_shared<Request>();
  request->InitData(std::forward<Arguments>(arguments)...);

  // The callback keeps the request alive. Releasing it may destroy the running callback too, so `owner` takes the
  // reference over and drops it as the last step.
  return request->Run([request, on_reply = std::move(on_reply)](const velmosdk::plugin::Result* result) mutable {
    const auto owner = std::move(request);
    on_reply(static_cast<const Record*>(result));
  });
}

}  // namespace velmo
