/*
 * Shows one card for each skin of a ninja, marks the one that is pressed, and hands it to the
 * confirm function on the next button. For a lead, the skills of the marked skin appear below the
 * cards. The dialog does not close itself on confirming; that is left to the function.
 */
#include "ninja/teams/NinjaSelectSkinDialog.h"

#include "core/text/NorvaLanguage.h"
#include "ninja/cards/NinjaListItemLayout.h"
#include "ninja/cards/NinjaScreen.h"
#include "ninja/teams/FirestEnterSelectNinjaDialog.h"
#include "ui/focus/FocusManager.h"

bool NinjaSelectSkinDialog::init() {
  if (!Dialog::init()) return false;
  const int skins = static_cast<int>(ninja_.get_skins().size());
  Layout* panel =
      addNinjaPanel(this, tr(forHelper_ ? "ninja_select_skin_dialog_title2" : "ninja_select_skin_dialog_title"));
  if (skins > 0) keepOpenForTeamGuide(this, parentNode());  // without a skin the way back is the only one

  // Grows by 248 a skin up to 1080: three skins take 744, while five would take 1240 and are cut
  // to 1080.
  ListView* list = addSidewaysList(
      panel, {ninjaPanelMiddle, forHelper_ ? 594.f : 634.f, anchor::top, {std::min(248.f * skins, 1080.f), 310}});
  for (int skin = 0; skin < skins; ++skin) {
    auto* card = add(list, NinjaListItemLayout::create(true, false, game_), {});
    card->setData(ninja_, skin);
    if (forHelper_) card->setNinjaBk("image/ninja_helper_default_bk.png");
    card->addClickEventListener([this, card](Widget*) { select(card); });
    // Focus is not selection: selected_ stays null until a card is pressed.
    if (skin == 0) FocusManager::ChangeFocus(card);
  }

  info_ = addLayout(panel, {ninjaPanelMiddle, 194, anchor::bottom});
  // Hidden for a helper but still built, because select writes to these texts in both cases.
  info_->setVisible(!forHelper_);
  upper_ = addText(info_, "", 36, {0, 60, anchor::bottomLeft})->setOneLine(1050);
  lower_ = addText(info_, "", 36, {0, 0, anchor::bottomLeft})->setOneLine(1050);
  describe(tr("ninja_select_skin_tips"), "");
  addButton(panel, plainButton, tr("common_next"), {ninjaPanelMiddle, 49, anchor::bottom}, [this] {
    if (onConfirm_) onConfirm_(selected_);
  });
  return true;
}

// The old mark goes before the new one is set, so pressing the selected card again leaves it
// selected.
void NinjaSelectSkinDialog::select(NinjaListItemLayout* card) {
  if (selected_) selected_->setItemSelect(false);
  selected_ = card;
  card->setItemSelect(true);
  const NinjaSkin& skin = card->getOrignData().get_skin();
  describe(sf(tr("ninja_select_skin_dialog_skill_lab"), skin.get_skill()),
           sf(tr("ninja_select_skin_dialog_ultra_skill_lab"), skin.get_ultra_skill()));
}

// The box takes the wider line's width, so widths of 400 and 650 give 650: the lines share a left
// edge and the block stays centred. The texts must be set before they are measured.
void NinjaSelectSkinDialog::describe(const std::string& upper, const std::string& lower) {
  upper_->setString(upper);
  lower_->setString(lower);
  info_->setContentSize(std::max(upper_->getContentSize().width, lower_->getContentSize().width), 100);
}
