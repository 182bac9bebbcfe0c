#pragma once

#include "framework/model.h"
#include "framework/models/members.h"
#include "module_api/utils/user_lists/user_list_cache.h"

// A test double for the client's members module. Stores the records in a UserListCache, serves look-ups from it, and
// fires an event for each change.
class MembersModule : public framework::ModelImpl {
 public:
  using Variant = framework::Variant;

  // Applies the change, fires `event`, and returns the indexes of the affected users.
  Variant Change(velmo::Members::MembersEvent event, const velmo::UserListCache::Users& users) {
    const Variant changed = cache.UserListChanged(event, users);
    FireEvent(event, &changed);
    return changed;
  }

  bool Call(int function, const Variant* parameter, Variant* result) override {
    switch (function) {
      case models::members::kGetUserIndexes:
        cache.GetIndexList(*result);
        return true;
      case models::members::kGetUser:
        ++reads;
        return ReturnRecord(cache.GetVariant(parameter->AsInteger()), result);
      case models::members::kGetPreviousUser:
        ++reads;
        return ReturnRecord(cache.GetOldVariant(parameter->AsInteger()), result);
      case models::members::kGetUserIndex:
        *result = cache.GetUserIndex(parameter->AsStr());
        return true;
      default:
        return false;
    }
  }

  using ModelImpl::FireEvent;
  velmo::UserListCache cache;
  int reads = 0;  // The number of record look-ups.

 private:
  static bool ReturnRecord(const Variant& record, Variant* result) {
    *result = Variant(static_cast<const void*>(&record));
    return !record.IsNull();
  }
};
