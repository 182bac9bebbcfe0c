#pragma once

// URLs of the client's pages, for framework::module::Navigator. The comments name some of the parameters.
namespace velmo_common::utils::pages {

constexpr char kInMeeting[] = "velmo://page/inmeeting";                 // from_where, meeting_code, join_from, data ...
constexpr char kMeetingInfo[] = "velmo://page/premeeting/meetinginfo";  // data: {meeting_id}
constexpr char kHome[] = "velmo://page/home";
constexpr char kRecordShare[] = "velmo://page/quick_record/video_share_view";
constexpr char kSettings[] = "velmo://page/setting";  // selected_tab_id, top_most

// Device failures: user_trigger
constexpr char kAudioExceptionAlert[] = "velmo://page/inmeeting/audio_exception_alert";
constexpr char kVideoExceptionAlert[] = "velmo://page/video_exception_alert";  // modal_show_mask

// Login and account
constexpr char kGuide[] = "velmo://page/guide";  // type, need_quick_auth
constexpr char kGuideDesktop[] = "velmo://page/login/guide_desktop";
constexpr char kSwitchLogin[] = "velmo://page/login/switch_login";
constexpr char kLoginLogic[] = "velmo://page/login_logic";
constexpr char kEmail[] = "velmo://page/profile/email";
constexpr char kSwitchAccount[] = "velmo://page/profile/switch_account";  // extra_data, corpid ...
constexpr char kCreateOrganization[] = "velmo://page/profile/create_organization";
constexpr char kLoginRisk[] = "velmo://page/profile/login_risk";
constexpr char kRegistrationCompliance[] = "velmo://page/registration_compliance";  // url

// Web pages: url, use_inner_webview, add_new_task_flag, and options of the window
constexpr char kWebView[] = "velmo://page/webview";
constexpr char kHomeMaskWebView[] = "velmo://page/home_mask_webview";
constexpr char kCompanyContactInvite[] = "velmo://page/company_contact_invite";

// Pages of the status bar and the video settings
constexpr char kDeviceManage[] = "velmo://page/inmeeting/device_manage";     // x
constexpr char kTimeMenu[] = "velmo://page/meeting_elapsedtime";             // menu_x, menu_y, popup_align ...
constexpr char kFaceBeauty[] = "velmo://page/inmeeting/setting/facebeauty";  // beauty_pendant
constexpr char kBackgroundBlur[] = "velmo://page/inmeeting/setting/backgroundblur";

// In a meeting
constexpr char kMemberList[] = "velmo://page/inmeeting/member_list";
constexpr char kSelectMembers[] = "velmo://page/inmeeting/member/select_members";
constexpr char kIndependentContainer[] = "velmo://page/sidebar/independent_container_window";
constexpr char kIndependentMultiTabContainer[] = "velmo://page/sidebar/independent_multi_tab_container_window";
constexpr char kWebApp[] = "velmo://page/web_app";  // open_app_id ...
constexpr char kAudioSelect[] = "velmo://page/inmeeting/audio_select";
constexpr char kMultiPayGuide[] = "velmo://page/multi_pay_guide";  // x, y, scene, meeting_id

}  // namespace velmo_common::utils::pages
