#include <fstream>

#include "catalog/home/HomePageScene.h"
#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/entries/Settings.h"
#include "core/events/Settings.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/update/NorvaUpdateTipsDialog.h"
#include "core/update/Updater.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "java/JavaHost.h"
#include "launch/start/DialogConnectGS.h"
#include "lobby/NLS.h"
#include "lobby/speed/DownLoadVideoTestFileDialog.h"
#include "settings/diagnostics/DecodeTest.h"
#include "settings/diagnostics/FluxerTestScene.h"
#include "settings/diagnostics/HideMenuDialog.h"
#include "settings/diagnostics/TestValueDialogs.h"
#include "settings/help/AdviseScene.h"
#include "settings/help/FAQContentDialog.h"
#include "settings/help/FeedBackButton.h"
#include "settings/help/InfoScenes.h"
#include "settings/help/PagedWebView.h"
#include "settings/options/Settings.h"
#include "settings/updates/CheckUpdateDialogs.h"
#include "settings/updates/DownLoadApk.h"
#include "settings/updates/DownLoadApkScene.h"
#include "streaming/demo/DemoService.h"
#include "support/Finding.h"
#include "support/JavaCalls.h"
#include "support/WholeClientTest.h"
#include "ui/WhenShown.h"
#include "ui/controls/CHorizRollLayer.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/TextInputDialog.h"
#include "ui/dialog/UseHevcTipsDialog.h"

using namespace testing;

namespace {

class SettingsTest : public WholeClientTest {
 protected:
  /// One option on; by touch the row is first scrolled into view.
  bool turn(const std::string& title) {
    // Gives false when the title isn't on the screen or can't take the focus, so callers assert on
    // the result.
    Widget* text = client.findByText(title);
    if (!text || !moveFocusTo(text)) return false;
    settle();
    // Keys and gamepad change the focused row by a press to the right. The comma makes the result
    // true whatever the press did, so a caller that cares has to check the stored value.
    if (by != By::touch) return press(Press::right), true;
    // The title must lie somewhere inside a CHorizRollLayer, since nothing else ends the climb.
    Node* row = text;
    while (!dynamic_cast<CHorizRollLayer*>(row)) row = row->getParent();
    // Of the buttons directly in the row, the one with the greatest x is taken: the touch
    // counterpart of Press::right above.
    Node* arrow = nullptr;
    for (const auto& part : row->getChildren())
      if (dynamic_cast<Button*>(part.get()) && (!arrow || part->getPosition().x > arrow->getPosition().x))
        arrow = part.get();
    return choose(arrow);
  }

  // The page's large text field is told from other inputs by its height alone, so a layout that
  // makes it 200 or lower breaks the feedback tests.
  TextInput* content() {
    return findWhere<TextInput>(client, [](Node& input) { return input.getContentSize().height > 200; });
  }

  // The result is the full address of the served bytes, ready for an offer or a download screen.
  // The content type is the same for real and false packages, so it can't be what tells them
  // apart.
  std::string serve(const std::string& path, const std::string& bytes) {
    return client.web.withState([&](demo::State& state) { return state.serve(path, "application/zip", bytes); });
  }
  // Version 999 stands above the client's own. With `force` at 1 the user starts the download from
  // the page; the test of a forced update passes 2 and gets a notice without choosing anything.
  void offerNewVersion(int force = 1) {
    const std::string offer = sf(R"({"ret":0,"ver":{"latest":{"ver":999,"name":"9.9","force_update":%d,"url":"%s"}}})",
                                 force, serve("/new.apk", package));
    for (int asked = 0; asked < 4; ++asked)  // the screen asks again whenever it shows
      client.web.answerNext("Anony/client_ver", offer);
  }
  // Replaces the Java method by one that notes the path it would have installed. It has to be
  // called before a download can end, or that installation isn't counted.
  void noteInstallations() {
    JavaHost::getInstance().set(
        "app/activity/AppActivity", "installLocationApk", "(Ljava/lang/String;)V",
        [this](const JavaHost::Call& call) { return installed.push_back(call.text(0)), jvalue{}; });
  }
  // Just enough of a zip archive to pass as a package: its opening mark, the manifest's name and
  // its closing mark. The page "<html>", served in the same way further down, has to be refused.
  const std::string package = "PK\3\4 AndroidManifest.xml PK\5\6";
  std::vector<std::string> installed;
};
using SettingsWalk = ByEachInput<SettingsTest>;
INSTANTIATE_FOR_EACH_INPUT(SettingsWalk);

// Each option is turned one step, from 0 to 1, and both must still be 1 after the client has been
// ended and launched again.
TEST_P(SettingsWalk, OptionsHoldAfterARestartAndAreResetAfterTheQuestion) {
  ASSERT_TRUE(open(13));
  lookAt("options");
  ASSERT_TRUE(turn(tr("advset_display_bitrate_title_lab")));
  ASSERT_TRUE(turn(tr("advset_videodecoder_title_lab")));
  lookAt("options_below");
  client.end();
  client.launch();
  ASSERT_TRUE(waitFor<HomePageScene>());
  ASSERT_TRUE(open(13));
  EXPECT_EQ(UserProfile::getVideoQuality(), 1);
  EXPECT_EQ(UserProfile::getDecoderType(), 1);

  ASSERT_TRUE(moveFocusTo(client.findByText(tr("advset_reset_title_lab"))));
  ASSERT_TRUE(choose(tr("advset_reset_title_lab")));
  // Choosing the reset only brings up the question. The value has to stay 1 until that is
  // confirmed.
  EXPECT_EQ(UserProfile::getVideoQuality(), 1);
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_TRUE(waitFor([] { return UserProfile::getVideoQuality() == 0 && UserProfile::getDecoderType() == 0; }));
}

TEST_F(SettingsTest, TheChosenResolutionIsThatOfTheNextStream) {
  ASSERT_TRUE(loggedIn());
  // Stored before the page opens, so that one step to the right leads from 480 to 576, the height
  // expected of the video below.
  UserProfile::setDisplaySize(UserProfile::DISPLAY_480P);
  ASSERT_TRUE(open(13) && turn(tr("advset_gamescene_size_lab")));
  client.lobby->setPace(DiriziDara::DemoService::Pace::kHurried);
  NLS::getInstance()->JoinQueue(1, {.gameId = 1, .packId = 0, .gameMode = DiriziDara::kModeSingle});
  ASSERT_TRUE(waitFor<DialogConnectGS>() && choose(client.find<DialogConnectGS>()->getButton(0)));
  // Gives 0 while there is no video node, so the wait below covers a missing node as well as one
  // that has no size yet.
  const auto height = [this] {
    const Node* video = client.findByName("VideoRender");
    return video ? video->getContentSize().height : 0;
  };
  ASSERT_TRUE(waitFor([&] { return height() > 0 && Global::getGameState() == Global::GAME_PLAYING; }));
  EXPECT_EQ(height(), 576);
}

TEST_F(SettingsTest, WhatAGameAboveThePageHasChangedIsResetToo) {
  by = By::keys;
  ASSERT_TRUE(open(13) && open(26));  // any screen stands for the game
  // Changed while the settings page lies below, so its rows were built from the older value. The
  // reset must go by what is stored now, not by what the page remembers.
  UserProfile::setVideoQuality(UserProfile::QUALITY_LOW);
  press(Press::back);
  ASSERT_TRUE(choose(tr("advset_reset_title_lab")) && choose(tr("common_sure")));
  EXPECT_TRUE(waitFor([] { return UserProfile::getVideoQuality() == UserProfile::QUALITY_AUTOMATIC; }));
}

TEST_F(SettingsTest, EveryRowShowsWhatWasStoredLast) {
  // Done before the login, which takes over the membership. Without it the options kept for
  // members couldn't be stored and shown.
  client.web.withState([](demo::State& state) { state.svipUntil = state.vipUntil; });
  ASSERT_TRUE(loggedIn());
  // Builds the panels anew on each call, because `shown` is settled when a row is made. A row kept
  // from before a store would still show the old option.
  const auto rows = [] {
    std::vector<Setting> all;
    for (const SettingsPanel& panel : settingsPanels(nullptr, {}))
      all.insert(all.end(), panel.rows.begin(), panel.rows.end());
    return all;
  };
  for (size_t i = 0; i < rows().size(); ++i) {
    const Setting row = rows()[i];
    // Rows with an action have no option to store and are skipped by starting at -1. The others
    // count down, so a row of three stores 2, 1 and 0 and is left at 0, which the last check
    // relies on.
    for (int option = row.act ? -1 : std::ssize(row.options) - 1; option >= 0; --option) {
      row.store(option);
      EXPECT_EQ(rows()[i].shown, option) << row.title;
    }
  }
  // A stored mode of 17 has to show as option 0, like the other rows, which the countdown has left
  // there.
  UserProfile::setGamePadMode(17);
  for (const Setting& row : rows()) EXPECT_EQ(row.shown, 0) << row.title;
}

TEST_F(SettingsTest, TheSizeThatShowsIsTheOneThatIsUsed) {
  // Takes the membership away before the login, so that a size meant for members can be stored
  // without being allowed.
  client.web.withState([](demo::State& state) { state.vipUntil = 0; });
  ASSERT_TRUE(loggedIn());
  // The size is the first row of the first panel, read afresh on each call. A change in the order
  // of the panels or rows breaks this lookup.
  const auto size = [] { return settingsPanels(nullptr, {})[0].rows[0].shown; };
  EXPECT_EQ(size(), UserProfile::DISPLAY_576P);
  UserProfile::setDisplaySize(UserProfile::DISPLAY_720P);
  EXPECT_EQ(size(), UserProfile::DISPLAY_576P) << "that of before the membership's end is replaced at the next start";
}

TEST_F(SettingsTest, TheBestQualityIsForMembers) {
  by = By::keys;
  ASSERT_TRUE(open(13));
  // From 0 the first two turns lead to 1 and 2. The third asks for a membership instead, so the
  // stored quality stays at 2.
  for (int i = 0; i < 3; ++i) ASSERT_TRUE(turn(tr("advset_display_bitrate_title_lab")));
  ASSERT_TRUE(waitForText(tr("not_svip_usehightbitrate_tips")));
  EXPECT_EQ(UserProfile::getVideoQuality(), 2);

  // Who has taken the offer comes back to the same page.
  ASSERT_TRUE(choose(tr("common_cancel")));
  MyUser::BeginSet();
  MyUser::setSVIPValid(true);
  MyUser::EndSet();
  // The same turn that was refused before now leads to 3, without the page having been opened
  // again.
  ASSERT_TRUE(turn(tr("advset_display_bitrate_title_lab")));
  EXPECT_TRUE(waitFor([] { return UserProfile::getVideoQuality() == 3; }));
}

TEST_P(SettingsWalk, FeedbackGoesWithItsKindAndPicture) {
  // The space, "&" and "=" have a meaning of their own in a form's body, and the rest isn't ASCII.
  // The text must arrive unchanged all the same.
  constexpr char feedback[] = "UserFeedback/user_feedback", text[] = "画面 & 声音有时不同步=卡";
  ASSERT_TRUE(open(14));
  // Submitting an empty form must send nothing: submit is chosen twice in this test, yet a single
  // request is counted at its end.
  ASSERT_TRUE(choose(tr("common_submit")));
  // The kind that is shown at first also opens the list of kinds. The one picked from it arrives
  // as type 2.
  ASSERT_TRUE(choose("游戏问题"));
  lookAt("kinds");
  ASSERT_TRUE(choose("画面与网络"));
  content()->setText(text);
  // The button for the picture is found by its place on the page. The label for removing a picture
  // then tells that one has been taken.
  ASSERT_TRUE(choose(buttonAt(client, {500, 438})));
  ASSERT_TRUE(waitForText(tr("advise_clear_pic_lab")));
  lookAt("feedback");
  ASSERT_TRUE(choose(tr("common_submit")));
  // The field is emptied only once the feedback has been accepted, so this also waits for the
  // answer.
  ASSERT_TRUE(waitFor([this] { return content()->getText().empty(); }));
  EXPECT_EQ(client.web.count(feedback), 1);
  EXPECT_EQ(lastRequest(feedback).text("content"), text);
  EXPECT_EQ(lastRequest(feedback).number("type"), 2);
  EXPECT_THAT(lastRequest(feedback).body, HasSubstr("PNG"));
}

TEST_F(SettingsTest, FeedbackWaitsForTheNetwork) {
  // The list of kinds fails to load as the page opens, and the message about it is confirmed.
  // Choosing the kind's button must then ask for the list again instead of showing an empty one.
  client.web.spoilNext("UserFeedback/get_feedback_type", demo::Fault::Nonsense);
  ASSERT_TRUE(open(14) && choose(tr("common_sure")));
  ASSERT_TRUE(choose(findWhere<FeedBackButton>(client, [](auto&) { return true; })));
  EXPECT_TRUE(waitForText("游戏问题")) << "the kinds are asked for again";

  content()->setText("0123456789");
  client.web.spoilNext("UserFeedback/user_feedback", demo::Fault::Nonsense);
  ASSERT_TRUE(choose(tr("common_submit")));
  ASSERT_TRUE(waitForRequest("UserFeedback/user_feedback"));
  // Gives the page time to handle the spoilt answer. Without it the text could still be there
  // merely because nothing had happened yet.
  settle();
  EXPECT_EQ(content()->getText(), "0123456789");
}

TEST_F(SettingsTest, APictureThatIsPickedBelowAnotherScreenIsKept) {
  ASSERT_TRUE(open(14));
  Director::getInstance().pushScene(make<NorvaScene>());
  // The picked path is announced while the feedback page isn't the running screen, so the page
  // must keep listening while it is covered. The run lets the change of screens take place first.
  client.run();
  emit(events::set_feedback_pic_action, files::fullPath("image/list_empty_img.png"));
  Director::getInstance().popScene();
  EXPECT_TRUE(waitForText(tr("advise_clear_pic_lab")));
}

TEST_F(SettingsTest, APickedFileThatIsNoPictureIsRefused) {
  ASSERT_TRUE(open(14));
  const auto toasts = catchToasts();
  // The name ends like a picture's but the content is plain text, so the refusal has to come from
  // reading the file.
  const std::string text = files::writablePath() + "notes.png";
  files::write(text, "no picture");
  emit(events::set_feedback_pic_action, text);
  client.run();
  EXPECT_THAT(*toasts, testing::ElementsAre(tr("advise_not_a_picture")));
  EXPECT_FALSE(shows(tr("advise_clear_pic_lab")));
}

TEST_F(SettingsTest, ARefusedFeedbackIsToldAlsoWithoutWordsAndWithAnExpiredLogin) {
  ASSERT_TRUE(open(14));
  content()->setText("0123456789");
  // The first answer has a code without words and is told by the common text with the 5 filled in.
  // The second brings its own words. The text is entered only once, since a refusal must leave it
  // in place for the next submit.
  for (const auto& [answer, told] : {std::pair(R"({"ret":5})", sf(tr("common_refused"), 5)),
                                     {R"({"ret":-1024,"msg":"登录已过期"})", std::string("登录已过期")}}) {
    client.web.answerNext("UserFeedback/user_feedback", answer);
    ASSERT_TRUE(choose(tr("common_submit")));
    EXPECT_TRUE(waitForText(told));
  }
  // Confirming the message about the expired login has to lead out to the welcome screen.
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_TRUE(waitFor([] { return runningScreenKind() == ScreenKind::welcome; }));
}

TEST_P(SettingsWalk, AnAnswerThatDidNotHelpLeadsToFeedback) {
  ASSERT_TRUE(open(15, "{}"));
  ASSERT_TRUE(waitForText("为什么要排队？"));
  lookAt("questions");
  ASSERT_TRUE(choose("为什么要排队？"));
  lookAt("answer");
  // Saying that the answer didn't help reveals the way to the feedback page and is also reported
  // to the service, under the number of the question that was opened.
  ASSERT_TRUE(choose(tr("faqcontent_unsolve")));
  ASSERT_TRUE(choose(tr("faqcontent_advise")));
  ASSERT_TRUE(waitFor<AdviseScene>());
  ASSERT_TRUE(waitForRequest("question/is_useful_v20"));
  EXPECT_EQ(lastRequest("question/is_useful_v20").number("question_id"), 2);
}

TEST_F(SettingsTest, LongFeedbackIsNoLongerThanAWebServerTakes) {
  ASSERT_TRUE(open(14));
  std::string text;
  // Each character takes three bytes in UTF-8 and nine characters once encoded for the web, so
  // 2000 of them would make 18,000. The bounds below let between 556 and 833 of them through.
  for (int i = 0; i < 2000; ++i) text += "卡";
  EXPECT_FALSE(fill(tr("advise_adviseplaceholder"), text)) << "it takes no more";
  ASSERT_TRUE(choose(tr("common_submit")));
  ASSERT_TRUE(waitForRequest("UserFeedback/user_feedback"));
  const size_t length = UrlEncode(lastRequest("UserFeedback/user_feedback").text("content")).size();
  EXPECT_GT(length, 5000);
  EXPECT_LT(length, 7500);
}

TEST_F(SettingsTest, AQuestionWhoseListComesBelowAnotherScreenOpensOnReturn) {
  ASSERT_TRUE(loggedIn());
  client.web.spoilNext("Question/get_all_question_v20", demo::Fault::Late);
  screens::openFAQ(R"({"sub_id":2})");
  // The request must have left before another screen covers the questions. Its answer is held back
  // until endFaults, so it arrives while they lie below.
  ASSERT_TRUE(waitForRequest("Question/get_all_question_v20"));
  Director::getInstance().pushScene(make<NorvaScene>());
  client.run();
  client.web.endFaults();
  // The condition is never met, so the client runs for the whole limit and a dialog opened wrongly
  // has time to appear.
  client.runUntil([] { return false; }, 0.3);
  EXPECT_FALSE(client.find<FAQContentDialog>());
  Director::getInstance().popScene();
  EXPECT_TRUE(waitFor<FAQContentDialog>());
}

TEST_F(SettingsTest, AboutLeadsToTheAgreement) {
  ASSERT_TRUE(open(31));
  lookAt("about");
  // Nothing is focused by hand first: the page itself must start with the focus on the agreement.
  press(Press::enter);
  ASSERT_TRUE(waitFor<AgreementScene>());
  EXPECT_THAT(client.find<PagedWebView>()->getURL(), EndsWith("/agreement"));
  lookAt("agreement");
}

TEST_F(SettingsTest, APushOfTheStickTurnsOnePage) {
  // Counts the turns instead of scrolling, up as minus one and down as plus one.
  struct Pages : PagedWebView {
    int page = 0;
    void onPageUp() override { --page; }
    void onPageDown() override { ++page; }
  };
  ASSERT_TRUE(open(31));
  auto* pages = add(topScreen(), make<Pages>(), {});
  // Each push grows in steps to the full way and then returns to 0. Several of its values lie far
  // out, yet it may turn one page only, and the return makes the next push count. The page goes to
  // 1, back to 0 and to 1 again.
  for (const auto& [value, page] : {std::pair{-32768.f, 1}, {32767.f, 0}, {-32768.f, 1}}) {
    for (const float way : {0.3f, 0.55f, 0.8f, 1.f, 0.f}) client.padAxis(JOYSTICK_LEFT_Y, value * way);
    EXPECT_EQ(pages->page, page);
  }
}

TEST_P(SettingsWalk, ANewVersionIsFoundAndInstalled) {
  ASSERT_TRUE(open(30));
  ASSERT_TRUE(waitForText(tr("checkupdate_nonewver")));
  lookAt("latest");
  ASSERT_TRUE(choose(buttonAt(client, {960, 260})));
  lookAt("notes");
  // Once out of the version's notes and once out of the page, so that it is opened anew below and
  // asks for the version again.
  press(Press::back, 2);

  noteInstallations();
  offerNewVersion();
  ASSERT_TRUE(open(30));
  ASSERT_TRUE(waitForText(tr("checkupdate_findnewver") + "9.9"));
  lookAt("newer");
  // An offer may bring up a dialog over the page, which would keep the button below from being
  // reached.
  if (client.find<Dialog>()) press(Press::back);
  ASSERT_TRUE(choose(buttonAt(client, {960, 370})));
  EXPECT_TRUE(waitFor([this] { return installed.size() == 1; }));
}

TEST_F(SettingsTest, ARefusedCheckForUpdatesIsNoNewestVersion) {
  ASSERT_TRUE(loggedIn());
  // The check made at the start has to be over, or it would use up the refusal meant for the page.
  ASSERT_TRUE(waitFor([] { return Updater::getInstance()->isChecked(); }));
  client.web.refuseNext("Anony/client_ver", -1, "busy");
  ASSERT_TRUE(open(30));
  ASSERT_TRUE(waitForText(tr("checkupdate_checkfailed")));
  EXPECT_FALSE(shows(tr("checkupdate_nonewver")));
  // Nothing is pressed here: the check must be repeated by itself. The refusal was for one
  // request, so the next one gets the ordinary answer.
  client.run(5);
  EXPECT_TRUE(waitForText(tr("checkupdate_nonewver")));
}

TEST_F(SettingsTest, TheProgressOfAnUpdateGoesWhenItsDownloadHasEndedBelowAnotherScreen) {
  ASSERT_TRUE(loggedIn());
  Updater* updater = Updater::getInstance();
  ASSERT_TRUE(waitFor([=] { return updater->isChecked(); }));
  client.web.spoilNext("/new.apk", demo::Fault::Stall);
  offerNewVersion();
  ASSERT_TRUE(open(30));
  ASSERT_TRUE(waitForText(tr("checkupdate_findnewver") + "9.9"));
  ASSERT_TRUE(choose(buttonAt(client, {960, 370})));
  // In the first round the download still hangs, so its progress has to be there on the return. In
  // the second it is stopped while the page is covered, and the dialog must be gone.
  for (const bool stopped : {false, true}) {
    Director::getInstance().pushScene(make<NorvaScene>());
    client.run();
    if (stopped) {
      client.web.endFaults();   // nothing newer is offered on the return
      updater->stopDownload();  // as a game does
    }
    Director::getInstance().popScene();
    client.runUntil([] { return false; }, 0.1);  // the screen also asks anew
    EXPECT_EQ(!client.find<CheckUpdateProgressDialog>(), stopped);
  }
}

TEST_F(SettingsTest, ACheckForUpdatesThatIsAnsweredBelowAGameFetchesNothing) {
  ASSERT_TRUE(loggedIn());
  Updater* updater = Updater::getInstance();
  ASSERT_TRUE(waitFor([=] { return updater->isChecked(); }));
  // The start has already asked at least once, so the counts below are relative to this one.
  const int asked = client.web.count("Anony/client_ver");
  client.web.spoilNext("Anony/client_ver", demo::Fault::Late);
  ASSERT_TRUE(open(30) && waitForRequest("Anony/client_ver", asked + 1));
  Director::getInstance().pushScene(make<NorvaScene>());
  client.run();
  // The order matters: the download is stopped while the answer is still held back, and only then
  // does the answer arrive. It must not set off another check.
  updater->stopDownload();  // as a game does
  client.web.endFaults();
  client.runUntil([] { return false; }, 0.3);
  EXPECT_EQ(client.web.count("Anony/client_ver"), asked + 1);
}

TEST_F(SettingsTest, AForcedUpdateWithoutANetworkCanBeTriedAgain) {
  ASSERT_TRUE(loggedIn());
  ASSERT_TRUE(waitFor([] { return Updater::getInstance()->isChecked(); }));
  noteInstallations();
  offerNewVersion(2);
  // The page looks at the network again when it comes back to the top, so it is covered and
  // uncovered after each change.
  const auto comeBack = [this](int network) {
    Global::setNetworkState(network);
    Director::getInstance().pushScene(make<NorvaScene>());
    client.run();
    Director::getInstance().popScene();
    client.run(0.5);
  };
  Global::setNetworkState(Global::NETWORK_MOBILE);
  ASSERT_TRUE(open(30));
  ASSERT_TRUE(waitFor<NorvaUpdateTipsDialog>());
  comeBack(Global::NETWORK_MOBILE);
  const Node* notice = client.find<NorvaUpdateTipsDialog>();
  // Leaves out the notice already found, so that any other one is a duplicate made by the return.
  EXPECT_FALSE(client.findIf([=](Node* node) { return node != notice && dynamic_cast<NorvaUpdateTipsDialog*>(node); }))
      << "one is enough";
  EXPECT_FALSE(client.find<CheckUpdateProgressDialog>() ||
               shows(tr("checkupdate_checkupdateprogressdialog_dlfailedtip")))
      << "nothing was tried: the user is asked first";
  lookAt("mobile-data");
  comeBack(Global::NETWORK_NONE);
  ASSERT_TRUE(waitForText(tr("checkupdate_checkupdateprogressdialog_dlfailedtip")));
  lookAt("no-network");
  Global::setNetworkState(Global::NETWORK_WIFI);
  // With a network again, the retry offered by the failed attempt must carry the forced update
  // through to its end.
  ASSERT_TRUE(choose(tr("common_retry")));
  EXPECT_TRUE(waitFor([] { return Updater::getInstance()->isDownloadFinish(); }));
}

TEST_F(SettingsTest, APackageGivesWayToAnother) {
  ASSERT_TRUE(loggedIn());
  noteInstallations();
  const std::string first = serve("/first.apk", package), second = serve("/second.apk", package);
  // The first package hangs, so it is still on its way when the second is asked for. There is one
  // downloader for both screens, and it has to change over to the new address.
  client.web.spoilNext("/first.apk", demo::Fault::Stall);
  openScreen<DownLoadApkScene>(first, "Norva 手机助手");
  client.run(0.5);
  client.web.spoilNext("/second.apk", demo::Fault::Stall);
  openScreen<DownLoadApkScene>(second, "Norva 商城");
  client.run(0.5);
  EXPECT_EQ(DownLoadApk::getInstance()->getAddress(), second);
  // Leads back to the first package's screen. Its download was given up for the other, so it must
  // offer a retry rather than wait on.
  press(Press::back);
  ASSERT_TRUE(waitForText(tr("common_retry"))) << "the first one no longer arrives";
  EXPECT_THAT(installed, IsEmpty());
  client.web.endFaults();  // the first request may have been taken back before it left
  ASSERT_TRUE(choose(tr("common_retry")));
  EXPECT_TRUE(waitFor([this] { return installed.size() == 1; }));
}

TEST_F(SettingsTest, APackageThatArrivesAfterItsUserHasLeftIsInstalledOnTheirReturn) {
  ASSERT_TRUE(loggedIn());
  noteInstallations();
  const std::string url = serve("/app.apk", package);
  client.web.spoilNext("/app.apk", demo::Fault::Late);
  openScreen<DownLoadApkScene>(url, "Norva 手机助手");
  ASSERT_TRUE(waitForRequest("/app.apk"));
  press(Press::back);
  client.web.endFaults();
  ASSERT_TRUE(waitFor([] { return !DownLoadApk::getInstance()->isDownloading(); }));
  openScreen<DownLoadApkScene>(url, "Norva 手机助手");
  EXPECT_TRUE(waitFor([this] { return installed.size() == 1; }));
  // The second visit has to install the file that arrived in the meantime; a second request would
  // mean it was fetched again.
  EXPECT_EQ(client.web.count("/app.apk"), 1);
}

TEST_F(SettingsTest, OnlyAPackageFromTheWebIsInstalled) {
  ASSERT_TRUE(loggedIn());
  noteInstallations();
  // An address that isn't on the web, a page in place of a package, and a path at which nothing is
  // served. Each has to end before the next is opened, since they share one downloader.
  for (const std::string& url :
       {std::string("file:///etc/passwd"), serve("/a.apk", "<html>"), client.web.url() + "/none"}) {
    openScreen<DownLoadApkScene>(url, "Norva 手机助手");
    ASSERT_TRUE(waitFor([] { return !DownLoadApk::getInstance()->isDownloading(); }));
    press(Press::back);
  }
  EXPECT_THAT(installed, IsEmpty());
  // The address doesn't end like a package's but the content is one, so it is accepted, and the
  // file handed over for installing has to end in ".apk".
  openScreen<DownLoadApkScene>(serve("/get.php", package), "Norva 手机助手");
  ASSERT_TRUE(waitFor([this] { return !installed.empty(); }));
  EXPECT_THAT(installed, ElementsAre(EndsWith(".apk")));
  lookAt("download");
}

TEST_P(SettingsWalk, TheHiddenMenuOpensByItsSequenceAndChangesTheService) {
  ASSERT_TRUE(open(31));
  // The sequence is a list of whole numbers parted by commas, with one setting for each way of
  // input.
  std::vector<std::string> code;
  splitString(Global::getBuildSetting(by == By::touch  ? "HideMenuTouchCode"
                                      : by == By::keys ? "HideMenuKeyboardCode"
                                                       : "HideMenuControllerCode"),
              ",", code);
  for (const std::string& step : code) {
    const int value = std::stoi(step);
    // Odd steps tap at x 10 and even ones at x 1910; steps up to 2 at y 1070 and later ones at y
    // 10. Step 3, for example, taps at (10, 10).
    if (by == By::touch) client.tap(Point{value % 2 ? 10.f : 1910.f, value <= 2 ? 1070.f : 10.f});
    if (by == By::keys) client.key(value);
    if (by == By::gamepad) client.pad(value);
  }
  ASSERT_TRUE(waitFor<HideMenuDialog>());
  lookAt("hidden");

  // A second service with counts of its own. One request for the questions there shows that the
  // new address is in use without a restart.
  demo::WebService other;
  ASSERT_TRUE(choose(tr("hidemenu_web_url")));
  client.find<TextInput>()->setText(other.url());
  lookAt("address");
  ASSERT_TRUE(choose(tr("common_sure")));
  screens::openFAQ("");
  EXPECT_TRUE(waitFor([&] { return other.count("Question/get_all_question_v20") == 1; }));
}

TEST_F(SettingsTest, DialogsThatTheDemoHasNoOccasionForAreWhole) {
  by = By::keys;
  ASSERT_TRUE(open(31));
  press(Press::down);
  const auto look = [this](Dialog* dialog, const std::string& name) {
    // Holds a reference of its own, so the dialog can still be asked and dismissed if it has
    // closed itself in the meantime.
    const RefPtr<Dialog> kept(dialog);
    dialog->show();
    lookAt(name);
    EXPECT_TRUE(dialog->isShowing()) << name;
    dialog->dismiss();
  };
  auto* update = NorvaUpdateTipsDialog::create(nullptr);
  update->setVersionInfo("<p>1. 存档可以添加备注</p>\n<p>2. 画面更流畅</p>");
  look(update, "update");
  look(UseHevcTipsDialog::create(), "hevc");
  look(make<SetTestResolutionDialog>(), "test-values");
  look(TextInputDialog::create(addInput(nullptr, tr("search_textinput_hint"), {})), "typing");
}

TEST_F(SettingsTest, TheDevicePassesTheDecodeTestOnTheDemosStream) {
  ASSERT_TRUE(loggedIn());
  make<DownLoadVideoTestFileDialog>(nullptr)->show();
  ASSERT_TRUE(waitFor<FluxerTestScene>());
  client.runUntil([] { return false; }, 1);
  lookAt("decoding");
  // The test's scene has to leave by itself once the stream is through. The picture above is taken
  // while it is still decoding.
  ASSERT_TRUE(waitUntilGone<FluxerTestScene>());
  EXPECT_FALSE(shows(tr("fluxer_test_device_is_low")));
}

TEST(DecodeTest, AnIndexThatDoesNotFitItsVideoFails) {
  // Takes every frame as decoded, so the outcome depends only on how the index fits the video.
  struct Decoder : DiriziDara::I_VideoDecoder {
    int Decode(const DiriziDara::Video_DATA_IN*, DiriziDara::Video_DATA_OUT*) override { return 0; }
    void SetErrorCallback(ErrorCallback) override {}
  };
  const std::string index = TempDir() + "decode.idx", video = TempDir() + "decode.264";
  std::ofstream(video) << std::string(3 << 20, 'x');
  // The video has 3 MiB. Sizes 10 and 20 fit; a negative size doesn't; a frame one byte over 2 MiB
  // is refused although the file is long enough; and two frames of 2 MiB need 4 MiB, more than
  // there is.
  const std::pair<std::vector<int32_t>, DecodeTest::Outcome> cases[] = {{{10, 20}, DecodeTest::complete},
                                                                        {{10, -1}, DecodeTest::damaged},
                                                                        {{(2 << 20) + 1}, DecodeTest::damaged},
                                                                        {{2 << 20, 2 << 20}, DecodeTest::damaged}};
  for (const auto& [sizes, outcome] : cases) {
    // The index is plain 32-bit sizes, four bytes each. The stream is a temporary and closes at
    // the end of the statement, so the file is complete before the test opens it.
    std::ofstream(index).write(reinterpret_cast<const char*>(sizes.data()), sizes.size() * 4);
    DecodeTest test(index, video, std::make_shared<Decoder>(), nullptr);
    while (test.outcome == DecodeTest::running) std::this_thread::yield();
    EXPECT_EQ(test.outcome, outcome) << sizes.back();
  }
}

}  // namespace
