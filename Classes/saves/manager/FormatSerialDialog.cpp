#include "saves/manager/FormatSerialDialog.h"

#include "core/text/NorvaLanguage.h"
#include "saves/Warning.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool FormatSerialDialog::init() {
  if (!Dialog::init()) return false;
  const ButtonLook look{"button_normal.png", "button_select.png", "button_disenable.png"};
  const std::string message = tr(serial_.get_is_sale() != 0 ? "serial_buyserial_format_tips" : "serial_format_tips");
  Layout* panel = addFrame(this, {1149, 786}, tr("serial_format_dialog_title"));
  addText(panel, sf(message, serial_.get_name_for_user()), 36, {574.5, 580, anchor::top, {946, 135}});
  addWarning(panel, tr("serial_format_dialog_tips"), {574.5, 377, anchor::bottom});
  Button* cancel = addButton(panel, look, tr("common_cancel"), {181, 176, anchor::bottomLeft}, [this] { dismiss(); });
  confirm_ = addButton(panel, look, "", {674, 176, anchor::bottomLeft}, [this] {
    if (countdown_ > 0 || !confirm_->isEnabled()) return;
    confirm_->setEnabled(false);
    onConfirm_(this, confirm_);
  });
  FocusManager::ChangeFocus(cancel);
  showCountdown();
  scheduleUpdate(1);
  return true;
}

void FormatSerialDialog::update(float) {
  if (--countdown_ <= 0) unscheduleUpdate();
  showCountdown();
}

void FormatSerialDialog::showCountdown() {
  confirm_->setTitleText(tr("serial_format_dialog_btn_title") + (countdown_ > 0 ? sf("(%dS)", countdown_) : ""));
}
