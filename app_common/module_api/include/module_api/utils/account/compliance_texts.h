#pragma once

#include "module_api/export.h"
#include "module_api/utils/foundation/variant.h"

// Texts for the prompts that ask the user to accept the service agreement and the privacy policy. Main thread only.

// These return one text with the positions of its two links: {content: string, tints: [{start, end: uint32, color, url:
// string}]}. Positions count characters, not bytes. The service agreement comes first.
VELMO_EXPORT base::variant::Variant GetAllowPermissionAlertParam();
VELMO_EXPORT base::variant::Variant GetAllowPermissonParam();

// These return the text in four pieces, each {title: string, is_link: bool, url: string}: an introduction, the service
// agreement, a conjunction and the privacy policy.
VELMO_EXPORT base::variant::Variant GetNewAllowPermissionAlertPrivacys();
VELMO_EXPORT base::variant::Variant GetNewAllowPrivacys();
