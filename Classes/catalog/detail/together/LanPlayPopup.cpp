#include "catalog/detail/together/LanPlayPopup.h"

#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/focus/FocusManager.h"

static constexpr Size popupSize{849, 118};
static constexpr char popupName[] = "popup";

void LanPlayPopup::open(Widget* row, std::function<void()> invite, std::function<void()> showProfile) {
  removeFrom(row);
  auto* popup =
      add(row, make<LanPlayPopup>(std::move(invite), std::move(showProfile)), {row->getContentSize().width, 0});
  popup->setName(popupName);
  popup->runAction(action::moveBy(0.1f, {-popupSize.width - 35, 0}));
  FocusManager::ChangeFocus(popup->profile_);
}

void LanPlayPopup::removeFrom(Widget* row) {
  if (Node* popup = row->getChildByName(popupName)) popup->removeFromParent();
}

bool LanPlayPopup::init() {
  if (!Layout::init()) return false;
  setContentSize(popupSize);
  setTouchEnabled(true);  // the row below isn't clicked again
  addNineSlice(this, "speed_operator_background.png", {0, 0, anchor::bottomLeft, popupSize});
  const auto addChoice = [this](const std::string& title, float x, const std::function<void()>& action) {
    Button* button = addButton(this, {"seachscene_hotsearch_normal.png", "seachscene_hotsearch_press.png", ""}, title,
                               {x, popupSize.height / 2, anchor::center, {304, 128}}, [this, action] {
                                 close();
                                 action();
                               });
    button->setLeftFocusWidget(INVALIDP);
    button->setRightFocusWidget(INVALIDP);
    onFocusedKey(button, keys::up | keys::down, [this] { close(); });
    return button;
  };
  Button* invite = addChoice(tr("gameinfo_invite_join_muilt_game_lab"), 250, invite_);
  profile_ = addChoice(tr("gameinfo_look_info_lab"), 600, showProfile_);
  invite->setRightFocusWidget(profile_);
  profile_->setLeftFocusWidget(invite);
  onKey(this, keys::back | keys::touchOutside, [this] { close(); });
  return true;
}

void LanPlayPopup::close() {
  FocusManager::ChangeFocus(static_cast<Widget*>(getParent()));
  removeFromParent();
}
