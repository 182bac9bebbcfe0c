#pragma once

#include <functional>
#include <memory>

#include "base/variant.h"

// Global namespace. A state of the host, read anew each time. Movable, not copyable; may be empty.
class QZObservableObject {
 public:
  QZObservableObject() = default;
  explicit QZObservableObject(std::function<base::variant::Variant()> read);  // made by the host
  QZObservableObject(QZObservableObject&&) = default;
  QZObservableObject& operator=(QZObservableObject&&) = default;
  base::variant::Variant Get() const;  // null when empty

 private:
  std::function<base::variant::Variant()> read_;
};

struct QZValueContext {
  QZObservableObject object;
};

// Follows the host's state. int is the only type in use.
template <class T>
class QZValue {
 public:
  explicit QZValue(std::shared_ptr<QZValueContext> context);
  T Get() const;  // 0 for an empty object

 private:
  std::shared_ptr<QZValueContext> context_;
};
