#include "demo/world/Account.h"

#include <algorithm>

namespace demo {

namespace {

struct Accounts {
  std::map<int, Account> byId = {
      {kDeviceAccount, {.id = kDeviceAccount, .motto = "今晚也要通关", .birthday = "2000-01-01", .gender = 1}},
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
};

/// The mainland's code may stand before a number or not.
std::string plain(const std::string& name) {
  return name.starts_with("+86-") ? name.substr(4) : name;
}

}  // namespace

Account& currentAccount(const State& state) {
  Account& account = state.part<Accounts>().byId[state.accountId];
  account.id = state.accountId;
  account.nickname = state.nickname;
  account.phone = state.phone;
  return account;
}

Account* findAccount(const State& state, const std::string& name) {
  currentAccount(state);
  if (name.empty()) return nullptr;
  for (auto& [id, account] : state.part<Accounts>().byId)
    if (plain(name) == plain(account.phone) || name == account.email || name == std::to_string(id)) return &account;
  return nullptr;
}

Account& addAccount(const State& state) {
  auto& all = state.part<Accounts>().byId;
  const int id = all.rbegin()->first + 1;
  return all[id] = {.id = id, .nickname = "玩家" + std::to_string(id), .avatar = "/avatars/2.png"};
}

void switchAccount(State& state, const Account& account) {
  if (account.id != state.accountId) currentAccount(state);  // keeps what the one who leaves has changed
  state.accountId = account.id;
  state.nickname = account.nickname;
  state.phone = account.phone;
}

}  // namespace demo
