/*
 * Builds the fixed parts of an order page and hands those that change to the page through
 * getWidgets() and getQrCodeImg(). Name, price and number start empty and are filled once the
 * order is there. The buttons for paying and refreshing get their actions from the page, not here.
 */
#include "pay/recharge/RechargePayBaseLayer.h"

#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "ui/controls/LoadState.h"
#include "ui/picture/AnyImageView.h"

bool RechargePayBaseLayer::init() {
  if (!Layer::init()) return false;
  addNineSlice(this, "image/recharge_pay_bk.png", {112, 332, anchor::bottomLeft, {1141, 552}});
  addPicture(this, "image/recharge_pay_title_bk.png", {112, 780, anchor::bottomLeft, {377, 70}});
  addText(this, tr("order_info_lab"), 36, {157, 815, anchor::left});
  const Place code{798, 421, anchor::bottomLeft, {369, 369}};
  // Parent of all that depends on the order, so that the load state can stand in for it as a
  // whole.
  Layout* order = addLayout(this, {});
  add(this, LoadState::create(), {682, 590})->standFor(order);
  addNineSlice(order, "white_img.png", code);
  qrCode_ = add(order, AnyImageView::create(false), code);

  // Values start at 316, so they end at 316 + 458 = 774, which leaves 24 before the code at 798.
  // Longer names are held to this one line.
  constexpr float valueWidth = 458;  // up to the code
  // Returns the text of the value, not of the label, so that the page can change it later.
  const auto addRow = [order](const char* label, float y, const std::string& value = "") {
    addText(order, tr(label), 26, {161, y, anchor::bottomLeft}, colors::grey);
    return addText(order, value, 26, {316, y, anchor::bottomLeft})->setOneLine(valueWidth);
  };
  const auto addLargeButton = [order](const char* caption, const char* icon, float y) {
    Button* button = addButton(order, {"image/recharge_pay_btn_normal.png", "image/recharge_pay_btn_select.png", ""},
                               "", {1318, y, anchor::bottomLeft, {508, 221}});
    addPicture(button, icon, {105, 110});
    addText(button, tr(caption), 36, {165, 110, anchor::left});
    return button;
  };
  addRow("buyer_id", 540, std::to_string(MyUser::getAccountID()));
  addText(order, "(" + MyUser::getNickname() + ")", 26, {316, 505, anchor::bottomLeft})->setOneLine(valueWidth);
  // The initializers have to keep the order in which Widgets declares its members. The last button
  // hangs on `this` rather than on `order`: it can take the focus and lead back while there is no
  // order yet.
  widgets_ = {
      .goodName = addRow("good_name_tv", 705),
      .price = addRow("price_lab", 650),
      .orderId = addRow("order_no_lab", 595),
      .pay = addLargeButton("recharge_phoneuser_click_btn_title", "image/recharge_phone_icon.png", 624),
      .refresh = addLargeButton("recharge_refresh_btn_title", "image/recharge_refresh_icon.png", 366),
      .firstFocus = addButton(this, plainButton, tr("change_orderinfo_btn_title"),
                              {960, 168, anchor::bottom, {330, 128}}, [] { Director::getInstance().popScene(); })};
  return true;
}
