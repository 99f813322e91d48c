/*
 * Shows a game's serials as a column of tabs with the details of the selected one, and carries out
 * what the user picks there. onEnter loads the list; showSerials puts it in order in serials_,
 * builds the tabs and opens one, and showInfo fills the details. Tab i stands for serials_[i], so
 * a new list always comes with new tabs, while single flags are changed in place. The buttons of
 * the details come back through act, which works on the selected serial.
 */
#include "saves/market/SaveMarketLayer.h"

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/NumberedActions.h"
#include "core/entries/Input.h"
#include "core/entries/Launch.h"
#include "core/entries/Pay.h"
#include "core/entries/Social.h"
#include "core/events/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "input/gamepad/JoystickManager.h"
#include "lobby/join/OwnRegion.h"
#include "pay/Buy.h"
#include "pay/Look.h"
#include "pay/LowBalance.h"
#include "protocol/WebProtocol5.h"
#include "protocol/WebProtocol7.h"
#include "saves/Guides.h"
#include "saves/SaveRequests.h"
#include "saves/manager/SaveScene.h"
#include "saves/market/BuySaveDialog.h"
#include "saves/market/SerialDetails.h"
#include "tasks/ReddotManager.h"
#include "ui/Spending.h"
#include "ui/WhileAlive.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/hints/QuestionTips.h"
#include "ui/tabs/TabColumn.h"

static constexpr char defaultMark[] = "default", redDot[] = "new";

/// In its order, with one default at most.
static std::vector<Serial> forMarket(const std::vector<Serial>& serials) {
  std::vector<Serial> ordered = inMarketOrder(serials);
  const int defaultIndex = defaultSerialIndex(ordered);
  // The flags are rewritten from one index, so if two serials arrive marked as default, only the
  // one that defaultSerialIndex picks keeps the mark.
  for (int i = 0; i < std::ssize(ordered); ++i) ordered[i].set_is_default(i == defaultIndex);
  return ordered;
}

bool SaveMarketLayer::init() {
  if (!Layer::init()) return false;
  addUsualHints(this);
  // A tab that is shown but not entered leaves the focus in the column; entering it moves the
  // focus to the details.
  column_ = addTabColumn(this, {}, [this](int index, bool entered) { showInfo(index, !entered); });
  column_->getTabs()->setOnEnter([this] { details_->focusFirstButton(); });
  details_ = add(this, make<SerialDetails>([this](SerialAction action) { act(action); }), {});
  addQuestionTips(this, addScreenTitle(this, tr("save_market_scene_title"), 40, Color::white),
                  tr("save_qustion_tips_str"));
  // Heard, as the choice of a coupon buys by itself.
  on(this, events::buy_chargepoint_success_action, [this](const Sale& bought) { takePurchase(bought); });
  whenOutdated(this, [this](std::function<void()> known) {
    // The pending question is taken out of afterPurchase_ before the list is read, so it runs
    // once, and only after the new list is in place.
    readAnew([known = std::move(known), afterPurchase = std::exchange(afterPurchase_, {})] {
      known();
      if (afterPurchase) afterPurchase();
    });
  });
  return true;
}

void SaveMarketLayer::onEnter() {
  Layer::onEnter();
  // The offer that the market was opened with picks the tab on the first entry only. Later entries
  // pass -1, which matches no serial, so the default one opens.
  const int offer = std::exchange(firstEntry_, false) ? game_.get_chargepoint_id() : -1;
  getSaveList([offer](const Serial& serial) { return offer > 0 && serial.get_chargepoint_id() == offer; });
}

// --- The list

void SaveMarketLayer::getSaveList(Choice isWanted, std::function<void()> then) {
  loadSerials(this, game_.get_game_id(), [=, this](const std::vector<Serial>& serials) {
    showSerials(serials, isWanted);
    if (then) then();
  });
}

void SaveMarketLayer::readAnew(std::function<void()> then) {
  // What is shown is noted now, by value, since serials_ may be replaced before the answer comes.
  // A serial with an offer above 0 is found again by that offer, another one by its id.
  const int offer = shownOffer(), id = serials_.empty() ? -1 : selected().get_id();
  const auto isShown = [=](const Serial& serial) {  // a free one has no offer
    return offer > 0 ? serial.get_chargepoint_id() == offer : serial.get_id() == id;
  };
  loadSerials(this, game_.get_game_id(), [=, this](const std::vector<Serial>& serials) {
    // Serials are compared as JSON, and the reply goes through forMarket first, as serials_ did;
    // otherwise a different order alone would pass for a change.
    const auto text = [](const Serial& serial) { return serial.to_json(); };
    // What is the same leaves the user where they are.
    if (!std::ranges::equal(forMarket(serials), serials_, {}, text, text)) showSerials(serials, isShown);
    if (then) then();
  });
}

void SaveMarketLayer::showSerials(const std::vector<Serial>& serials, const Choice& isWanted) {
  serials_ = forMarket(serials);
  LoadState::of(this)->setEmpty(serials_.empty());
  int wanted = defaultSerialIndex(serials_);
  std::vector<std::string> names;
  for (int i = 0; i < std::ssize(serials_); ++i) {
    // The last match wins; without one the default serial stays wanted.
    if (isWanted(serials_[i])) wanted = i;
    names.push_back(serials_[i].get_short_name());
  }

  column_->setTitles(names, {.tabWidth = 393});
  for (int i = 0; i < std::ssize(names); ++i) {
    Button* tab = column_->getTabs()->getTab(i);
    // The marks stand on either side of the title, measured from the tab's middle at 196.5, with
    // the title's width capped at 375. A title 200 wide puts the right edge of the default mark at
    // 91.5 and the left edge of the dot at 297.5.
    const float half = std::min(measureText(names[i], tab->getTitleFontSize()), 375.f) / 2;
    addPicture(tab, "serial_default_item_icon.png", {196.5f - half - 5, 37.5, anchor::right})->setName(defaultMark);
    addPicture(tab, "redpoint_img.png", {196.5f + half + 1, 52, anchor::left})->setName(redDot);
    tab->getChildByName(redDot)->setVisible(serials_[i].get_is_reddot() == 1);
  }
  updateMarks();
  details_->setVisible(false);
  column_->getTabs()->open(wanted);
  column_->focusTab(wanted);
}

void SaveMarketLayer::updateMarks() {
  for (int i = 0; i < std::ssize(serials_); ++i)
    column_->getTabs()->getTab(i)->getChildByName(defaultMark)->setVisible(serials_[i].get_is_default() == 1);
}

// Must not be called without serials, as at throws for an index outside the list; shownOffer and
// readAnew test for that first.
const Serial& SaveMarketLayer::selected() const {
  return serials_.at(column_->getTabs()->getShown());
}

int SaveMarketLayer::shownOffer() const {
  return serials_.empty() ? -1 : selected().get_chargepoint_id();
}

void SaveMarketLayer::showInfo(int index, bool keepFocus) {
  // The dot is hidden at once, but the flag stays until the server answers, so showing the tab
  // again before that sends another request.
  if (serials_[index].get_is_reddot() == 1) readRedDot(serials_[index]);
  column_->getTabs()->getTab(index)->getChildByName(redDot)->setVisible(false);
  details_->show(serials_[index]);
  if (!keepFocus) details_->focusFirstButton();
}

void SaveMarketLayer::readRedDot(const Serial& serial) {
  ptc::ReadRedDot request;
  request.set_game_id(game_.get_game_id());
  request.set_chargepoint_id(serial.get_chargepoint_id());
  // Looks the serial up again by its id, as the list may have been replaced while the request ran.
  const auto read = [this, id = serial.get_id()](const ptc::ReadRedDot::response&) {
    for (Serial& one : serials_)
      if (one.get_id() == id) one.set_is_reddot(0);
    // The game's status changes only when no serial has a dot left.
    if (std::ranges::count(serials_, 1, &Serial::get_is_reddot) == 0)
      ReddotManager::getInstance()->setNewSerialStatus(game_.get_game_id(), true);
  };
  askServer(this, request, read, FAILURE_SILENT);
}

// --- The selected serial

void SaveMarketLayer::act(SerialAction action) {
  const Serial& serial = selected();
  switch (action) {
    case SerialAction::tryOut:
      return TrySave(serial);
    case SerialAction::buy:
      return offer(serial);
    case SerialAction::setDefault:
      return setdefaultSerial(serial.get_id());
    case SerialAction::manage:
      return openScreen<SaveScene>(game_.get_game_id(), serial.get_id());
    case SerialAction::give:
      return screens::giveToFriend({offerOf(serial)}, true);
  }
}

void SaveMarketLayer::report(int action, int serialId) const {
  NorvaAnalytics(action, sf("gameid=%d-serialid=%d", game_.get_game_id(), serialId));
}

void SaveMarketLayer::setdefaultSerial(int serialId) {
  ptc::setDefaultSerial request;
  request.set_gameid(game_.get_game_id());
  request.set_serialid(serialId);
  const auto changed = [=, this](const ptc::setDefaultSerial::response&) {
    report(95, serialId);
    // Moves the flag in place, so the marks change without reading the list again.
    for (Serial& serial : serials_) serial.set_is_default(serial.get_id() == serialId);
    updateMarks();
    if (!serials_.empty()) showInfo(column_->getTabs()->getShown(), false);
  };
  // Without an answer nobody knows which it is.
  askAboutSaves(this, request, changed, [this] { readAnew(); });
}

void SaveMarketLayer::TrySave(const Serial& serial) {
  if (serial.get_left_trial_time() < shortestTrial) return PopToast(tr("save_time_less_tips"));
  // The question keeps just the offer's id, since serial refers into serials_, which may be
  // replaced while the question is open.
  askUser(
      this, sf(tr("save_trial_game_tips"), serial.get_left_trial_time() / 60),
      {{tr("common_cancel")}, {tr("common_sure"), [this, offer = serial.get_chargepoint_id()] { startTrial(offer); }}})
      ->setDismissOnControllerKey(BUTTON_B);
}

void SaveMarketLayer::startTrial(int chargePoint) {
  // The market may have been opened with the game's id alone.
  const auto start = [=, this](const ptc::get_gameinfo::response& reply) {
    if (reply.get_ret() == 0) startTrial(reply.get_game(), chargePoint);
  };
  // Wrapped in whileAlive because the callback uses this layer, which the user may have left
  // before the answer comes.
  screens::getGameInfo(game_.get_game_id(), nullptr, whileAlive(this, start));
}

void SaveMarketLayer::startTrial(const Game& game, int chargePoint) {
  using namespace DiriziDara;
  const auto join = [=, this](int device) {
    joinWhereItRuns(this, game,
                    {.gameId = game.get_game_id(),
                     .packId = game.get_single_pack_id(),
                     .gameMode = kModeSingle,
                     .payment = kPaymentTrial,
                     .inputDevice = static_cast<Input_Device>(device),
                     .modId = chargePoint});
  };
  // The values work as bits: 1 is the gamepad, 2 the mouse, 3 both. With 3 a connected gamepad
  // brings up a choice, and without one mouse and keyboard are used; 7 counts as both too, since 7
  // & 3 is 3. With 1 and no gamepad the user is asked first, and with 0 nothing starts.
  constexpr int gamepadOnly = 1, mouseOnly = 2, both = 3;
  const bool hasGamepad = JoystickManager::getInstance()->getValidCount() > 0;
  const int controller = game.get_controller();
  if (controller == gamepadOnly && !hasGamepad)
    askUser(aboveAll(this), tr("game_select_operator_only_controller"),
            {{tr("common_cancel")}, {tr("game_select_operator_start_game"), [=] { join(kInputGamepad); }}});
  else if (controller == gamepadOnly)
    join(kInputGamepad);
  else if ((controller & both) == both && hasGamepad)
    screens::askOperatingMode(this, join);
  else if ((controller & both) == both || controller == mouseOnly)
    join(kInputMouseAndKeyboard);
}

// --- Buying it

void SaveMarketLayer::offer(const Serial& serial) {
  report(97, serial.get_id());
  auto* dialog = make<BuySaveDialog>(serial);
  // The lambda holds a copy of the serial, so what is bought is what the dialog shows, even if the
  // list is replaced meanwhile.
  dialog->AddBuyClickLisenter([=, this] {
    BuyChargePointUtils(saleOf(offerOf(serial), SoldAt::balance), this, Currency::gold, nullptr);
    dialog->dismiss();
  });
  dialog->ownedBy(this)->show();
}

void SaveMarketLayer::takePurchase(const Sale& bought) {
  if (serials_.empty() || shownOffer() != bought.offer) return;
  const int shown = column_->getTabs()->getShown();
  report(96, selected().get_id());
  // Marked in place, so the details show the purchase before the list is read again.
  serials_[shown].set_is_buy(1);
  showInfo(shown, false);
  // Left for the whenOutdated callback in init, so the question comes after the list has been read
  // again and not while it is about to change.
  afterPurchase_ = [this] { askToMakeDefault(); };
}

void SaveMarketLayer::askToMakeDefault() {
  // The list read just before may have come back empty, and selected needs a serial.
  if (serials_.empty()) return;
  DialogMessage* question = askUser(
      this, tr("saveserial_setdefault_tips1"),
      {{tr("common_cancel")}, {tr("setdefault_save_lab"), [this, id = selected().get_id()] { setdefaultSerial(id); }}});
  // The guide waits for the question to be dismissed, so the two don't compete for the user.
  question->setOnDismissListener([this](Dialog*) {
    showGuideIf<FirestBuySaveDialog>(UserProfile::isFirestEnterSaveMarketSceneDialog(), this);
    return true;
  });
}
