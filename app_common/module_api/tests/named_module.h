#pragma once

#include "framework/module.h"

// The runtime of a module that has only a name, for Client::Show(). The name may be null.
class NamedModule : public framework::module::IModuleRuntime {
 public:
  explicit NamedModule(const char* name) : name_(name) {}
  const char* GetName() const override { return name_; }

 private:
  const char* name_;
};
