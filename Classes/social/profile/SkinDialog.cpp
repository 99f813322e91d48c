/*
 * Lists the built-in look, the user's skins and a way to the shop, and hands the picked skin to
 * onSave_, which decides what happens with it. The rows don't call the dialog: a click sends an
 * event with the row, whose skin is kept in chosen_ until the user saves.
 */
#include "social/profile/SkinDialog.h"

#include "core/events/Social.h"
#include "core/text/NorvaLanguage.h"
#include "social/profile/SkinDialogItem.h"
#include "ui/Build.h"
#include "ui/focus/FocusManager.h"

static ptc::skin named(const std::string& id, const std::string& name) {
  ptc::skin skin;
  skin.set_skin_id(id);
  skin.set_skin_name(name);
  return skin;
}

bool SkinDialog::init() {
  if (!BigDialog::init()) return false;
  setTitle(tr("userprofile_revise_skin"));
  list_ = add(getContainer(), ListView::create(), {575, 162, anchor::bottom, {1027, 505}});
  // No id, "default" and "0" all stand for the built-in look, so each of them ticks this row.
  addRow(named("default", tr("userprofile_default_skin")),
         current_.empty() || current_ == "default" || current_ == "0");
  for (const ptc::skin& skin : skins_) addRow(skin, !current_.empty() && skin.get_skin_id() == current_);
  addRow(named(SkinDialogItem::shopId, tr("userprofile_skin_goto_shop")), false);

  setButton(tr("common_cancel"));
  setButton(saveTitle_, [this] {
    // The tick that a row has from the start is no pick: without a click, chosen_ still has no id.
    onSave_(chosen_);
    dismiss();
  });
  on(this, events::USER_PROFILE_CLICK_SKIN, [this](const SkinDialogItem* row) {
    chosen_ = row->getSkin();
    // Button 1 is the one for saving, the second that was set.
    FocusManager::ChangeFocus(getButton(1));
  });
  on(this, events::USER_PROFILE_GOTO_SKIN_SHOP, [this] { dismiss(); });
  return true;
}

void SkinDialog::addRow(const ptc::skin& skin, bool ticked) {
  SkinDialogItem* row =
      add(addLayout(list_, {0, 0, {}, {1027, 119}}), SkinDialogItem::create(skin), {513.5, 59.5, anchor::center});
  row->setTickVisible(ticked);
  if (ticked) FocusManager::ChangeFocus(row);
}
