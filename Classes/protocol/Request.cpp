/*
 * Builds the URL of a web API request from the fields that are set, and gives the request template
 * its way to the login and the log. requestURL() walks the field table in order and turns each
 * value into text, with queryText() deciding whether a text has to be encoded.
 */
#include "protocol/Request.h"

#include <glog/logging.h>

#include <cctype>

#include "net/http/Address.h"
#include "net/http/ClientInfo.h"
#include "net/http/Secrets.h"
#include "protocol/Fields.h"

namespace ptc {

namespace {
/// A text with characters that end its pair or the URL, or with a "%" that begins no encoded byte.
bool needsEncoding(const std::string& text) {
  for (size_t i = 0; i < text.size(); ++i) {
    // Unsigned, so that the bytes of UTF-8 characters compare as 0x80 and above and not as
    // negative numbers.
    const auto c = static_cast<unsigned char>(text[i]);
    if (c == '&' || c == '#' || c <= ' ' || c >= 0x7f) return true;
    // At the end of the text the terminating zero is read, which is no hex digit and stops the
    // check: "50%" needs encoding, "%41" doesn't.
    if (c == '%' && !(std::isxdigit(static_cast<unsigned char>(text[i + 1])) &&
                      std::isxdigit(static_cast<unsigned char>(text[i + 2]))))
      return true;
  }
  return false;
}

std::string queryText(const std::string& text, const char* key, Texts texts) {
  // A text that is already encoded, such as "a%26b", passes unchanged and is not encoded twice.
  if (texts == Texts::AsTheyAre || !needsEncoding(text)) return text;
  LOG(ERROR) << "The query's " << key << " was set without UrlEncode";
  return percentEncoded(text);
}
}  // namespace

std::string requestURL(const void* request, Fields fields, Texts texts) {
  std::string url = ClientInfo::get().webUrl() + "/api.php?";
  const char* separator = "";
  const auto* bytes = static_cast<const char*>(request);
  for (const FieldType& type : fields) {
    // Unset fields are left out entirely, and the separator stays empty until one has been
    // written.
    if (!*reinterpret_cast<const bool*>(bytes + type.has)) continue;
    url.append(separator).append(type.key) += '=';
    separator = "&";
    const char* value = bytes + type.value;
    if (type.kind == Kind::String)
      url += queryText(*reinterpret_cast<const std::string*>(value), type.key, texts);
    else if (type.kind == Kind::Int64)
      url += std::to_string(*reinterpret_cast<const uint64_t*>(value));  // the service expects no sign
    else
      url += std::to_string(*reinterpret_cast<const int32_t*>(value));
  }
  return url;
}

void RequestRelogin(const std::string& message) {
  ClientInfo::get().relogin(message);
}

bool isReplaced(const std::string& token) {
  return token != ClientInfo::get().loginToken();
}

void logResult(int code, const std::string& body) {
  // A reply may carry a login token, so the body is masked before it reaches the log.
  LOG(INFO) << "HTTPGETRESULT:" << code << ", " << maskSecrets(body);
}

}  // namespace ptc
