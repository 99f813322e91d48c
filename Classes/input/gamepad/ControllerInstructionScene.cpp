/*
 * Shows one picture of the gamepad's buttons at a time, with two tabs to switch between the
 * client's and the game's. A click on a tab and the focus arriving at it both end in showTab(),
 * which sets the picture and both tabs' looks anew, so being called twice for one tab does no
 * harm.
 */
#include "input/gamepad/ControllerInstructionScene.h"

#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"

bool ControllerInstructionScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addScreenTitle(this, tr("controller_instruction_title"), 42, colors::title, 1000);
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  // Made before the tabs, which are its children and take their x from its width.
  picture_ = addPicture(this, "image/controller_instruction_client.webp", {960, 103, anchor::bottom});

  const auto addTab = [this](const std::string& title, Point anchor) {
    Button* tab = addButton(picture_, {}, title, {picture_->getContentSize().width / 2, 709, anchor, {327, 60}},
                            [this](Widget* clicked) { showTab(clicked); });
    // showTab() finds the line by this name and casts it to ImageView, so name and type have to
    // stay as they are.
    addNineSlice(tab, "buygame_type_normal_bk.png", {0, 0, anchor::bottomLeft, {327, 6}})->setName("line");
    tab->setFocusChangedCallback([this, tab](Widget*, Widget* gained) { gained == tab ? showTab(tab) : void(); });
    return tab;
  };
  // Both tabs stand at the picture's middle; the opposite anchors put them side by side.
  client_ = addTab(tr("controller_instruction_client"), anchor::right);
  game_ = addTab(tr("controller_instruction_game"), anchor::left);
  FocusManager::ChangeFocus(client_);
  showTab(client_);
  NorvaAnalytics(175);
  return true;
}

void ControllerInstructionScene::showTab(Widget* shown) {
  picture_->loadTexture(shown == client_ ? "image/controller_instruction_client.webp"
                                         : "image/controller_instruction_game.webp");
  for (Button* tab : {client_, game_}) {
    tab->setTitleColor(tab == shown ? Color{29, 158, 65} : Color{185, 189, 188});
    static_cast<ImageView*>(tab->getChildByName("line"))
        ->loadTexture(tab == shown ? "buygame_type_select_bk.png" : "buygame_type_normal_bk.png");
  }
}
