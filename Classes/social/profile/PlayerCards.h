#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/dialog/Dialog.h"
#include "ui/player/NameRow.h"

/// What each card of a player shows in its upper part.
struct CardHead {
  Membership membership;
  std::string avatar, title, name;
  int level;
  std::string birthday, motto;
  int faithLevel = 0;
  std::string faithIcon = "";
};

/// Gives the name's row; the gender's mark is the caller's.
NameRow* addCardHead(Layout* panel, const CardHead& head);

/// Who a player is, in a dialog: for where their page would take the user away.
class PlayerCard : public Dialog {
 protected:
  explicit PlayerCard(ptc::userinfo player) : player_(std::move(player)) {}
  /// All but the buttons.
  Layout* addCard(const std::string& contact);

  const ptc::userinfo player_;
};

/// Over a game, with the relation's buttons.
class UserProfileInGameDialog : public PlayerCard {
 public:
  explicit UserProfileInGameDialog(ptc::userinfo player) : PlayerCard(std::move(player)) {}
  bool init() override;
};

/// Over a video, with the way to the player's page.
class VideoUserinfoDialog : public PlayerCard {
 public:
  explicit VideoUserinfoDialog(ptc::userinfo player) : PlayerCard(std::move(player)) {}
  bool init() override;
};
