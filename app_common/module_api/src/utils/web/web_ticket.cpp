/*
 * Finds out which kind of login ticket a web address asks for, and answers only for https
 * addresses of the service itself.
 */
#include "module_api/utils/web/web_ticket.h"

#include "base/net.h"
#include "module_api/utils/foundation/log.h"
#include "module_api/utils/web/domains.h"
#include "util/stringhelp.h"

namespace velmo {

using namespace velmo_common::utils;

std::string ParseWebTicketTypeFromUrl(const std::string& url) {
  if (url.empty()) {
    VELMO_LOG(Warning) << "invalid params";
    return "";
  }
  if (!util::stringhelp::StartsWith(url, "http")) {
    VELMO_LOG(Warning) << "no http or https url";
    return "";
  }
  // A ticket must never travel unencrypted.
  if (!util::stringhelp::StartsWith(url, "https://") || !web::IsVelmoUrl(url)) return "";
  const std::string type = base::net::URL::From(url)->GetQueryParam("web_ticket_type");
  // "NULL" is literal text in the address and is returned as such, so callers can tell it from the
  // empty string with IsWebTicketNull().
  if (IsWebTicketNull(type) || type == "W9" || type == "W10" || type == "W14") return type;
  // A missing type is normal and stays silent; only an unknown one is logged.
  if (!type.empty()) VELMO_LOG(Error) << "invalid web ticket type";
  return "";
}

bool IsWebTicketNull(const std::string& ticket_type) { return ticket_type == "NULL"; }

}  // namespace velmo
