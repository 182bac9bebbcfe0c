#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "framework/module.h"
#include "framework/view_model.h"

// Hooks for observing or altering view models, alerts and localized strings across all modules.

namespace framework::module {

// Rewrites the strings that a ResourceProviderBase returns.
class IResourceInterceptor {
 public:
  virtual ~IResourceInterceptor() = default;

  // Returns either `text` itself or a string that the interceptor keeps alive.
  virtual const std::string& GetString(const std::string& text) = 0;
};

// Called before and after HandleAction(), OnViewAttached() and OnViewDetached() of every view model.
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

  // Returns a view model to use instead of creating one, or null.
  virtual std::shared_ptr<ViewModel> OnCreate(IModuleRuntime* runtime, int view_model_type) = 0;

  // Returns the view model to use. The type of `view_model` is already set.
  virtual std::shared_ptr<ViewModel> OnCreated(IModuleRuntime* runtime, std::shared_ptr<ViewModel> view_model) = 0;
};

class IViewModelReleaseListener {
 public:
  virtual ~IViewModelReleaseListener() = default;

  // Only the address of `view_model` may be used. Do not dereference it.
  virtual void OnReleased(ViewModel* view_model) = 0;
};

// Notified of the alerts of all view models.
class IUIDialogInterceptor {
 public:
  virtual ~IUIDialogInterceptor() = default;
  virtual void OnDialogOpened(int64_t alert_id) = 0;
  virtual void OnDialogClosed(int64_t alert_id) = 0;
};

// Registers interceptors. Raw pointers are not owned, and are used until they are removed.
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

// Safe to call during static initialization. The service is never destroyed, and calls no interceptor after main() has
// returned.
IModuleInterceptorService* GetModuleInterceptorService();

}  // namespace framework::module

namespace framework {

// Sets the handler for one kind of framework error; an empty handler removes it. The only kind is "MultiThread", and
// any other returns false. The handler may be called on any thread.
bool SetCustomEventDelegate(
    const std::string& kind,
    std::function<void(std::string event, std::map<std::string, std::string> properties)> handler);

}  // namespace framework
