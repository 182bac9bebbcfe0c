#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/viewmodel/auth/authorize_view_model.h"

namespace velmo {

// Base class for the pages of the settings window. An override of OnViewAttached() must call the base first, and one of
// OnViewDetached() must call it last. Main thread only.
class VELMO_EXPORT MeetingSettingBaseViewModel : public AuthorizeViewModelT<framework::StatefulViewModel> {
 public:
  ~MeetingSettingBaseViewModel() override;

  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;

 protected:
  MeetingSettingBaseViewModel();

  // Called when the user selects an item in the settings window. `item` is {item_index, ...}.
  virtual void OnSelectSettingItem(const Variant* item) {}

 private:
  velmo_common::utils::ModelEvents settings_events_{this};
};

}  // namespace velmo
