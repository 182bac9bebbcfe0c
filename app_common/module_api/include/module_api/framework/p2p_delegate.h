#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "module_api/export.h"

namespace framework {

// Waits for the answer to a point-to-point call; subclasses add the callback. A copy keeps the call id. Main looper.
class VELMO_EXPORT P2PDelegate {
 public:
  explicit P2PDelegate(uint64_t token);
  virtual ~P2PDelegate() = default;

  uint64_t token() const { return token_; }      // chosen by the caller
  uint64_t call_id() const { return call_id_; }  // unique in the process

 private:
  uint64_t token_;
  uint64_t call_id_;
};

// Owns the delegates whose answer is still to come.
class VELMO_EXPORT P2PDelegateHolder {
 protected:
  void SaveP2PDelegate(std::unique_ptr<P2PDelegate> delegate);
  // The first one saved; null when there is none.
  P2PDelegate* GetP2PDelegateByCallId(uint64_t call_id) const;
  P2PDelegate* GetP2PDelegateByToken(uint64_t token) const;
  void DeleteP2PDelegate(P2PDelegate* delegate);  // destroys it; nothing happens to one that isn't held here

 private:
  std::vector<std::unique_ptr<P2PDelegate>> delegates_;
};

}  // namespace framework
