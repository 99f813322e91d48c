/*
 * Lets the user name and pay for the video of the battle just fought, whose fight id the outcome
 * has to contain. After saving, or a refusal that can't be mended here, it shows a message and
 * leaves the game scene. If it is in doubt whether a request got through, the user's videos are
 * searched for the fight. Cancelling asks once more before the video is given up.
 */
#include "arena/battle/SaveVideoDialog.h"

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/events/Stream.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "pay/LowBalance.h"
#include "protocol/WebProtocol6.h"
#include "stream/GameSceneParam.h"
#include "ui/Keys.h"
#include "ui/Spending.h"
#include "ui/dialog/DialogMessage.h"

bool SaveVideoDialog::init() {
  if (!Dialog::init()) return false;
  ownedBy(outcome_.owner);
  build({.title = tr("save_fight_video"),
         .label = tr("save_fight_video_name_tip"),
         .tips = tr("save_fight_video_hold_time_tip"),
         .tipsY = 314,
         .name = sf(tr("save_fight_video_name_default"), MyUser::getNickname(),
                    outcome_.session->game().get_short_game_name())});
  setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  onKey(this, BUTTON_B, [this] { cancel(); });
  whenInDoubt(this, [this](std::function<void()> known) { lookForIt(std::move(known)); });
  addAction(tr("common_cancel"), 247, [this] { cancel(); });
  Button* save = addSubmit(tr("save_fight_video_save"), 607, [this](const std::string& name) { this->save(name); });

  const int gold = outcome_.result.get_save_video_chargepoint().get_gold();
  // Only a negative amount means that there is no price; 0 is shown as such.
  if (gold < 0) return true;  // the service didn't name a price
  const Size size = save->getContentSize();
  auto* price = add(save, RichText::create(), {size.width / 2, size.height - 20, anchor::bottom});
  price->append(RichText::text(std::to_string(gold), 30));
  price->append(RichText::picture("number_g.png"));
  return true;
}

void SaveVideoDialog::save(const std::string& name) {
  ptc::ReportSaveBattleVideo request;
  request.set_fight_id(outcome_.result.get_fight_id());
  request.set_video_name(UrlEncode(name));
  const auto saved = [this](const ptc::ReportSaveBattleVideo::response& reply) {
    end(spending::successText(reply.get_msg()));
  };
  const auto failed = [this](const ServerFailure& failure) {
    // The dialog stays open with the name as typed. Of the refusals below, only a balance that is
    // too low is answered with an offer; the others end the dialog.
    if (failure.code != 0) return;  // he can try again
    if (refusalOf(failure.ret) != Refusal::balanceTooLow) return end(failureText(failure));
    const auto& price = outcome_.result.get_save_video_chargepoint();
    const Sale sale{.gold = price.get_gold(), .cents = price.get_rmb(), .at = SoldAt::inGame};
    answerRefusal(Refusal::balanceTooLow, "", sale, Currency::gold);
  };
  // It costs gold, so he has to wait, and can't ask twice.
  spend(this, request, saved, FAILURE_SILENT, failed);
}

/// Among the user's videos, before he pays for it again.
void SaveVideoDialog::lookForIt(std::function<void()> known) {
  ptc::GetUserArenaVideoList request;
  request.set_ver(Global::getVersionCode());
  // Only the first page of 20 videos is searched.
  request.set_row(20);
  request.set_page(1);
  request.set_account_id(MyUser::getAccountID());
  ptc::send(lifetime(), request, [=, this](int, const std::string&, const ptc::GetUserArenaVideoList::response* reply) {
    // Without a usable answer the doubt remains, so known() isn't called.
    if (!reply || reply->get_ret() != 0) return;
    // Called whether or not the video is found, and before end() dismisses the dialog. If the
    // fight is among the videos, it has been paid for and ends like a successful save.
    known();
    const int fight = outcome_.result.get_fight_id();
    if (std::ranges::count(reply->get_result(), fight, &ptc::ArenaVideoListItemEntity::get_fight_id) > 0)
      end(tr("spending_done"));
  });
}

void SaveVideoDialog::end(const std::string& message) {
  PopToast(message);
  dismiss();
  emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
}

void SaveVideoDialog::cancel() {
  // Unless it came from the rewards, this dialog is dismissed below before the user has answered.
  // So giveUp keeps a reference to it, and back has its own copy of the outcome.
  const RefPtr<Dialog> self(this);
  const auto giveUp = [self] {
    self->dismiss();
    emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
  };
  const auto back = [outcome = outcome_, stays = fromRewards_] {
    // From the rewards, this dialog has stayed open beneath the question and simply goes on.
    // Otherwise it is gone, and the result is shown anew.
    if (!stays) GameBattleResultDialog::create(outcome)->show();
  };
  askUser(aboveAll(outcome_.owner), tr("save_fight_video_cancel_tip"),
          {{tr("save_fight_video_give_up"), giveUp}, {tr("common_return"), back}})
      ->setDismissOnBackKey(false)
      ->setDismissOnTouchOutside(false);
  if (!fromRewards_) dismiss();
}
