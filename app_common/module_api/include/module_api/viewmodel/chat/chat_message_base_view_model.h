#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/view_model.h"
#include "module_api/export.h"
#include "module_api/utils/foundation/model_events.h"
#include "module_api/utils/foundation/timer.h"
#include "module_api/utils/foundation/variant.h"
#include "module_api/viewmodel/auth/authorize_view_model.h"
#include "module_api/viewmodel/extensions/extension_view_model.h"
#include "module_api/viewmodel/extensions/module_extension.h"

namespace velmo {

// Base class for the view model of one message in the chat panel. The view binds it to a cached message by id, and the
// derived class shows that message in UpdateMsgView(). This class also signals revocation and resends the message
// after the user confirms. Main thread only.
class VELMO_EXPORT ChatMessageBaseViewModel
    : public AuthorizeViewModelT<ExtensionViewModelT<framework::StatefulViewModel, 0>> {
 public:
  enum Action {
    // Binds to a message, unless it is already bound. Takes a map with ChatMsgBaseSetMsgIdFields_kStringSetMsgIdMsgId
    // and ChatMsgBaseSetMsgIdFields_kIntegerSetMsgIdTemplateType.
    kSetMsgId = 822579,

    kUpdateMsg = 309318,  // Like kSetMsgId, but always updates the view.
    kResendMessage = 731950,
  };
  enum Property {
    kRevoked = 445527,  // Set to null when the message is revoked while it is bound.
  };

  void HandleAction(int action, const Variant* arguments) override;

 protected:
  ChatMessageBaseViewModel();
  ~ChatMessageBaseViewModel() override;

  void OnViewCreated(const Variant* view_params) override;
  void OnViewAttached(const Variant* view_params) override;
  void OnViewDetached() override;

  // Called when a message is bound or changes in the cache, and to update a view that has attached again. `binding` is
  // {msg_id: string, template_type: int}, and the id is never empty.
  virtual void UpdateMsgView(const Variant* binding) = 0;

  // Copies `source[source_key]` to `target[target_key]`. Does nothing if a map is null or the key is missing.
  void CopyFields(Variant* target, const std::string& target_key, const Variant* source, const std::string& source_key);

  std::weak_ptr<ModuleExtension> extension_;  // Empty unless the view was created for a ModuleExtension.
  std::string msg_id_;
  int template_type_ = 0;

 private:
  void HandleSetMsgId(const Variant* arguments);
  void HandleUpdateMsg(const Variant* arguments);
  void HandleOnReSendMessage(const Variant* arguments);
  void OnMessageUpdated(const Variant* msg_id);
  void SetPropRevoked();
  void ShowBoundMessage();

  velmo_common::utils::ModelEvents cache_events_{this};
  std::unique_ptr<velmo_common::utils::timer::VelTimer> update_timer_;
  int64_t resend_alert_id_ = 0;
};

}  // namespace velmo
