/*
 * Builds a result screen in one of three forms: a purchase with the balance, a payment of money or
 * an exchanged code. The constructor's arguments decide the form, and init() derives picture,
 * panel, labels and rows from it. Rows are laid out from top to bottom, so the order of the
 * addRow() calls is the order on the screen.
 */
#include "pay/recharge/RechargeSuccessScene.h"

#include "core/entries/Account.h"
#include "core/text/Markup.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "pay/Look.h"
#include "ui/controls/ScreenFrame.h"

RechargeSuccessScene::RechargeSuccessScene(std::string goods, std::string number, bool exchanged)
    : goods_(withoutMarkup(std::move(goods), "")), number_(std::move(number)), exchanged_(exchanged) {}

bool RechargeSuccessScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addScreenTitle(this, tr("recharge_scene_title"), 40, Color::white);
  // An empty number means a purchase even if exchanged_ is set; exchanged_ counts only when there
  // is a number.
  const bool bought = number_.empty(), paid = !bought && !exchanged_;
  const char* picture = bought ? "image/buy_good_success_icon.png"
                        : paid ? "image/recharge_success_icon.png"
                               : "image/exchange_success_icon.png";
  addPicture(this, picture, {960, 564, anchor::bottom, {566, 477}});
  if (paid)
    addNineSlice(this, "image/recharge_success_info_bk.png", {960, 299, anchor::bottom, {800, 289}});
  else
    addNineSlice(this, "image/exchange_success_tips_bk.png", {960, 347, anchor::bottom, {803, 195}});

  float y = paid ? 541 : 493;
  const auto addRow = [&](const char* label, const std::string& value, Color color = Color::white) {
    addText(this, tr(label), 30, {627, y, anchor::left}, colors::grey);
    // std::exchange() gives this row the current height and lowers y for the next one: 541, 443
    // and 345 after a payment, 493 and 395 otherwise.
    return addText(this, value, 30, {790, std::exchange(y, y - 98), anchor::left}, color);
  };
  Text* goods = addRow(bought ? "buygoodname_lab"
                       : paid ? "recharge_price_lab"
                              : "exchange_product_name",
                       goods_, colors::price);
  goods->setTextAreaSize({520, 90});
  if (!bought) addRow(paid ? "order_no_lab" : "exchange_card_pwd", number_)->setOneLine(550);
  if (bought || paid) {
    // The coin is placed by the text's measured right edge, so it follows the amount however many
    // digits that has.
    const Rect balance = addRow("current_blance_lab", std::to_string(MyUser::getGold()))->getBoundingBox();
    addPicture(this, "norva_kcoin.png", {balance.right() + 4, balance.center().y, anchor::left});
  }
  back_ = addButton(this, plainButton, tr("back_lab"), {960, 150, anchor::bottom, {303, 128}},
                    [] { Director::getInstance().popScene(); });
  addUsualHints(this);
  return true;
}

void RechargeSuccessScene::onEnter() {
  NorvaScene::onEnter();
  focusUnlessTaken(back_);
  screens::inviteVisitor();
}
