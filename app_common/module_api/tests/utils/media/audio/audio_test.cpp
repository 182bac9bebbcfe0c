#include <gtest/gtest.h>

#include <functional>
#include <tuple>

#include "framework/models/audio_module.h"
#include "framework/models/in_meeting_audio.h"
#include "framework/models/media_devices.h"
#include "framework/models/settings.h"
#include "module_api/framework/resource.h"
#include "module_api/utils/foundation/localized_text.h"
#include "module_api/utils/media/audio/audio_access.h"
#include "module_api/utils/media/audio/audio_connect.h"
#include "module_api/utils/media/audio/audio_devices.h"
#include "module_api/utils/media/audio/audio_preview.h"
#include "module_api/utils/media/audio/audio_processing.h"
#include "module_api/utils/media/audio/professional_audio.h"
#include "testing/client.h"
#include "velmosdk/services.h"

namespace velmo_common::utils::audio {
namespace {

using namespace models::audio_module;
using platform_test::Map;
using Calls = std::vector<Variant>;
namespace in_meeting = models::in_meeting_audio;

class Audio : public testing::Test {
 protected:
  platform_test::Client client;
};

TEST_F(Audio, QueriesReturnTheModulesAnswerOrTheirDefault) {
  const struct {
    Call function;
    Variant (*query)();
    Variant parameter, answer, fallback;
  } kQueries[] = {
      {kGetMicSystemDefaultDevice, []() -> Variant { return GetMicSystemDefaultDevice(); }, {}, "mic", ""},
      {kGetSpeakerSystemDefaultDevice, []() -> Variant { return GetSpeakerSystemDefaultDevice(); }, {}, "spk", ""},
      {kGetMicVolume, []() -> Variant { return GetMicVolume(""); }, "", 11, 0},
      {kGetMicDynamicVolume, []() -> Variant { return GetMicDynamicVolume("d"); }, "d", 12, 0},
      {kGetSpeakerVolume, []() -> Variant { return GetSpeakerVolume("d"); }, "d", -13, 0},
      {kGetSpeakerSystemVolume, []() -> Variant { return GetSpeakerSystemVolume("d"); }, "d", 400, 0},
      {kGetAccompanyVolume, []() -> Variant { return GetAccompanyVolume(); }, {}, 15, 0},
      {kIsSystemSpeakerMute, []() -> Variant { return IsSystemSpeakerMute(false); }, false, true, false},
      {kSetSystemSpeakerMute, []() -> Variant { return SetSystemSpeakerMute(true); }, true, true, false},
      {kSetVirtualSystemSpeakerMute, []() -> Variant { return SetVirtualSystemSpeakerMute(true); }, true, true, false},
      {kSetSpeakerMode, []() -> Variant { return SetSpeakerMode(2); }, 2, true, false},
      {kGetSystemEffectMode, []() -> Variant { return GetAudioSystemEffectMode(); }, {}, 0, 2},
      {kGetNsLevel, []() -> Variant { return GetAudioNsLevel(); }, {}, 4, 3},
      {kGetAudioConnectMode, []() -> Variant { return GetAudioConnectMode(); }, {}, 1, 0},
      {kGetLastMicOnState, []() -> Variant { return GetLastMicOnState(); }, {}, 2, 0},
      {kGetAudioPushedType, []() -> Variant { return GetAudioPushedType(); }, {}, 5, 0},
  };
  for (const auto& row : kQueries) {
    SCOPED_TRACE(row.function);
    EXPECT_EQ(row.query(), row.fallback);
    client.Answer(row.function, row.answer);
    EXPECT_EQ(row.query(), row.answer);
    EXPECT_EQ(client.Calls(row.function), Calls(2, row.parameter));
    EXPECT_EQ(client.InitialResults(row.function), Calls(2));
  }

  const std::pair<Call, bool (*)()> kFlags[] = {
      {kGetCurrentSpeakerList, GetCurrentSpeakerList},
      {kIsSpeakerModeEarphoneEnabled, IsSpeakerModeEarphoneEnable},
      {kIsBweEnabled, IsEnableAudioBWE},
      {kIsSmartEnabled, IsEnableAudioSmart},
      {kIsAutoMicVolumeEnabled, IsEnableAutoMicVolume},
      {kIsMusicModeEnabled, IsEnableMusicMode},
      {kIsDriveModeEnabled, IsEnableDriveMode},
      {kIsBweSupported, IsSupportAudioBWE},
      {kIsDenoiseSupported, IsSupportAudioDenoise},
      {kIsSmartSupported, IsSupportAudioSmart},
      {kIsAudioPushed, IsAudioPushed},
  };
  for (const auto& [function, query] : kFlags) {
    EXPECT_FALSE(query()) << function;
    client.Answer(function, true);
    EXPECT_TRUE(query()) << function;
    EXPECT_EQ(client.InitialResults(function), Calls(2)) << function;
  }
}

TEST_F(Audio, CommandsSendTheirArguments) {
  const Variant volume = VariantMap{{"device_id", "d"}, {"volume", 50}};
  const std::tuple<Call, void (*)(), Variant> kCommands[] = {
      {kSetMicVolume, [] { SetMicVolume("d", 50); }, volume},
      {kSetSpeakerVolume, [] { SetSpeakerVolume("d", 50); }, volume},
      {kSetSpeakerSystemVolume, [] { SetSpeakerSystemVolume("d", 50); }, volume},
      {kMuteAudioOutput, [] { MuteAudioOutput(false); }, false},
      {kRebootAudioDriver, RebootAudioDriver, true},
      {kUpdateMicState, UpdateMicState, {}},
      {kMusicModeChanged, NotifyMusicModeChanged, true},
      {kResetVocalEnhancement, ResetVocalEnhancement, {}},
  };
  for (const auto& [function, command, parameter] : kCommands) {
    command();
    EXPECT_EQ(client.Calls(function), Calls{parameter}) << function;
  }
}

TEST_F(Audio, EndPointIdIsAddedOnlyToAMap) {
  client.Answer(kGetMicEndPointId, "end");
  Variant array = VariantArray{}, map = VariantMap{{"other", 1}};
  EXPECT_FALSE(GetMicEndPointId("d", nullptr));
  EXPECT_FALSE(GetMicEndPointId("d", &array));
  EXPECT_FALSE(GetSpeakerEndPointId("s", &map));
  EXPECT_EQ(map.Size(), 1u);
  EXPECT_TRUE(GetMicEndPointId("d", &map));
  EXPECT_EQ(map, Map(R"({"other": 1, "endpoint_id": "end"})"));
  EXPECT_EQ(client.Calls(kGetMicEndPointId), Calls{"d"});
  EXPECT_EQ(client.Calls(kGetSpeakerEndPointId), Calls{"s"});
}

TEST_F(Audio, EmptyIdSelectsTheSystemsDefaultSpeaker) {
  client.Answer(&velmosdk::IDeviceService::GetSpeakerVolume, [](const char* id) { return id ? std::atoi(id) : 99; });
  EXPECT_EQ(GetSystemSpeakerVolume(""), 99);
  EXPECT_EQ(GetSystemSpeakerVolume("7"), 7);
  client.Answer(&velmosdk::utils::service::GetDeviceService, nullptr);
  EXPECT_EQ(GetSystemSpeakerVolume("7"), 0);
}

TEST_F(Audio, SomeSwitchesAreAlsoStoredAsIntegers) {
  const std::tuple<Call, void (*)(bool), const char*> kSwitches[] = {
      {kEnableBwe, EnableAudioBWE, "audio.ai.bwe.local"},
      {kEnableSmart, EnableAudioSmart, "audio.ai.smart.local"},
      {kEnableAutoMicVolume, EnableAutoMicVolume, "audio.ai.automicvolume.local"},
      {kEnableMusicMode, EnableMusicMode, nullptr},
      {kEnableDriveMode, EnableDriveMode, nullptr},
      {kEnableOccupyMic, EnableOccupyMic, nullptr},
      {kEnableSpeakerEnhance, EnableSpeakerEnhance, nullptr},
      {kEnableStartMic, EnableAudioStartMic, nullptr},
  };
  for (const auto& [function, enable, key] : kSwitches) {
    client.calls.clear();
    enable(true);
    enable(false);
    EXPECT_EQ(client.Calls(function), (Calls{true, false}));
    const Calls writes = key ? Calls{VariantMap{{key, 1}}, VariantMap{{key, 0}}} : Calls{};
    EXPECT_EQ(client.Calls(models::settings::kWriteSettingsB), writes);
  }

  SetAudioSystemEffectMode(3);
  EXPECT_EQ(client.Calls(kSetSystemEffectMode), Calls{3});
  EXPECT_EQ(client.Calls(models::settings::kWriteSettings), Calls{Map(R"({"audio.sytem.effect.level.local": 3})")});
  EnableShareAudio(true);
  EXPECT_EQ(client.Calls(in_meeting::kEnableShareAudio), Calls{true});
}

TEST_F(Audio, UnknownNoiseSuppressionLevelsBecomeZero) {
  SetAudioNsLevel(static_cast<velmosdk::AudioNsLevelType>(2), "user");
  SetAudioNsLevel(static_cast<velmosdk::AudioNsLevelType>(7), nullptr);
  EXPECT_EQ(client.Calls(kSetNsLevel), (Calls{2, 0}));
  EXPECT_EQ(client.Calls(models::settings::kWriteSettingsB).back(), Map(R"({"audio.denoise.nslevel.local": 7})"));
  for (const int value : {0, 9}) {
    client.Answer(kGetNsLevel, value);
    EXPECT_EQ(GetAudioNsLevel(), 0);
  }
}

TEST_F(Audio, ProfessionalOptionsAreStoredAndAnnounced) {
  constexpr int kSilent = -1;
  const struct {
    bool (*get)();
    void (*set)(bool);
    const char* key;
    bool def;
    int reason;
  } kOptions[] = {
      {GetProfessionalMusicModeEnable, EnableProfessionalMusicMode, "pro_music_mode.enable", false, 0},
      {GetEchoCancellationModeEnable, EnableEchoCancellationMode, "pro_music_mode.enable_ec", true, 0},
      {GetHighFidelityModeEnable, EnableHighFidelityMode, "pro_music_mode.enable_hf", true, 0},
      {GetStereoModeEnable, EnableStereoMode, "pro_music_mode.enable_stereo", false, 0},
      {GetProfessionalAudioModeAGCEnable, EnableProfessionalAudioModeAGC, "pro_music_mode.enable_for_agc.", false, 0},
      {GetProfessionalMusicModeEnableForAllDevices, EnableProfessionalMusicModeForAllDevices,
       "pro_music_mode.enable_for_all_devices", false, 1},
      {[] { return GetProfessionalMusicModeEnableForDevice("mic1"); },
       [](bool on) { EnableProfessionalMusicModeForDevice("mic1", on); },
       "pro_music_mode.enable_for_device.bWljMQ==", false, 2},
      {GetHistoryCompatibleState, ChangeHistoryCompatibleState, "pro_music_mode.histort_compatible", false, kSilent},
      {GetSuppreNoiseModeEnable, EnableSuppreNoiseMode, "pro_suppre_nosie_mode.enable", false, kSilent},
      {GetSuppreNoiseRadioMode, ChangeSuppreNoiseRadioMode, "pro_suppre_nosie_is_auto.enable", true, kSilent},
      {GetEnhanceVoicePrintStatus, ChangeEnhanceVoicePrintStatus, "pro_ehance_voice_is_recorded.enable", false,
       kSilent},
      {IsFirstTimeUseEnhanceVoice, UsedEnhanceVoice, "is_first_time_use_enhance_voice.enable", true, kSilent},
  };
  for (const auto& option : kOptions) {
    SCOPED_TRACE(option.key);
    client.calls.clear();
    EXPECT_EQ(option.get(), option.def);
    option.set(!option.def);
    EXPECT_EQ(option.get(), !option.def);
    EXPECT_EQ(client.Calls(models::settings::kWriteSettingsB), (Calls{VariantMap{{option.key, !option.def}}}));
    EXPECT_EQ(client.Calls(in_meeting::kProMusicModeChanged),
              (option.reason == kSilent ? Calls{} : Calls{VariantMap{{"reason", option.reason}}}));
  }

  client.calls.clear();
  EnableProfessionalMusicModeForDevice(nullptr, true);
  EXPECT_FALSE(GetProfessionalMusicModeEnableForDevice(nullptr));
  EXPECT_TRUE(client.calls.empty());
}

TEST_F(Audio, VoiceModeSelectsEnhancementOrMusic) {
  for (const int mode : {0, 1, 2}) {
    ChangeEnhanceVoiceMode(mode);
    EXPECT_EQ(client.settings["pro_enhance_voice.INT32"], mode);
    EXPECT_EQ(GetVoiceEnhancementModeEnable(), mode == 1);
    EXPECT_EQ(GetProfessionalMusicModeEnableNew(), mode == 2);
  }
  EXPECT_TRUE(client.Calls(models::settings::kReadSetting).empty());
  EXPECT_TRUE(client.Calls(models::settings::kWriteSettings).empty());
}

TEST_F(Audio, RequestsForwardOnlyTheKeysThatTheModuleKnows) {
  const Variant params = Map(R"({"device_id": "d", "start": true, "is_grant": true, "loop_count": 2, "extra": 1})");
  const std::tuple<Call, bool (*)(const Variant*), const char*> kRequests[] = {
      {kPreviewMic, PreviewMic, R"({"device_id": "d", "on": false})"},
      {kPreviewSpeaker, PreviewSpeaker, R"({"device_id": "d", "on": false, "file_path": "", "loop_count": 2})"},
      {kDetectMicRecord, AudioDetectMicRecord, R"({"device_id": "d", "on": true, "file_path": ""})"},
      {kPushAudio, PushAudio,
       R"({"audio_permission_request": false, "is_grant": true, "enable_push_audio": false, "from_user": false,
           "type": 0})"},
  };
  for (const auto& [function, request, sent] : kRequests) {
    client.Answer(function, 1);
    const Variant array = VariantArray{};
    EXPECT_FALSE(request(nullptr));
    EXPECT_FALSE(request(&array));
    EXPECT_TRUE(request(&params));
    EXPECT_EQ(client.Calls(function), Calls{Map(sent)});
    EXPECT_EQ(client.InitialResults(function), Calls(1));
  }
}

TEST_F(Audio, PreviewsStartOnTheGivenDeviceWithTheGivenFile) {
  const Variant params = Map(R"({"device_id": "d", "on": true, "file_path": "a.wav"})");
  const std::tuple<Call, bool (*)(const Variant*), const char*> kRequests[] = {
      {kPreviewMic, PreviewMic, R"({"device_id": "d", "on": true})"},
      {kPreviewSpeaker, PreviewSpeaker, R"({"device_id": "d", "on": true, "file_path": "a.wav", "loop_count": 0})"},
      // A recording is started by "start", not by "on".
      {kDetectMicRecord, AudioDetectMicRecord, R"({"device_id": "d", "on": false, "file_path": "a.wav"})"},
  };
  for (const auto& [function, request, sent] : kRequests) {
    request(&params);
    EXPECT_EQ(client.Calls(function), Calls{Map(sent)});
  }
}

TEST_F(Audio, PlaysOnTheSelectedOrTheSystemsSpeaker) {
  client.Answer(models::media_devices::kGetCurrentSpeaker, VariantMap{{"device_id", "selected"}});
  client.Answer(kGetSpeakerSystemDefaultDevice, "system");
  client.Answer(kPreviewSpeaker, true);
  EXPECT_TRUE(PlayAudioOnDefaultSpeaker(true, "a.wav", 3));
  EXPECT_EQ(client.Calls(kPreviewSpeaker).back(),
            Map(R"({"device_id": "selected", "on": true, "file_path": "a.wav", "loop_count": 3})"));
  EXPECT_EQ(client.InitialResults(models::media_devices::kGetSpeakerConnectMode), Calls{VariantMap{}});
  EXPECT_EQ(client.InitialResults(models::media_devices::kGetCurrentSpeaker), Calls{VariantMap{}});

  client.Answer(models::media_devices::kGetSpeakerConnectMode, VariantMap{{"speaker_connect_mode", 2}});
  PrepareAudioPlayerOnDefaultSpeaker();
  EXPECT_EQ(client.Last("IMediaEngine::StartSpeaker"), Map(R"({"device_id": "system", "on": true})"));

  // Only a boolean counts as success, and only a failed start is logged.
  client.Answer(kPreviewSpeaker, 1);
  EXPECT_FALSE(PlayAudioOnDefaultSpeaker(false, "a.wav", 0));
  EXPECT_FALSE(PlayAudioOnDefaultSpeaker(true, "a.wav", 0));
  EXPECT_EQ(client.TakeLog(3), std::vector<std::string>{"preview speaker failed, device_id = system"});
}

TEST_F(Audio, JoinStateIsWrittenOnlyIfTheModuleAnswers) {
  Variant record = VariantMap{{"other", 1}}, forced;
  EXPECT_FALSE(GetDefaultMicState(&record));
  EXPECT_FALSE(GetForceMicOnWhenJoined(&forced));
  EXPECT_EQ(record.Size(), 1u);
  EXPECT_TRUE(forced.IsNull());

  client.Answer(kGetDefaultMicState, VariantMap{{"default_mic_on", 1}});
  client.Answer(kGetForceMicOnWhenJoined, 1);
  EXPECT_FALSE(GetDefaultMicState(&forced));
  EXPECT_FALSE(GetForceMicOnWhenJoined(nullptr));
  EXPECT_TRUE(GetDefaultMicState(&record));
  EXPECT_TRUE(GetForceMicOnWhenJoined(&forced));
  EXPECT_EQ(record, Map(R"({"other": 1, "default_mic_on": true, "default_mic_off_reason": 0})"));
  EXPECT_EQ(forced, true);
}

TEST_F(Audio, ChoicePageIsNotShownToTelephoneUsers) {
  const auto context = std::make_shared<framework::Context>();
  client.Answer(kGetAudioConnectMode, 2);
  ShowDesktopSelectVideoDevice(context, Variant());
  EXPECT_TRUE(client.Pages(framework::PageStack::kWindow).empty());

  client.Answer(kGetAudioConnectMode, 0);
  ShowDesktopSelectVideoDevice(context, VariantMap{{"from", "join"}});
  EXPECT_EQ(client.Pages(framework::PageStack::kWindow),
            std::vector<std::string>{"velmo://page/inmeeting/audio_select"});
  EXPECT_EQ(client.Last("Navigator::Push")["parameters"]["from"], "join");
  ASSERT_EQ(client.events.size(), 1u);
  EXPECT_EQ(client.events[0].name, "e#meeting#join_audio#click");
}

TEST_F(Audio, ChoiceAlertConnectsOnlyIfAccepted) {
  using Page = framework::UIViewModel;
  const auto page = std::make_shared<Page>();
  client.Show(page);
  const std::tuple<int, bool, std::vector<bool>> kCases[] = {{Page::kNegative, false, {}},
                                                             {Page::kNegative, true, {true}},
                                                             {Page::kClose, true, {}},
                                                             {Page::kPositive, false, {false}}};
  for (const auto& [button, allow_done, expected] : kCases) {
    EXPECT_TRUE(client.Calls(kSetAudioConnectMode).empty());
    std::vector<bool> done;
    ShowMobileSelectVideoDevice(
        page.get(), [&](bool value) { done.push_back(value); }, allow_done);
    client.alerts.back().Press(button);
    EXPECT_EQ(done, expected);
  }
  EXPECT_EQ(client.Calls(kSetAudioConnectMode), Calls{Map(R"({"audio_connect_mode": 1, "from_join": false,
      "default_mic_on": false, "connect_local_by_user": true})")});
  EXPECT_EQ(client.Calls(in_meeting::kConnectChosenOnAlert).size(), 1u);
  EXPECT_EQ(client.Calls(in_meeting::kFollowUpConnectMode), Calls{2});
  EXPECT_EQ(client.events, (std::vector<platform_test::Event>{{"connect_audio", {{"connect", "1"}}}}));
}

TEST_F(Audio, MicIsAccessibleOnlyInStateOne) {
  const Variant params = VariantMap{{"from", "join"}};
  Variant access;
  EXPECT_FALSE(GetMicAccessibility(nullptr, &access));
  EXPECT_TRUE(access.IsNull());
  for (const int state : {1, 2}) {
    client.Answer(kGetMicAccessState, state);
    EXPECT_TRUE(GetMicAccessibility(&params, &access));
    EXPECT_EQ(access, (VariantMap{{"mic_accessible", state == 1}, {"mic_state", state}}));
  }
  EXPECT_EQ(client.Calls(kGetMicAccessState), (Calls{"unknown", "join", "join"}));
}

TEST_F(Audio, PermissionAlertLeadsToThePrivacySettings) {
  framework::Resource::InitInstance();
  client.texts = {{0xDD7E21D7_id, "Velmo"},  {0x56BA93CF_id, "{app_name} needs it"},
                  {0x14BA0763_id, "text"},   {0x26C9CFC3_id, "open"},
                  {0x891AA327_id, "cancel"}, {0x9C93E9E8_id, "word"}};
  Variant data = VariantMap{{"type", 5}, {"other", 1}};
  MakeMicNotAccessData(data);
  EXPECT_EQ(data, Map(R"({"other": 1, "type": 0, "guide_title": "Velmo needs it", "guide_text": "text",
      "confirm_command": "ms-settings:privacy-microphone", "confirm_button_text": "open",
      "cancel_button_text": "cancel", "guide_text_key_word": "word"})"));
}

TEST_F(Audio, NewAlertStyleNeedsExactlyTheIntegerOne) {
  for (const Variant& value : {Variant(1), Variant(2), Variant(true)}) {
    client.SetSwitch("inmeeting", "audio_device_exception_open_new_style", value);
    EXPECT_EQ(IsNewAudioDeviceExceptionOpen(), value == 1);
  }
}

}  // namespace
}  // namespace velmo_common::utils::audio
