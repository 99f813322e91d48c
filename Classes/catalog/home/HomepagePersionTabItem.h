#pragma once

#include "catalog/home/HomepageTabItem.h"

class Avatar;
class NameRow;
class SpriteBlur;

/// The user's card: avatar, name, balances and level, over the avatar blurred.
class HomepagePersionTabItem : public HomepageTabItem {
 public:
  using HomepageTabItem::HomepageTabItem;
  void onEnter() override;

  /// How much of the bar is filled: never quite nothing, and all of it where no level follows.
  static float experienceShare(int gained, int needed);
  /// A member's name that is too wide goes on in a second line.
  static std::pair<std::string, std::string> nameLines(const std::string& nickname);

 protected:
  void onInit() override;

 private:
  void updateUI();
  void showBackground();
  void addLevel(Color color);

  std::string avatarUrl_;
  SpriteBlur* blurredHere_ = nullptr;
  AnyImageView* blurredByHost_ = nullptr;
  Avatar* avatar_ = nullptr;
  NameRow* name_ = nullptr;
  Node* figures_ = nullptr;
};
