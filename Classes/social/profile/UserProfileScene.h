#pragma once

#include "core/screen/NorvaScene.h"
#include "social/profile/TestSkinShade.h"

class CountInfoItem;
class RelationButtons;

/// The page of a player or of the user: a row of sections that scrolls sideways, in the player's skin.
class UserProfileScene : public NorvaScene {
 public:
  /// With a trial it is the user's own page, on which they try a skin of the shop.
  explicit UserProfileScene(int account, std::optional<TestSkinShade::Trial> trial = {})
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

  const int account_;
  const std::optional<TestSkinShade::Trial> trial_;
  ptc::userinfo player_;
  ptc::skin shownSkin_;
  Text* title_ = nullptr;
  ScrollView* row_ = nullptr;
  Layout* card_ = nullptr;
  Widget* firstFocus_ = nullptr;  // until the page has come on stage
  bool isEdited_ = false;         // since it was read
  std::vector<Node*> fromRecord_;
  CountInfoItem* state_ = nullptr;
  RelationButtons* relation_ = nullptr;
  TestSkinShade* shade_ = nullptr;  // during the trial
};
