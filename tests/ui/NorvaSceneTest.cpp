/*
 * Pushes scenes onto the Director and drives them with keys, gamepad, touches and simulated time,
 * to check what a NorvaScene does for the screens built on it. That covers the focus each screen
 * keeps, the ways back, the guard against double presses and the work left in Pending, which a
 * push picks up. Calls to other screens go through global hooks in screens, which the tests
 * replace with lambdas that record into locals. As these hooks outlive a test, they are set back
 * to null at its end.
 */
#include "core/screen/NorvaScene.h"

#include "core/entries/Arena.h"
#include "core/entries/Launch.h"
#include "core/entries/Lobby.h"
#include "core/entries/Pay.h"
#include "core/entries/Social.h"
#include "core/entries/Video.h"
#include "core/events/Core.h"
#include "core/screen/Pending.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "net/NetImageCache.h"
#include "streaming/LobbyRecords.h"
#include "support/Heard.h"
#include "support/JavaCalls.h"
#include "ui/SceneTest.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/LeaveVR.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/picture/AnyImageView.h"

using testing::ElementsAre;

namespace {

// Refuses the chat, to show that a hint for the button alone doesn't open it.
struct Unchatty : NorvaScene {
  bool PopChatMessage() const override { return false; }
};

using NorvaSceneTest = SceneTest;

TEST_F(NorvaSceneTest, KeepsItsFocusWhenAScreenBelowMovesItsOwn) {
  const auto addOne = [](Node* screen, float x) { return addButton(screen, plainButton, "", {x, 500}); };
  NorvaScene* below = push();
  Button *first = addOne(below, 400), *late = addOne(below, 800);
  FocusManager::ChangeFocus(first);
  Button* above = addOne(push(), 400);
  FocusManager::ChangeFocus(above);

  // The button lies on the covered screen, so it can't take the focus from above now. The request
  // is remembered, though, and takes effect once the pop uncovers that screen.
  FocusManager::ChangeFocus(late);
  EXPECT_EQ(FocusManager::GetFocusWidget(), above);
  Director::getInstance().popScene();
  stage.run();
  EXPECT_EQ(FocusManager::GetFocusWidget(), late);
  EXPECT_FALSE(first->isFocused());
}

TEST_F(NorvaSceneTest, HasItsFocusAgainAfterAScreenThatADialogHasOpened) {
  const auto addOne = [](Node* screen, float x) { return addButton(screen, plainButton, "", {x, 500}); };
  NorvaScene* below = push();
  Button *earlier = addOne(below, 400), *opener = addOne(below, 800);
  // Two rounds with different buttons rule out a fixed choice, such as the first button of the
  // screen.
  for (Button* focused : {earlier, opener}) {
    FocusManager::ChangeFocus(focused);
    DialogMessage* question = askUser(aboveAll(below), "Pay?", {{"Yes"}});
    stage.run();
    auto* above = make<NorvaScene>();
    // The question goes first and the new screen's button takes the focus before the push, so the
    // focus has already left the lower screen when that gets covered. The pop must still bring
    // back the button that had it when the question opened.
    question->dismiss();
    FocusManager::ChangeFocus(addOne(above, 400));  // a quick answer fills it before it shows
    Director::getInstance().pushScene(above);
    stage.run();
    Director::getInstance().popScene();
    stage.run();
    EXPECT_EQ(FocusManager::GetFocusWidget(), focused);
  }
}

TEST_F(NorvaSceneTest, GoesBackByKeyAndByGamepadOnceItMay) {
  int times = 0;
  NorvaScene* scene = push();
  scene->setOnBackFunc([&] { ++times; });
  stage.key(KEY_BACK);
  stage.pad(BUTTON_B);
  EXPECT_EQ(times, 0);
  scene->setBackEnable(true);
  stage.key(KEY_BACK);
  stage.pad(BUTTON_B);
  EXPECT_EQ(times, 2);

  // From here on B alone does nothing; with Select held it counts once, from 2 to 3.
  scene->setJoystickBackKey(BUTTON_SELECT, BUTTON_B, 0);
  stage.pad(BUTTON_B);
  EXPECT_EQ(times, 2);
  stage.padDown(BUTTON_SELECT);
  stage.pad(BUTTON_B);
  stage.padUp(BUTTON_SELECT);
  EXPECT_EQ(times, 3);

  // By itself it closes the screen.
  push()->setBackEnable(true);
  stage.key(KEY_BACK);
  stage.run();
  EXPECT_EQ(Director::getInstance().getRunningVirtualScene(), scene);
}

TEST_F(NorvaSceneTest, TwoQuickPressesOpenOneScreenAndPressNothingOnIt) {
  int opened = 0, pressed = 0;
  const auto openNext = [&] {
    auto* next = make<NorvaScene>();
    addButton(next, plainButton, "", {500, 500}, [&] { ++pressed; });
    Director::getInstance().pushScene(next);
    ++opened;
  };
  Button* button = addButton(push(), plainButton, "", {500, 500}, openNext);
  FocusManager::ChangeFocus(button);
  stage.run(1);
  const auto tap = [&] { stage.touchDown({500, 500}), stage.touchUp(); };
  // Both taps land before a frame runs, so the second still meets the button that has just pushed
  // a scene.
  tap(), tap();  // in one slow frame
  // The next scene has its button at the same place. A tap after 0.1 seconds must not press it,
  // while one 0.3 seconds later does.
  stage.run(0.1);
  tap();
  EXPECT_EQ(opened, 1);
  EXPECT_EQ(pressed, 0);
  stage.run(0.3);
  tap();
  EXPECT_EQ(pressed, 1);

  Director::getInstance().popScene();
  stage.run(1);
  // The same with Enter: two presses without a frame between them add one screen, from 1 to 2.
  for (int i = 0; i < 2; ++i) stage.keyDown(KEY_ENTER), stage.keyUp(KEY_ENTER);
  EXPECT_EQ(opened, 2);

  Director::getInstance().popScene();
  stage.run(1);
  // A second controller, with its own name and id, presses A while the first still holds it. Only
  // one of the two may open a screen.
  const auto other = [](bool pressed) { Controller::triggerButtonEvent("other", 9, BUTTON_A, pressed, ""); };
  stage.padDown(BUTTON_A), other(true);
  stage.padUp(BUTTON_A), other(false);
  EXPECT_EQ(opened, 3) << "two players at once";
}

TEST_F(NorvaSceneTest, AnOffersSecondBeginsWhenItShows) {
  NorvaScene* scene = push();
  scene->noteOffer();
  // One long frame of a whole second must not use up the offer's time. Counted from there, the
  // offer is still new at 0.9 seconds and no longer at 1.1.
  stage.frame(1);  // it is being built
  stage.run(0.9);
  EXPECT_TRUE(scene->hasNewOffer());
  stage.run(0.2);
  EXPECT_FALSE(scene->hasNewOffer());
}

TEST_F(NorvaSceneTest, TellsWhenItComesAndGoes) {
  stage.has("app/activity/AppActivity", "AnalyticsSceneStart", "(Ljava/lang/String;)V");
  stage.has("app/activity/AppActivity", "AnalyticsSceneEnd", "(Ljava/lang/String;)V");
  Heard entered(events::GLOBAL_SCENE_ONENTER), left(events::GLOBAL_SCENE_ONEXIT);
  NorvaScene* first = push();
  NorvaScene* second = push();
  EXPECT_THAT(entered.values, ElementsAre(first, second));
  EXPECT_THAT(left.values, ElementsAre(first));
  // The end between the two starts shows that the first scene leaves before the second enters.
  EXPECT_THAT(stage.calls, ElementsAre("AnalyticsSceneStart NorvaScene", "AnalyticsSceneEnd NorvaScene",
                                       "AnalyticsSceneStart NorvaScene"));
}

TEST_F(NorvaSceneTest, ShowsTheUsersOwnBackgroundUnlessItHasAnother) {
  push()->setBackGroudPic(false);
  MyUser::setBackgroud(server.url() + "/own.png");
  // Waits a tenth of a second to see that no request goes out, as this scene has turned the
  // background off. The next scene keeps it and asks for the picture.
  EXPECT_FALSE(stage.runUntil([&] { return !queries("/own.png").empty(); }, 0.1));
  push();
  EXPECT_TRUE(waitForQueries("/own.png"));

  // Nothing is left that waits for the picture once the account has gone.
  const auto own = stage.find<AnyImageView>()->aliveFlag();
  MyUser::setBackgroud("");
  stage.run();
  // The flag outlasts its view and so can be read afterwards. False says that the old view is
  // gone; the next line says that another has taken its place.
  EXPECT_FALSE(*own);
  EXPECT_TRUE(stage.find<AnyImageView>());
  NetImageCache::Destroy();
}

TEST_F(NorvaSceneTest, TheUsersOwnBackgroundMayBeALargePhoto) {
  // One colour, 4100 x 4100.
  replies["/photo"] = std::string("RIFF\x14\0\0\0WEBPVP8L\x08\0\0\0/\x03\xd0\0\x04\x88\x88\x08", 28);
  MyUser::setBackgroud(server.url() + "/photo");
  push();
  const auto* background = stage.find<AnyImageView>();
  // A width of 4100 tells that the photo has arrived and was not scaled down.
  EXPECT_TRUE(stage.runUntil([=] { return background->getSpriteFrame()->getSize().width == 4100; }));
  MyUser::setBackgroud("");
  NetImageCache::Destroy();
}

TEST_F(NorvaSceneTest, OpensTheChatWhereItsHintShows) {
  int chats = 0;
  screens::showChat = [&] { ++chats; };
  Utils::NotSupportChat = false;
  // Pressed before the scene is pushed, and again while it has no hint bar, the button opens
  // nothing. Only the press after addHintBar counts.
  stage.pad(BUTTON_RIGHT_SHOULDER);
  NorvaScene* scene = push();
  stage.pad(BUTTON_RIGHT_SHOULDER);
  EXPECT_EQ(chats, 0);
  addHintBar(scene, {BUTTON_B, BUTTON_RIGHT_SHOULDER});
  stage.pad(BUTTON_RIGHT_SHOULDER);
  EXPECT_EQ(chats, 1);
  addHintBar(push<Unchatty>(), {BUTTON_RIGHT_SHOULDER});
  stage.pad(BUTTON_RIGHT_SHOULDER);
  EXPECT_EQ(chats, 1);
  Utils::NotSupportChat = true;
  screens::showChat = nullptr;
}

TEST_F(NorvaSceneTest, WaitsForABattleInTheFirstChosenRegion) {
  std::vector<std::string> opened;
  screens::showArenaWait = [&](int region, int regions) { opened.push_back(sf("%d of %d", region, regions)); };
  // Opens nothing, so the list below holds only the second call. That one passes the first region
  // of "7,9" and how many are chosen, hence "7 of 2".
  NorvaScene::showArenaWait();  // none is chosen
  UserProfile::setSelectArenaServer("7,9");
  NorvaScene::showArenaWait();
  EXPECT_THAT(opened, ElementsAre("7 of 2"));
  screens::showArenaWait = nullptr;
}

TEST_F(NorvaSceneTest, ASavedVideoLeadsToTheUsersVideos) {
  int opened = 0;
  screens::openMyShortVideos = [&] { ++opened; };
  // The first push spends this flag, so the second scene shows no dialog.
  Pending::_SaveShortVideoTips = true;
  push();
  stage.tap(stage.findByText("game_save_video_dialog_process"));
  EXPECT_EQ(opened, 1);
  push();
  EXPECT_FALSE(stage.find<DialogMessage>());
  screens::openMyShortVideos = nullptr;
}

TEST_F(NorvaSceneTest, ShowsOnceWhatWasLeftForTheNextScreen) {
  std::vector<std::string> shown;
  screens::showShare = [&](Node*, const std::string& title, auto&&...) { shown.push_back("share " + title); };
  screens::showBuyVip = [&](bool svip) { shown.push_back(svip ? "svip" : "vip"); };
  screens::playShortVideo = [&](const ptc::GameShortVideoEntity& video, int type) {
    shown.push_back(video.get_video_name() + std::to_string(type));
  };
  // One push serves all three requests, in the order share, VIP, video. The last flag here turns
  // "vip" into "svip", and the type "compete" reaches the hook as 1, which gives "film1".
  Pending::_ShowShareDialog = Pending::_ShowBuyVipDialog = Pending::_ShowBuyVipDialogFoceseSvip = true;
  Pending::_ActionParams.set_share_title("title");
  Pending::_PlayVideo = true;
  Pending::_PlayVideoParams.set_video_type("compete");
  Pending::_PlayVideoParams.set_data(R"({"video_name":"film"})");
  push();
  EXPECT_THAT(shown, ElementsAre("share title", "svip", "film1"));
  push();
  EXPECT_EQ(shown.size(), 3u);

  const Toasts toasts = catchToasts();
  Pending::_PlayVideo = true;
  // This is not JSON, so nothing plays and a single toast appears instead.
  Pending::_PlayVideoParams.set_data("broken");
  push();
  EXPECT_EQ(shown.size(), 3u);
  EXPECT_EQ(toasts->size(), 1u) << "the user learns that it can't be shown";
  screens::showShare = nullptr;
  screens::showBuyVip = nullptr;
  screens::playShortVideo = nullptr;
}

TEST_F(NorvaSceneTest, OffersAGameServerOnceAWebPageHasGoneForIt) {
  DiriziDara::NlsConnectGSInfo server;
  std::vector<int> offered;
  screens::lastConnectGSInfo = [&] { return server; };
  screens::showConnectGS = [&](const DiriziDara::NlsConnectGSInfo& info) { offered.push_back(info.gsId); };
  server.gsId = 3;
  // A known server alone is not enough: _ShowConnectGS has to be filled as well, and one push
  // spends it. Three pushes therefore offer server 3 once.
  push();
  EXPECT_THAT(offered, ElementsAre()) << "it is up already";
  Pending::_ShowConnectGS.emplace();
  push();
  push();
  EXPECT_THAT(offered, ElementsAre(3));
  Pending::_ShowConnectGS.emplace();
  // With -1 there is no server to offer, and the push must not leave an offer held.
  server.gsId = -1;
  push();
  EXPECT_FALSE(GameServerOffer::held);
  screens::lastConnectGSInfo = nullptr;
  screens::showConnectGS = nullptr;
}

TEST_F(NorvaSceneTest, AsksBeforeItLeavesVR) {
  int left = 0;
  // Outside VR mode the function runs at once, without a question.
  CheckVRQuitMessageDialog([&] { ++left; });
  EXPECT_EQ(left, 1);
  UserProfile::setVRMode(UserProfile::VR_ON);
  CheckVRQuitMessageDialog([&] { ++left; });
  stage.run();
  stage.tap(stage.findByText("common_cancel"));
  EXPECT_EQ(left, 1);
  // Reads the mode inside the callback: left becomes 2 only if VR was already off when it ran.
  CheckVRQuitMessageDialog([&] { left = UserProfile::getVRMode() == UserProfile::VR_OFF ? 2 : -1; });
  stage.run();
  stage.tap(stage.findByText("advset_vrmodetips_quit_vr"));
  EXPECT_EQ(left, 2);
}

}  // namespace
