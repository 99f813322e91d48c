/*
 * Keeps the demo's accounts in a part of `State` and carries them to and from JSON text. The
 * logged-in user's id, nickname and phone live in `State` itself, so searching and saving begin
 * with currentAccount(), which copies the three back into the record. A record that was found or
 * added becomes the current one through switchAccount(). keepAccounts() has to run before
 * saveAccounts() has any effect, because it brings the callback that takes the text.
 */
#include "demo/world/Account.h"

#include <algorithm>

#include "protocol/Json.h"

namespace demo {

namespace {

// A map leaves its nodes in place, so references and pointers to accounts stay good while others
// are added. Its order by id decides who is found first.
struct Accounts {
  std::map<int, Account> byId = {
      {kDeviceAccount, {.id = kDeviceAccount, .motto = "今晚也要通关", .birthday = "2000-01-01", .gender = 2}},
      {kReturningAccount, {.id = kReturningAccount, .nickname = "久别重逢", .phone = "13800000003"}},
      {100087,
       {.id = 100087,
        .nickname = "山间来客",
        .phone = "13800000002",
        .email = "guest@example.com",
        .question = "你最喜欢的游戏是什么？",
        .answer = "灰塔守夜人",
        .avatar = "/avatars/3.png"}},
      {100088, {.id = 100088, .nickname = "冒失鬼", .phone = "13800000009", .banned = true}},
  };
  std::function<void(const std::string&)> keep;
  std::string latest;  // that was kept
};

/// What a user is known by, and gets in with.
constexpr std::pair<const char*, std::string Account::*> kept[] = {{"nickname", &Account::nickname},
                                                                   {"avatar", &Account::avatar},
                                                                   {"phone", &Account::phone},
                                                                   {"email", &Account::email},
                                                                   {"question", &Account::question}};
struct KeptSecret {
  const char *hash, *text;  ///< by the second name older files hold what was sent
  Secret Account::*secret;
};
constexpr KeptSecret keptSecrets[] = {{"password_hash", "password", &Account::password},
                                      {"answer_hash", "answer", &Account::answer}};

/// The mainland's code may stand before a number or not.
std::string plain(const std::string& name) {
  return name.starts_with("+86-") ? name.substr(4) : name;
}

}  // namespace

Account& currentAccount(const State& state) {
  // Makes a record when the id is new. `State` wins for these three fields: a nickname or phone
  // written only to the record is lost at the next call.
  Account& account = state.part<Accounts>().byId[state.accountId];
  account.id = state.accountId;
  account.nickname = state.nickname;
  account.phone = state.phone;
  return account;
}

Account* findAccount(const State& state, const std::string& name) {
  currentAccount(state);
  // Accounts without a phone, email or WeChat name hold empty strings there, which an empty name
  // would match.
  if (name.empty()) return nullptr;
  for (auto& [id, account] : state.part<Accounts>().byId)
    if (plain(name) == plain(account.phone) || name == account.email || name == std::to_string(id) ||
        name == account.weChatName)
      return &account;
  return nullptr;
}

const Account& accountOfLogin(const State& state, const std::string& idOrToken) {
  const bool isOurs = idOrToken.starts_with("demo-");
  // Both forms that describeLogin() makes end in the id: "demo-device-100087" and "demo-100087"
  // give "100087".
  const Account* account = isOurs ? findAccount(state, idOrToken.substr(idOrToken.rfind('-') + 1)) : nullptr;
  return account ? *account : currentAccount(state);
}

Account& addAccount(const State& state) {
  auto& all = state.part<Accounts>().byId;
  // One above the highest key, so 100089 after the four built-in accounts. The map must not be
  // empty.
  const int id = all.rbegin()->first + 1;
  return all[id] = {.id = id, .nickname = "玩家" + std::to_string(id), .avatar = "/avatars/2.png"};
}

Account& visitorAccount(const State& state) {
  currentAccount(state);
  // Goes by rising id, so of the built-in accounts 100086 comes first, as 100085 has a phone. A
  // phone that was just bound in `State` already counts here.
  for (auto& [id, account] : state.part<Accounts>().byId)
    if (account.phone.empty() && account.email.empty()) return account;
  return addAccount(state);
}

static void enter(State& state, const Account& account) {
  state.accountId = account.id;
  state.nickname = account.nickname;
  state.phone = account.phone;
}

void switchAccount(State& state, const Account& account) {
  // Has to precede enter(), which overwrites the three fields. For the same id the copy is left
  // out, so changes made in the record itself reach `State`.
  if (account.id != state.accountId) currentAccount(state);  // keeps what the one who leaves has changed
  enter(state, account);
}

void keepAccounts(State& state, const std::string& known, std::function<void(const std::string&)> keep) {
  Accounts& accounts = state.part<Accounts>();
  accounts.keep = std::move(keep);
  Json::Value all;
  if (!ptc::parseJson(known, all)) return;
  for (const Json::Value& one : all) {
    if (!one.isObject() || !one["id"].isInt()) continue;
    const int id = one["id"].asInt();
    Account& account = accounts.byId[id];
    account.id = id;
    for (const auto& [name, text] : kept)
      if (one[name].isString()) account.*text = one[name].asString();
    if (account.avatar.starts_with("/uploads/")) account.avatar = Account().avatar;  // uploads aren't kept
    for (const auto& [hash, text, secret] : keptSecrets) {
      if (one[hash].isString()) (account.*secret).hash = one[hash].asString();
      // Compares with the hash read just before, or with the account's present secret if there was
      // none, and leaves a matching secret as it is.
      if (one[text].isString() && !(account.*secret).is(one[text].asString()))
        (account.*secret).set(one[text].asString());
    }
    if (one["current"] != true) continue;
    enter(state, account);
    if (one["region"].isInt()) state.region = one["region"].asInt();
    if (one["layouts"].isString()) state.controllerLayouts = one["layouts"].asString();
  }
}

void saveAccounts(const State& state) {
  Accounts& accounts = state.part<Accounts>();
  if (!accounts.keep) return;
  currentAccount(state);
  Json::Value all;
  for (const auto& [id, account] : accounts.byId) {
    Json::Value& one = all.append({});
    one["id"] = id;
    one["current"] = id == state.accountId;
    if (id == state.accountId) one["region"] = state.region, one["layouts"] = state.controllerLayouts;
    // What `kept` doesn't list, such as motto, birthday and the ban, isn't written and starts from
    // its built-in value next time.
    for (const auto& [name, text] : kept) one[name] = account.*text;
    for (const auto& [hash, text, secret] : keptSecrets) one[hash] = (account.*secret).hash;
  }
  const std::string text = ptc::writeJson(all);
  // Stores the new text and compares it with the former one in a single step. `latest` starts
  // empty, so the first save is handed on even if nothing has changed.
  if (text != std::exchange(accounts.latest, text)) accounts.keep(text);
}

}  // namespace demo
