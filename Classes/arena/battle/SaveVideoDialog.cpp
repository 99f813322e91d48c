#include "arena/battle/SaveVideoDialog.h"

#include "Android/Toast.h"
#include "core/Global.h"
#include "core/entries/Pay.h"
#include "core/events/Stream.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "protocol/Send.h"
#include "protocol/WebProtocol6.h"
#include "stream/GameSceneParam.h"
#include "ui/Keys.h"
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
  onKey(this, BUTTON_B, [this] { dismiss(); });
  addAction(tr("common_cancel"), 247, [this] { cancel(); });
  save_ = addSubmit(tr("save_fight_video_save"), 607, [this](const std::string& name) { save(name); });

  auto* price = add(save_, RichText::create(),
                    {save_->getContentSize().width / 2, save_->getContentSize().height - 20, anchor::bottom});
  price->append(RichText::text(std::to_string(outcome_.result.get_save_video_chargepoint().get_gold()), 30));
  price->append(RichText::picture("number_g.png"));
  return true;
}

void SaveVideoDialog::save(const std::string& name) {
  if (!save_->isBright()) return;
  save_->setBright(false);  // it costs gold: once
  ptc::ReportSaveBattleVideo request;
  request.set_fight_id(outcome_.result.get_fight_id());
  request.set_video_name(UrlEncode(name));
  // Once it is paid for, the game ends also when the user has closed the dialog meanwhile.
  ptc::send(outcome_.owner->lifetime(), {Global::WEB_M_FIGHT, Global::WEB_A_SAVE_BATTLE_VIDEO}, request,
            [this, self = RefPtr<Dialog>(this)](int, const std::string&, const auto* reply) {
              save_->setBright(true);
              if (!reply) return;
              if (refusalOf(reply->get_ret()) == Refusal::balanceTooLow) {
                ptc::chargepoint_entity price;
                price.set_gold(outcome_.result.get_save_video_chargepoint().get_gold());
                price.set_rmb(outcome_.result.get_save_video_chargepoint().get_rmb());
                price.set_chargepoint_id(0);
                return screens::showNoEnoughMoney(PayPlace::inGame, price, Director::getInstance().getRunningScene(),
                                                  true);
              }
              PopToast(reply->get_msg());
              dismiss();
              emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
            });
}

void SaveVideoDialog::cancel() {
  const RefPtr<Dialog> self(this);
  const auto giveUp = [self] {
    self->dismiss();
    emit(events::GAMESCENE_STANDARD_EXITSCENE, {});
  };
  const auto back = [outcome = outcome_, stays = fromRewards_] {
    if (!stays) GameBattleResultDialog::create(outcome)->show();
  };
  askUser(aboveAll(outcome_.owner), tr("save_fight_video_cancel_tip"),
          {{tr("save_fight_video_give_up"), giveUp}, {tr("common_return"), back}})
      ->setDismissOnBackKey(false)
      ->setDismissOnTouchOutside(false);
  if (!fromRewards_) dismiss();
}
