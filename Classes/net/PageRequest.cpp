/*
 * Turns a page's request into work for the main thread and answers at once, without waiting for
 * that work. The query is cut into decoded names and values. With an action_page, the action's
 * declared parameters choose and convert the values, and the number goes on with their JSON text.
 * Without one, the request is taken as the end of a WeChat login. Both ways pass through
 * postRequest(), which limits how many may wait.
 */
#include "net/PageRequest.h"

#include <json/json.h>

#include <atomic>
#include <cstdlib>
#include <optional>

#include "core/NumberedActions.h"
#include "core/Screens.h"
#include "core/events/Account.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "net/http/Secrets.h"
#include "protocol/Json.h"
#include "protocol/WebProtocol1.h"

namespace {

using Query = std::map<std::string, std::string>;

Query queryOf(const std::string& uri) {
  Query query;
  const size_t begin = uri.find('?');
  if (begin == std::string::npos) return query;
  std::vector<std::string> pairs;
  // Without a '#' the count is huge and substr() takes all the rest.
  splitString(uri.substr(begin + 1, uri.find('#') - begin - 1), "&", pairs);
  for (const std::string& pair : pairs) {
    // Only the first '=' divides, so "a=b=c" gives "a" and "b=c"; "a" alone gives an empty value.
    // Decoding comes after the cutting, so an encoded '&' or '=' stays part of its value.
    const size_t equals = std::min(pair.find('='), pair.size());
    // Of a repeated name the first value stays, since emplace() doesn't overwrite.
    query.emplace(UrlDecode(pair.substr(0, equals)), UrlDecode(pair.substr(std::min(equals + 1, pair.size()))));
  }
  return query;
}

std::string valueOf(const Query& query, const std::string& name) {
  const auto value = query.find(name);
  return value == query.end() ? "" : value->second;
}

// Numbers are read leniently: "12ab" gives 12 and "ab" gives 0. As digits, "007" becomes the text
// "7".
Json::Value toJson(Parameter::Type type, const std::string& value) {
  switch (type) {
    case Parameter::number:
      return std::atoi(value.c_str());
    case Parameter::digits:
      return std::to_string(std::atoi(value.c_str()));
    case Parameter::numbers: {
      Json::Value list(Json::arrayValue);
      std::vector<std::string> pieces;
      splitString(value, ", ", pieces);
      for (const std::string& piece : pieces) list.append(std::atoi(piece.c_str()));
      return list;
    }
    default:
      return value;
  }
}

/// What the action declares, as its JSON text. Nothing when a required one is missing.
std::optional<std::string> parametersFrom(const Query& query, const std::vector<Parameter>& expected) {
  Json::Value json(Json::objectValue);
  for (const Parameter& parameter : expected) {
    // A hidden parameter is left out even if the page sends it.
    if (parameter.need == Parameter::hidden) continue;
    const std::string name(parameter.name);
    // The page's value goes first, then the replacement, which passes through the same conversion.
    // What is neither sent, replaced nor required is simply absent.
    if (const auto value = query.find(std::string(parameter.pageName)); value != query.end())
      json[name] = toJson(parameter.type, value->second);
    else if (parameter.need == Parameter::replaced)
      json[name] = toJson(parameter.type, std::to_string(parameter.replacement));
    else if (parameter.need == Parameter::required)
      return std::nullopt;
  }
  // Without parameters the text is empty, not "{}". That differs from nullopt, which refuses the
  // request.
  return json.empty() ? "" : ptc::writeJson(json);
}

/// For the main thread, which may rest for long in the background. Whoever floods the client meanwhile isn't heard.
void postRequest(std::function<void()> request) {
  constexpr int most = 100;
  static std::atomic<int> waiting = 0;
  // The deleter runs even for a null pointer, once the last copy of the closure is gone. So the
  // 101st request raises the count to 101, isn't posted, and brings it back to 100 on return.
  const std::shared_ptr<void> place(nullptr, [](void*) { --waiting; });  // also of what is dropped
  if (++waiting <= most) postToMainThread([place, request = std::move(request)] { request(); });
}

std::string failure(const char* reason) {
  return sf(tr("webview_params_error"), -1, reason);
}

/// What WeChat's page brings after the user has scanned the code.
std::string takeWeChatLogin(const Query& query) {
  if (!query.contains("unionid") || !weChatLoginAwaited) return failure("Params Error");
  ptc::WxLoginInfo login;
  if (const auto code = query.find("code"); code != query.end()) login.set_code(std::atoi(code->second.c_str()));
  login.set_openid(valueOf(query, "openid"));
  login.set_state(valueOf(query, "state"));
  login.set_unionid(valueOf(query, "unionid"));
  static constexpr char mark[] = "WEIXIN...........................................";
  // The state is what the login shows to the service.
  LOG(INFO) << mark << "OPENID==" << login.get_openid() << "state=*** code=" << login.get_code();
  postRequest([login] {
    // Asked again, because the login may no longer be awaited when the main thread gets here.
    if (!weChatLoginAwaited) return;
    emit(events::wechat_qrcode_login, login);
    LOG(INFO) << mark << "  openid=" << login.get_openid() << "  state= ***  ret= " << login.get_code();
  });
  return "";
}

}  // namespace

std::string answerPage(const std::string& uri) {
  LOG(INFO) << "HTTPSERVER.........................................." << maskSecrets(uri);
  const Query query = queryOf(uri);
  const auto page = query.find("action_page");
  if (page == query.end()) return takeWeChatLogin(query);
  const int action = std::atoi(page->second.c_str());
  const NumberedAction* about = pageActions().find(action);
  // A number found in neither table is still posted, with empty parameters.
  if (!about) about = clientActions().find(action);
  const auto parameters = parametersFrom(query, about ? about->parameters : std::vector<Parameter>());
  // When a required parameter is missing nothing is posted. Only action 29 tells the page so; the
  // others get their address back, as after a success.
  if (!parameters) return action == 29 ? failure("Action Error") : uri;
  postRequest([action, parameters = *parameters] { screens::doForPage(action, parameters); });
  return uri;
}
