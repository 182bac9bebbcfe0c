#pragma once

#include "framework/model.h"
#include "framework/models/members.h"
#include "module_api/utils/user_lists/user_list_cache.h"

// The client's members module, as far as member lists need it: it keeps the records in a UserListCache, answers for
// them, and tells of each change.
class MembersModule : public framework::ModelImpl {
 public:
  using Variant = framework::Variant;

  // Answers the indexes of the users concerned.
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
        return Answer(cache.GetVariant(parameter->AsInteger()), result);
      case models::members::kGetPreviousUser:
        ++reads;
        return Answer(cache.GetOldVariant(parameter->AsInteger()), result);
      case models::members::kGetUserIndex:
        *result = cache.GetUserIndex(parameter->AsStr());
        return true;
      default:
        return false;
    }
  }

  using ModelImpl::FireEvent;
  velmo::UserListCache cache;
  int reads = 0;  // of records

 private:
  static bool Answer(const Variant& record, Variant* result) {
    *result = Variant(static_cast<const void*>(&record));
    return !record.IsNull();
  }
};
