#include "module_api/utils/in_meeting/notifications/notification_fields.h"

#include <utility>

#include "module_api/utils/foundation/model_call.h"

namespace velmo_common::utils {
namespace {

constexpr int kRemovedByCaller = 5;
constexpr char kIdKey[] = "extension_id";
constexpr char kBeingRemoved[] = "being removed";  // Takes the place of an id while the remove callback runs.

}  // namespace

NotificationFields::NotificationFields(const NotificationFields& other) { *this = other; }

NotificationFields& NotificationFields::operator=(const NotificationFields& other) {
  if (this == &other) return *this;
  map_ = other.map_;
  shown_ids_ = other.shown_ids_;

  // Build a new map, because a model call in progress may depend on the old one.
  auto kept = std::make_shared<Slots>();
  for (const auto& [slot, shown_ids] : *slots_) {
    if (!shown_ids->empty()) kept->emplace(slot, shown_ids);
  }
  for (const auto& [slot, shown_ids] : *other.slots_) {
    if (shown_ids == other.shown_ids_ || !shown_ids->empty()) kept->emplace(slot, shown_ids);
  }
  slots_.swap(kept);
  return *this;
}

void NotificationFields::SetRemoveCallback(const char* key, std::function<void(int)> callback) {
  if (callback) {
    callback = [shown_ids = shown_ids_, callback = std::move(callback)](int reason) {
      const auto shown = shown_ids->find("");  // Only cards and bars have this callback, and they have no id.
      if (shown != shown_ids->end()) shown_ids->erase(shown);
      const auto being_removed = shown_ids->insert(kBeingRemoved);
      callback(reason);  // May show the item again.
      shown_ids->erase(being_removed);
    };
  }
  SetCallback(key, std::move(callback));
}

NotificationFields& NotificationFields::MarkShown() {
  shown_ids_->insert(map_.GetString(kIdKey));
  return *this;
}

NotificationFields& NotificationFields::MarkUpdated() {
  return shown_ids_->count(map_.GetString(kIdKey)) ? *this : MarkShown();
}

NotificationFields& NotificationFields::MarkRemoved() {
  shown_ids_->erase(map_.GetString(kIdKey));
  return *this;
}

void NotificationFields::Send(int model, int function, Variant* result) const {
  SendMap(model, function, map_, result);
}

bool NotificationFields::Ask(int model, int function) const {
  Variant result = false;
  Send(model, function, &result);
  return result.AsBoolean();
}

void NotificationFields::SendRemoval(int model, int function) const {
  Variant removal = map_;
  removal.Set("remove_reason", kRemovedByCaller);
  SendMap(model, function, std::move(removal), /*result=*/nullptr);
}

// Keeps the map and the callbacks alive until the model returns, even if this object is destroyed meanwhile.
void NotificationFields::SendMap(int model, int function, Variant map, Variant* result) const {
  const auto keep_alive = slots_;
  CallModelByNumber(model, function, map, result);
}

void* NotificationFields::FindUnsharedSlot(const char* key) const {
  for (const auto& [slot, shown_ids] : *slots_) {
    if (slot.get() == map_[key].AsPtr() && slot.use_count() == 1) return slot.get();
  }
  return nullptr;
}

void NotificationFields::AddSlot(const char* key, std::shared_ptr<void> slot) {
  map_.Set(key, Variant(static_cast<const void*>(slot.get())));
  slots_->emplace(std::move(slot), shown_ids_);
}

}  // namespace velmo_common::utils
