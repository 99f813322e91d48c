#pragma once

#include <array>
#include <string>
#include <vector>

#include "protocol/WebProtocol1.h"

/// Who sits in one seat of a session. -1: not known.
struct GameUser {
  struct Teammate {
    std::string skin;
    int attackType = -1;  ///< 0 attack, 1 defence, 2 balance; below 0 there is none
  };

  // From the game server.
  int seat = -1, accountId = -1;
  std::string nickname;
  int level = -1, vipLevel = -1, svipLevel = -1;
  int mic = -1, speaker = -1;  ///< 100 open, 0 closed
  int gameSeconds = -1, idleSeconds = -1;

  // From the account's profile.
  int faithLevel = -1;
  std::string faithIcon, avatar, titleImage;
  int gender = 0;
  std::string birthday, motto;
  bool showContact = false;
  std::string shownContact;  ///< names one of the contacts
  std::vector<ptc::ContactEntity> contacts;

  // In a battle.
  int battleScore = -1, fightCount = -1;
  int usesToken = -1;
  std::string leadSkin;
  int leadStarLevel = -1;
  std::array<Teammate, 2> teammates;

  bool Valid() const { return seat >= 0 && accountId >= 0; }
  bool InfoValid() const { return Valid() && !avatar.empty(); }
  bool BattleInfoValid() const { return Valid() && battleScore >= 0 && fightCount >= 0; }
  bool BattleTeamInfoValid() const { return BattleInfoValid(); }
  bool WhetherShowContact() const { return showContact; }
  int getNOOPTimeSecond() const { return idleSeconds; }

  // For the user to read; empty when not known.
  std::string getContact() const;
  std::string getGameTime() const;
  std::string getNOOPTime() const;
};
