/*
 * Lets the user pick one of three fighting types for a helper, each shown as a card with a tip
 * below. init() builds the cards from the types table, and a click on one goes to select(), which
 * stores the type in the dialog's own copy of the helper, moves the mark and changes the tip. The
 * "next" button hands that copy to the confirm function, which has to close the dialog itself.
 */
#include "ninja/teams/SelectNinjaHelperTypeDialog.h"

#include "core/text/NorvaLanguage.h"
#include "ninja/cards/NinjaScreen.h"
#include "ninja/teams/FirestEnterSelectNinjaDialog.h"
#include "pay/Look.h"
#include "pay/NinjaPictures.h"
#include "ui/focus/FocusManager.h"

namespace {
// An entry's index is the type number that select() stores with set_AttackType(), so reordering
// the table changes what is sent, not just how it looks.
constexpr struct {
  const char *label, *tip;
} types[] = {{"ninja_helper_attack_lab", "ninja_select_helper_type_tips"},
             {"ninja_helper_defense_lab", "ninja_select_helper_type_tips1"},
             {"ninaj_helper_balance_lab", "ninja_select_helper_type_tips2"}};
}  // namespace

bool SelectNinjaHelperTypeDialogItem::init() {
  if (!Tile::init()) return false;
  setContentSize(240, 262);
  addPicture(this, GetNinjaMateTypePic(type_), {120, 88, anchor::bottom, {140, 140}});
  addText(this, tr(types[type_].label), 30, {120, 40, anchor::bottom});
  ImageView* highlight = addPicture(this, "modify_usertitle_current_flag.png", {120, 2, anchor::bottom});
  mark_ = addPicture(this, "ninja_select_icon.png", {205, 260, anchor::topRight});
  setSelected(false);
  setLook([highlight](bool pressed) { highlight->setVisible(pressed); });
  return true;
}

bool SelectNinjaHelperTypeDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addNinjaPanel(this, tr("ninja_select_help_type_dialog_title"));
  keepOpenForTeamGuide(this, parentNode());
  ListView* list = addSidewaysList(panel, {ninjaPanelMiddle, 319, anchor::bottom, {720, 262}});
  for (int type = 0; type < std::ssize(types); ++type) {
    cards_.push_back(add(list, SelectNinjaHelperTypeDialogItem::create(type), {}));
    cards_.back()->addClickEventListener([this, type](Widget*) { select(type); });
  }
  tip_ = addTip(panel, "", 30, {ninjaPanelMiddle, 257, anchor::bottom});
  addButton(panel, plainButton, tr("common_next"), {ninjaPanelMiddle, 90, anchor::bottom}, [this] {
    if (onConfirm_) onConfirm_(helper_);
  });
  // Must follow the cards and the tip, as it writes to both. It also gives the helper a type, so
  // "next" works without a click on a card.
  select(0);
  FocusManager::ChangeFocus(cards_.front());
  return true;
}

void SelectNinjaHelperTypeDialog::select(int type) {
  helper_.set_AttackType(type);
  for (int i = 0; i < std::ssize(cards_); ++i) cards_[i]->setSelected(i == type);
  tip_->replace(1, RichText::text(tr(types[type].tip), 30, colors::grey));
}
