#pragma once

// Recording a meeting in the cloud.
namespace velmo_common::utils::record {

bool IsCloudRecordEnable();  // always true

}  // namespace velmo_common::utils::record
