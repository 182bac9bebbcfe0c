#include "utils/web/log_values.h"

#include <string>
#include <utility>

#include "module_api/utils/web/url_parameters.h"

namespace velmo_common::utils::web {

Variant WithoutUrlQueries(Variant value) {
  if (const std::string text = value.AsStr(); text.find("://") != std::string::npos) return WithoutQuery(text);
  for (Variant& element : value.AsArray()) element = WithoutUrlQueries(std::move(element));
  for (auto& [key, member] : value.AsMap()) member = WithoutUrlQueries(std::move(member));
  return value;
}

}  // namespace velmo_common::utils::web
