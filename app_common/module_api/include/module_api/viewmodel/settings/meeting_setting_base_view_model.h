#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/viewmodel/auth/authorize_view_model.h"

namespace velmo {

// Base of the pages in the settings window. Derived ones call its OnViewAttached first and its OnViewDetached last.
// Main looper.
class VELMO_EXPORT MeetingSettingBaseViewModel : public AuthorizeViewModelT<framework::StatefulViewModel> {
 public:
  ~MeetingSettingBaseViewModel() override;

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;

 protected:
  MeetingSettingBaseViewModel();

  virtual void OnSelectSettingItem(const Variant* item) {}  // the user has chosen it: {item_index, further keys}

 private:
  velmo_common::utils::ModelEvents settings_events_{this};
};

}  // namespace velmo
