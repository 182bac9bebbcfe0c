#pragma once

#include "module_api/utils/foundation/log.h"

// Like VELMO_LOG, but starts the line with the tag of view tracking.
#define PTRACKER_LOG(level) VELMO_LOG(level) << "<ptracker> "
