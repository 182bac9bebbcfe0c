#pragma once

#include "module_api/export.h"

// View tracking reports page visits and user actions as analytics events, without any code in the views. A file from
// the server lists the calls to report. The client starts the tracking once:
//
//   ptracker::InitPTrackerConfig();  // From ptracker_utils.h.
//   ptracker::InitInterceptor();
//
// Main thread only.
namespace ptracker {

// Starts intercepting view-model calls and, if IsEnablePTracker(), loads the configuration. Does nothing if the
// interceptor is already installed.
VELMO_EXPORT void InitInterceptor();

// Stops intercepting. Events that exceeded their frequency limit stay silenced after the next InitInterceptor().
VELMO_EXPORT void UninitInterceptor();

}  // namespace ptracker
