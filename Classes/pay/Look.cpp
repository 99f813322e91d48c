/*
 * Builds the pieces that the selling screens share: lines of amounts and balances, struck-out
 * prices, notes, tips, hints and the frame with the column of tabs. The add functions hang new
 * nodes on the given parent, while the write functions clear a line that exists and fill it again,
 * so they can run as often as an amount changes. addBalance joins the two: addAmount builds its
 * line, and writeAmount renews it on a user event. addColumnBalance gives an empty line, which
 * shows nothing until writeColumnBalance is called.
 */
#include "pay/Look.h"

#include "core/Utils.h"
#include "core/events/Core.h"
#include "core/screen/NorvaScene.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/tabs/TabColumn.h"

RichText::Element currencyPicture(Currency currency) {
  return RichText::picture(currency == Currency::coin ? "image/norva_yuncoin.png" : "image/norva_kcoin.png");
}

void writeAmount(RichText* line, const std::string& label, int amount, float fontSize, Currency currency) {
  line->clear();
  if (!label.empty()) line->append(RichText::text(label, fontSize));
  line->append(RichText::text(std::to_string(amount), fontSize, colors::price));
  line->append(currencyPicture(currency));
}

RichText* addAmount(Node* parent, const std::string& label, int amount, float fontSize, const Place& place,
                    Currency currency) {
  RichText* line = add(parent, RichText::create(), place);
  writeAmount(line, label, amount, fontSize, currency);
  return line;
}

void addBalance(Node* parent, const std::string& label, float fontSize, const Place& place) {
  RichText* line = addAmount(parent, label, MyUser::getGold(), fontSize, place);
  // Label and size are captured by value, since this runs again after addBalance has returned. The
  // gold is read anew each time.
  on(line, events::MyUser_EventCuscomName, [=] { writeAmount(line, label, MyUser::getGold(), fontSize); });
}

Text* addStruckText(Node* parent, const std::string& text, float fontSize, const Place& place) {
  Text* label = addText(parent, text, fontSize, place, colors::grey);
  const Size size = label->getContentSize();
  // The stroke is 2 high, at half the text's height. It starts 4 before the text and is 8 wider: a
  // text 60 wide is struck from -4 to 64. The size is taken once, so a longer text set later would
  // stick out.
  addLayout(label, {-4, size.height / 2, anchor::left, {size.width + 8, 2}})->setBackgroundColor(colors::grey);
  return label;
}

RichText* addColumnBalance(Node* screen, float y) {
  return add(screen, RichText::create(), {TabColumn::width / 2, y, anchor::bottom});
}

void writeColumnBalance(RichText* line, const std::string& text, float fontSize, Currency currency) {
  line->clear();
  line->append(RichText::text(text + " ", fontSize));
  line->append(RichText::picture(currency == Currency::coin ? "norva_yuncoin.png" : "norva_kcoin.png"));
}

RichText* addRateLine(Node* parent, const Place& place) {
  RichText* line = add(parent, RichText::create(), place);
  if (Utils::BuyRateStr.empty()) return line;
  line->append(RichText::picture("image/svip_icon.png"));
  line->append(RichText::text(" " + Utils::BuyRateStr, 36, colors::price));
  return line;
}

void dressVipButton(Button* button) {
  if (MyUser::getVIPLevel() < 1)
    button->loadTextures("gamedetail_buy_vip_normal.png", "gamedetail_buy_vip_select.png");
  else
    button->loadTextures("gamedetail_continue_buy_vip_normal.png", "gamedetail_continue_buy_vip_select.png");
}

std::string discountText(int percent) {
  const std::string format = tr("game_discount_lab");
  // Such an edition may still run with the Chinese texts.
  if ((IsTibrexo() || IsEnglishClient()) && format.find("%d") != std::string::npos) return sf(format, 100 - percent);
  // For 20 percent off this gives 8.0, for 25 it gives 7.5. The branch above passes 80 and 75 as
  // whole numbers. The type passed has to match the format's placeholder, hence the search for %d.
  return sf(format, (100 - percent) / 10.0);
}

void addNote(Node* parent, const std::string& text, float dotX, Point at) {
  const Text* label = addText(parent, text, 26, {at.x, at.y, anchor::bottomLeft}, colors::grey);
  // The text is placed by its bottom, so the dot takes its height from the finished label's box.
  addPicture(parent, "played_timeline_current_point.png", {dotX, label->getBoundingBox().center().y, anchor::left});
}

TabColumn* addTabbedFrame(NorvaScene* screen, const std::string& title, std::function<void(int, bool)> onOpen,
                          std::initializer_list<int> hints) {
  TabColumn* column = addTabColumn(screen, {}, std::move(onOpen));
  addScreenTitle(screen, title);
  addHintBar(screen, hints);
  screen->setBackEnable(true);
  screen->setOnBackFunc([column] {
    if (!column->takeFocusBack()) Director::getInstance().popScene();
  });
  return column;
}

void addUsualHints(Node* screen) {
  addHintBar(screen, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
}

RichText* addTip(Node* parent, const std::string& text, float fontSize, const Place& place) {
  RichText* line = add(parent, RichText::create(), place);
  line->append(RichText::picture("image/recharge_phonecard_tipsicon.png"));
  line->append(RichText::text(" " + text, fontSize, colors::grey));
  return line;
}
