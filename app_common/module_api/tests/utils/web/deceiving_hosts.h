#pragma once

#include <string>
#include <vector>

namespace velmo_common::utils::web {

// Returns hosts, some followed by more of a URL, that a naive check would mistake for `known`.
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
