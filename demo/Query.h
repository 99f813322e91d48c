#pragma once

#include <map>
#include <string>

namespace demo {

/// A request as it reached the service.
struct Query {
  std::string action;                         ///< module and action, "User/login"; for a picture its path
  std::map<std::string, std::string> fields;  ///< decoded; the fields of a form too, and the files of a multipart one
  std::string body;                           ///< of a POST, as it came
  int place = 0;                              ///< among all requests

  std::string text(const std::string& field) const;
  /// -1 without the field.
  int number(const std::string& field) const;
};

/// Of a path with its query, and the body.
Query readQuery(const std::string& uri, const std::string& body);

}  // namespace demo
