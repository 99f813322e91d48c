// Real play against the demo's game server: what the user does is read in the decoded picture.

#include "catalog/detail/GameDetailButtons.h"
#include "catalog/home/HomepageTabItem.h"
#include "core/entries/Stream.h"
#include "core/text/NorvaLanguage.h"
#include "demo/world/Catalogue.h"
#include "ingame/menu/GameMenu.h"
#include "ingame/menu/GameTouchMenu.h"
#include "ingame/overlays/GameControlImage.h"
#include "launch/start/DialogConnectGS.h"
#include "stream/GameSceneParam.h"
#include "streaming/demo/DemoService.h"
#include "streaming/demo/game/SpaceView.h"
#include "support/WholeClientTest.h"

using DiriziDara::DemoService;
using enum DiriziDara::demo::Control;

namespace {

// Plays whole sessions once per input kind: `by` picks keys, gamepad or touch, and the helpers
// branch on it so that the test body stays the same for each. The helpers build on one another's
// end state: entering leaves the client on a game page, starting needs that page and leaves a
// running game, and playing or opening the menu needs the running game.
class PlayTest : public ByEachInput<> {
 protected:
  using Lamps = std::set<DiriziDara::demo::Control>;

  /// Until the window shows just these lamps lit.
  bool showsLit(const Lamps& expected) {
    const std::string path = files::writablePath() + "game.png";
    // A new picture is taken on each poll, because input has to travel to the server and come back
    // as video before a lamp changes.
    return client.runUntil(
        [&] {
          const RefPtr<Image> window = client.picture(path) ? Image::load(path) : nullptr;
          Lamps lit;
          for (const auto lamp : {kLeft, kUp, kDown, kRight, kFire, kShield, kBoost})
            if (DiriziDara::demo::isLampLit(lamp, window->pixels().data(), window->width(), window->height()))
              lit.insert(lamp);
          // Whole sets are compared, so a stray lamp fails as surely as a missing one: with
          // {kLeft, kFire} expected, kUp lit as well keeps it waiting. An empty set waits until
          // all seven are dark.
          return lit == expected;
        },
        60);
  }

  void enterAsNewUser() {
    client.lobby->setPace(DemoService::Pace::kHurried);
    client.launch();
    ASSERT_TRUE(waitFor<PageView>());
    for (int page = 0; page < 2; ++page) {
      by == By::touch ? client.drag({1500, 700}, {300, 700}) : press(Press::right);
      client.run(1);
    }
    ASSERT_TRUE(choose(tr("visitor_login")) && waitFor<HomepageTabItem>());
    // The cast gives null for nodes of other types, so it is tested before the tile is asked for
    // its focus and image.
    ASSERT_TRUE(choose(client.findIf([](Node* node) {
      const auto* tile = dynamic_cast<HomepageTabItem*>(node);
      return tile && tile->isFocusEnabled() && tile->getItem().get_image().find("all-games") != std::string::npos;
    })));
    ASSERT_TRUE(choose(demo::findGame(1)->name));
    ASSERT_TRUE(waitFor([] { return runningScreenKind() == ScreenKind::gamePage; }));
  }

  void startFromThePage() {
    settle();
    ASSERT_TRUE(choose(client.find<GameDetailStartGameBtn>()));
    if (by == By::keys) ASSERT_TRUE(choose(tr("gamdedetail_nogamepad_item_title3")));
    DialogConnectGS* offer = waitFor<DialogConnectGS>();
    // The null check comes first, so a dialog that never appears fails the assertion instead of
    // being dereferenced.
    ASSERT_TRUE(offer && choose(offer->getButton(0)));
    ASSERT_TRUE(waitForText(tr("game_press_any_key")));
    by == By::touch ? client.tap(Point{960, 700}) : press(Press::enter);
    ASSERT_FALSE(client.find<GameControlImage>());
    if (by == By::touch) ASSERT_TRUE(choose(tr("virtual_controller_touch_model_force_tip_cancel")));
  }

  /// Left and fire, until letGo().
  void hold() {
    if (by == By::keys) return client.keyDown(KEY_A), client.keyDown(KEY_SPACE);
    // An axis takes a position, not a press: -32768 is the lowest signed 16-bit value, full left.
    if (by == By::gamepad) return client.padAxis(JOYSTICK_LEFT_X, -32768), client.padDown(BUTTON_A);
    const Point stick = client.findByName("l")->getWorldBoundingBox().center();
    // Separate touch ids keep both fingers down together: 1 drags the stick 150 units left of its
    // centre, 2 rests on the button. letGo() must lift the same ids.
    client.touchDown(stick, 1);
    client.touchMove(stick - Point{150, 0}, 1);
    client.touchDown(client.findByName("a")->getWorldBoundingBox().center(), 2);
  }
  void letGo() {
    if (by == By::keys) return client.keyUp(KEY_A), client.keyUp(KEY_SPACE);
    // The axis has no release event, so it is put back to 0.
    if (by == By::gamepad) return client.padAxis(JOYSTICK_LEFT_X, 0), client.padUp(BUTTON_A);
    client.touchUp(1), client.touchUp(2);
  }

  void openMenu() {
    if (by == By::keys) client.key(KEY_BACK);
    if (by == By::gamepad)
      client.padDown(BUTTON_LEFT_SHOULDER), client.pad(BUTTON_SELECT), client.padUp(BUTTON_LEFT_SHOULDER);
    if (by == By::touch) ASSERT_TRUE(choose(client.find<GameTouchMenu>()) && choose(tr("game_touch_menu_global_menu")));
    ASSERT_TRUE(waitFor<GameMenu>());
    client.run(0.5);
  }

  void playAMoment() {
    hold();
    ASSERT_TRUE(showsLit({kLeft, kFire}));
    letGo();
    ASSERT_TRUE(showsLit({}));
  }
};
INSTANTIATE_FOR_EACH_INPUT(PlayTest);

TEST_P(PlayTest, FromTheFirstStartToTheEndOfASessionAndIntoTheNext) {
  // A fatal assertion inside a helper only returns from that helper; this wrapper also ends the
  // test.
  ASSERT_NO_FATAL_FAILURE(enterAsNewUser());
  ASSERT_NO_FATAL_FAILURE(startFromThePage());
  ASSERT_NO_FATAL_FAILURE(playAMoment());
  lookAt("playing");

  ASSERT_NO_FATAL_FAILURE(openMenu());
  lookAt("menu");
  // Read before the settings change, as the baseline for the comparison below.
  const int bitrate = screens::runningSession()->getBitrate();
  for (const char* key : {"game_setting", "game_setting_advance", "advset_gamescene_480_lab",
                          "game_menu_bitrate_liuchang", "game_menu_yes"})
    ASSERT_TRUE(choose(tr(key))) << key;
  // Waits for the resized picture, so the bitrate is compared after the new setting has taken
  // effect.
  ASSERT_TRUE(waitFor([&] { return client.findByName("VideoRender")->getContentSize().width == 848; }));
  EXPECT_LT(screens::runningSession()->getBitrate(), bitrate);
  ASSERT_NO_FATAL_FAILURE(playAMoment());

  ASSERT_NO_FATAL_FAILURE(openMenu());
  ASSERT_TRUE(choose(tr("game_menu_exit")) && choose(tr("common_exit")));
  ASSERT_TRUE(waitFor([] { return runningScreenKind() == ScreenKind::gamePage; }));
  settle();
  lookAt("back on the page");

  // The second start goes through the same dialogs and prompts as the first.
  ASSERT_NO_FATAL_FAILURE(startFromThePage());
  playAMoment();
}

}  // namespace
