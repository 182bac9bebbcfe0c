#pragma once

#include <functional>
#include <memory>
#include <set>
#include <vector>

#include "module_api/utils/foundation/variant.h"

namespace velmo_common::utils {

struct tagStateArc {
  int from_state;
  int to_state;
  int action;
};

// A state machine from a table: which action leads from which state to which. It starts in state 0, also when that
// isn't among the allowed ones. An action is handled inside its call, on the owner's thread. Who lets go of the machine
// in a callback holds it by std::shared_ptr.
class FiniteStateLogic : public std::enable_shared_from_this<FiniteStateLogic> {
 public:
  // What it writes into `result` reaches the callback that is told of the new state. Either callback may be empty.
  using TransitionCallback = std::function<void(int from, int to, const Variant* args, Variant* result)>;
  using EnterCallback = std::function<void(int state, const Variant* result)>;

  // Of two arcs with the same state and action the first counts.
  FiniteStateLogic(std::vector<int> states, std::vector<tagStateArc> arcs, TransitionCallback on_transition,
                   EnterCallback on_enter);

  int GetState() const { return state_; }
  void GoToState(int state);                                 // without callbacks; a state that isn't allowed is ignored
  bool HandleActionForFsm(int action, const Variant* args);  // false: the state has no arc for the action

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
