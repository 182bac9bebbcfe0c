#pragma once

#include "framework/models/ids.h"

namespace models::chat {

enum Call : int {
  kGetUnreadCount = 13,            // -> uint32
  kGetConversationPeer = 16,       // string: conversation id -> {app_id, app_uid: string}
  kGetPictureDownloadStatus = 38,  // {local_msg_id: string (optional), meeting_id: string} -> {thumb_download_status,
                                   // large_download_status, orig_download_status: uint32}
  kResendMessage = 64,             // string: message id
};

constexpr Id ModelOf(Call) { return kChat; }

}  // namespace models::chat
