#pragma once

#include <gmock/gmock.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/extension.h"
#include "framework/module.h"
#include "module_api/viewmodel/extensions/module_extension.h"
#include "testing/client.h"

namespace velmo {

// Makes an extension base class concrete.
template <class Base = ModuleExtension>
class TestExtension : public Base {
 protected:
  framework::module::IModuleRuntime* GetExtensionContext() override {
    return framework::module::GetModuleService()->GetAppModuleRuntime();
  }
  int GetViewModelType() override { return 7; }
  void OnInit(const Variant* params) override {}
};

// A host without a view that records the commands of its extensions.
class TestHost : public framework::extension::ExtensionContributesImpl {
 public:
  struct Command {
    std::string name;
    Variant params;
  };

  explicit TestHost(const std::string& id = "host")
      : ExtensionContributesImpl(id, framework::ContributesMode::kProperties) {}
  ~TestHost() override { UnActivateExtensions(); }

  // Loads an extension and returns its item, which also serves as the parameters of its view.
  template <class Extension = TestExtension<>>
  Variant Load(const std::string& id, const Variant& params = Variant::Null()) {
    framework::extension::GetExtensionService()->SetFactory(id, [] { return std::make_shared<Extension>(); });
    LoadExtension(id, platform_test::OrNone(params));
    commands.clear();
    return Item(id);
  }

  Variant Item(const std::string& id) const { return contributes_data_source_[FindExtensionInfo(id)]; }

  // Sends an event to an extension and returns the result.
  Variant Send(const std::string& id, const std::string& event, const Variant& payload = Variant::Null()) {
    Variant result;
    FireP2PExtensionEvent(id, event, platform_test::OrNone(payload), &result);
    return result;
  }

  void OnExtensionCommand(const std::string& command, const Variant* params) override {
    commands.push_back({command, params ? *params : Variant()});
    ExtensionContributesImpl::OnExtensionCommand(command, params);
  }

  std::vector<Command> commands;

 private:
  int64_t GetViewContext() override { return 1; }
};

inline auto IsCommand(const std::string& name, const std::string& json) {
  return testing::FieldsAre(name, platform_test::Map(json));
}

inline void PrintTo(const TestHost::Command& command, std::ostream* out) {
  *out << command.name << ' ' << command.params.ToString();
}

}  // namespace velmo
