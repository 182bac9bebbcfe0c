#include "module_api/utils/meeting/meeting_type.h"

namespace velmo_common::utils {
namespace {

constexpr unsigned int kCodeMasked = 1;
constexpr unsigned int kUrlHidden = 2;

}  // namespace

bool IsMeetingCodeMask(const unsigned int& mask) { return mask & kCodeMasked; }
bool IsMeetingUrlMask(const unsigned int& mask) { return mask & kUrlHidden; }

}  // namespace velmo_common::utils
