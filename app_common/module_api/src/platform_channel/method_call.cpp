#include "module_api/platform_channel/method_call.h"

#include <functional>
#include <memory>
#include <stdexcept>
#include <utility>

#include "framework/models/platform_channel.h"
#include "module_api/utils/foundation/model_call.h"

namespace platform_channel {
namespace {

namespace channel = models::platform_channel;
using namespace velmo_common::utils;
using base::future::FutureState;
using base::threading::Future;
using base::threading::Promise;
using framework::Variant;
using Callback = std::function<void(Variant reply)>;

constexpr int64_t kCallFailed = -1;
constexpr char kNoCalls[] = "the host takes no calls";

// Builds a request. If `callback` is null, the host replies synchronously.
Variant MethodCall(const framework::ViewContext& view_context, std::string method, Variant arguments,
                   std::shared_ptr<Callback> callback = nullptr) {
  Variant request;
  request.Set("method_name", std::move(method));
  request.Set("method_args", std::move(arguments));
  request.Set("view_context", view_context.ToVariant());
  request.Set("callback", Variant(std::move(callback)));
  return request;
}

// Treats the call as successful if the host wrote a reply, even if it returned false.
bool CallHost(const Variant& request, Variant& reply) {
  return CallModel(channel::kCallMethod, request, &reply) || !reply.IsNull();
}

MethodCallResult ParseMethodCallResult(Variant& reply) {
  return {reply.GetInteger("code"), reply.GetString("message"), reply.GetString("details"),
          std::move(reply.Get("result"))};
}

}  // namespace

MethodCallResult InvokeSync(const framework::ViewContext& view_context, std::string method, Variant arguments) {
  Variant reply;
  const Variant request = MethodCall(view_context, std::move(method), std::move(arguments));
  if (!CallHost(request, reply)) return {kCallFailed, kNoCalls, "", Variant()};
  return ParseMethodCallResult(reply);
}

Future<MethodCallResult> InvokeAsync(const framework::ViewContext& view_context, std::string method,
                                     Variant arguments) {
  const auto promise = std::make_shared<Promise<MethodCallResult>>();
  auto callback = std::make_shared<Callback>(
      [promise](Variant reply) { promise->SetValue(BASE_HERE, ParseMethodCallResult(reply)); });

  Variant accepted;
  const Variant request = MethodCall(view_context, std::move(method), std::move(arguments), std::move(callback));
  if (!CallHost(request, accepted)) {
    promise->SetException(BASE_HERE, std::make_exception_ptr(std::runtime_error(kNoCalls)));
  }
  if (accepted.Get("id").IsInteger()) {
    promise->SetStateChangeCallback([id = accepted.GetInteger("id")](const auto&, FutureState state) {
      if (state == FutureState::kCancelled) CallModel(channel::kCancelCall, VariantMap{{"id", id}});
    });
  }
  return promise->GetFuture();
}

QZObservableObject InvokeGetState(const std::string& state, const framework::ViewContext& view_context) {
  const VariantMap request{{"state_name", state},
                           {"view_context", view_context.ToVariant()},
                           {"callback", Variant(std::shared_ptr<Callback>())}};
  const auto reply = ReadModelAnswer<Variant>(channel::kGetState, Variant(), request);
  // The host may have stored the object as a derived class or without its type.
  const auto object = std::static_pointer_cast<QZObservableObject>(reply["result"].AsAnyShared());
  return object ? std::move(*object) : QZObservableObject();
}

}  // namespace platform_channel
