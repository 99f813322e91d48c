#include "demo/Query.h"

#include <event2/http.h>
#include <event2/keyvalq_struct.h>

#include <algorithm>
#include <cstdlib>

namespace demo {

namespace {
void addFields(const char* text, std::map<std::string, std::string>& fields) {
  evkeyvalq pairs{};
  if (evhttp_parse_query_str(text, &pairs) != 0) return;
  for (const evkeyval* pair = pairs.tqh_first; pair; pair = pair->next.tqe_next) fields[pair->key] = pair->value;
  evhttp_clear_headers(&pairs);
}

/// A multipart form begins with the line that parts its fields.
void addParts(const std::string& body, std::map<std::string, std::string>& fields) {
  constexpr std::string_view kName = "; name=\"", kBlankLine = "\r\n\r\n";
  const std::string boundary = "\r\n" + body.substr(0, body.find("\r\n"));
  for (size_t begin = 0, end; (end = body.find(boundary, begin)) != std::string::npos; begin = end + boundary.size()) {
    size_t name = body.find(kName, begin), content = body.find(kBlankLine, begin);
    if (content >= end || name >= content) continue;
    name += kName.size();
    content += kBlankLine.size();
    fields[body.substr(name, body.find('"', name) - name)] = body.substr(content, end - content);
  }
}
}  // namespace

std::string Query::text(const std::string& field) const {
  const auto found = fields.find(field);
  return found == fields.end() ? "" : found->second;
}

int Query::number(const std::string& field) const {
  const auto found = fields.find(field);
  constexpr long long largest = 2'000'000'000;  // with room for the sums that actions make
  return found == fields.end() ? -1
                               : static_cast<int>(std::clamp(std::atoll(found->second.c_str()), -largest, largest));
}

Query readQuery(const std::string& uri, const std::string& body) {
  Query query;
  const size_t mark = uri.find('?');
  if (mark != std::string::npos) addFields(uri.c_str() + mark + 1, query.fields);
  query.body = body;
  if (body.starts_with("--")) {
    addParts(body, query.fields);
  } else {
    addFields(body.c_str(), query.fields);
  }
  const std::string path = uri.substr(0, mark);
  query.action = path == "/api.php" ? query.text("m") + "/" + query.text("a") : path;
  return query;
}

}  // namespace demo
