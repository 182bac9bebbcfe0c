// The guide page that JoinMeetingBaseViewModel opens below the offer to join from several devices.
#include "framework/models/multi_device_pay_guide.h"

#include "framework/navigator.h"
#include "module_api/platform_channel/area_calls.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "module_api/utils/foundation/pages.h"
#include "module_api/utils/foundation/process_singleton.h"
#include "module_api/utils/foundation/while_alive.h"
#include "module_api/utils/members/multi_device_join.h"
#include "module_api/utils/web/web_urls.h"
#include "module_api/viewmodel/join/join_meeting_base_view_model.h"

namespace velmo {
namespace {

namespace pay_guide = models::multi_device_pay_guide;
using namespace velmo_common::utils;
using framework::module::Navigator;

// Gives about 20 position checks a second while the guide is open.
constexpr int64_t kCursorPeriodMs = 50;

// A join page that shows the offer.
struct OfferingPage {
  // Compared with JoinFrom() when the guide opens.
  int join_from;
  int scene;  // Identifies the page to the guide and in its events.
  // Passed on as the SceneForReport of the alert before paying.
  int scene_for_report;
};
constexpr OfferingPage kOfferingPages[] = {{44, 1, 0}, {43, 2, 2}};
// Stands in when an event's scene passes IsMyScene() but has no row in the table.
constexpr int kOtherSceneForReport = -1;

// The join page that last opened the guide.
struct GuideOwner {
  // Weak, so that a page which has gone locks to null here instead of being kept alive.
  std::weak_ptr<framework::ViewModel> page;
};

// Returns the page whose `field` equals `value`, or null.
const OfferingPage* FindPage(int OfferingPage::*field, int value) {
  // The field is a member pointer, so one search serves both directions: join_from 44 finds the
  // row with scene 1, and scene 2 finds the row with join_from 43.
  for (const auto& page : kOfferingPages) {
    if (page.*field == value) return &page;
  }
  return nullptr;
}

}  // namespace

bool JoinMeetingBaseViewModel::Rectangle::Contains(double px, double py) const {
  // All four edges count as inside. The offer's bottom edge is also the guide's top edge, so a
  // pointer crossing from one to the other is never between them.
  return x <= px && px <= x + width && y <= py && py <= y + height;
}

// Runs on attachment and again before each opening of the guide. OnViewDetached() drops the
// subscriptions.
void JoinMeetingBaseViewModel::SubscribeToPayGuide() {
  pay_guide_events_.Subscribe({
      {pay_guide::kShowAlertBeforePay,
       Handler(this, &JoinMeetingBaseViewModel::OnEventShowMultiDeviceJoinAlertBeforePay)},
      {pay_guide::kDismissGuide, Handler(this, &JoinMeetingBaseViewModel::OnEventDismissMultiDeviceJoinPayGuide)},
  });
}

void JoinMeetingBaseViewModel::HandleMultiDeviceMouseHover(const Variant* hover) {
  constexpr char kX[] = "JoinMeetingBaseMultiDeviceMouseHoverFields_kDoubleX";
  constexpr char kY[] = "JoinMeetingBaseMultiDeviceMouseHoverFields_kDoubleY";
  constexpr char kWidth[] = "JoinMeetingBaseMultiDeviceMouseHoverFields_kDoubleW";
  constexpr char kHeight[] = "JoinMeetingBaseMultiDeviceMouseHoverFields_kDoubleH";
  VELMO_LOG(Trace) << "join meeting multi device mouse hover";
  // The x value must be a double, while the other three fields need only be present.
  if (!hover || !hover->Get(kX).IsDouble() || !hover->Has(kY) || !hover->Has(kWidth) || !hover->Has(kHeight)) {
    VELMO_LOG(Error) << "join meeting multi device hover handle error!";
    return;
  }
  // Stored before the check below, because both the guide's position and the later pointer tests
  // are computed from this area.
  hover_ = {hover->GetDouble(kX), hover->GetDouble(kY), hover->GetDouble(kWidth), hover->GetDouble(kHeight)};
  if (CanShowMultiDevicePayGuide(hover)) GuideToPayGuidePage(hover);
}

void JoinMeetingBaseViewModel::GuideToPayGuidePage(const Variant* hover) {
  auto& owner = ProcessSingleton<GuideOwner>::Get();
  const auto earlier = owner.page.lock();
  // A page that opens the guide again skips this and keeps its running timer. The cast below
  // relies on this method being the one that fills in the owner, with a page of this class.
  if (earlier && earlier.get() != this) {
    static_cast<JoinMeetingBaseViewModel&>(*earlier).DismissMultiDeviceJoinPayGuide();
  }
  owner.page = weak_from_this();

  SubscribeToPayGuide();  // The module may be newer than this page.
  CallModel(pay_guide::kGuideOpening);
  // The anchor is the middle of the offer's bottom edge. An offer at x 100, y 50 that is 80 wide
  // and 20 high gives x 140, y 70.
  Variant guide = VariantMap{{"x", hover_.x + hover_.width * 0.5}, {"y", hover_.y + hover_.height}};
  if (const auto* page = FindPage(&OfferingPage::join_from, JoinFrom())) {
    guide.Set("scene", page->scene);
  } else {
    VELMO_LOG(Error) << "need imp JoinFrom()";
  }
  guide.Set("meeting_id", ExtractMeetingId(hover));
  VELMO_LOG(Trace) << framework::VariantToString(guide);
  Navigator::Of(context(), framework::PageStack::kWindow).Push(pages::kMultiPayGuide, std::move(guide));

  // The timer's existence also marks this page as the one with the open guide, which
  // DismissMultiDeviceJoinPayGuide() checks first.
  if (!cursor_timer_) {
    cursor_timer_ =
        timer::CreateTimer(WhileAlive(this, [this] { DismissMultiDeviceJoinPayGuideIfNeeded(); }), BASE_HERE);
  }
  cursor_timer_->Start(kCursorPeriodMs, /*repeat=*/true);
  SetPropValue(kPropPayGuideOpen, true);
}

void JoinMeetingBaseViewModel::DismissMultiDeviceJoinPayGuide() {
  if (!cursor_timer_) return;  // An open guide belongs to another page.
  // Reset before the page is popped, so that a further dismissal arriving meanwhile returns at the
  // check above.
  cursor_timer_.reset();
  VELMO_LOG(Trace) << this;
  Navigator::Of(context(), framework::PageStack::kWindow).PopOther(pages::kMultiPayGuide);
  SetPropValue(kPropPayGuideOpen, false);
}

// ---- Closing the guide when the pointer leaves ----

void JoinMeetingBaseViewModel::HandleMultiDeviceMouseMove(const Variant* pointer) {
  constexpr char kX[] = "JoinMeetingBaseMultiDeviceMouseMoveFields_kDoubleX";
  constexpr char kY[] = "JoinMeetingBaseMultiDeviceMouseMoveFields_kDoubleY";
  if (!pointer || !pointer->Has(kX) || !pointer->Has(kY)) {
    VELMO_LOG(Error) << "join meeting multi device mouse move handle failed! params data error!";
    return;
  }
  OnPointerMoved(pointer->GetDouble(kX), pointer->GetDouble(kY));
}

// This view gets no mouse events while the pointer is over the guide, so ask the host for the position.
void JoinMeetingBaseViewModel::DismissMultiDeviceJoinPayGuideIfNeeded() {
  const auto view = context();
  const auto cursor =
      platform_channel::cursor::GetCursorPosition(view ? view->view_context : framework::ViewContext::None);
  // The position is compared with the offer's area, so both must use the same coordinates.
  OnPointerMoved(cursor.x, cursor.y);
}

void JoinMeetingBaseViewModel::OnPointerMoved(double x, double y) {
  Variant size;
  // If the size can't be read, the guide stays open, since its area is then unknown. The timer
  // tries again on its next tick.
  if (!CallModel(pay_guide::kGetGuideSize, Variant::Null(), &size)) {
    VELMO_LOG(Error) << "join meeting multi device mouse move handle failed! get pay guide wnd size failed!";
    return;
  }
  if (!size.Has("width") || !size.Has("height")) {
    VELMO_LOG(Error) << "join meeting multi device mouse move handle failed! get pay guide wnd size data error!";
    return;
  }
  // Until the guide is showing, a pointer outside both areas closes nothing, and the timer keeps
  // running.
  if (!CallModel(pay_guide::kIsGuideShowing)) return;

  const double width = size.GetDouble("width");
  // Centres the guide below the offer, matching the anchor it was opened with. With an offer at x
  // 100, 80 wide, and a guide 200 wide, the left edge is 100 + 40 - 100 = 40.
  const double left = hover_.x + hover_.width * 0.5 - width * 0.5;
  const Rectangle guide{left, hover_.y + hover_.height, width, size.GetDouble("height")};
  // The pointer may move freely between the offer and the guide. Leaving both closes the guide.
  if (!hover_.Contains(x, y) && !guide.Contains(x, y)) DismissMultiDeviceJoinPayGuide();
}

// ---- Guide events ----

void JoinMeetingBaseViewModel::OnEventShowMultiDeviceJoinAlertBeforePay(const Variant* data) {
  if (!data) return;
  const int scene = data->GetInt32("scene");
  // Each subscribed join page receives the event, so the scene decides which one shows the alert.
  if (!IsMyScene(scene)) return;
  const auto* page = FindPage(&OfferingPage::scene, scene);
  multi_device_join::ShowMultiDeviceJoinAlertBeforePay(
      this, static_cast<multi_device_join::SceneForReport>(page ? page->scene_for_report : kOtherSceneForReport), data,
      [this, url = data->GetString("url")](int button) {
        // It is the negative button that leads to the payment page. The URL is copied into the
        // callback because the event data may be gone by the time a button is pressed.
        if (button == kNegative) OpenMultiDeviceJoinPayPageDesktop(web::ReviseWebUrl(url));
      });
}

void JoinMeetingBaseViewModel::OnEventDismissMultiDeviceJoinPayGuide(const Variant* data) {
  // An event without data is ignored, since it can't be matched to a page.
  if (data && IsMyScene(data->GetInt32("scene"))) DismissMultiDeviceJoinPayGuide();
}

}  // namespace velmo
