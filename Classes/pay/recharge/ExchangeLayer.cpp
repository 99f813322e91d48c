/*
 * Sends a typed code to the service and opens the success screen with the reply's text. The code
 * travels through code_: whoever opens the page presets it, the input field shows it, a press on
 * the button copies the field back, and a successful reply moves it out and clears both.
 */
#include "pay/recharge/ExchangeLayer.h"

#include "Android/Toast.h"
#include "core/NumberedActions.h"
#include "core/entries/Pay.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "pay/recharge/RechargeSuccessScene.h"
#include "ui/Spending.h"
#include "ui/WhenShown.h"
#include "ui/controls/TextInput.h"
#include "ui/focus/FocusManager.h"

bool ExchangeLayer::init() {
  if (!RechargePage::init()) return false;
  setContentSize(1346, 708);
  addText(this, tr("input_exchangecode_lab"), 32, {673, 647, anchor::bottom});
  input_ = addInput(this, "", {673, 568, anchor::center, {620, 66}});
  input_->setText(code_);
  redeem_ = addButton(this, smallTitleButton, tr("exchange_btn_title"), {673, 427, anchor::center, {330, 128}},
                      [this] { exchangeNorvaCode(); });
  history_ = addButton(this, smallTitleButton, tr("exchange_payhistory_btn_title"),
                       {673, 290, anchor::center, {330, 128}}, [] { screens::openPayHistory(); });
  addNote(this, tr("exchange_tips1"), 244, {276, 159});
  addNote(this, tr("exchange_tips2"), 244, {276, 106});
  addNote(this, tr("exchange_tips3"), 244, {276, 53});
  addNote(this, tr("exchange_tips4"), 244, {276, 0});
  return true;
}

void ExchangeLayer::onEnter() {
  RechargePage::onEnter();
  // Picks up a code that setCardNum has stored since init. Text already in the field wins over it.
  if (input_->getText().empty()) input_->setText(code_);
}

void ExchangeLayer::RegisterFirestFocuse() {
  FocusManager::ChangeFocus(input_);
}

void ExchangeLayer::setTab(Widget* tab) {
  // The three widgets stand in one column, so each of them leads left to the tab. They exist only
  // after init.
  for (Widget* widget : std::initializer_list<Widget*>{input_, redeem_, history_}) widget->setLeftFocusWidget(tab);
}

void ExchangeLayer::exchangeNorvaCode() {
  constexpr size_t codeLength = 16;
  code_ = input_->getText();
  // Counts bytes, and before encoding, since an escape such as %2B makes three characters of one.
  // With 15 or 17 the user gets a toast and nothing is sent.
  if (code_.size() != codeLength) return PopToast(tr("exchange_code_formant_error"));
  ptc::use_norva_card request;
  request.set_card(UrlEncode(code_));
  const auto show = [this](const ptc::use_norva_card::response& reply) {
    readBelongings();
    // The exchange runs when the reply arrives, not when the success screen opens. With code_ left
    // as it was, onEnter would find the field empty on the way back and fill in the used code
    // again.
    whenShown(this, "redeemed", [text = reply.get_msg(), code = std::exchange(code_, "")] {
      openScreen<RechargeSuccessScene>(text, code, true);
    });
    input_->setText("");
  };
  spend(this, request, show, FAILURE_PLAIN_TOAST);
}
