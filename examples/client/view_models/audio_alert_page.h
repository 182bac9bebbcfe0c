#pragma once

#include "framework/view_model.h"

// The alert that the library opens over the in-meeting page when a microphone or speaker fails. The library provides
// its texts and carries out the user's choice.
class AudioAlertPage : public framework::StatefulViewModel {
 public:
  static constexpr char kUrl[] = "velmo://page/inmeeting/audio_exception_alert";

  enum Action { kPressMainButton = 1, kPressSubButton = 2 };

  // {title, content, main_action_name, sub_action_name: string, ...}
  enum Property { kContent = 1 };

  void OnViewAttached(const framework::Variant* view_params) override;
  void HandleAction(int action, const framework::Variant* arguments) override;

 private:
  framework::Variant content_ = base::variant::VariantMap{};
};
