#include "input/layouts/CustomVGCDialog.h"

#include "Android/Toast.h"
#include "core/KeyTables.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "input/virtual/StoredLayouts.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool CustomVGCDialog::init() {
  if (!Dialog::init()) return false;
  const bool creates = purpose_ == Purpose::create, renames = purpose_ == Purpose::rename;
  Layout* panel = addFrame(this, {1150, 785},
                           creates   ? tr("soft_controller_management_dialog_name")
                           : renames ? tr("soft_controller_management_dialog_rename")
                                     : tr("soft_controller_management_list_in_save_name"));
  input_ = addInput(panel, creates ? tr("soft_controller_management_new_default_name") : "",
                    {265, 392.5f, anchor::bottomLeft, {620, 66}}, {.maxLength = 8});
  input_->setPlaceHolderColor(Color::white);
  input_->setText(creates ? tr("soft_controller_management_default_name") : oldName_);
  addText(panel,
          tr(renames ? "soft_controller_management_dialog_rename_tip" : "soft_controller_management_dialog_new_tip"),
          25, {575, 342.5f});
  addButton(panel, plainButton, tr("common_cancel"), {392, 92.5f}, [this] { dismiss(); });
  addButton(panel, plainButton, tr("common_sure"), {758, 92.5f}, [this] { confirm(); });
  FocusManager::ChangeFocus(input_);
  return true;
}

void CustomVGCDialog::confirm() {
  std::string name = input_->getText().empty() ? input_->getPlaceHolder() : input_->getText();
  if (name.find_first_not_of(' ') == std::string::npos) return PopToast(tr("soft_controller_management_no_name_tip"));
  if (storedLayouts().isNameInConfig(name)) return PopToast(tr("soft_controller_management_have_same_name_tip"));

  name = storedLayouts().nameOfNew(name);
  std::vector<CustomConfig>& layouts = storedLayouts().getConfig();
  if (purpose_ == Purpose::rename) {
    const int index = storedLayouts().getConfigIndexByName(oldName_);
    if (index < 0) return dismiss();
    layouts[index].name = name;
    UserProfile::setCurrentVirtualGameControllerConfigName(name);
  } else {
    layouts.push_back({name, purpose_ == Purpose::create ? getDefaultVGCConfig() : ""});
  }
  const RefPtr<Dialog> kept(this);
  named_(name);
  dismiss();
}
