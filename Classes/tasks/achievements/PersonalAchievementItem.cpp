/*
 * Shows a game's medal as a tile of a round picture under a frame, with the name in a bar below,
 * and opens a dialog on a click. Both draw the medal through addMedal, only in different sizes.
 * The tile keeps its own copies of the game and its level, so the dialog can be built long after
 * the reply is gone.
 */
#include "tasks/achievements/PersonalAchievementItem.h"

#include "core/text/NorvaLanguage.h"
#include "ui/dialog/BigDialog.h"
#include "ui/picture/AnyImageView.h"
#include "ui/picture/HollowOutFrame.h"
#include "ui/player/Avatar.h"

bool PersonalAchievementItem::init() {
  if (!Tile::init()) return false;
  setContentSize(Size{200, 240});
  add(this, SolidBox::create({0, 0, 0, 77}, {200, 200}), {0, 40});
  Layout* bar = addLayout(this, {0, 0, anchor::bottomLeft, {200, 40}});
  addText(bar, game_.get_name(), 26, {100, 20})->setOneLine(196);
  // The bar takes the lowest 40 of the 240, so the middle of the 200 square above it is at 40 +
  // 100 = 140.
  addMedal(this, {100, 140}, 177, 180);
  auto* frame = add(this, HollowOutFrame::create(), {0, 0, anchor::bottomLeft, {200, 240}});
  setLook([=](bool pressed) {
    frame->setVisible(pressed);
    bar->setBackgroundColor(pressed ? colors::green : Color{117, 117, 117, 77});
  });
  addClickEventListener([this](Widget*) { showDetails(); });
  return true;
}

void PersonalAchievementItem::addMedal(Node* parent, Point center, float picture, float frame) const {
  addRoundPicture(parent, picture, center)->reuse("user_default_avatar.png", game_.get_back_image());
  add(parent, AnyImageView::create(false), {center.x, center.y, anchor::center, {frame, frame}})
      ->setImageURL(game_.get_fore_image());
}

void PersonalAchievementItem::showDetails() {
  BigDialog* dialog = BigDialog::create();
  dialog->setTitle(game_.get_name() + level_.name);
  Layout* panel = dialog->getContainer();
  const float middle = panel->getContentSize().width / 2;
  addMedal(panel, {middle, 475}, 340, 350);
  // A negative `needed` means there is no progress to show, and the bar and its figures are left
  // out.
  if (level_.needed >= 0) {
    const Place place{middle, 266, anchor::center, {294, 32}};
    addNineSlice(panel, "user_exp_background.png", place, Rect(11, 0, 13, 30));
    LoadingBar* bar = add(panel, LoadingBar::create("user_exp_process.png", level_.percent()), place);
    bar->setNineSlice(true);
    bar->setCapInsets({10, 0, 15, 29});
    addText(panel, sf("%d/%d", level_.current, level_.needed), 26, {middle, 266}, {224, 126, 16, 255});
  }
  // An empty nextName stands for the highest level, and the text then names the present level
  // instead of the next. Without a present level there is no such line.
  const std::string outlook = level_.nextName.empty() ? sf(tr("game_achievement_top_level"), level_.name)
                                                      : sf(tr("game_achievement_next_level"), level_.nextName);
  if (!level_.name.empty()) addText(panel, outlook, 30, {middle, 210})->setOneLine(1050);
  dialog->ownedBy(this)->show();
}
