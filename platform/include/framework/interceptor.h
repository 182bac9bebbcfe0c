#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "framework/module.h"
#include "framework/view_model.h"

namespace framework::module {
// Changes texts on their way out of a ResourceProviderBase. Answers `text` itself or a text that it keeps.
class IResourceInterceptor {
 public:
  virtual ~IResourceInterceptor() = default;
  virtual const std::string& GetString(const std::string& text) = 0;
};

// Called around every call of a view model: kind 1 HandleAction, kind 2 OnViewAttached, kind 3 OnViewDetached.
class IViewModelActionInterceptor {
 public:
  virtual ~IViewModelActionInterceptor() = default;
  virtual void BeforeAction(IModuleRuntime* runtime, int action, int view_model_type) = 0;
  virtual void AfterAction(IModuleRuntime* runtime, int action, int view_model_type) = 0;
  virtual void BeforeAttach(IModuleRuntime* runtime, int view_model_type) = 0;
  virtual void AfterAttach(IModuleRuntime* runtime, int view_model_type) = 0;
  virtual void BeforeDetach(IModuleRuntime* runtime, int view_model_type) = 0;
  virtual void AfterDetach(IModuleRuntime* runtime, int view_model_type) = 0;
};

class IViewModelCreateInterceptor {
 public:
  virtual ~IViewModelCreateInterceptor() = default;
  // A view model to take in place of a new one, or empty.
  virtual std::shared_ptr<ViewModel> OnCreate(IModuleRuntime* runtime, int view_model_type) = 0;
  // The view model to use; its type is set already.
  virtual std::shared_ptr<ViewModel> OnCreated(IModuleRuntime* runtime, std::shared_ptr<ViewModel> view_model) = 0;
};

class IViewModelReleaseListener {
 public:
  virtual ~IViewModelReleaseListener() = default;
  virtual void OnReleased(ViewModel* view_model) = 0;  // only the address is still good
};

// Told of every alert of every view model.
class IUIDialogInterceptor {
 public:
  virtual ~IUIDialogInterceptor() = default;
  virtual void OnDialogOpened(int64_t alert_id) = 0;
  virtual void OnDialogClosed(int64_t alert_id) = 0;
};

// Raw pointers are kept until they are removed, or for good.
class IModuleInterceptorService {
 public:
  virtual ~IModuleInterceptorService() = default;
  virtual void AddCreateInterceptor(std::shared_ptr<IViewModelCreateInterceptor> interceptor) = 0;
  virtual void AddReleaseListener(std::shared_ptr<IViewModelReleaseListener> listener) = 0;
  virtual void AddActionInterceptor(IViewModelActionInterceptor* interceptor) = 0;
  virtual void RemoveActionInterceptor(IViewModelActionInterceptor* interceptor) = 0;
  virtual void AddDialogInterceptor(IUIDialogInterceptor* interceptor) = 0;
  virtual void AddResourceInterceptor(IResourceInterceptor* interceptor) = 0;
  virtual void RemoveResourceInterceptor(IResourceInterceptor* interceptor) = 0;
};
// Works during static initialisation. The service is never destroyed and calls nobody once main has returned.
IModuleInterceptorService* GetModuleInterceptorService();
}  // namespace framework::module

namespace framework {
// Who hears of the framework's own troubles of one kind; "MultiThread" is the only one. An empty handler takes the
// earlier one away. False when the kind is unknown. The handler may be called on any thread.
bool SetCustomEventDelegate(
    const std::string& kind,
    std::function<void(std::string event, std::map<std::string, std::string> properties)> handler);
}  // namespace framework
