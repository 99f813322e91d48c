#pragma once

#include "demo/State.h"
#include "demo/world/Offers.h"
#include "demo/world/Secret.h"

namespace demo {

/// What the service keeps of an account. Balances, games and friends are `State`'s: all accounts share them.
struct Account {
  int id = 0;
  std::string nickname, phone, email;
  Secret password = "e10adc3949ba59abbe56e057f20f883e";  ///< clients send a digest, this one for "123456"
  std::string question, weChatName;
  Secret answer;
  bool banned = false;

  std::string avatar = "/avatars/1.png";  ///< below the service's address
  std::string background;                 ///< the address of an own one
  std::string motto, birthday;
  int gender = 0;
  int title = 0;
  int nameChanges = 0;
  std::map<std::string, std::string> contacts;  ///< by kind
  std::string shownContact;
  bool showsContact = false;

  struct Address {
    std::string name, phone, detail;
    int province = 0, city = 0, area = 0;
  } address;

  struct Device {
    int id;
    std::string name, type;
    int daysAgo;
  };
  std::vector<Device> devices = {
      {1, "客厅", "Linux", 0}, {2, "", "Android 手机", 2}, {3, "卧室电视", "Android TV", 19}};
};

/// The one that is logged in. Its id, nickname and phone are changed in `State`, where everybody reads them.
Account& currentAccount(const State& state);
/// By phone, address, id or WeChat; null for an unknown name.
Account* findAccount(const State& state, const std::string& name);
/// Whose login has got this device id or token; who is logged in now for any other.
const Account& accountOfLogin(const State& state, const std::string& idOrToken);
Account& addAccount(const State& state);
/// Somebody without a login gets the one that nobody has registered yet.
Account& visitorAccount(const State& state);
void switchAccount(State& state, const Account& account);

/// From now on the accounts outlive the program, with the region and the controller's layouts, and who was logged in
/// last is so still: it gives what was kept, and keeps what comes.
void keepAccounts(State& state, const std::string& known, std::function<void(const std::string&)> keep);
/// If they have changed.
void saveAccounts(const State& state);

/// Whose WeChat app it is that scans and agrees.
inline constexpr char kWeChatName[] = "追风少年";

/// The one that belongs to the device, and that its first visitor gets.
inline constexpr int kDeviceAccount = 100086;
/// Somebody who has been away for long. He meets what would stand in the way of the others: an advert, a promotion,
/// missed days of signing in, a game that still runs on another device, an update.
inline constexpr int kReturningAccount = 100085;

/// What the records of an account have in common.
template <class Record>
void describeUser(const State& state, Record& record) {
  const Account& account = currentAccount(state);
  record.set_id(account.id);
  record.set_nickname(account.nickname);
  record.set_avatar(state.url + account.avatar);
  record.set_coin(state.coin);
  record.set_gold(state.gold);
  record.set_bind_email(account.email);
  record.set_bind_phone(account.phone);
  record.set_level(7);
  record.set_exp(state.exp);
  record.set_curr_lvl_exp(1200);
  record.set_next_lvl_exp(1600);
  describeMemberships(state, record);
  if constexpr (requires { record.set_motto(""); }) {
    record.set_gender(account.gender);
    record.set_birthday(account.birthday);
    record.set_motto(account.motto);
    record.set_safe_question(account.question);
  }
  if constexpr (requires { record.set_account_title_image(""); })
    record.set_account_title_image(account.title > 0 ? state.picture("titles/" + std::to_string(account.title)) : "");
}

/// The same with what a login adds.
template <class Record>
void describeLogin(const State& state, Record& record) {
  describeUser(state, record);
  typename Record::device_info device;
  device.set_device_uuid("demo-device-" + std::to_string(state.accountId));
  device.set_login_token("demo-" + std::to_string(state.accountId));
  device.set_last_login_time(static_cast<int>(std::time(nullptr)));
  record.set_device_info(device);
  auto chat = record.get_tim_information();
  chat.set_app_id(1);
  chat.set_account_type("1");
  record.set_tim_information(chat);
}

/// Refuses a banned account, and says whether it has.
template <class Reply>
bool refuseBanned(const Account& account, Reply& reply) {
  if (!account.banned) return false;
  reply.set_ret(100000005);
  reply.set_msg("<p>该账号多次使用&ldquo;外挂&rdquo;，已被封禁 30 天。</p><p>如有异议，请提交申诉。</p>");
  reply.set_account_id(std::to_string(account.id));
  return true;
}

}  // namespace demo
