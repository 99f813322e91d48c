/*
 * Builds three dialogs around the user's published videos: one asks for a name, one changes a
 * published video, one sells a place. The two name dialogs hand the entered name together with
 * themselves to onName_ and leave the closing to its receiver. The purchase dialog reports success
 * through onBought_ and decides by the kind of refusal whether it closes.
 */
#include "video/own/SelectionDialogs.h"

#include "Android/Apps.h"
#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "ui/Spending.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

bool GameVideoToSelectionDialog::init() {
  if (!Dialog::init()) return false;
  build({.title = tr("gamevideo_addto_selection_dialog_title"),
         .label = tr("gamevideo_addto_selection_title"),
         .tips = tr("gamevideo_addto_selection_tips"),
         .name = name_});
  addAction(tr("common_cancel"), 247, [this] { dismiss(); });
  addSubmit(
      tr("common_sure"), 607, [this](const std::string& name) { onName_(name, this); }, true);
  return true;
}

bool ModifyVideoNameDialog::init() {
  if (!Dialog::init()) return false;
  build({.title = tr("gamevideo_editvideo_lab"),
         .label = tr("gamevideo_modifyvideoname_dialog_lab"),
         .tips = tr("gamevideo_addto_selection_tips"),
         .name = video_.get_video_name()});
  addAction(tr("gamevidoe_del_video_lab"), 120, [this] {
    // Runs while the dialog still stands, since the function is one of its members.
    onDelete_();
    dismiss();
  });
  addAction(tr("short_video_downloadvideo_lab"), 423, [this] {
    // The dialog holds its own copy of the video, so the address stays valid even if the list
    // behind it is reloaded.
    NativeDownFunction(video_.get_video_url());
    dismiss();
  });
  addSubmit(tr("gamevidoe_submit_modify_lab"), 727, [this](const std::string& name) { onName_(name, this); });
  return true;
}

bool BuyVideoSelectPostionDialog::init() {
  if (!Dialog::init()) return false;
  closeInDoubt(this);
  Layout* panel = addFrame(this, {856, 500});
  auto* text = add(panel, RichText::create(), {428.5, 373, anchor::top, {720, 159}});
  // The sentence is put together in reading order: opening text with the shortened name, price in
  // yellow, coin picture, closing text. A translation has to fit around that order.
  text->append(RichText::text(
      sf(tr("gamevideo_buyselectio_postino_dialog_content_1"), CutStringWithEnd(price_.get_name(), 30)), 36));
  text->append(RichText::text(std::to_string(price_.get_gold()), 36, {247, 225, 49, 255}));
  text->append(RichText::picture("image/norva_kcoin.png"));
  text->append(RichText::text(tr("gamevideo_buyselectio_postino_dialog_content_2"), 36));
  addButton(panel, plainButton, tr("common_cancel"), {111, 86, anchor::bottomLeft}, [this] { dismiss(); });
  FocusManager::ChangeFocus(addButton(panel, plainButton, tr("buy_now_lab"), {443.5, 86, anchor::bottomLeft}, [this] {
    screens::BuyChargePointUtils(plainSaleOf(price_, SoldAt::balance), Director::getInstance().getRunningScene(),
                                 Currency::gold, [this, alive = aliveFlag()](const Purchase& purchase) {
                                   // The answer can come after the dialog has gone, so the
                                   // captured flag has to be read before any member is touched.
                                   if (!*alive) return;
                                   if (purchase.succeeded()) onBought_();
                                   // Refusal::other keeps the dialog open for another try.
                                   // onBought_ comes first because it belongs to the dialog that
                                   // closes here.
                                   if (purchase.refusal() != Refusal::other) dismiss();
                                 });
  }));
  return true;
}
