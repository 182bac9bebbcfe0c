/*
 * Tells the module service that the settings scene is open and passes each item selected in the
 * settings window to OnSelectSettingItem() for as long as a view is attached.
 */
#include "module_api/viewmodel/settings/meeting_setting_base_view_model.h"

#include "framework/models/settings_window.h"
#include "framework/module.h"
#include "module_api/utils/foundation/log.h"

namespace velmo {
namespace {

using namespace velmo_common::utils;

constexpr char kScene[] = "setting_scene:desktop_setting.attached";

}  // namespace

MeetingSettingBaseViewModel::MeetingSettingBaseViewModel() { VELMO_LOG(Trace) << "alloc"; }
MeetingSettingBaseViewModel::~MeetingSettingBaseViewModel() { VELMO_LOG(Trace) << "dealloc"; }

void MeetingSettingBaseViewModel::OnViewAttached(const Variant* view_params) {
  AuthorizeViewModelT::OnViewAttached(view_params);
  framework::module::GetModuleService()->EnterScene(kScene);
  settings_events_.Subscribe({
      {models::settings_window::kItemSelected, Handler(this, &MeetingSettingBaseViewModel::OnSelectSettingItem)},
  });
}

void MeetingSettingBaseViewModel::OnViewDetached() {
  // Undoes the attachment in reverse, so no selection arrives while the base class detaches.
  settings_events_.Drop();
  AuthorizeViewModelT::OnViewDetached();
}

}  // namespace velmo
