#include "module_api/utils/meeting/nickname_avatar.h"

#include <algorithm>
#include <list>
#include <map>
#include <optional>
#include <stdexcept>

#include "module_api/utils/foundation/analytics.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/scope_singleton.h"
#include "module_api/utils/foundation/server_switch.h"
#include "module_api/utils/foundation/setting_item.h"
#include "util/stringhelp.h"

namespace velmo_common::utils {
namespace {

constexpr SettingItem<bool> kNewRule{"user.profile.enable_new_avatar_nickname", true};
constexpr char kNothing[] = "*";
constexpr size_t kAvatarLength = 2;

bool IsEnglishLetter(char16_t unit) { return (unit >= u'A' && unit <= u'Z') || (unit >= u'a' && unit <= u'z'); }
bool IsDigit(char16_t unit) { return unit >= u'0' && unit <= u'9'; }
bool IsChinese(char16_t unit) { return unit >= 0x4E00 && unit <= 0x9FA5; }
bool IsAvatarSkippedChar(char16_t unit) { return !IsEnglishLetter(unit) && !IsDigit(unit) && !IsChinese(unit); }

char16_t Upper(char16_t letter) { return letter >= u'a' ? letter - u'a' + u'A' : letter; }

// Converts to UTF-16. Returns nullopt for invalid UTF-8, which is possible because nicknames come from other users.
std::optional<std::u16string> ToUnits(const std::string& nickname) {
  try {
    return util::stringhelp::StringToWString(nickname);
  } catch (const std::exception& error) {
    VELMO_LOG(Warning) << "[login-module] nick name format error: " << error.what();
    return std::nullopt;
  }
}

std::string LastUnits(const std::u16string& text) {
  return util::stringhelp::UnicodeToUtf8(text.substr(text.size() - std::min(text.size(), kAvatarLength)));
}

// An LRU cache of the nicknames for which the new rule failed. It prevents the same failure from being reported
// repeatedly.
class ReportedNicknames {
 public:
  static ReportedNicknames* GetInstance() { return ScopeSingleton<ReportedNicknames>::Get(); }

  // Marks `nickname` as the most recently used. Returns false if it is not in the cache.
  bool Renew(const std::string& nickname) {
    const auto known = index_.find(nickname);
    if (known == index_.end()) return false;
    newest_first_.splice(newest_first_.begin(), newest_first_, known->second);
    return true;
  }

  void Add(const std::string& nickname) {
    newest_first_.push_front(nickname);
    index_[nickname] = newest_first_.begin();
    if (newest_first_.size() > kCapacity) RemoveOldest();
  }

 private:
  static constexpr size_t kCapacity = 100;

  void RemoveOldest() {
    VELMO_LOG(Trace) << "delete: nickname length = " << newest_first_.back().size();
    index_.erase(newest_first_.back());
    newest_first_.pop_back();
  }

  std::list<std::string> newest_first_;
  std::map<std::string, std::list<std::string>::iterator> index_;
};

void FollowServerSwitch() {
  const Variant server = GetUIControlConfigValue("profile", "enable_new_avatar_nickname");
  if (!server.IsBoolean() || server.AsBoolean() == kNewRule.GetThroughIntRead()) return;
  kNewRule.Set(server.AsBoolean());
  VELMO_LOG(Trace) << "[login-module] enable_new_avatar_nickname: " << server.AsBoolean();
}

void ReportFailure(const std::string& nickname, bool found) {
  auto* reported = ReportedNicknames::GetInstance();
  if (reported->Renew(nickname)) return;
  VELMO_LOG(Warning) << "[login-module] GetNewNicknameAvatar result: " << found
                     << ", nickname length: " << nickname.size();
  analytics::LogEventWithProperty("e#avatar_nickname_error_case", "avatar_nickname", nickname);
  reported->Add(nickname);
}

// Scans backwards, skipping unsupported characters, until it has at least two and the last one read is not a letter. If
// the scanned part begins with a letter, returns that letter in upper case. Otherwise returns its last two characters.
std::string GetOldNicknameAvatar(const std::string& nickname) {
  const std::optional<std::u16string> units = ToUnits(nickname);
  if (!units) return kNothing;
  std::u16string kept;
  for (auto unit = units->rbegin(); unit != units->rend(); ++unit) {
    if (IsAvatarSkippedChar(*unit)) continue;
    kept += *unit;
    if (!IsEnglishLetter(*unit) && kept.size() >= kAvatarLength) break;
  }
  if (kept.empty()) return kNothing;
  std::reverse(kept.begin(), kept.end());
  return IsEnglishLetter(kept.front()) ? std::string(1, static_cast<char>(Upper(kept.front()))) : LastUnits(kept);
}

}  // namespace

std::string GetNicknameAvatar(const std::string& nickname) {
  FollowServerSwitch();
  if (!nickname.empty() && kNewRule.GetThroughIntRead()) {
    std::string avatar;
    const bool found = GetNewNicknameAvatar(nickname, &avatar);
    if (found && !avatar.empty()) return avatar;
    ReportFailure(nickname, found);
  }
  return GetOldNicknameAvatar(nickname);
}

bool GetNewNicknameAvatar(const std::string& nickname, std::string* out) {
  const std::optional<std::u16string> units = ToUnits(nickname);
  if (!units) return false;
  std::u16string chinese, digits;
  bool has_letter = false;
  for (char16_t unit : *units) {
    if (IsChinese(unit)) chinese += unit;
    if (IsDigit(unit)) digits += unit;
    has_letter |= IsEnglishLetter(unit);
  }
  if (chinese.empty() && has_letter) return GetNewNicknameEnglishAvatar(nickname, out);
  const std::u16string& chosen = chinese.empty() ? digits : chinese;
  if (chosen.empty()) return false;
  if (out) *out = LastUnits(chosen);
  return true;
}

bool GetNewNicknameEnglishAvatar(const std::string& nickname, std::string* out) {
  const std::optional<std::u16string> units = ToUnits(nickname);
  if (!units) return false;
  std::string initials;
  bool in_word = false;  // True once the current word's initial has been taken.
  for (char16_t unit : *units) {
    if (unit == u' ') in_word = false;
    if (in_word || !IsEnglishLetter(unit)) continue;
    initials += static_cast<char>(Upper(unit));
    in_word = true;
  }
  if (initials.empty()) return false;
  if (out) *out = initials.substr(0, kAvatarLength);
  return true;
}

}  // namespace velmo_common::utils
