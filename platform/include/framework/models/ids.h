#pragma once

// The numbers of the client's module models: GetAppModuleModel(models::kMembers). Functions and events of each stand in
// a header and a namespace of its own: models::members::kGetSelf. Services have numbers of their own, in ServiceId, and
// their functions stand in the same way: models::platform_channel::kCallMethod.
//
// Each function and event knows its model: ModelOf(models::members::kGetSelf) is kMembers, so whoever asks with the
// library's AskModel names the function alone. Models that share one set of names are told apart by their number.
//
// Beside a function: what it takes -> what it answers. Beside an event: its payload.
//   {a, b: string, c: 7}  a map with two strings and the int32 7
//   absent = x            what callers read when the key is missing
//   the call's bool       the answer is what Call returns; there is no result
//   P2PCall, AsyncCall    asked through that operation
//   priority              an event of the priority channel
//   not read              whatever it carries, nobody reads it
// Nothing beside a name: it takes, answers or carries nothing.
//
// Pointers to records that an answer holds belong to the model. They are never null, since for an unknown entry the
// call fails, and they are good until the model next changes its records. Functions that a caller passes by pointer
// (*_block) stay the caller's until it has removed the item; call a copy, because a function may remove its own item.
// A change has taken place before the event that tells of it.
namespace models {

enum Id : int {
  kApplication = 501,
  kEventBus = 502,
  kAuthorization = 504,
  kPreMeeting = 505,
  kMembers = 508,
  kMediaDevices = 509,
  kInMeetingAudio = 510,
  kInMeetingVideo = 511,
  kBeautyEngine = 512,
  kCameraPreview = 513,
  kInMeeting = 514,
  kAttendance = 516,
  kSettings = 517,
  kRelaunch = 519,
  kMeetingSettings = 523,
  kChat = 524,
  kChatRecord = 525,
  kChatPolicy = 526,
  kWebinarChatGroup = 527,
  kPrivateChat = 528,
  kDockWindows = 533,
  kMultiScreenLock = 534,
  kLogin = 535,
  kAccount = 537,
  kImageDownload = 538,
  kUiControlConfig = 539,
  kPayPage = 542,
  kJoinConditions = 556,
  kCustomLayout = 557,
  kHelpLinks = 559,
  kVoiceActivation = 562,
  kHideSwitches = 567,
  kVideoStreams = 569,
  kEmoji = 570,
  kTipTexts = 571,
  kCast = 575,
  kLayoutInformation = 582,
  kTimeZoneNames = 587,
  kMeetingMode = 590,
  kMainWindow = 591,
  kSecondaryWindow = 592,
  kRedDots = 595,
  kTrialRoom = 601,
  kVideoUsers = 603,
  kTimeZones = 604,
  kSelfPermissions = 609,
  kMeetingList = 614,
  kNotificationCard = 615,
  kWebAppToolBox = 616,
  kOverseasAccount = 618,
  kRoomSwitch = 622,
  kOnePersonOvertime = 625,
  kVoiceActivatedView = 626,
  kPresenterRecordMain = 627,
  kPresenterRecordSecondary = 628,
  kPresenterFullScreen = 629,
  kSpotlightVideo = 634,
  kSidebarApps = 641,
  kInAppConfig = 645,
  kDocumentSharing = 647,
  kVoiceEnhancement = 654,
  kSidebarTabs = 656,
  kIndependentSidebarTabs = 657,
  kWebinarPreparation = 670,
  kOpenAppReport = 678,
  kWebinarWarmUp = 681,
  kMessageBar = 693,
  kPresenterRecordSideList1 = 704,
  kPresenterRecordSideList0 = 705,
  kSecurityControl = 706,
  kInMeetingAlarm = 712,
  kMeetingTimeLimit = 714,
  kClientLanguage = 715,
  kViewModelLifecycle = 716,
  kNotificationCenter = 721,
  kAccountSafety = 723,
  kTeamdeskDocuments = 725,
  kPictureInPicture = 10002,
  kOutsideSidebarApps = 10011,
  kChatCache = 10016,
  kShortcutKeys = 10017,
  kDialIn = 10025,
  kProFeatureConfig = 10027,
  kUpgradeGuide = 10028,
  kMeetingProFeature = 10031,
  kVideoPush = 10032,
  kPendants = 10033,
  kCollaboration = 10039,
  kVideoDecoration = 10049,
  kTimeType = 10056,
  kSidebarPolicy = 10058,
  kWindowPosition = 10062,
  kMultiJoinIdentify = 10065,
  kMultiDevicePayGuide = 10068,
  kMultiDevice = 10069,
  kLocalDevice = 10070,
  kPackageUpgrade = 10071,
  kAppTheme = 10074,
  kInMeetingChat = 1000001,
  kBreakoutRoom = 1000005,
  kLiveStreaming = 1000007,
  kSettingsWindow = 1000008,
  kAppBox = 1000015,
  kRecording = 1000018,
  kSharing = 1000021,
  kMemberExport = 1000026,
  kMemberList = 1000029,
  kPromotion = 1000041,
  kMixedRollout = 1000043,
  kTips = 1000046,
  kAfterMeeting = 1000054,
  kAudioModule = 10000002,
  kSelfInfo = 10000003,
};

}  // namespace models
