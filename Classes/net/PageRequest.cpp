#include "net/PageRequest.h"

#include <json/json.h>

#include <cstdlib>
#include <optional>
#include <string_view>

#include "core/NumberedActions.h"
#include "core/Screens.h"
#include "core/WebNames.h"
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
  splitString(uri.substr(begin + 1, uri.find('#') - begin - 1), "&", pairs);
  for (const std::string& pair : pairs) {
    const size_t equals = std::min(pair.find('='), pair.size());
    query.emplace(UrlDecode(pair.substr(0, equals)), UrlDecode(pair.substr(std::min(equals + 1, pair.size()))));
  }
  return query;
}

std::string valueOf(const Query& query, const std::string& name) {
  const auto value = query.find(name);
  return value == query.end() ? "" : value->second;
}

/// A parameter of the query, which the action gets as a member of its JSON text.
struct Parameter {
  enum Kind {
    number,
    text,
    digits,  ///< a number that the action takes as text
    numbers  ///< separated by ", "
  };
  std::string_view name;
  Kind kind = number;
  enum Missing { optional, required, replaced } missing = optional;
  int replacement = 0;
};
constexpr auto required = Parameter::required;
constexpr auto text = Parameter::text;
constexpr auto number = Parameter::number;

constexpr Parameter game{"game_id", number, required};
constexpr Parameter url{"url", text, required};
constexpr Parameter chargepoint{"chargepoint_id", number, required};
constexpr Parameter payType{"paytype_id", number, required};

/// The parameters by action. All others have none.
const std::map<int, std::vector<Parameter>> parametersOf = {
    {1, {game}},
    {2, {{"pack_id", number, required}}},
    {3, {game}},
    {5, {{"v_id"}}},
    {8, {{"paytype_id"}, {"moneycode", text}}},
    {9, {chargepoint, payType}},
    {19, {{"category"}}},
    {22, {{"tasktype_id"}}},
    {23, {{"vip_sub", number, Parameter::replaced, 0}}},
    {28, {{"keyword", text, required}, {"startlevel", number, required}, {"endlevel", number, required}}},
    {29, {game, {"region_id", Parameter::numbers, required}}},
    {34, {url}},
    {35, {url, {"desc", text, required}}},
    {36, {chargepoint, payType, {"gold_method", number, required}}},
    {38, {{"video_sub", text}}},
    {41,
     {{"share_type", number, required},
      {"share_pic", text},
      {"share_url", text},
      {"share_title", text},
      {"share_content", text},
      {"type", text},
      {"id", text}}},
    {44, {game, {"fight_game_id", number, required}, {"room_type"}}},
    {45, {game}},
    {49, {game, {"chargepoint_id", number, Parameter::replaced, -1}}},
    {50, {{"account_id", number, required}}},
    {51, {{"code", text, required}}},
    {52, {{"social_type", number, required}}},
    {55, {{"advert_type", number, required}}},
    {56, {{"type", text, required}, {"video_id", text, required}}},
    {57, {{"Vtype", number, Parameter::replaced, 1}}},
    {58, {{"id", Parameter::digits, Parameter::replaced, -1}}},
    {60,
     {{"advert_qx_id", number, required}, {"advert_qx_type", number, required}, {"qx_type_switch", number, required}}},
    {62, {url}},
};

Json::Value toJson(const Parameter& parameter, const std::string& value) {
  switch (parameter.kind) {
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

/// Nothing when a required one is missing.
std::optional<std::string> parametersFrom(const Query& query, int action) {
  const auto expected = parametersOf.find(action);
  if (expected == parametersOf.end()) return "";
  Json::Value json(Json::objectValue);
  for (const Parameter& parameter : expected->second) {
    const std::string name(parameter.name);
    // The action calls the kind of a video otherwise than the pages do.
    const std::string member = action == 56 && name == "type" ? "video_type" : name;
    if (const auto value = query.find(name); value != query.end() && !(action == 22 && value->second.empty()))
      json[member] = toJson(parameter, value->second);
    else if (parameter.missing == Parameter::replaced)
      json[member] = toJson(parameter, std::to_string(parameter.replacement));
    else if (parameter.missing == Parameter::required)
      return std::nullopt;
  }
  return json.empty() ? "" : ptc::writeJson(json);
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
  postToMainThread([login] {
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
  const std::optional<std::string> parameters = parametersFrom(query, action);
  if (!parameters) return action == 29 ? failure("Action Error") : uri;
  postToMainThread([action, parameters = *parameters] {
    if (!pageActions().run(action, parameters)) screens::GoAnyWhere(action, parameters);
  });
  return uri;
}
