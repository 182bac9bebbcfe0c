#pragma once

#include <string>

#include "base/json.h"

// What stands behind web_urls.h: one text for each address, with a default. Main looper.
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

// As stored or moved to the host that the client has chosen, whichever the address is meant for.
std::string GetUrl(WebUrl url);
// Stored when it is what the address needs; else the log tells, and what was there stays.
void SetUrl(WebUrl url, const std::string& value);
// Both references stay valid until the process ends, and reflect later changes.
const std::string& ConfiguredHost();
std::string& ChosenHost();  // by the client; empty: none

// Sets every address that the server's configuration carries.
void SetConfiguredUrls(const base::json::JsonValue& configuration);

// Sets the URLs of an area other than kWeb.
void SetConfiguredUrls(UrlArea area, const base::json::JsonValue& configuration);

}  // namespace velmo_common::utils::web
