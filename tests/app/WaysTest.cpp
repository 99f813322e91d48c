// The screens and dialogs that the usual demo user doesn't meet, reached by a user's own steps.

#include "catalog/home/HomepageTabItem.h"
#include "catalog/home/RenewSigninDialog.h"
#include "core/Screens.h"
#include "core/text/NorvaLanguage.h"
#include "core/update/NorvaUpdateTipsDialog.h"
#include "input/gamepad/GameSelectOperatorModeDialog.h"
#include "launch/start/DialogMoveGame.h"
#include "lobby/status/TooltipWidget.h"
#include "settings/updates/CheckUpdateDialogs.h"
#include "settings/updates/DownLoadApkScene.h"
#include "support/Finding.h"
#include "support/WholeClientTest.h"
#include "tasks/SignWardDialog.h"
#include "tasks/adverts/AdvertDialog.h"
#include "tasks/adverts/OfferDialogs.h"

namespace {

class WaysTest : public WholeClientTest {
 protected:
  /// By the name of its picture.
  [[nodiscard]] bool chooseTile(const std::string& tab, const std::string& picture) {
    if (!waitFor([] { return runningScreenKind() == ScreenKind::home; }) || !choose(tab)) return false;
    settle();
    // The slash before the name makes the whole file name match: "update" finds /update.png but
    // not a picture whose name merely ends in update.
    Node* tile = findWhere<HomepageTabItem>(client, [&](HomepageTabItem& tile) {
      return tile.isFocusEnabled() && tile.getItem().get_image().ends_with("/" + picture + ".png");
    });
    // Drags the row to the left until the tile's right edge is at 1900 or less, so that it can be
    // tapped. Ten drags are the limit, in case the row doesn't move any further.
    for (int i = 0; tile && i < 10 && tile->getWorldBoundingBox().right() > 1900; ++i) {
      client.drag({1500, 500}, {900, 500}, 1);
      // Forty frames of 0.1 seconds give the row four seconds to come to rest.
      for (int rest = 0; rest < 40; ++rest) client.frame(0.1);  // a tap would only stop it
    }
    return choose(tile);
  }

  [[nodiscard]] bool comeBackAfterLong() {
    // Goes from the safety page to the welcome screen and logs in there with another account, the
    // one that the advert, the tooltip and the dialogs of the test below depend on. Each step runs
    // only if the one before it succeeded.
    return loggedIn() && chooseTile("服务", "safety") && choose(tr("safety_safetytmpuserlayout_login")) &&
           choose(tr("safety_visitor_login_dialog_sure_btn_title")) &&
           waitFor([] { return runningScreenKind() == ScreenKind::welcome; }) && waitForText(tr("welcom_login")) &&
           fill(tr("login_account_hit"), "13800000003") && fill(tr("login_pwd_hint"), "123456") &&
           choose(tr("welcom_login"));
  }
};

TEST_F(WaysTest, TilesLeadToTheOfferWallAndToAnApp) {
  ASSERT_TRUE(loggedIn() && chooseTile("服务", "offer-wall") && waitFor<ShowYoumiAdTipsDialog>());
  lookAt("offer-wall");
  press(Press::back);
  lookAt("tiles");
  ASSERT_TRUE(chooseTile("服务", "helper-app") && waitFor<DownLoadApkScene>());
  // The download has to run to its end, not just begin.
  EXPECT_TRUE(waitForText("100.00%"));
  lookAt("app");
}

TEST_F(WaysTest, WhoHasBeenAwayMeetsTheRest) {
  // The steps build on each other: the advert comes up first and has to be closed before the
  // tooltip below can be chosen.
  ASSERT_TRUE(comeBackAfterLong() && waitFor<AdvertDialog>());
  lookAt("advert");
  press(Press::back);

  ASSERT_TRUE(choose(waitFor<TooltipWidget>()) && waitFor<DialogMoveGame>());
  lookAt("elsewhere");
  // Stopping the game elsewhere must also take away the tooltip that told of it.
  ASSERT_TRUE(choose(tr("nls_move_game_stop_game")) && choose(tr("common_sure")) && waitUntilGone<TooltipWidget>());

  ASSERT_TRUE(chooseTile("精选", "sign-in") && waitFor<RenewSigninDialog>());
  ASSERT_TRUE(choose(tr("homepage_renew_signin_drop")) && waitFor<SignWardDialog>());
  lookAt("coupon");
  press(Press::back);

  ASSERT_TRUE(chooseTile("商城", "vip"));
  settle();
  // The promotion appears on leaving the page, not on opening it, so the back key is what brings
  // it up.
  press(Press::back);
  ASSERT_TRUE(waitFor<ShowNorvaAdDialog>());
  lookAt("promotion");
  ASSERT_TRUE(choose(tr("leave_lab")));

  // Set before the update is chosen, so that it is in place when the download starts.
  client.web.spoilNext("/app.apk", demo::Fault::Stall);  // or its progress shows for a moment only
  ASSERT_TRUE(chooseTile("服务", "update") && waitFor<NorvaUpdateTipsDialog>());
  lookAt("update");
  ASSERT_TRUE(choose(tr("checkupdate_update")) && waitFor<CheckUpdateProgressDialog>());
  lookAt("update-progress");
}

TEST_F(WaysTest, AGameForGamepadAndMouseAsksWhichToUse) {
  ASSERT_TRUE(loggedIn());
  // Comes before the game is started, as the question which device to use is expected only once a
  // gamepad is there.
  client.pad(BUTTON_DPAD_DOWN);  // connects it
  ASSERT_TRUE(chooseTile("精选", "ginkgo-town"));
  ASSERT_TRUE(choose(tr("gameinfo_current_mod_lab")) && choose("无尽模式"));
  ASSERT_TRUE(choose(tr("save_try_game_save")) && choose(tr("common_sure")));
  EXPECT_TRUE(waitFor<GameSelectOperatorModeDialog>());
}

}  // namespace
