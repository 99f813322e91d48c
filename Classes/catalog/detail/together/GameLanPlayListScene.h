#pragma once

#include "catalog/detail/together/GameLanPlayListItem.h"
#include "core/screen/NorvaScene.h"

class PagedGrid;
class TabColumn;

/// For a game whose players meet inside it: how that works, and whom the user can invite.
class GameLanPlayListScene : public NorvaScene {
 public:
  GameLanPlayListScene(int game, std::string gameName) : game_(game), gameName_(std::move(gameName)) {}
  bool init() override;
  void onEnter() override;

 private:
  void addList();
  /// `known` may be empty.
  void getData(std::function<void()> known = nullptr);
  void showTab(bool entered);
  void invite(int account);
  void offerRightToInvite();

  const int game_;
  const std::string gameName_;
  bool mayInvite_ = false;
  ptc::chargepoint_entity rightToInvite_;
  std::vector<GameLanPlayListItem::Account> accounts_;

  TabColumn* column_ = nullptr;
  Widget* explanation_ = nullptr;  // comes with the first reply
  Node *list_ = nullptr, *listFrame_ = nullptr;
  PagedGrid* rows_ = nullptr;
};
