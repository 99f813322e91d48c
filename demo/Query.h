#pragma once

#include <map>
#include <string>

namespace demo {

/// A request as it reached the service.
struct Query {
  std::string action;                         ///< module and action, "User/login"; for a picture its path
  std::map<std::string, std::string> fields;  ///< decoded; the fields of a form too

  std::string text(const std::string& field) const;
  /// -1 without the field.
  int number(const std::string& field) const;
};

/// Of a path with its query, and the body of a form.
Query readQuery(const std::string& uri, const std::string& form);

}  // namespace demo
