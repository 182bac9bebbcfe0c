#pragma once

#include <cstdint>
#include <vector>

#include "framework/interceptor.h"

namespace velmo_common::utils::vmleak {

// Reports slow view-model calls as analytics events. The time of a nested call also counts for the calls around it.
// Main thread only.
class VmCostInterceptor : public framework::module::IViewModelActionInterceptor {
 public:
  using Runtime = framework::module::IModuleRuntime;

  void BeforeAction(Runtime*, int action, int type) override { Begin({kAction, type, action}); }
  void AfterAction(Runtime* runtime, int action, int type) override {
    ReportFunctionCost(runtime, {kAction, type, action});
  }
  void BeforeAttach(Runtime*, int type) override { Begin({kAttach, type}); }
  void AfterAttach(Runtime* runtime, int type) override { ReportFunctionCost(runtime, {kAttach, type}); }
  void BeforeDetach(Runtime*, int type) override { Begin({kDetach, type}); }
  void AfterDetach(Runtime* runtime, int type) override { ReportFunctionCost(runtime, {kDetach, type}); }

 private:
  // The numbers appear in the report.
  enum Kind { kAction = 1, kAttach = 2, kDetach = 3 };

  struct Call {
    Kind kind;
    int view_model_type;
    int action = 0;
    uint64_t start_ms = 0;
  };

  void Begin(Call call);
  void ReportFunctionCost(const Runtime* runtime, const Call& call);

  // The innermost call comes last.
  std::vector<Call> running_;
};

}  // namespace velmo_common::utils::vmleak
