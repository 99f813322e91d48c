/*
 * Lets the user choose a kind of contact, enter its value and decide whether others see it.
 * addKinds() fills the drop-down list from UserContacts, and select() brings the chosen kind into
 * the button and the field. setUserinfo() sends the three choices and, once the service has
 * accepted them, writes them back to UserContacts and tells the page by an event.
 */
#include "account/profile/ModifyUserContactDialog.h"

#include "Android/Toast.h"
#include "account/AccountRequests.h"
#include "account/profile/ProfileRows.h"
#include "core/Analytics.h"
#include "core/entries/Input.h"
#include "core/events/Account.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserContacts.h"
#include "protocol/WebProtocol4.h"
#include "ui/Keys.h"
#include "ui/controls/CheckBoxItem.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

static std::string hintFor(const std::string& kind) {
  return sf(tr("userinfo_modifycontact_dialog_textinput_hint_tips"), kind);
}

bool ModifyUserContactDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1100, 738}, tr("userinfo_modify_contact"), 637);
  addText(panel, tr("userinfo_modifycontact_dialog_tips"), 36, {550, 548, anchor::bottom});
  kind_ = add(panel, UserContactModifyDilaogItem::create("QQ"), {130, 421});
  input_ = addInput(panel, hintFor("QQ"), {420, 421, anchor::bottomLeft, {550, 75}});
  hidden_ =
      add(panel, CheckBoxItem::create(tr("userinfo_modifycontact_dialog_notdisplay")), {550, 323, anchor::bottom});
  // The switch says whether the contact is shown, the box whether it is hidden, so 0 ticks the
  // box.
  hidden_->setCheck(UserContacts::_ShowContactSwitch == 0, false);
  Button* cancel =
      addButton(panel, plainButton, tr("common_cancel"), {204, 137, anchor::bottomLeft}, [this] { dismiss(); });
  Button* sure =
      addButton(panel, plainButton, tr("common_sure"), {593, 137, anchor::bottomLeft}, [this] { setUserinfo(); });
  // Needs kind_ and input_, because select() writes to both.
  addKinds();

  kind_->setDownFocusWidget(hidden_);
  cancel->setUpFocusWidget(hidden_);
  sure->setUpFocusWidget(hidden_);
  hidden_->setDownFocusWidget(cancel);
  // Down is linked by the widgets themselves; up from the box is handled as a key and leads to the
  // kind.
  onFocusedKey(hidden_, keys::up, [this] { FocusManager::ChangeFocus(kind_); });
  FocusManager::ChangeFocus(input_);
  return true;
}

void ModifyUserContactDialog::addKinds() {
  const auto& contacts = UserContacts::_ContactList;
  // Without contacts there is no list, and the button keeps "QQ" from init().
  if (contacts.empty()) return;
  kinds_ = make<DropDownList>(this, kind_, Place{670, 337, anchor::bottom, {260, 254}});
  for (const ptc::ContactEntity& contact : contacts) {
    // The first contact is selected as a fallback, and a later one replaces it if its kind is the
    // stored one. With the second of three stored, select() runs for the first and then the
    // second, which stays.
    if (&contact == &contacts.front() || contact.get_params() == UserContacts::_ShowContactTypeName) select(contact);
    kinds_->addChoice(UserContactModifyDilaogListItem::create(contact.get_title()),
                      [this, contact] { select(contact); });
  }
}

void ModifyUserContactDialog::select(const ptc::ContactEntity& contact) {
  selected_ = contact;
  kind_->setTitle(contact.get_title());
  input_->setPlaceHolder(hintFor(contact.get_title()));
  // A value of "0" counts as not set and leaves the field empty, so that the hint can be seen.
  input_->setText(contact.get_value() == "0" ? "" : contact.get_value());
}

void ModifyUserContactDialog::setUserinfo() {
  if (screens::refusesPress()) return;
  constexpr int contactChanged = 60;
  // Value and kind are fixed before the request goes out. The user may pick another kind while it
  // is under way, and the reply must still store the value under the one that was sent.
  const std::string value = input_->getText(), kind = selected_.get_params();
  // The reverse of the box in init(): ticked sends 0, unticked 1.
  const int shown = hidden_->isCheck() ? 0 : 1;
  if (value.empty()) return PopToast(tr("userinfo_modifycontact_dialog_dataempty_tips"));
  ptc::set_account_info request;
  request.set_contact_type(UrlEncode(kind));
  request.set_contact_data(UrlEncode(value));
  request.set_swich(shown);
  const auto saved = [this, value, kind, shown](const ptc::set_account_info::response&) {
    // Updates the client's list too, by reference, so that the dialog shows the new value when it
    // is next opened.
    for (ptc::ContactEntity& contact : UserContacts::_ContactList)
      if (contact.get_params() == kind) contact.set_value(value);
    UserContacts::_ShowContactSwitch = shown;
    UserContacts::_ShowContactTypeName = kind;
    PopToast(tr("userinfo_modifycontact_success"));
    NorvaAnalytics(contactChanged);
    // Sent after UserContacts is up to date, so that whoever listens can read the new values.
    emit(events::userinfoscene_event_modify_contact);
    dismiss();
  };
  // A failure leaves UserContacts as it was at this point, and doesn't dismiss the dialog here.
  askServer(this, request, saved, [](const ServerFailure& failure) {
    readAnewIfLost(failure);
    readAnewIfRefused(failure);
  });
}
