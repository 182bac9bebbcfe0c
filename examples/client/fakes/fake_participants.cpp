/*
 * Serves the library's questions about users and streams from two containers that Add fills. The
 * user list is answered with a pointer to users_ and the stream handler captures this, so the
 * object has to stay at its address for as long as the client may ask.
 */
#include "fakes/fake_participants.h"

#include <cstdint>

#include "framework/models/in_meeting_video.h"
#include "framework/models/members.h"
#include "framework/models/video_streams.h"

using base::variant::Variant;
using base::variant::VariantMap;

FakeParticipants::FakeParticipants(platform_test::Client& client) : client_(client), people_(client) {
  client.Answer(models::in_meeting_video::kGetUsers,
                VariantMap{{"user_info_list", Variant(static_cast<const void*>(&users_))}});
  client.Answer(models::in_meeting_video::kGetStreams, [this](const Variant*, Variant* result) {
    *result = VariantMap{{"stream_info_map", streams_}};
    return true;
  });
  client.Answer(models::video_streams::kPullStream, true);
}

void FakeParticipants::Add(const std::vector<Participant>& participants) {
  Variant indexes;
  for (const auto& [name, kind] : participants) {
    // Numbering starts at 1 and continues across calls: with two users present, the next gets 3.
    // That number is also the key in people_, the join time and the entry in the event.
    const int64_t index = users_.Size() + 1;
    Variant user = VariantMap{{"user_id", name}, {"nickname", name}, {"self", kind == kSelf}, {"join_time", index}};
    if (kind == kCameraOn) {
      const std::string stream_id = "camera-" + name;
      user.Set("stream", stream_id);
      streams_.Set(stream_id, VariantMap{{"stream_id", stream_id}});
    }
    people_[index] = user;
    users_.Add(user);
    indexes.Add(index);
  }
  client_.Fire(models::members::kUsersAdded, indexes);
}
