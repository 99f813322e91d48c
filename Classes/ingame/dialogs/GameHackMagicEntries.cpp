/*
 * Builds the rows of the paid items' dialog: categories, items with prices, the item used last,
 * and the tick that skips the price question. The three kinds of row hand their size and up to
 * three looks to a common base, which shows the look of the current state. Item rows and the last
 * item's row share one price helper, whose left edge tells them how much room the name has. The
 * tick writes the choice to the session and then reports it to the service, one request at a time.
 */
#include "ingame/dialogs/GameHackMagicEntries.h"

#include "core/entries/Input.h"
#include "core/user/SignOut.h"
#include "protocol/Send.h"
#include "protocol/WebProtocol4.h"

namespace {

struct Price {
  Node* node;
  float left;  ///< where it begins in its row
};

/// Ends at the point; a higher list price stands crossed out before it.
Price addPrice(Node* row, const ptc::chargepoint_entity& offer, Point end, Color color) {
  // The text is right-aligned at the point, so its left edge depends on the number's width and has
  // to be measured.
  Text* price = addText(row, std::to_string(offer.get_gold()), 36, {end.x, end.y, anchor::right}, color);
  const float left = price->getBoundingBox().x;
  if (offer.get_gold() >= offer.get_origin_gold()) return {price, left};
  Text* listPrice = addText(price, std::to_string(offer.get_origin_gold()), 26,
                            {-10, price->getContentSize().height / 2, anchor::right}, colors::grey);
  const Size size = listPrice->getContentSize();
  addLayout(listPrice, {0, size.height / 2, anchor::left, {size.width, 2}})->setBackgroundColor(colors::grey);
  // The list price is a child of the price and lies left of its origin, so its x is negative. If
  // the price begins at 420 and the list price is 60 wide, its box begins at -70 and the whole
  // begins at 350.
  return {price, left + listPrice->getBoundingBox().x};
}

Node* addGlow(Node* row, Point center, Size size) {
  return addNineSlice(row, "game_hackmagic_second_selected.png", {center.x, center.y, anchor::center, size},
                      Rect{38, 38, 5, 5});
}

}  // namespace

void GameHackMagicEntry::setUp(Size size, std::array<Node*, 3> looks) {
  setContentSize(size);
  setTouchEnabled(true);
  setFocusEnabled(true);
  looks_ = looks;
  setMenuState(normal);
}

void GameHackMagicEntry::setMenuState(MenuState state) {
  state_ = state;
  // A state whose look is null shows no background at all, as a category does in the normal state.
  for (size_t i = 0; i < looks_.size(); ++i)
    if (looks_[i]) looks_[i]->setVisible(i == state);
}

bool GameHackMagicFirstMenu::init() {
  if (!Layout::init()) return false;
  const Place whole{0, 0, anchor::bottomLeft, {410, 75}};
  Node* browsed = addPicture(this, "game_hackmagic_background.png", whole);
  addPicture(browsed, "game_menu_select.png", {0, 0, anchor::bottomLeft, {10, 75}});
  // The looks are added before the text and the icon, so that they are drawn beneath them.
  setUp(whole.size, {nullptr, addNineSlice(this, "game_menu_select.png", whole), browsed});
  addText(this, name_, 36, {65, 37, anchor::left}, usable_ ? Color::white : colors::grey)->setOneLine(335);
  if (!usable_) addPicture(this, "game_hackmagic_noactived_menu.png", {40, 37});
  return true;
}

bool GameHackMagicSecondMenu::init() {
  if (!Layout::init()) return false;
  const Place plate{290, 47.5, anchor::center, {538, 75}};
  setUp({580, 95}, {addNineSlice(this, "game_hackmagic_second_normal.png", plate, Rect{5, 5, 5, 5}),
                    addGlow(this, {290, 47.5}, {610, 145}), addPicture(this, "game_hackmagic_background.png", plate)});
  label_ = addText(this, item_.get_name(), 36, {35, 47.5, anchor::left});
  // The name starts at 35, so taking off 55 keeps 20 free before the price: with a price that
  // begins at 420 it gets 365 and ends at 400 at the latest.
  label_->setOneLine(addPrice(this, item_.get_cp_info(), {500, 47.5}, colors::price).left - 55);
  addPicture(this, "norva_kcoin.png", {525, 47.5});
  // setUp leaves the row in the normal state; this turns an unusable item to its marked look and
  // grey text from the start.
  onFocusStateChanged(false);
  return true;
}

void GameHackMagicSecondMenu::onFocusStateChanged(bool hasFocus) {
  // Focus goes before usability, so an unusable item is white while focused and turns grey again
  // when the focus leaves.
  setMenuState(hasFocus ? focused : usable_ ? normal : marked);
  label_->setTextColor(getMenuState() == marked ? colors::grey : Color::white);
}

bool GameHackMagicLast::init() {
  if (!Layout::init()) return false;
  setUp({1050, 135}, {addPicture(this, "game_hackmagic_background.png", {525, 67.5, anchor::center, {990, 75}}),
                      addGlow(this, {525, 67.5}, {1060, 145}), nullptr});
  addPicture(this, "game_hackmagic_lasthm.png", {52, 67.5, anchor::left});
  label_ = addText(this, tr("game_business_no_last_business"), 36, {525, 67.5, anchor::center}, colors::grey)
               ->setOneLine(440);
  price_ = addText(this, "-", 36, {956, 67.5, anchor::right}, colors::grey);
  addPicture(this, "norva_kcoin.png", {985, 67.5});
  return true;
}

void GameHackMagicLast::show(const GameSceneParam::BusinessItem& item, bool usable) {
  label_->setString(item.get_nickname().empty() ? item.get_name() : item.get_nickname());
  label_->setTextColor(usable ? Color::white : colors::grey);
  // Takes the crossed-out list price away too, as that is its child.
  price_->removeFromParent();
  const Price price = addPrice(this, item.get_cp_info(), {956, 67.5}, usable ? colors::price : colors::grey);
  price_ = price.node;
  // The name is centred and grows to both sides, so its width is twice the room on its right. With
  // the name at 525 and a price that begins at 700 it is 2 * 155 = 310, which ends 20 before the
  // price.
  label_->setOneLine(std::min(440.f, 2 * (price.left - 20 - label_->getPosition().x)));
}

/// The next game goes by it, and may pay without asking.
static void tellService(bool noQuestion) {
  static constexpr char choice[] = "paid items without a question", request[] = "choice about paid items";
  static bool latest;
  latest = noQuestion;
  if (loginRequests().isTaken(request)) return;  // two could overtake each other
  // The function reads the latest choice when it runs, so a repeated attempt reports the newest
  // one.
  tryUntilDone(choice, [](const std::function<void(bool)>& answered) {
    ptc::ReportCheatCheck report;
    report.set_is_check(latest);
    const auto take = [answered, sent = latest](int, const std::string&, const auto* reply) {
      // If the user ticks and unticks while a report is under way, the second call only changes
      // the stored choice. The answer then finds that what was sent is out of date, and a new
      // report starts instead of this one being called done.
      if (!reply || sent == latest) return answered(reply != nullptr);
      tellService(latest);
    };
    ptc::send(loginRequests(), report, take, request);
  });
}

bool GameHackMagicNoConfim::init() {
  if (!CheckBoxItem::init()) return false;
  // Set before the listener exists, so showing the stored choice reports nothing.
  setCheck(session_->getGameBusinessNoConfim(), false);
  setOnChangeLisnister([this](bool ticked) {
    if (ticked && screens::refusesPress()) return setCheck(false);  // or the user's own next press would pay unasked
    session_->setGameBusinessNoConfim(ticked);
    tellService(ticked);
  });
  return true;
}
