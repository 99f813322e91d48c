/*
 * Builds the frame and title bar that derived dialogs fill through panel(), and offers them a pair
 * of buttons and a way to close on an event.
 */
#include "account/widgets/AccountDialog.h"

#include "core/text/NorvaLanguage.h"
#include "ui/WhenShown.h"
#include "ui/dialog/DialogFrame.h"

bool AccountDialog::init() {
  if (!Dialog::init()) return false;
  // panel_ is null until here, so a derived init() must call this one before it uses panel() or
  // addButtons().
  panel_ = addFrame(this, size);
  addTitleBar(panel_, title_, Place{middle.x, middle.y + 330, anchor::center, {1100, titleBarHeight}});
  return true;
}

void AccountDialog::closeOn(const EventOf<>& done) {
  on(lifetime(), done, [this] { whenShown(this, "done", [this] { dismiss(); }); });
}

void AccountDialog::addButtons(const std::string& title, OnClick onClick) {
  constexpr float y = middle.y - 300;
  addButton(panel_, plainButton, tr("common_cancel"), {middle.x - 183, y}, [this] { dismiss(); });
  addButton(panel_, plainButton, title, {middle.x + 183, y}, std::move(onClick));
}
