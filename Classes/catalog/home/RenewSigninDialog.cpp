/*
 * Shows what it costs to make up for missed sign-ins and what that earns, and leaves the choice to
 * three buttons. The figures come from the wallet copy given at creation; the two callbacks carry
 * out the choice, so nothing is paid or signed in here. Each button ends in dismiss(), and
 * cancelling runs neither callback.
 */
#include "catalog/home/RenewSigninDialog.h"

#include "core/text/Figures.h"
#include "core/text/NorvaLanguage.h"
#include "ui/Spending.h"
#include "ui/controls/NorvaButton.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool RenewSigninDialog::init() {
  if (!Dialog::init()) return false;
  closeIfOutdated(this);
  Layout* panel = addFrame(this, {1150, 785}, tr("homepage_renew_signin"));
  addPicture(panel, "image/homepage_renew_signin.png", {575, 500});

  const auto words = [](const std::string& text) { return RichText::text(text, 36, Color::white, true); };
  const auto number = [](int value) {
    return RichText::text(std::to_string(countOf(value)), 36, {247, 225, 49, 255}, true);
  };
  // Builds one line piece by piece so that words, coloured figures and icons share it. x = 575 is
  // half of the panel's 1150, which centres the line whatever its length.
  const auto addLine = [panel](float y, std::initializer_list<RichText::Element> elements) {
    RichText* line = add(panel, RichText::create(), {575, y, anchor::center});
    for (const RichText::Element& element : elements) line->append(element);
  };
  addLine(290, {words(sf(tr("homepage_renew_signin_tips1"), countOf(wallet_.get_interrupt_day()))),
                number(wallet_.get_renew_gold()), RichText::picture("image/norva_kcoin.png"),
                words(tr("homepage_renew_signin_tips2"))});
  addLine(230, {words(tr("homepage_renew_signin_tips3")), number(wallet_.get_gift_coin()),
                RichText::picture("image/norva_yuncoin.png"), words(tr("homepage_renew_signin_tips4")),
                number(wallet_.get_gift_exp()), words(" "), RichText::picture("image/norva_exp.png")});

  // Runs the choice before dismiss(), while the dialog still exists.
  const auto closingAfter = [this](const std::function<void()>& action) {
    return [this, action] {
      action();
      dismiss();
    };
  };
  addButton(panel, plainButton, tr("common_cancel"), {287.5, 120}, [this] { dismiss(); });
  addButton(panel, plainButton, tr("homepage_renew_signin_drop"), {575, 120}, closingAfter(onSignin_));
  FocusManager::ChangeFocus(addButton<NorvaButton>(panel, plainButton, tr("homepage_renew_signin_btn_title"),
                                                   {862.5, 120}, closingAfter(onRenew_)));
  return true;
}
