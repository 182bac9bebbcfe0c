#pragma once

#include <functional>
#include <map>
#include <memory>
#include <mutex>

#include "framework/module.h"
#include "framework/resource_provider.h"

namespace framework::module {

// The registry of the built-in application runtime. Thread-safe.
template <class T>
class AppRegistry final : public Registry<T> {
 public:
  using Source = std::function<std::shared_ptr<T>(int id)>;

  // `source` is consulted for ids that are not registered, and may return null.
  explicit AppRegistry(Source source);

  T* Get(int id) const override;
  std::map<int, std::shared_ptr<T>> GetAll() const;

  // Registering an id again replaces the item.
  void Register(int id, std::shared_ptr<T> item);
  void Unregister(int id);

 private:
  const Source source_;
  mutable std::mutex lock_;
  mutable std::map<int, std::shared_ptr<T>> items_;
};

// These belong to the built-in runtime, even if a test has replaced or removed it.
AppRegistry<Model>& AppModels();
AppRegistry<Service>& AppServices();

}  // namespace framework::module

namespace framework {

// Returns the provider passed to SetAppResourceProvider(), or an empty provider if there is none. Never returns null.
IResourceProvider* GetAppResourceProvider();

}  // namespace framework
