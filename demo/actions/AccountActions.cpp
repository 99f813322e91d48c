/*
 * Logs the demo's user in and describes him to the client, along with his device, the phone areas
 * and a chat signature. Each handler turns a Query and the shared State into a typed reply, and
 * addAccountActions() ties it to its action's name. A login first finds an account, then refuses a
 * wrong password or a ban, and only then switches the state to that account; the descriptions that
 * follow speak of the new one.
 */
#include "demo/Actions.h"
#include "demo/world/Account.h"
#include "demo/world/Installation.h"
#include "demo/world/SignIn.h"
#include "protocol/WebProtocol1.h"
#include "protocol/WebProtocol2.h"
#include "protocol/WebProtocol4.h"
#include "protocol/WebProtocol6.h"
#include "protocol/WebProtocol8.h"
#include "protocol/WebProtocol9.h"
#include "streaming/demo/DemoService.h"

// The user: device, logins, phone areas, the chat's signature.

namespace demo {

namespace {

constexpr const char* kPhone = "13800000001";

void registerDevice(const Query& query, State& state, ptc::get_device_info::response& reply) {
  using Info = ptc::get_device_info::response::user_info;
  state.part<Installation>().channel = query.text("pid");
  const bool forPartner = query.fields.contains("paccount");
  // The switch comes first, so that the nickname is given to the new account and the description
  // tells of it. A request with "paccount" gets the visitor's account whatever its device.
  switchAccount(state, forPartner ? visitorAccount(state) : accountOfLogin(state, query.text("deviceid")));
  if (forPartner) state.nickname = query.text("nickname");  // the partner vouches for its user
  Info info;
  describeUser(state, info);
  info.set_bind_wechat("");
  Info::device_info device;
  device.set_id(1);
  device.set_device_uuid(query.text("deviceid"));
  device.set_byname("客厅");
  device.set_last_login_time(static_cast<int>(std::time(nullptr)));
  info.set_device_info(device);
  info.set_model(query.text("model"));
  Info::nls lobby;
  lobby.set_host("127.0.0.1");
  lobby.set_port(7000);
  info.set_nls(lobby);
  info.set_share(1);
  info.set_chat(1);
  info.set_fluxer_default_fps(60);
  info.set_can_register_by_email(1);
  info.set_advert_type(0);
  // WebService serves paths under /videos/ from the built files.
  info.set_h264_testload_idx(state.url + "/videos/load.idx");
  info.set_h264_testload_file(state.url + "/videos/load.264");
  info.set_h264_frame_count(180);
  info.set_game_buy_ratio("");
  reply.set_user_info(info);
}

/// Null when the password is wrong. The demo's own number takes over the visitor's account when it first comes.
const Account* checkPassword(const Query& query, State& state) {
  const std::string name = query.text("username"), password = query.text("password");
  Account* account = findAccount(state, name);
  // Compares the end of the name, so an area code may stand before the number. The password must
  // be that of a fresh Account().
  if (!account && name.ends_with(kPhone) && Account().password.is(password)) {
    account = &visitorAccount(state);
    account->phone = kPhone;
  }
  // Also checks the account just taken over, whose password may differ from a fresh one's.
  return account && account->password.is(password) ? account : nullptr;
}

void describeContacts(const Account& account, ptc::userinfo& user) {
  for (const auto& [kind, title] : {std::pair{"qq", "QQ"}, {"wechat", "微信"}, {"weibo", "微博"}}) {
    ptc::ContactEntity& contact = user.get_contact_way().emplace_back();
    contact.set_params(kind);
    contact.set_title(title);
    // All three kinds are listed; one that the account lacks has the value "0".
    contact.set_value(account.contacts.contains(kind) ? account.contacts.at(kind) : "0");
  }
  user.set_show_contact_way(account.shownContact);
  user.set_swich(account.showsContact);
}

/// At his first login.
void welcomeBack(State& state) {
  struct Welcome {
    bool given = false;
  };
  // The flag lives in a part of the state, so the welcome happens once in the service's run,
  // however often he logs in.
  if (std::exchange(state.part<Welcome>().given, true)) return;
  // Replaces the whole record, so the other fields fall back to their defaults.
  state.part<SignIns>() = {.missed = 2};
  if (state.lobby) state.lobby->playElsewhere(kReturningAccount, 1, false);
}

/// With a password; with the token; by WeChat, the device's first user unless another has bound it; or as a visitor.
const Account* whoLogsIn(const Query& query, State& state) {
  // The order matters when a request fits several cases: a username goes before a token, and both
  // before WeChat.
  if (query.fields.contains("username")) return checkPassword(query, state);
  if (query.fields.contains("logintoken")) return &accountOfLogin(state, query.text("logintoken"));
  if (query.action.starts_with("WechatInfo/")) {
    const Account* bound = findAccount(state, kWeChatName);
    // May be null as well; logIn() then refuses as for a wrong password.
    return bound ? bound : findAccount(state, std::to_string(kDeviceAccount));
  }
  return &visitorAccount(state);
}

void logIn(const Query& query, State& state, ptc::user_login::response& reply) {
  const Account* account = whoLogsIn(query, state);
  if (!account) return refuse(reply, -107, "账号或密码错误");
  // Before the switch, so a banned user leaves the present account in place.
  if (refuseBanned(*account, reply)) return;
  switchAccount(state, *account);
  if (state.accountId == kReturningAccount) welcomeBack(state);
  ptc::userinfo user;
  describeLogin(state, user);
  describeContacts(*account, user);
  user.set_wechat_unionid(account->weChatName.empty() ? "" : "demo-wechat");
  user.set_wechat_nickname(account->weChatName);
  user.set_faith_level(0);
  user.set_faith_exp(30);
  user.set_faith_level_exp(0);
  user.set_faith_next_exp(100);
  user.set_forbidden_speak(0);
  user.set_fluxer_level(0);
  user.set_background_img(account->background);
  reply.set_account_id(std::to_string(state.accountId));
  reply.set_user_info(user);
}

void listPhoneAreas(const Query&, State& state, ptc::GetRegisterInfo::response& reply) {
  static constexpr std::pair<const char*, int> areas[] = {
      {"中国", 86}, {"美国", 1}, {"英国", 44}, {"德国", 49}, {"新加坡", 65}};
  using Info = ptc::GetRegisterInfo::response::RegisterInfo;
  Info info;
  info.set_is_email(state.part<Installation>().isAbroad());  // before phones
  for (const auto& [name, code] : areas) {
    Info::RegisterPhoneAreaInfo area;
    area.set_id(code);
    area.set_country_name(name);
    area.set_country_code("+" + std::to_string(code));
    // For 86 this is the address of "/areas/86.png".
    area.set_country_pic(state.picture("areas/" + std::to_string(code)));
    area.set_status(code == 86 ? 2 : 1);  // 2: chosen unless the user says otherwise
    info.get_country_code().push_back(area);
  }
  reply.set_country_code(info);
}

void signForChat(const Query& query, State&, ptc::GetImToken::response& reply) {
  ptc::GetImToken::response::Result result;
  // The identifier "42" gives "demo-42".
  result.set_user_sig("demo-" + query.text("identifier"));
  reply.set_result(result);
}

}  // namespace

void addSafetyActions(Actions& actions);
void addOwnProfileActions(Actions& actions);

void addAccountActions(Actions& actions) {
  addSafetyActions(actions);
  addOwnProfileActions(actions);
  actions.add("User/get_device_info", replying(registerDevice));
  actions.add("User/login", replying(logIn));
  // The WeChat logins share logIn(); whoLogsIn() tells them by the start of the action's name.
  actions.add("WechatInfo/wechat_qrcode_login", replying(logIn));
  actions.add("WechatInfo/wechat_app_login", replying(logIn));
  actions.add("User/get_country_code", replying(listPhoneAreas));
  actions.add("Tim/test_login_to_tim", replying(signForChat));
}

}  // namespace demo
