#pragma once

#include <array>

#include "core/screen/NorvaScene.h"

class TabColumn;

/// Recent partners, friends, followed players, fans, the search and the black list.
class MyFriendChatScene : public NorvaScene {
 public:
  explicit MyFriendChatScene(int tab) : firstTab_(tab) {}
  bool init() override;
  void onEnter() override;
  void onExit() override;

 private:
  void SelectRechargeType(int tab);
  Node* makePage(int tab);
  void showRecent();

  const int firstTab_;
  TabColumn* column_ = nullptr;
  std::array<Node*, 6> pages_{};  // made when first shown
};
