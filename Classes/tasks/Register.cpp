/*
 * Connects the task screens, adverts and coupon dialog to the rest of the program. It fills
 * function hooks in `screens`, so that callers can open these parts without including their
 * classes, and it adds numbered actions that lead to the same places. Hooks must be filled before
 * anyone calls them, which is why registerTasks belongs at start-up.
 */
#include "tasks/Register.h"

#include "core/NumberedActions.h"
#include "core/entries/Tasks.h"
#include "core/user/MyUser.h"
#include "tasks/ReddotManager.h"
#include "tasks/SignWardDialog.h"
#include "tasks/achievements/GameAchievementScene.h"
#include "tasks/adverts/AdvertDialog.h"
#include "tasks/adverts/NorvaAd.h"
#include "tasks/adverts/OfferDialogs.h"
#include "tasks/invitations/InviteScene.h"
#include "tasks/list/TasksScene.h"

static void openTasks(int type) {
  auto* tasks = make<TasksScene>();
  // The type is set before the scene is pushed, so the scene knows it by the time it enters.
  tasks->setInitialTaskType(type);
  Director::getInstance().pushScene(tasks);
}

static void registerAdverts() {
  // This hook returns the dialog without showing it, which is left to the caller; the next three
  // show theirs at once.
  screens::createAdvert = [](const ptc::HomePageAd& advert) { return make<AdvertDialog>(advert); };
  screens::showPromotion = [](const ptc::BalanceAction& promotion) { ShowNorvaAdDialog::create(promotion)->show(); };
  screens::showVideoAdOffer = [](int advertType, const std::string& picture, const std::string& text) {
    make<ShowVideoAdTipsDialog>(nullptr, advertType, picture, text)->show();
  };
  screens::showOfferWall = [](Node* parent) { make<ShowYoumiAdTipsDialog>(parent)->show(); };
  screens::SetInfoListAdJson = NorvaAd::SetInfoListAdJson;
  screens::GetInfoAd = NorvaAd::GetInfoAd;
  screens::GetPlayVideoAd = NorvaAd::GetPlayVideoAd;
  screens::ShowVideoAd = NorvaAd::ShowVideoAd;
  screens::VideoAdAward = NorvaAd::VideoAdAward;
  screens::DownVideoAdApk = NorvaAd::DownVideoAdApk;
  screens::CloseVideoAd = NorvaAd::CloseVideoAd;
  screens::NoVideoAd = NorvaAd::NoVideoAd;
}

void registerTasks() {
  registerAdverts();
  screens::isRegionUnseen = [](int region) { return ReddotManager::getInstance()->GetRegionStatus(region); };
  // Stores false, after which isRegionUnseen answers false for that region.
  screens::seeRegion = [](int region) { ReddotManager::getInstance()->SetRegionStatus(region, false); };
  // The right side is the static function above, which action 22 also calls directly.
  screens::openTasks = openTasks;
  screens::showGainedCoupons = [](const ptc::GainCoupon& gained) { make<SignWardDialog>(gained)->show(); };
  screens::openAchievements = [](int account) { openScreen<GameAchievementScene>(account); };

  NumberedActions& actions = clientActions();
  // The task type may be left out of the action's parameters.
  actions.add<ptc::taskssceneparam>({22, "tasks", {takes::number("tasktype_id").optional()}},
                                    [](const ptc::taskssceneparam& tasks) { openTasks(tasks.get_tasktype_id()); });
  actions.addScreen<InviteScene>({48, "invitations"});
  // The account is read when the action runs, not at registration, so it is that of the user at
  // that moment. The text passed to the action is ignored.
  actions.add({63, "achievements"}, [](const std::string&) { screens::openAchievements(MyUser::getAccountID()); });
}
