/*
 * Builds the dialogs that offer actions on a save, as a list of rows with an icon, a title and an
 * explanation. Each dialog's init puts its options together and hands them to the shared build,
 * which turns a click into a callback with the row's index. The order of the options therefore
 * decides what that number means.
 */
#include "saves/manager/UseSaveDialog.h"

#include "core/text/NorvaLanguage.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

void SaveOptionsDialog::build(const std::string& title, float messageY, const Rect& rows,
                              const std::vector<Option>& options) {
  Layout* panel = addFrame(this, {1149, 786}, title);
  addText(panel, tr("save_option_dialog_message"), 36, {574.5, messageY, anchor::bottom});
  auto* list = add(panel, ListView::create(), {rows.x, rows.y, anchor::bottom, {rows.width, rows.height}});
  list->setScrollBarEnabled(false);
  for (const auto& [icon, name, explanation] : options) {
    // Taken before the row is added, so it is the row's own index: the first row reports 0, which
    // is use or keep in the enums.
    const int index = list->getItemCount();
    add(list, UseSaveDialogItemLayout::create(icon, name, explanation), {})
        ->addClickEventListener([this, index](Widget*) { callback_(index); });
  }
  // Needs at least one option, as the first row takes the focus.
  FocusManager::ChangeFocus(list->getItem(0));
}

bool UseSaveDialog::init() {
  if (!Dialog::init()) return false;
  std::vector<Option> options = {
      {"usesave_dialog_usesave_icon.png", tr("save_usesave_item_title1"), tr("save_usersave_item_content1")},
      {"set_save_remark_icon.png", tr("save_usesave_item_remark_title"), tr("save_usersave_item_remark_content")},
      {"usesave_dialog_del_icon.png", tr("save_usesave_item_title2"), tr("save_usersave_item_content2")},
      {"usesave_dialog_copy_icon.png", tr("save_usesave_item_title3"), tr("save_usersave_item_content3")}};
  // Copy is last both here and in the enum, so dropping it leaves the other numbers as they are:
  // use 0, remark 1, erase 2.
  if (!copyOffered_) options.pop_back();
  build(tr("save_option_lab"), 619, {574.5, 43.5, 744, 569}, options);
  return true;
}

bool UseTempSaveDialog::init() {
  if (!Dialog::init()) return false;
  // After a failed upload only the texts differ: keep stays row 0 and erase row 1.
  build(
      tr(failed_ ? "save_upload_faile_dialog_title" : "save_option_lab"), 550, {574.5, 165, 744, 326},
      {{"usesave_dialog_copy_icon.png", tr(failed_ ? "save_upload_faile_item_title1" : "save_usetemp_save_item_title1"),
        tr(failed_ ? "save_upload_faile_item_content1" : "save_user_temp_save_item_content1")},
       {"usesave_dialog_del_icon.png", tr("save_usesave_item_title2"), tr("save_user_temp_save_item_content2")}});
  return true;
}

UseSaveDialogItemLayout* UseSaveDialogItemLayout::create(const std::string& icon, const std::string& title,
                                                         const std::string& explanation) {
  auto* row = make<UseSaveDialogItemLayout>();
  row->setContentSize(Size{744, 163});
  row->setSwallowTouches(true);
  row->setLook(risingRow(row, {372, 81.5}, {674, 138}));
  addPicture(row, icon, {105, 81.5, anchor::left});
  addText(row, title, 36, {253, 84, anchor::bottomLeft});
  addText(row, explanation, 26, {253, 37.5, anchor::bottomLeft}, colors::grey);
  return row;
}
