/*
 * Shows a nine-step picture guide over the card grid and leaves one touch area at most active at a
 * time. SelectNinjaSetp changes picture and area together: init calls it for step 1, and later
 * steps come through the firest_enter_step_action event. A press on a card's area is handed to the
 * real card in the grid, so the card's own click handler does the selecting.
 */
#include "ninja/teams/FirestEnterSelectNinjaDialog.h"

#include "core/events/Ninja.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "ninja/cards/NinjaListItemLayout.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/focus/FocusManager.h"

Widget* cardAt(TableView* grid, int index) {
  const TableViewCell* cell = grid->cellAtIndex(index);
  return cell ? static_cast<Widget*>(cell->getChildByTag(cardTag)) : nullptr;
}

bool isTeamGuideDue() {
  return UserProfile::isFirestEnterSelectNinjaDialog() && UserProfile::isNoSelectedNinja();
}

// Looks for a guide among the direct children of the screen only, and leaves the dialog as it is
// when there is none. The empty key set takes away the controller keys as a way out.
void keepOpenForTeamGuide(Dialog* dialog, const Node* screen) {
  const auto isGuide = [](const auto& child) { return dynamic_cast<FirestEnterSelectNinjaDialog*>(child.get()); };
  if (std::ranges::none_of(screen->getChildren(), isGuide)) return;
  dialog->setBackgroundType(Dialog::BACKGROUND_NONE)->setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  dialog->setDismissOnControllerKey(std::set<int>());
}

bool FirestEnterSelectNinjaDialog::init() {
  if (!Dialog::init()) return false;
  setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  setOnDismissListener([](Dialog*) { return UserProfile::setFirestEnterSelectNinjaDialog(false), true; });

  const Place whole{0, 0, anchor::bottomLeft, Director::designSize};
  Layout* content = addLayout(nullptr, whole);
  picture_ = add(content, ImageView::create(), whole);
  const auto over = [&](int cell, float x, float y) {
    return addTouchArea(content, {x, y, anchor::bottomLeft, {230, 333}}, [this, cell] {
      // Looked up at the press, since the grid may have changed its cells after init.
      auto* card = static_cast<NinjaListItemLayout*>(cardAt(grid_, cell));
      // No next step follows the way to the special ninjas or a ninja without a skin, and the guide has no way back.
      if (!card || std::ranges::none_of(card->getOrignData().get_skins(), isUsable)) dismiss();
      // The card is a local pointer, so this needs nothing of the guide, which may be dismissed by
      // now.
      if (card) card->click();
    });
  };
  // Cells 1 and 5 share x 365 and lie 354 apart, which fits a grid of four cards a row that is not
  // scrolled.
  buttons_ = {over(0, 115, 564), over(1, 365, 564), over(5, 365, 210),
              addTouchArea(content, whole, [this] { dismiss(); })};
  for (Widget* button : buttons_) {
    button->setFocusEnabled(true);
    // Each area is its own neighbour on all four sides, so the focus cannot wander to the screen
    // beneath.
    button->setLeftFocusWidget(button);
    button->setRightFocusWidget(button);
    button->setUpFocusWidget(button);
    button->setDownFocusWidget(button);
  }
  setContentNode(content);
  SelectNinjaSetp(1);
  on(this, events::firest_enter_step_action, [this](int step) { SelectNinjaSetp(step); });
  return true;
}

// Steps count from 1, and others are ignored. Step 6 shows picture 6 with area 2; step 7 shows
// picture 4 again with no area.
void FirestEnterSelectNinjaDialog::SelectNinjaSetp(int step) {
  constexpr int none = -1;
  constexpr struct {
    int picture, button;
  } steps[] = {{1, 0}, {2, none}, {3, 1}, {4, none}, {5, none}, {6, 2}, {4, none}, {5, none}, {7, 3}};
  if (step < 1 || step > std::ssize(steps)) return;
  const auto [picture, button] = steps[step - 1];
  picture_->loadTexture(sf("image/firest_enter_select_ninja_%d.png", picture));
  for (int i = 0; i < std::ssize(buttons_); ++i) buttons_[i]->setVisible(i == button);
  if (button != none) FocusManager::ChangeFocus(buttons_[button]);
  if (step == std::ssize(steps)) scheduleOnce("keys", 0.4f, [this](float) { setDialogKeyListener(); });
}

void FirestEnterSelectNinjaDialog::setDialogKeyListener() {
  // Joins the keys from 1 to just below TOUCH_OUTSIDE into one set, so that one listener serves
  // them.
  KeySet all(0);
  for (int key = 1; key < KeySet::TOUCH_OUTSIDE; ++key) all = all | key;
  onKey(this, all, [this] { dismiss(); });
}
