#pragma once

#include <memory>
#include <string>

#include "framework/models/video_streams.h"
#include "module_api/utils/foundation/variant.h"

namespace velmo {

// Gives access to the meeting's map from stream id to record. Fetching it copies every record, so a snapshot fetches it
// at most once, on first use. Snapshots that are created during its lifetime share the result, except in event handlers
// that run during CallStreamModel(). Pointers into the map stay valid as long as the snapshot. Use it only as a local
// variable, on the main thread.
class StreamInfoSnapshot {
 public:
  StreamInfoSnapshot();
  ~StreamInfoSnapshot();
  StreamInfoSnapshot(const StreamInfoSnapshot&) = delete;
  StreamInfoSnapshot& operator=(const StreamInfoSnapshot&) = delete;

  // Returns the map as the model sent it, or null if it sent none.
  const Variant* Get();

  // Returns an empty map if the model sent none.
  const VariantMap& Streams();

  // Returns whether the model sent a map, and logs if it did not.
  bool CheckValid();

  // Returns the stream's record, or null.
  const Variant* Find(const std::string& stream_id);

  // Returns `pointer`, and keeps the map that it points into alive until the next call to Retain() on any snapshot.
  const Variant* Retain(const Variant* pointer);

 private:
  StreamInfoSnapshot* const enclosing_;
  StreamInfoSnapshot* const owner_;  // The snapshot whose `answer_` is used.
  std::shared_ptr<const Variant> answer_;
};

// Sends a request that may change the streams. Event handlers that run during the call see the latest streams.
void CallStreamModel(models::video_streams::Call function, const Variant& request);

}  // namespace velmo
