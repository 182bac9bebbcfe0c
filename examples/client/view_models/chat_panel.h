#pragma once

#include "framework/view_model.h"
#include "module_api/utils/foundation/model_events.h"

// Shows incoming text messages, split into text, emojis and links.
class ChatPanel : public framework::StatefulViewModel {
 public:
  // {msg_sender: string, msg_content: array of {item_type: int, item_content: string}, ...}
  enum Property { kNewMessage = 1 };

  void OnViewAttached(const framework::Variant* view_params) override;
  void OnViewDetached() override;

 private:
  void OnMessagesReceived(const framework::Variant* payload);

  velmo_common::utils::ModelEvents events_{this};
};
