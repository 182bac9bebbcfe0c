/*
 * Turns two message channel settings into yes-or-no answers: zero means no, every other value yes.
 */
#include "module_api/utils/meeting/message_channel.h"

namespace velmo_common::utils {

bool IsDirectedOpenWebApp(velmosdk::MsgChannelOpenConfigDirectedType type) { return type != 0; }
bool NeedToShowNotification(velmosdk::MsgChannelOpenConfigNotifyType type) { return type != 0; }

}  // namespace velmo_common::utils
