// Values that the example's view models and its fake modules agree on, in addition to those in framework/models.

#pragma once

// The "result" of the event in_meeting::kJoinCompleted. kRoomInUse and kRefused come with "details".
enum class JoinResult { kJoined = 0, kFull = 1, kNotRegistered = 2, kRefused = 3, kRoomInUse = 13411 };

// An event of the chat model. Its payload is an array of messages, as the chat plug-in delivers them.
constexpr int kChatMessagesReceived = 1;
