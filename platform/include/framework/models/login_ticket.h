#pragma once

#include "framework/module.h"

// Functions of the service framework::module::kLoginTicketService.
namespace models::login_ticket {

enum Call : int {
  kGetTicketForPage = 3,  // string: page URL -> string: ticket; false = unavailable
  kGetTicketOfType = 4,   // string: ticket type -> string: ticket; false = unavailable
};

constexpr framework::module::ServiceId ModelOf(Call) { return framework::module::kLoginTicketService; }

}  // namespace models::login_ticket
