#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/Build.h"

class NorvaButton;

/// What a profile skin changes on the user's own page. The page makes those widgets through it.
class AccountPageSkin {
 public:
  /// Which of a skin's colours a text takes.
  enum Role { pageTitle, dataTitle, data, memberTitle, member, walletTitle, wallet, accountTitle, account };

  /// First of all, since the skin's background lies below the rest.
  void addBackground(Node* page);
  Text* addText(Node* parent, Role role, const std::string& text, float fontSize, const Place& place);
  Button* addButton(Node* parent, const std::string& title, Place place, OnClick onClick,
                    Color titleColor = Color::white);
  /// Hidden in every skin.
  void addTitleStrip(Node* panel, Point center);
  /// Hidden where a skin has a background of its own.
  void addBackdrop(Node* picture) { backdrops_.push_back(picture); }

  /// Its frames must be loaded.
  void show(const ptc::skin& skin);
  void showDefault();

 private:
  ImageView* background_ = nullptr;
  std::vector<std::pair<Text*, Role>> texts_;
  std::vector<std::pair<NorvaButton*, Color>> buttons_;  // with their own title colours
  std::vector<Node*> strips_, backdrops_;
};
