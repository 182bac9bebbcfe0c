#include "module_api/utils/meeting/avatar.h"

#include "framework/models/authorization.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/foundation/model_call.h"
#include "util/crypto.h"
#include "util/file.h"
#include "velmosdk/environment.h"

namespace velmo_common::utils {

std::string GetAvatar() {
  std::string url = AskModel<Variant>(models::authorization::kQueryAuthData).GetString("avatar_url");
  if (url.empty()) VELMO_LOG(Notice) << "avatar is empty";
  return url;
}

std::string GetAvatarImagePath(const std::string& url) {
  const std::string folder = GetAvatarPath();
  util::file::EnsureDirExist(folder);
  return util::file::MakeFilePath(folder, util::crypto::Md5(url));
}

}  // namespace velmo_common::utils
