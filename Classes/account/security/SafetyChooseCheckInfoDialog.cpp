#include "account/security/SafetyChooseCheckInfoDialog.h"

#include "account/security/Proof.h"
#include "core/events/Account.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "ui/controls/Tile.h"
#include "ui/focus/FocusManager.h"

struct SafetyChooseCheckInfoDialog::Way {
  struct Look {
    const char *icon, *label;
  };
  Proof proof;
  std::string (*needs)();
  Look open, closed;
};

SafetyChooseCheckInfoDialog::SafetyChooseCheckInfoDialog(Node* parent)
    : AccountDialog(parent, tr("safety_safetychoosecheckinfodialog_title")) {}

bool SafetyChooseCheckInfoDialog::init() {
  static constexpr Way ways[] = {
      {Proof::phone,
       MyUser::getBindPhone,
       {"image/phone_enable.png", "safety_safetychoosecheckinfodialog_phonecheck"},
       {"image/phone_disable.png", "safety_safetychoosecheckinfodialog_phoneunauth"}},
      {Proof::email,
       MyUser::getBindEmail,
       {"image/email_enable.png", "safety_safetychoosecheckinfodialog_emailcheck"},
       {"image/email_disable.png", "safety_safetychoosecheckinfodialog_emailunauth"}},
      {Proof::question,
       MyUser::getSafetyQuestion,
       {"image/question_enable.png", "safety_safetychoosecheckinfodialog_questioncheck"},
       {"image/question_disable.png", "safety_safetychoosecheckinfodialog_questionunauth"}},
  };
  if (!AccountDialog::init()) return false;
  addText(panel(), tr("safety_safetychoosecheckinfodialog_tip"), 30, {middle.x, middle.y + 200});
  float x = 0;
  for (const Way& way : ways) addWay(way, x += size.width / 4);
  addButton(panel(), plainButton, tr("common_cancel"), {middle.x, middle.y - 300}, [this] { dismiss(); });
  return true;
}

void SafetyChooseCheckInfoDialog::addWay(const Way& way, float x) {
  const bool open = !way.needs().empty();
  const Way::Look& look = open ? way.open : way.closed;
  Tile* tile = add(panel(), Tile::create(), {x, middle.y, anchor::center, {260, 260}});
  addNineSlice(tile, "safety_safetychoosecheckinfodialog_btn_normal.png", {130, 130, anchor::center, {260, 260}});
  ImageView* frame = addNineSlice(tile, "safety_safetychoosecheckinfodialog_btn_press.png",
                                  {130, 130, anchor::center, {332, 332}}, Rect{44, 44, 12, 12});
  addPicture(tile, look.icon, {130, 150, anchor::center, {130, 130}});
  addText(tile, tr(look.label), 26, {130, 40}, open ? Color::white : Color{188, 188, 188, 188});
  tile->setLook([frame](bool pressed) { frame->setVisible(pressed); });
  tile->setEnabled(open);
  tile->addClickEventListener([this, proof = way.proof](Widget*) {
    dismiss();
    emit(events::safetychoosecheckinfo_event_chooseinfo, proof);
  });
  if (open) FocusManager::ChangeFocus(tile);
}
