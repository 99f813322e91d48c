#pragma once

#include <gtest/gtest.h>

#include "demo/world/Players.h"
#include "streaming/Lobby.h"

/// Another player of the demo, at the lobby on a device of their own.
///
///   FriendsDevice(host)->ChangeRoomPasswd(room, "ABXY");
class FriendsDevice : DiriziDara::I_NlsNotify {
 public:
  explicit FriendsDevice(int account) {
    DiriziDara::NlsConnect::Description user;
    user.accountId = account;
    user.nickname = demo::findPlayer(account)->nickname;
    EXPECT_EQ(lobby_.Start(user, this, 1000), 0);
  }
  DiriziDara::NlsConnect* operator->() { return &lobby_; }

 private:
  void OnPostMessage(MSG_DATA_TYPE, void*) override {}

  DiriziDara::NlsConnect lobby_;
};
