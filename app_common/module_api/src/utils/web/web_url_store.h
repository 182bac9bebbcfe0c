#pragma once

#include <string>

#include "base/json.h"

// Stores the values behind web_urls.h: one string per URL, each with a default. Main thread only.
namespace velmo_common::utils::web {

enum class WebUrl {
  kHost,
  kSoftServicePath,
  kRegisterPath,
  kCaptchaPath,
  kResetPasswordPath,
  kPrivatePolicy,
  kSoftwareService,
  kContactUs,
  kPremiumPlanBuy,
  kPremiumProductBuy,
  kExchangeCenter,
  kMessageCenterPortal,
  kTestFlightActivity,
  kMeetingInform,
  kCloudRecordSetting,
  kPracticeCenter,
  kPracticeCenterCardList,
  kTrailRoomVideo,
  kWebinarEditor,
  kWebinarSensitiveWordEdit,
  kWebinarQa,
  kMeetingCorpBuy,
  kInmeetingMeetingInfo,
  kOnlineService,
  kCustomLayout,
  kTogetherLayout,
  kCustomLayoutEdit,
  kTogetherLayoutEdit,
  kVipBuy,
  kSsoDomain,
  kSsoDomainPath,
  kSsoBuyingGuide,
  kDeleteAccount,
  kCloudRecordStorage,
  kPersonalInformation,
  kCorpInformationManagement,
  kUserCenterSharedRecordInfo,
  kUserCenterMyGiftCard,
  kUserCenterRecordStorage,
  kVirtualBackgroundMaterialLibrary,
  kSchedulePage,
  kRoomoraIntroduceVideo,
  kRoomoraIntroduce,
  kInstallRoomora,
  kCastoraDownload,
  kEmbedPrivacySetting,
  kWebinarTrailVideo,
  kAuthBot,
  kOAuth,

  kCertifiedDevice,
  kCommercialBuy,
  kMeetingRoom,
  kMeetingRoomManage,
  kPostMeetingSummary,
  kPrivateResetPassword,
  kRoomoraInviteInMeeting,
  kScheduleRedirect,
  kShareToOther,
  kUserCenterMiddleLogin,
  kWholeCaption,

  kEnrollQuestionInfo,
  kIpc,
  kMaxEnrollCountLimit,
  kMeetingPayConfig,
  kSetMeetingPayConfig,
  kMeetingSimpleInfo,
  kMessageCenter,
  kMessageCenterSetting,
  kPrivacyChildren,
  kProfileAvatarClipper,
  kScheduleOpenAppList,
  kScheduleOpenAppMarket,
  kTeamlyDataTransferPermission,
  kToolboxChildPath,
  kUserCenterSharedRecordReplaySetting,
  kVideoHdLearnMore,
  kVipCenter,
  kWebDocUserInfoPath,
  kWebViewModal,

  kAuthQrCode,
  kMultiQrCode,
  kSmsCodeHelp,
  kCorpRegisterCreateSelect,
  kCorpActive,
  kDissolveOrganization,
  kCorpCreate,
  kCorpCreateWithBindPhone,
  kCorpCreateWithSelect,
  kCorpCertify,
  kCorpSupplementInfo,
  kCorpManage,
  kCorpManageInside,
  kCorpInvite,
  kPersonalInvite,
};

// Each area reads its own members of the server's configuration.
enum class UrlArea { kWeb, kLogin, kAccount, kContacts };

// Returns the stored value. For most URLs, the client's host replaces the stored one if it is set.
std::string GetUrl(WebUrl url);

// Stores `value` if it is valid for this URL. Otherwise logs it and keeps the previous value.
void SetUrl(WebUrl url, const std::string& value);

// These return the server's host and the client's host, which is empty if not set. Both references stay valid until the
// process ends, and reflect later changes.
const std::string& ConfiguredHost();
std::string& ChosenHost();

// Sets the host and every URL of the kWeb area that `configuration` contains.
void SetConfiguredUrls(const base::json::JsonValue& configuration);

// Sets the URLs of an area other than kWeb.
void SetConfiguredUrls(UrlArea area, const base::json::JsonValue& configuration);

}  // namespace velmo_common::utils::web
