/*
 * Asks whether a serial's saves shall be deleted, and deletes them after a yes. The dialog itself
 * only counts down and reports the press; askToFormat() supplies the function that sends the
 * request. The dialog stays open until the service has confirmed, so that after a failure the
 * button can be enabled for another try.
 */
#include "saves/manager/FormatSerialDialog.h"

#include "Android/Toast.h"
#include "core/entries/Input.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "protocol/WebProtocol5.h"
#include "saves/SaveRequests.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool FormatSerialDialog::init() {
  if (!Dialog::init()) return false;
  const ButtonLook look{"button_normal.png", "button_select.png", "button_disenable.png"};
  const std::string message = tr(serial_.get_is_sale() != 0 ? "serial_buyserial_format_tips" : "serial_format_tips");
  Layout* panel = addFrame(this, {1149, 786}, tr("serial_format_dialog_title"));
  addText(panel, sf(message, serial_.get_name_for_user()), 36, {574.5, 580, anchor::top, {946, 135}});
  addTip(panel, tr("serial_format_dialog_tips"), 30, {574.5, 377, anchor::bottom});
  Button* cancel = addButton(panel, look, tr("common_cancel"), {181, 176, anchor::bottomLeft}, [this] { dismiss(); });
  // The title is empty here because showCountdown() sets it, at the end of init() and on each
  // tick.
  confirm_ = addButton(panel, look, "", {674, 176, anchor::bottomLeft}, [this] {
    // The button looks enabled during the countdown, so early presses have to be dropped here. The
    // check for a disabled button prevents a second request while one is under way.
    if (countdown_ > 0 || !confirm_->isEnabled() || screens::refusesPress()) return;
    confirm_->setEnabled(false);
    onConfirm_(this, confirm_);
  });
  // Focus starts on cancel, so a hasty press deletes nothing.
  FocusManager::ChangeFocus(cancel);
  showCountdown();
  scheduleUpdate(1);
  return true;
}

// Called once a second: 5 becomes 4, and the fifth call reaches 0, stops the updates and removes
// the number from the title.
void FormatSerialDialog::update(float) {
  if (--countdown_ <= 0) unscheduleUpdate();
  showCountdown();
}

void FormatSerialDialog::showCountdown() {
  confirm_->setTitleText(tr("serial_format_dialog_btn_title") + (countdown_ > 0 ? sf("(%dS)", countdown_) : ""));
}

// Holds a reference to the button, since the dialog may be closed before the answer comes.
static void DelSerial(Node* screen, int game, int serial, std::function<void()> onDeleted, RefPtr<Button> confirm) {
  ptc::serialdel request;
  request.set_gameid(game);
  request.set_serialid(serial);
  const auto deleted = [onDeleted](const ptc::serialdel::response&) {
    PopToast(tr("save_serial_del_success_tips"));
    onDeleted();
  };
  const auto failed = [=](const ServerFailure& failure) {
    confirm->setEnabled(true);
    announceSavesChanged();  // without an answer nobody knows
    // Repeats the request with the same arguments, without asking the user or counting down again.
    const auto retry = [=] { DelSerial(screen, game, serial, onDeleted, confirm); };
    // After a game that has begun meanwhile it would delete what was played there, too.
    serverRequest::report(failure, screen->isRunning() ? FAILURE_RETRY : FAILURE_TOAST, screen,
                          Director::getInstance().getRunningScene(), retry);
  };
  askServer(screen, request, deleted, FAILURE_SILENT, failed);
}

void askToFormat(Node* screen, int game, const Serial& serial, std::function<void()> onFormatted) {
  // Only the id is kept from the serial, which is the caller's and may be gone by the time of the
  // yes.
  const auto confirmed = [=, id = serial.get_id()](Dialog* question, Button* confirm) {
    // Runs only after a successful deletion. The reference keeps the dialog valid even if the user
    // has cancelled it meanwhile.
    const auto close = [onFormatted, question = RefPtr(question)] {
      question->dismiss();
      if (onFormatted) onFormatted();
    };
    DelSerial(screen, game, id, close, confirm);
  };
  FormatSerialDialog::create(serial, confirmed)->ownedBy(screen)->show();
}
