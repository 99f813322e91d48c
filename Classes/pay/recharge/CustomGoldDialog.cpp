/*
 * Builds the form in init and hands the typed text to the callback as a plain string. The text is
 * not parsed here and may be empty, so reading the number and keeping it within limits is up to
 * the callback.
 */
#include "pay/recharge/CustomGoldDialog.h"

#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool CustomGoldDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1147, 784});
  addTitleBar(panel, tr("custom_recharge_gold_dialog_title"), 684, 40);
  addText(panel, tr("custom_recharge_gold_dialog_message"), 36, {573, 582, anchor::bottom});
  TextInput* amount = addInput(panel, "", {414, 436, anchor::bottomLeft, {248, 65}},
                               {.type = TextField::InputType::number, .fontSize = 30});
  addPicture(panel, "norva_kcoin.png", {677, 468.5, anchor::left});
  addTip(panel, explanation_, 26, {414, 403, anchor::topLeft})->setContentSize({690, 0});
  addButton(panel, smallTitleButton, tr("common_cancel"), {267, 101, anchor::bottomLeft, {303, 128}},
            [this] { dismiss(); });
  // recharge_ is looked up at the press, not while the button is made. RechargeBtnCallBack may
  // therefore come after init, but it has to come before the user can press.
  addButton(panel, smallTitleButton, tr("recharge_now_btn_title"), {586, 101, anchor::bottomLeft, {303, 128}},
            [this, amount] { recharge_(std::string(amount->getText())); });
  FocusManager::ChangeFocus(amount);
  return true;
}
