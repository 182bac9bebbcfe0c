#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "module_api/export.h"

// Tracks calls made with Model::P2PCall() that are waiting for their reply. Main thread only.
namespace framework {

// Represents one pending call. Subclasses add the callback. A copy has the same call id.
class VELMO_EXPORT P2PDelegate {
 public:
  explicit P2PDelegate(uint64_t token);
  virtual ~P2PDelegate() = default;

  // Returns the value that was passed to the constructor.
  uint64_t token() const { return token_; }

  // Returns an id that is unique within the process.
  uint64_t call_id() const { return call_id_; }

 private:
  uint64_t token_;
  uint64_t call_id_;
};

// Owns the delegates of pending calls.
class VELMO_EXPORT P2PDelegateHolder {
 public:
  // Move-only. Under Microsoft's ABI, exporting the class would otherwise define a copy that does not compile.
  P2PDelegateHolder() = default;
  P2PDelegateHolder(P2PDelegateHolder&&) = default;
  P2PDelegateHolder& operator=(P2PDelegateHolder&&) = default;

 protected:
  void SaveP2PDelegate(std::unique_ptr<P2PDelegate> delegate);

  // These return the first matching delegate, or null if there is none. The holder keeps ownership.
  P2PDelegate* GetP2PDelegateByCallId(uint64_t call_id) const;
  P2PDelegate* GetP2PDelegateByToken(uint64_t token) const;

  // Destroys `delegate`. Does nothing if this holder does not own it.
  void DeleteP2PDelegate(P2PDelegate* delegate);

 private:
  std::vector<std::unique_ptr<P2PDelegate>> delegates_;
};

}  // namespace framework
