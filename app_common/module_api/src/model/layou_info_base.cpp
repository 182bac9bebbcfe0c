#include "module_api/model/layou_info_base.h"

#include "framework/models/recording.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"

using namespace velmo_common::utils;

LayoutInfoBase::LayoutInfoBase() {
  events_.Subscribe({
      {models::recording::kLayoutInfoWanted, Handler(this, &LayoutInfoBase::OnEventGetLayoutInfo)},
      {models::recording::kMeetingLeft, Handler(this, &LayoutInfoBase::OnEventLeaveMeeting)},
  });
}

LayoutInfoBase::~LayoutInfoBase() = default;

velmosdk::LayoutType LayoutInfoBase::GetCurrentLayouType() const {
  if (layout_type_ == 0) VELMO_LOG(Error) << "layout_type_ not init";
  return layout_type_;
}

void LayoutInfoBase::SetCurrentLayoutType(velmosdk::LayoutType type) { layout_type_ = type; }
void LayoutInfoBase::SetCurrentLayoutInfoInternal(const Variant& info) { current_layout_info_ = info; }

void LayoutInfoBase::NotifyCurrentLayoutUserInfoChange() {
  if (record_layout_type_ != layout_type_) return;
  CallModel(models::recording::kReportLayoutInfo,
            VariantMap{{"layout_type", layout_type_}, {"layout_info", current_layout_info_}});
}

void LayoutInfoBase::OnEventGetLayoutInfo(const Variant* requested_type) {
  if (!requested_type || requested_type->AsInt32() == 0) {
    VELMO_LOG(Error) << "params error: no layout type";
    return;
  }
  record_layout_type_ = requested_type->AsInt32();
  VELMO_LOG(Trace) << "current record layout type:" << record_layout_type_ << "model layout type:" << layout_type_;
  if (record_layout_type_ != layout_type_) return;

  const auto alive = life_.weak_from_this();
  Variant params;
  RefreshCurrentLayoutInfo(&params);
  if (!alive.expired()) NotifyCurrentLayoutUserInfoChange();
}

void LayoutInfoBase::OnEventLeaveMeeting(const Variant*) { HandleLeaveMeeting(); }
