/*
 * Runs a state machine given by a list of states and a table of arcs. An action looks up the arc
 * that leaves the current state, moves along it, and then calls the transition callback and the
 * enter callback in that order.
 */
#include "module_api/utils/foundation/finite_state_logic.h"

#include <tuple>
#include <utility>

namespace velmo_common::utils {

FiniteStateLogic::FiniteStateLogic(std::vector<int> states, std::vector<tagStateArc> arcs,
                                   TransitionCallback on_transition, EnterCallback on_enter)
    : states_(states.begin(), states.end()),
      arcs_(arcs.begin(), arcs.end()),
      transition_callback_(std::move(on_transition)),
      enter_callback_(std::move(on_enter)) {}

// Ignores unknown states, and calls no callback.
void FiniteStateLogic::GoToState(int state) {
  if (states_.count(state)) state_ = state;
}

bool FiniteStateLogic::HandleActionForFsm(int action, const Variant* args) {
  // The 0 fills the target state, which the comparison ignores.
  const auto arc = arcs_.find({state_, 0, action});
  if (arc == arcs_.end()) return false;
  const auto keep_alive = weak_from_this().lock();  // A callback may make the owner release this object.
  const int from = state_;
  const int to = arc->to_state;
  // The state changes before the callbacks, so an action that they trigger starts from the new
  // state.
  GoToState(to);
  // Carries data from the transition callback to the enter callback.
  Variant result;
  if (transition_callback_) transition_callback_(from, to, args, &result);
  if (enter_callback_) enter_callback_(to, &result);
  return true;
}

// Arcs with the same start and action count as equal, so an action has at most one target in each
// state.
bool FiniteStateLogic::ByStateAndAction::operator()(const tagStateArc& a, const tagStateArc& b) const {
  return std::tie(a.from_state, a.action) < std::tie(b.from_state, b.action);
}

}  // namespace velmo_common::utils
