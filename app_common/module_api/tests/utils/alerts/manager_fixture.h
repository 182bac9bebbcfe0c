#pragma once

#include <gmock/gmock.h>

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "framework/view_model.h"
#include "module_api/framework/resource.h"
#include "testing/client.h"

namespace velmo {

// A fixture that owns an alert manager and acts as its delegate. A derived fixture overrides the delegate's
// notifications and passes each one to Notify().
template <class Manager, class Delegate>
class ManagerFixture : public testing::Test, public Delegate {
 protected:
  ManagerFixture() {
    framework::Resource::InitInstance();
    client.Show(page);
    manager->SetViewModel(page.get());
    manager->SetDelegate(this);
    manager->SetViewAttached();
  }

  std::shared_ptr<const framework::Context> ViewModelContext() override { return page->context(); }

  void Notify(const std::string& notification) {
    notifications_.push_back(notification);
    if (notification == destroy_on) manager.reset();
  }

  // Returns the notifications since the last call, separated by commas.
  std::string TakeNotifications() {
    std::string text;
    for (const auto& notification : std::exchange(notifications_, {})) text += (text.empty() ? "" : ",") + notification;
    return text;
  }

  const platform_test::Alert& LastAlert() const { return client.alerts.at(client.alerts.size() - 1); }

  platform_test::Client client;
  std::shared_ptr<framework::StatefulViewModel> page = std::make_shared<framework::StatefulViewModel>();
  std::unique_ptr<Manager> manager = std::make_unique<Manager>();
  // The delegate destroys the manager inside this notification.
  std::string destroy_on;

 private:
  std::vector<std::string> notifications_;
};

}  // namespace velmo
