#include "module_api/utils/promotion/block_operation.h"

#include <cstdint>
#include <map>
#include <set>
#include <utility>
#include <vector>

#include "base/threading.h"
#include "framework/models/authorization.h"
#include "framework/models/promotion.h"
#include "framework/navigator.h"
#include "module_api/utils/foundation/dispatcher.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/scope_singleton.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/web/url_parameters.h"
#include "utils/foundation/one_of.h"
#include "utils/promotion/operation_dispatcher_manager.h"

namespace velmo_common::utils::block_operation {
namespace {

namespace promotion = models::promotion;
using framework::PageStack;
using framework::module::Navigator;
using ContextPtr = std::shared_ptr<const framework::Context>;

constexpr char SCHEME_OPERATING_ACTIVITIES_BLOCK_MEETING_VIEW[] =
    "velmo://page/operating_activities/block_meeting_view";
constexpr uint32_t kBlockPageLevel = 50000;

// The values of "auth_state" during a login, except 0, which may also mean that the login module is missing.
constexpr int32_t kLoggingIn[] = {3, 4, 7};

struct Request {
  std::string FromPage() const { return params.GetString("from_scheme"); }

  ContextPtr context;
  std::string name;
  Variant params;
};

bool IsLoggingIn() {
  return IsOneOf(ReadModelMap(models::authorization::kGetAuthState).GetInt32("auth_state"), kLoggingIn);
}

// Returns false during a login, because the dispatcher drops waiting pages once a user has logged in. Also returns
// false if the promotion module can't be asked.
bool IsBlockNeeded(const Request& request) {
  const auto& [context, name, params] = request;
  if (IsLoggingIn()) {
    VELMO_LOG(Trace) << "login in progress, execute operation(" << name << ") directly. ctx:" << context;
    return false;
  }
  Variant skip(false);
  if (!CallModel(promotion::kSkipsBlocking, Variant::Null(), &skip)) {
    VELMO_LOG(Notice) << "check need skip block failed, maybe no such module, just continue operation (" << name
                      << "). ctx:" << context;
    return false;
  }
  if (skip.AsBoolean()) {
    VELMO_LOG(Trace) << "skip blocking, execute operation(" << name << ") directly. ctx:" << context;
    return false;
  }
  VELMO_LOG(Trace) << "do not skip blocking, continue show block procedure";
  Variant needed(false);
  if (!CallModel(promotion::kIsBlockNeeded, params, &needed)) {
    VELMO_LOG(Notice) << "check need block failed, maybe no such module, just continue operation (" << name
                      << "). ctx:" << context;
    return false;
  }
  if (!needed.AsBoolean()) VELMO_LOG(Trace) << "execute operation(" << name << ") directly. ctx:" << context;
  return needed.AsBoolean();
}

// Queues the block page behind the client's other pop-ups. The page is skipped if `held` has expired by its turn.
void EnqueueBlockPage(const Request& request, std::weak_ptr<void> held) {
  const auto push = [request, held] {
    // The page finishes the dispatcher event. If the page doesn't open, other pop-ups would wait forever.
    if (held.expired() || !request.context) {
      VELMO_LOG(Trace) << "context maybe erase,op_name:" << request.name;
      velmo::DispatcherFinish(SCHEME_OPERATING_ACTIVITIES_BLOCK_MEETING_VIEW);
      return;
    }
    VELMO_LOG(Trace) << "PushModal: SCHEME_OPERATING_ACTIVITIES_BLOCK_MEETING_VIEW";
    Navigator::Of(request.context, PageStack::kWindow)
        .PushModal(SCHEME_OPERATING_ACTIVITIES_BLOCK_MEETING_VIEW, request.FromPage(), request.params);
  };
  const auto close_earlier_page = [context = request.context](const framework::module::Event&) {
    Navigator::Of(context, PageStack::kWindow).PopOther(SCHEME_OPERATING_ACTIVITIES_BLOCK_MEETING_VIEW);
    return true;
  };
  velmo::DispatcherStart(SCHEME_OPERATING_ACTIVITIES_BLOCK_MEETING_VIEW, kBlockPageLevel, push,
                         /*precondition=*/nullptr, close_earlier_page);
}

// An operation may call the manager again, even from its destructor. Operations are therefore taken out of the table
// before they are run or destroyed.
class OperationBlockManager {
 public:
  virtual ~OperationBlockManager() = default;

  // Subscribes to the promotion module if it exists now.
  void Listen() {
    events_.Subscribe(
        {{promotion::kBlockStateChanged, Handler(this, &OperationBlockManager::OnBlockOperationStateChanged)}});
  }

  void BlockOperationIfNeed(ContextPtr context, const std::string& name, VariantMap&& params,
                            std::function<void()>&& operation);
  void CancelBlockOperation(ContextPtr context, const std::string& name);

 private:
  struct HeldOperation {
    ContextPtr context;
    std::function<void()> run;
    // Expires when the operation is no longer held, so that its callbacks can't affect a later one of the same name.
    Life life;
  };

  bool IsBlocking(const std::string& name) const { return held_.count(name) != 0 || running_.count(name) != 0; }
  void Hold(const Request& request, std::function<void()> operation);
  void RunHeldOperation(const std::string& name);
  void OnBlockOperationStateChanged(const Variant* state);

  // Both are keyed by operation name. A name stays blocking while its operation runs, so that an operation that repeats
  // its own request is let through.
  std::map<std::string, HeldOperation> held_;
  std::set<std::string> running_;
  ModelEvents events_{this};
  Life life_;
};

void OperationBlockManager::BlockOperationIfNeed(ContextPtr context, const std::string& name, VariantMap&& params,
                                                 std::function<void()>&& operation) {
  Request request{context, name, std::move(params)};
  request.params.Set("from_source", name);
  if (IsBlockNeeded(request)) {
    const std::string from = web::WithoutQuery(request.FromPage());
    if (!IsBlocking(name)) {
      VELMO_LOG(Trace) << "operation (" << name << ") will be blocked from " << from << ". ctx:" << context;
      return Hold(request, std::move(operation));
    }
    VELMO_LOG(Trace) << "operation (" << name << ") is already blocked from " << from << ". ctx:" << context
                     << ". just let it go.";
  }
  held_.extract(name);  // The latest request wins.
  if (operation) operation();
}

void OperationBlockManager::Hold(const Request& request, std::function<void()> operation) {
  HeldOperation& held = held_[request.name];
  held.context = request.context;
  held.run = std::move(operation);

  const operation_dispatcher::OperationDispatcherManager::Alert alert{
      [request, token = held.life.weak_from_this()] { EnqueueBlockPage(request, token); },
      WhileAlive(&held.life, [this, name = request.name] { RunHeldOperation(name); }),
  };
  const auto offer_page = [alert] {
    operation_dispatcher::GetOperationDispatcherManager()->CheckAndAddOperationAlert(
        operation_dispatcher::OperationAlertType::kBlockPage, SCHEME_OPERATING_ACTIVITIES_BLOCK_MEETING_VIEW, alert);
  };
  base::threading::LooperThread::MainLooper()->PostTask(WhileAlive(&held.life, offer_page), BASE_HERE);
}

void OperationBlockManager::RunHeldOperation(const std::string& name) {
  const auto found = held_.find(name);
  if (found == held_.end()) return;
  const HeldOperation held = std::exchange(found->second, {});
  held_.erase(found);
  VELMO_LOG(Trace) << "execute blocked operation (" << name << "). ctx:" << held.context;
  const auto alive = life_.weak_from_this();
  running_.insert(name);
  if (held.run) held.run();
  if (!alive.expired()) running_.erase(name);
}

void OperationBlockManager::OnBlockOperationStateChanged(const Variant* state) {
  if (!state) return;
  const std::string name = state->GetString("from_source");
  const bool is_blocked = state->GetBoolean("need_display");
  VELMO_LOG(Trace) << "blocked operation (" << name << ") state changed to " << (is_blocked ? "blocked" : "passed");
  if (!is_blocked) RunHeldOperation(name);
}

void OperationBlockManager::CancelBlockOperation(ContextPtr context, const std::string& name) {
  std::vector<decltype(held_)::node_type> cancelled;
  for (auto next = held_.begin(); next != held_.end();) {
    const auto entry = next++;
    const bool is_named = name.empty() || entry->first == name;
    if (is_named && entry->second.context == context) cancelled.push_back(held_.extract(entry));
  }
  if (cancelled.empty()) {
    VELMO_LOG(Trace) << "no blocked operation (" << name << "). ctx:" << context;
  } else if (name.empty()) {
    VELMO_LOG(Trace) << "cancel all blocked operations. ctx:" << context;
  } else {
    VELMO_LOG(Trace) << "cancel blocked operation (" << name << "). ctx:" << context;
  }
}

OperationBlockManager* GetOperationBlockManager() {
  auto* manager = ScopeSingleton<OperationBlockManager>::Get();
  manager->Listen();
  return manager;
}

}  // namespace

void BlockOperationIfNeed(ContextPtr context, const std::string& name, VariantMap&& params,
                          std::function<void()>&& operation) {
  GetOperationBlockManager()->BlockOperationIfNeed(std::move(context), name, std::move(params), std::move(operation));
}

void CancelBlockOperation(ContextPtr context, const std::string& name) {
  GetOperationBlockManager()->CancelBlockOperation(std::move(context), name);
}

}  // namespace velmo_common::utils::block_operation
