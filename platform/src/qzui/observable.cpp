/*
 * Reads a value through a stored function on each Get(), so nothing is cached. Without a function
 * or a context, the result is a default value.
 */
#include "qzui/observable.h"

#include <utility>

using base::variant::Variant;

QZObservableObject::QZObservableObject(std::function<Variant()> read) : read_(std::move(read)) {}

Variant QZObservableObject::Get() const { return read_ ? read_() : Variant(); }

template <class T>
QZValue<T>::QZValue(std::shared_ptr<QZValueContext> context) : context_(std::move(context)) {}

template <class T>
T QZValue<T>::Get() const {
  return context_ ? static_cast<T>(context_->object.Get().AsInteger()) : T();
}

// The member templates are defined in this source file, so each type used elsewhere needs an
// instantiation here.
template class QZValue<int>;
