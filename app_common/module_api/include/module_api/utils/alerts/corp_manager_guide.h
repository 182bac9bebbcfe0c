#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/context.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"

// The full-screen guide for managers of a corporation.
namespace velmo {

class VELMO_EXPORT ICorpManagerGuideAlertManagerDelegate {
 public:
  // Returns the context in which the guide opens. The guide is dropped if the context is destroyed before its turn.
  virtual std::shared_ptr<const framework::Context> ViewModelContext() = 0;

  virtual ~ICorpManagerGuideAlertManagerDelegate() = default;
};

// Whenever the promotion module asks for the guide, queues it with the client's other pop-ups. Main thread only.
class VELMO_EXPORT CorpManagerGuideAlertManager {
 public:
  CorpManagerGuideAlertManager();

  // Subscriptions are not copied.
  CorpManagerGuideAlertManager(const CorpManagerGuideAlertManager& other);
  CorpManagerGuideAlertManager& operator=(const CorpManagerGuideAlertManager& other);

  // Leaves queued guides in the queue.
  virtual ~CorpManagerGuideAlertManager();

  // The manager does not own `delegate`. It ignores guides while the delegate is null.
  void SetDelegate(ICorpManagerGuideAlertManagerDelegate* delegate);

  // Starts listening for guides.
  void SetViewAttached();

  // Stops listening and finishes every guide that was queued, so that other pop-ups can follow.
  void SetViewDetached();

  // Does nothing.
  void LifecycleStateChanged(framework::ViewLifecycle old_state, framework::ViewLifecycle new_state);

 private:
  void OnShowCorpManagerGuideAlert(const Variant* guide);

  ICorpManagerGuideAlertManagerDelegate* delegate_ = nullptr;

  // The names of the dispatcher events queued since the view was attached. A name may occur more than once.
  std::vector<std::string> event_ids_;

  velmo_common::utils::ModelEvents events_{this};
};

}  // namespace velmo
