#pragma once

#include <functional>
#include <memory>

#include "base/variant.h"

// Gives access to a piece of the UI host's state, which is read afresh on every Get(). Move-only, and may be empty.
class QZObservableObject {
 public:
  QZObservableObject() = default;
  explicit QZObservableObject(std::function<base::variant::Variant()> read);  // Called by the host.
  QZObservableObject(QZObservableObject&&) = default;
  QZObservableObject& operator=(QZObservableObject&&) = default;
  base::variant::Variant Get() const;  // Returns null if the object is empty.

 private:
  std::function<base::variant::Variant()> read_;
};

struct QZValueContext {
  QZObservableObject object;
};

// A typed view of a QZObservableObject. Only QZValue<int> is used.
template <class T>
class QZValue {
 public:
  explicit QZValue(std::shared_ptr<QZValueContext> context);
  T Get() const;  // Returns 0 if the object is empty.

 private:
  std::shared_ptr<QZValueContext> context_;
};
