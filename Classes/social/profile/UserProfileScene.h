#pragma once

#include "core/screen/NorvaScene.h"
#include "protocol/WebProtocol1.h"

class CountInfoItem;
class RelationButtons;
class TestSkinShade;

/// The page of a player or of the user: a row of sections that scrolls sideways, in the player's skin.
class UserProfileScene : public NorvaScene {
 public:
  /// A skin of the shop to try on the user's own page.
  struct Trial {
    ptc::skin skin;
    ptc::chargepoint_entity offer;
  };

  explicit UserProfileScene(int account, std::optional<Trial> trial = {})
      : account_(account), trial_(std::move(trial)) {}
  bool init() override;
  void onEnter() override;

  void updateSkin(const ptc::skin& skin);

 private:
  void addFrame();
  void addButtons();
  void getData();
  void showPlaceholders();
  void showRecord();
  Layout* countInfo();
  void addSections(const std::vector<Layout*>& sections);
  void showState();
  void sortChildren();
  void updateInnerSize();
  void keepInView(const Widget* focused);

  void showSkin(const ptc::skin& skin);
  void wear(const ptc::skin& skin);
  void pickSkin();
  void beginTrial();
  void skinBought(const std::string& leaveTitle);

  const int account_;
  std::optional<Trial> trial_;
  ptc::userinfo player_;
  ptc::skin shownSkin_;
  Text* title_ = nullptr;
  ScrollView* row_ = nullptr;
  Layout* card_ = nullptr;
  Widget* firstFocus_ = nullptr;  // until the page has come on stage
  std::vector<Node*> fromRecord_;
  CountInfoItem* state_ = nullptr;
  RelationButtons* relation_ = nullptr;
  TestSkinShade* shade_ = nullptr;  // while a skin is tried
};
