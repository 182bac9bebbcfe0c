#pragma once

// The ids of the client's module models, and the notation used in this folder.
//
// Each model has a header and a namespace that name its functions (enum Call) and events (enum Event), such as
// models::members::kGetSelf. Services are described in the same way, but their ids are in framework::module::ServiceId.
// ModelOf() maps a function or event to its model, so AskModel() needs only the function. Where several models share
// one set of names, ModelOf() returns the one whose header defines them; pass the id explicitly for the others.
//
// The comment beside or above a function is its contract, as "parameter -> result". Without an arrow there is no
// result, and with nothing before the arrow there is no parameter. The comment beside an event is its payload. A name
// without a comment has no parameter, result or payload.
//
//   {a, b: string, c: 7}         A map with the strings "a" and "b", and the int32 "c", which is always 7.
//   string: user id              A plain value and its meaning.
//   any                          A value of any type.
//   none                         A null pointer, or no result. After "=", it means that there is no such item.
//   further keys                 The map may have other keys too.
//   (absent = x)                 Callers assume x if the key is missing.
//   (s), (ms)                    The unit: seconds or milliseconds.
//   as kOther                    The same as for kOther.
//   the call's bool              The result is the return value of Call(). `result` is not written.
//   false = x                    Call() returns false to mean x.
//   null = x                     A null result means x.
//   written into the parameter   The model replies by modifying the caller's parameter; see base::variant::Writable().
//   written into the payload     Subscribers reply by modifying the event's payload.
//   the caller's value           The library forwards what its own caller passed.
//   forwarded                    The library passes the value on without interpreting it.
//   not read                     The library ignores the value.
//   P2PCall, AsyncCall           The function is called through that method instead of Call().
//   priority                     The event is subscribed to on the priority channel; see framework::PriorityModel.
//
// Records that are returned by pointer belong to the model, and are valid until it next changes its records. The
// pointers are never null: the call fails for an unknown entry. Callbacks that are passed by pointer (the *_block keys)
// belong to the caller, which keeps them alive until it has removed the item or the item's own remove callback has
// run. The model must invoke a copy, because a callback may remove its own item.
//
// An event that reports a change is fired after the change, so its subscribers already see the new state.
//
// testing/model_names.cmake parses these headers. Keep the form `kName = number`, the one-line ModelOf(), and the words
// "-> bool" and "-> the call's bool", which the test client follows.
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
