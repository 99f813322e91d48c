/*
 * Shows the serials that a save can be copied to as a row of cards, and asks the service for the
 * copy when one is clicked. CopySave notes the target while it builds the request. Either that
 * request's success or whenCopyArrives, which reads the noted target through a lambda, leads to
 * copied, which tells the user and removes the scene.
 */
#include "saves/manager/SerialListScene.h"

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "protocol/WebProtocol6.h"
#include "saves/SaveRequests.h"
#include "saves/SerialPicture.h"
#include "saves/manager/FormatSerialDialog.h"
#include "ui/Keys.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"

bool SerialListScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  NorvaAnalytics(35);
  JoystickTipsWidget* hints = addHintBar(this, {BUTTON_A});
  if (!targets_.empty()) hints->addPadButton(BUTTON_X, "jotstick_x_del.png");
  for (const int key : {BUTTON_B, BUTTON_RIGHT_SHOULDER}) hints->AddJoystickButton(key);
  addScreenTitle(this, tr("save_scene_title"), 40, Color::white);
  addText(this, tr("saveserial_copy_tips"), 32, {960, 790, anchor::bottom});
  addTip(this, tr("saveserial_copy_tips2"), 30, {960, 363, anchor::bottom});

  // As wide as the content, up to the screen: n cards of 410, two edges of 50 and n + 1 gaps of 30
  // come to 440n + 130. Two cards give 1010; five would need 2330 and get 1920, so the row
  // scrolls.
  const float width = std::min<float>(1920, 440 * targets_.size() + 130);
  auto* row = add(this, ListView::create(), {960, 445, anchor::bottom, {width, 300}});
  row->setDirection(ScrollView::Axis::horizontal);
  row->setItemsMargin(30);
  addLayout(row, {0, 0, {}, {50, 290}});
  for (const Serial& target : targets_) {
    Widget* card = add(row, SaveSerialListItemLayout::create(target), {});
    // The capture by reference outlives the loop because target is an element of targets_, which
    // is const and lasts as long as the scene.
    card->addClickEventListener([&](Widget*) { CopySave(target); });
    onFocusedKey(card, BUTTON_X, [&] { askToFormat(this, gameId_, target); });
  }
  addLayout(row, {0, 0, {}, {50, 290}});
  // Item 0 is the edge spacer, so the first card is item 1; without targets, item 1 would be the
  // other spacer.
  if (!targets_.empty()) FocusManager::ChangeFocus(row->getItem(1));
  whenCopyArrives(
      this, gameId_, [this] { return target_; }, serials_, [this] { copied(); });
  return true;
}

void SerialListScene::CopySave(const Serial& target) {
  ptc::CooySave request;
  request.set_gameid(gameId_);
  request.set_to_serialid(target_ = target.get_id());
  request.set_from_saveid(save_.get_id());
  request.set_from_serialid(save_.get_serial_id());
  copySave(this, request, [this] { copied(); });
}

void SerialListScene::copied() {
  NorvaAnalytics(99);
  PopToast(tr("save_copy_success_tips"));
  Director::getInstance().removeScene(this);
}

SaveSerialListItemLayout* SaveSerialListItemLayout::create(const Serial& serial) {
  auto* card = make<SaveSerialListItemLayout>();
  card->setContentSize(Size{410, 290});
  ImageView* ground = addNineSlice(card, "image/gamelist_item_normal.png", {0, 0, anchor::bottomLeft, {410, 290}});
  showSerialPicture(add(card, AnyImageView::create(), {5, 285, anchor::topLeft, {400, 225}}), serial);
  addText(card, serial.get_name_for_user(), 30, {13, 30, anchor::left})->setOneLine(369);
  card->setLook(pictures(ground, "image/gamelist_item_normal.png", "image/gamelist_item_select.png"));
  return card;
}
