#pragma once

#include <functional>
#include <memory>
#include <set>
#include <vector>

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils {

struct tagStateArc {
  int from_state;
  int to_state;
  int action;
};

// A table-driven state machine: each arc says which action leads from one state to another. It starts in state 0, even
// if 0 is not in `states`. Actions are handled synchronously. If a callback may release the machine, hold it by
// std::shared_ptr. Not thread-safe.
class VELMO_EXPORT FiniteStateLogic : public std::enable_shared_from_this<FiniteStateLogic> {
 public:
  // Whatever the transition callback writes into `result` is passed to the enter callback. Both callbacks are optional.
  using TransitionCallback = std::function<void(int from, int to, const Variant* args, Variant* result)>;
  using EnterCallback = std::function<void(int state, const Variant* result)>;

  // If two arcs have the same source state and action, the first one is used.
  FiniteStateLogic(std::vector<int> states, std::vector<tagStateArc> arcs, TransitionCallback on_transition,
                   EnterCallback on_enter);

  int GetState() const { return state_; }

  // Sets the state without running callbacks. Ignores a state that is not in `states`.
  void GoToState(int state);

  // Returns false if the current state has no arc for `action`.
  bool HandleActionForFsm(int action, const Variant* args);

 private:
  struct ByStateAndAction {
    bool operator()(const tagStateArc& a, const tagStateArc& b) const;
  };

  int state_ = 0;
  std::set<int> states_;
  std::set<tagStateArc, ByStateAndAction> arcs_;
  TransitionCallback transition_callback_;
  EnterCallback enter_callback_;
};

}  // namespace velmo_common::utils
