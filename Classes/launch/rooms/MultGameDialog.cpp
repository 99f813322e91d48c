/*
 * Collects a name and an optional password for a new room and hands them to onCreate_. Two layouts
 * share the middle of the panel, one for a room without a password and one showing its symbols.
 * setPassword() is the one place that changes password_, and it switches the layouts with it, so
 * what is shown matches what will be sent.
 */
#include "launch/rooms/MultGameDialog.h"

#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "launch/rooms/RoomPasswdInputDialog.h"
#include "launch/rooms/Rooms.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"

bool MultGameDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1147, 784});
  addTitleBar(panel, tr("create_room_title"), 684, 40);
  addText(panel, tr("room_name_lab"), 36, {320, 582.5, anchor::right});
  TextInput* name = addInput(panel, "", {327, 550, anchor::bottomLeft, {638, 65}}, {.maxLength = 15});
  name->setText(sf(tr("room_create_name_lab"), MyUser::getNickname()));
  name->setEnabled(MyUser::getSVIPValid());  // the lobby gets a name from them only

  withoutPassword_ = addLayout(panel, {573.5, 291, anchor::bottom, {305, 174}});
  const ImageView* icon = addPicture(withoutPassword_, "create_room_unsetpwd_icon.png", {0, 174, anchor::topLeft});
  addText(withoutPassword_, tr("room_create_unsetpwd_tips"), 36, {71, icon->getBoundingBox().center().y, anchor::left},
          colors::grey);
  addButton(withoutPassword_, {"create_room_set_pwd_btn_normal.png", "create_room_set_pwd_btn_select.png", ""}, "",
            {152.5, 116, anchor::top}, [this] { askForPassword(); })
      ->setName("set password");

  withPassword_ = addLayout(panel, {573.5, 384, anchor::bottom, {775, 128}});
  addPicture(withPassword_, "create_room_setpwd_icon.png", {32, 64, anchor::left});
  symbols_ = addNineSlice(withPassword_, "gamequeue_queue_background.png", {116, 64, anchor::left, {330, 76}});
  addButton(withPassword_, {"create_room_clear_pwd_btn_normal.png", "create_room_clear_pwd_btn_select.png", ""}, "",
            {480, 64, anchor::left}, [this] { setPassword(""); })
      ->setName("clear password");

  create_ = addButton(panel, {"button_normal.png", "button_select.png", "", 32}, tr("create_room_title"),
                      {573.5, 144, anchor::bottom, {293, 128}}, [this, name] {
                        // A refusal leaves the dialog open with the name and password as they
                        // were.
                        if (refusesRoom()) return;
                        // dismiss() may drop the last other reference, yet the name field, the
                        // password and the callback are still needed after it.
                        const RefPtr<Dialog> self(this);
                        dismiss();
                        onCreate_(name->getText(), password_);
                      });
  // Brings the layouts into their first state. It has to follow the making of the buttons, as it
  // also moves the focus to create_.
  setPassword("");
  return true;
}

// SVIP members get the entry dialog. Others are offered a membership instead, worded as an upgrade
// for VIP members and as a purchase for the rest.
void MultGameDialog::askForPassword() {
  if (MyUser::getSVIPValid()) {
    RoomPasswdInputDialog* entry = RoomPasswdInputDialog::create("", tr("finish_lab"));
    entry->setOnPasswdCompleteFunc([this](bool confirmed, const std::string& password) {
      // Leaving the entry without confirming keeps the password set before.
      if (confirmed) setPassword(password);
    });
    return entry->ownedBy(this)->show();
  }
  const auto buy = [this] {
    dismiss();  // above all screens, it would cover that one too
    screens::openBuyVip();
  };
  const bool isVip = MyUser::getVIPValid();
  offerMembership(this, tr(isVip ? "vip_user_setroom_pwd_tips" : "normal_user_setroom_pwd_tips"),
                  {tr(isVip ? "update_svip_lab" : "buy_svip_lab"), buy, true});
}

void MultGameDialog::setPassword(const std::string& password) {
  password_ = password;
  withoutPassword_->setVisible(password.empty());
  withPassword_->setVisible(!password.empty());
  symbols_->removeAllChildren();
  // The first step brings x to 15, then 75, 135 and so on: pictures 45 wide with gaps of 15. Four
  // end at 240 and five at 300, within the background's 330; a sixth would end at 360 and stick
  // out.
  float x = -45;
  for (const char symbol : password)
    addPicture(symbols_, symbolButtonPicture(symbol), {x += 60, 38, anchor::left, {45, 45}});
  // The button just pressed, to set or to clear, now lies in a hidden layout, so the focus must go
  // to one that stays visible.
  FocusManager::ChangeFocus(create_);
}
