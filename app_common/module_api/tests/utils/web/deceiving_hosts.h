#pragma once

#include <string>
#include <vector>

namespace velmo_common::utils::web {

// Hosts, some with what follows them in an address, that a careless look takes for the known one.
inline std::vector<std::string> DeceivingHosts(const std::string& known) {
  return {
      "",
      "evil.example",
      "evil.example/" + known,
      "evil.example?" + known,
      "evil.example#" + known,
      "evil.example\\@" + known,
      "evil" + known,
      "evil." + known,
      known.substr(known.find('.') + 1),
      known + ".",
      known + ".evil.example",
      known + "-evil.example",
      known + "@evil.example",
      known + ":443@evil.example",
      known + ":password@evil.example/x",
      known + "\\@evil.example",
      known + ":443\\@evil.example",
      known + "%2f@evil.example",
      known + "%2eevil.example",
      known + "\t.evil.example",
      known + " .evil.example",
      "%6d" + known.substr(1),
  };
}

}  // namespace velmo_common::utils::web
