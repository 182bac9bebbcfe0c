#pragma once

namespace velmo_common::utils::record {

// The perspective of a cloud recording that has a single view.
enum FixedModeType {
  kHostDesignation = 1,
  kNoDesignation = 2,  // Follows the active speaker.
  kHostDesignationLayout = 3,
};

}  // namespace velmo_common::utils::record
