#pragma once

#include "account/profile/AccountPageSkin.h"
#include "core/screen/NorvaScene.h"

class Avatar;
class LevelBar;
class NameRow;

/// The user's own page: who they are, their memberships, their money and their account.
class UserInfoScene : public NorvaScene {
 public:
  bool init() override;
  void onEnter() override;

 private:
  using Role = AccountPageSkin::Role;

  /// A text and what stands right after it.
  struct Line {
    Text* title = nullptr;
    Text* value = nullptr;

    void show(const std::string& text) const;
  };
  Line addLine(Node* panel, Role role, const std::string& title, Point left, float titleSize, float valueSize);
  Layout* addSidePanel(float y, const std::string& background, Role titleRole, const std::string& title);

  void addBasicInfo();
  void addMembership();
  void addWallet();
  void addAccount();

  void refreshUserInfo();
  void showGender();
  void showMembership();
  /// Asks for the user's skin and shows it.
  void setSkipData();

  AccountPageSkin skin_;
  Avatar* avatar_ = nullptr;
  NameRow* name_ = nullptr;
  Text *level_ = nullptr, *faith_ = nullptr, *contact_ = nullptr, *motto_ = nullptr;
  LevelBar *levelBar_ = nullptr, *faithBar_ = nullptr;
  ImageView* genderIcon_ = nullptr;
  Line gender_, constellation_, vipDate_, svipDate_, accountId_, lastTime_, lastDevice_;
  Text *gold_ = nullptr, *coin_ = nullptr;
  Button* vipButton_ = nullptr;
};
