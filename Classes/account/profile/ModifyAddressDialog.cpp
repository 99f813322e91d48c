/*
 * Shows the stored name, phone and address, the last joined from its four parts, with a button
 * that leads to the form for changing them.
 */
#include "account/profile/ModifyAddressDialog.h"

#include "core/text/NorvaLanguage.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool ModifyAddressDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1149, 786}, tr("userinfo_nodify_add_lab"));
  const auto& stored = config_.get_user();
  const auto [name, phone, address] = addAddressLines(panel, {363, 566});
  name->setString(stored.get_name());
  phone->setString(stored.get_phone());
  address->setString(
      sf("%s %s %s %s", stored.get_province(), stored.get_city(), stored.get_area(), stored.get_detail()));
  FocusManager::ChangeFocus(
      addButton(panel, plainButton, tr("gamevideo_edit_lab"), {574.5, 92, anchor::bottom}, [this] {
        // Opens the form before this dialog is dismissed, as it still needs this one's parent and
        // config_.
        make<UserInfoChangeAddDialog>(parentNode(), config_)->show();
        dismiss();
      }));
  return true;
}
