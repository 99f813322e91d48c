/*
 * Walks through the page where users edit their own record, and compares what the screen shows
 * with what the demo service has stored. The tests of OwnPageWalkTest run once for each kind of
 * input through the same helpers. Those of OwnPageTest often send changes as events instead, and
 * make the service answer late, refuse or lose its answer. A fault applies to the next request of
 * its action, so it is set shortly before the step that sends it. Answers arrive while the client
 * runs, which is why waits precede the checks.
 */
#include "account/AccountRequests.h"
#include "account/AccountTest.h"
#include "account/profile/ModifyUserContactDialog.h"
#include "account/profile/ModifyUserTitleDialog.h"
#include "account/profile/UserInfoChangeHeadDialog.h"
#include "account/profile/UserInfoTextDialogs.h"
#include "account/register/VisitorRegisterTipsDialog.h"
#include "account/security/SafetyBindWechatDialog.h"
#include "account/widgets/Wheel.h"
#include "core/entries/Account.h"
#include "core/entries/Social.h"
#include "core/text/Dates.h"
#include "core/threads/Timing.h"
#include "protocol/WebProtocol3.h"
#include "storage/Files.h"
#include "ui/dialog/LoadingDialog.h"
#include "ui/hints/TipsLayout.h"

namespace {

class OwnPageTest : public AccountTest {
 protected:
  bool onOwnPage(const std::function<void(demo::Account&)>& prepare = nullptr) {
    return loggedInWithPhone(prepare) && open(21);
  }
  bool edit(const std::string& row) {
    if (!choose(tr("userinfo_editmotto"))) return false;
    // A finger has to reach the row itself, so a row with y below 300 is first scrolled by a drag
    // of 450 points. The run afterwards gives the scrolling time to end.
    if (by == By::touch && client.findByText(row)->getWorldBoundingBox().y < 300) {
      client.drag({960, 300}, {960, 750});
      client.run(1.5);
    }
    if (!choose(row)) return false;
    settle();
    return true;
  }
  /// The wheel that shows this text, by so many rows down.
  bool turn(const std::string& text, int rows) {
    // The cast relies on the text standing in a Wheel and not in another kind of gallery.
    auto* wheel = static_cast<Wheel*>(GalleryStrip::getGalleryByWidget(client.findByText(text)));
    if (!wheel || (by != By::touch && !moveFocusTo(wheel->button()))) return false;
    // Reckoned before the turning: from row 5, -2 rows must end at 3. The comparison at the end
    // notices a wheel that stopped at its edge or skipped a row.
    const int target = wheel->chosen() + rows;
    const Point middle = wheel->getWorldBoundingBox().center();
    // One row at a time, by a drag of 45 points or one press, with a pause for the wheel to settle
    // before the next.
    for (int i = 0; i < std::abs(rows); ++i) {
      if (by == By::touch)
        client.drag(middle, middle + Point{0, rows > 0 ? 45.f : -45.f}, 0.5);
      else
        press(rows > 0 ? Press::down : Press::up);
      client.run(0.4);
    }
    return wheel->chosen() == target;
  }
  // The cells stand 177 points apart, so index 4 is looked up at x = 517 + 4 * 177 = 1225. There
  // is no button before the avatars have come, hence the waits around this call.
  Button* avatarCell(int index) { return buttonAt(client, {517 + 177.f * static_cast<float>(index), 736}); }
};
using OwnPageWalkTest = ByEachInput<OwnPageTest>;
INSTANTIATE_FOR_EACH_INPUT(OwnPageWalkTest);

TEST_P(OwnPageWalkTest, TextsArriveAsTyped) {
  ASSERT_TRUE(onOwnPage());
  lookAt("page");
  ASSERT_TRUE(edit(tr("userinfo_changenickname")));
  // Chosen before anything is typed, so the dialog has to answer for a name left as it was.
  ASSERT_TRUE(choose(tr("userinfo_userinfochangenicknamedialog_change")));
  EXPECT_TRUE(toasted(tr("userinfo_changenick_tips")));
  // U+3000 is the wide ideographic space. A check that knew only the plain blank would take this
  // for a name.
  ASSERT_TRUE(fill(tr("userinfo_userinfochangenicknamedialog_nicknamelen"), " \u3000 "));
  ASSERT_TRUE(choose(tr("userinfo_userinfochangenicknamedialog_change")));
  EXPECT_TRUE(toasted(tr("userinfo_userinfochangenicknamedialog_nicknameempty")));
  // In a URL-encoded request & separates fields and % starts an escape, so the name arrives whole
  // only if both are escaped. The motto below does the same with = and &.
  ASSERT_TRUE(fill(tr("userinfo_userinfochangenicknamedialog_nicknamelen"), "风 & 100%"));
  lookAt("nickname");
  ASSERT_TRUE(choose(tr("userinfo_userinfochangenicknamedialog_change")));
  ASSERT_TRUE(waitUntilGone<UserInfoChangeNicknameDialog>());
  EXPECT_TRUE(shows("风 & 100%"));
  EXPECT_EQ(account().nickname, "风 & 100%");

  ASSERT_TRUE(edit(tr("userinfo_userinfochangemottodialog_title")));
  ASSERT_TRUE(fill(tr("userinfo_userinfochangemottodialog_mottolengthtip"), "a=b&c 慢慢玩"));
  lookAt("motto");
  ASSERT_TRUE(choose(tr("userinfo_userinfochangemottodialog_changemotto")));
  EXPECT_TRUE(toasted(tr("userinfo_change_motto_success_tips")));
  EXPECT_TRUE(shows("a=b&c 慢慢玩"));
  EXPECT_EQ(account().motto, "a=b&c 慢慢玩");

  ASSERT_TRUE(edit(tr("userinfo_modify_contact")));
  ASSERT_TRUE(choose("QQ"));
  lookAt("contact");
  ASSERT_TRUE(choose("微信"));
  ASSERT_TRUE(fill(sf(tr("userinfo_modifycontact_dialog_textinput_hint_tips"), "微信"), "me & you"));
  // After this choice the contact is expected on show, as the text on the page and showsContact
  // confirm.
  ASSERT_TRUE(choose(tr("userinfo_modifycontact_dialog_notdisplay")));
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_TRUE(waitForText("微信:me & you"));
  EXPECT_EQ(account().contacts.at("wechat"), "me & you");
  EXPECT_TRUE(account().showsContact);
  // The user has a phone, so the invitation that visitors get after a change must not come.
  EXPECT_FALSE(client.find<VisitorRegisterTipsDialog>());
}

TEST_P(OwnPageWalkTest, AvatarAndTitleAreChosen) {
  ASSERT_TRUE(onOwnPage());
  client.web.tamperNext("User/get_header_image", [](std::string reply) {
    // Puts an empty field before each "id". The inserted text has 20 characters, so an "id" found
    // at 100 moves to 120; the search goes on at 125, past its start, and does not find it again.
    for (size_t at = 0; (at = reply.find("\"id\"", at)) != std::string::npos; at += 25)
      reply.insert(at, R"("wechat_headurl":"",)");
    return reply;
  });
  ASSERT_TRUE(edit(tr("userinfo_changehead")));
  ASSERT_TRUE(waitFor([&] { return avatarCell(4); }));
  lookAt("avatars");
  ASSERT_TRUE(choose(avatarCell(4)));
  EXPECT_TRUE(toasted(tr("userinfo_change_avatar_success_tips")));
  EXPECT_THAT(MyUser::getAvatar(), testing::EndsWith("/avatars/4.png"));

  ASSERT_TRUE(choose(tr("userinfo_editmotto")));
  lookAt("menu");
  ASSERT_TRUE(choose(tr("userinfo_modeify_title")));
  ASSERT_TRUE(waitFor<ModifyUserTitleDialog>());
  lookAt("titles");
  ASSERT_TRUE(choose("竞技之星"));
  ASSERT_TRUE(waitUntilGone<ModifyUserTitleDialog>());
  EXPECT_THAT(MyUser::getTitleImg(), testing::EndsWith("/titles/2.png"));
  ASSERT_TRUE(edit(tr("userinfo_modeify_title")));
  ASSERT_TRUE(choose(tr("to_default_lab")));
  ASSERT_TRUE(waitUntilGone<ModifyUserTitleDialog>());
  EXPECT_EQ(MyUser::getTitleImg(), "");
  EXPECT_EQ(account().title, 0);
}

TEST_P(OwnPageWalkTest, TheDayFollowsTheMonth) {
  const int year = std::stoi(LongTime2Year(getCurrentTime())) - 20;
  ASSERT_TRUE(onOwnPage());
  ASSERT_TRUE(edit(tr("userinfo_modify_sex_and_constellation")));
  lookAt("gender");
  ASSERT_TRUE(choose(tr("common_male")));
  lookAt("birthday");
  // Goes up to a year that 4 divides: from 2006 it takes 2006 % 4 = 2 rows to 2004, a leap year.
  ASSERT_TRUE(turn(std::to_string(year), -(year % 4)));
  // The text 30 can only belong to the wheel of days, since months end at 12 and years have four
  // digits.
  ASSERT_TRUE(turn("30", 15));
  auto* months = static_cast<Wheel*>(client.findIf([](Node* node) {
    const auto* wheel = dynamic_cast<Wheel*>(node);
    // Twelve items tell the months from the days and years.
    return wheel && wheel->getItemCount() == 12;
  }));
  // The wheel counts from below: December is 0 and January 11, which makes February 10.
  months->scrollTo(10, 0.1f);  // February, from below
  ASSERT_TRUE(choose(tr("common_sure")));
  lookAt("birthday_confirm");
  ASSERT_TRUE(choose(tr("userinfo_userinfochangegenderbirthdaydialog_info_confirminfo")));
  EXPECT_TRUE(toasted(tr("userinfo_change_sex_success_tips")));
  // February has no 30th, so the day must have moved to the 29th, the last one in a leap year.
  // That date also decides the constellation checked next.
  EXPECT_EQ(account().birthday, std::to_string(year - year % 4) + "-02-29");
  EXPECT_TRUE(shows(tr("common_male")) && shows(tr("common_constellation_shuangyu")));
}

TEST_P(OwnPageWalkTest, AnAddressIsEnteredStepByStep) {
  ASSERT_TRUE(onOwnPage());
  ASSERT_TRUE(edit(tr("userinfo_nodify_add_lab")));
  ASSERT_TRUE(fill(tr("userinfo_modify_addname_lab"), "张 三&"));
  // Ten digits, one short of a mainland mobile number, so the dialog must stay at this step.
  ASSERT_TRUE(fill(tr("userinfo_modify_input_phone_lab"), "1380000000"));
  ASSERT_TRUE(choose(tr("common_next")));
  EXPECT_TRUE(toasted(tr("changebinding_changebindinginputphonelayout_inputcorrectphone")));
  ASSERT_TRUE(fill(tr("userinfo_modify_input_phone_lab"), "13800000001"));
  lookAt("address_contact");
  ASSERT_TRUE(choose(tr("common_next")));
  // The wheel starts one row above Zhejiang. Two rows down reach the province of the city without
  // areas, and the later row up ends at Zhejiang.
  ASSERT_TRUE(turn("浙江省", 2));
  ASSERT_TRUE(turn("东莞市", 1));  // it has no areas
  ASSERT_TRUE(choose(tr("common_next")));
  EXPECT_TRUE(toasted(tr("userinfo_address_not_support_tips")));
  ASSERT_TRUE(turn("浙江省", -1));
  lookAt("address_region");
  ASSERT_TRUE(choose(tr("common_next")));
  ASSERT_TRUE(turn("西湖区", 1));
  lookAt("address_area");
  ASSERT_TRUE(choose(tr("common_next")));
  ASSERT_TRUE(fill(tr("userinfo_detailaddress_hint"), "文三路 1 号 a=b&c"));
  lookAt("address_detail");
  ASSERT_TRUE(choose(tr("common_next")));
  // One step back and forward again must keep the detail that was typed.
  press(Press::back);
  ASSERT_TRUE(choose(tr("common_next")));
  lookAt("address_confirm");
  ASSERT_TRUE(choose(tr("common_submit")));
  EXPECT_TRUE(toasted(tr("usrinfo_save_consigneeaddress_success_tips")));
  ASSERT_TRUE(edit(tr("userinfo_nodify_add_lab")));
  lookAt("address");
  EXPECT_TRUE(shows("张 三&") && shows("浙江省 杭州市 西湖区 文三路 1 号 a=b&c"));
}

TEST_P(OwnPageWalkTest, AQuestionMarkExplainsItsBar) {
  ASSERT_TRUE(onOwnPage());
  // By touch the mark has to be chosen; for the other inputs the focus alone must bring up the
  // tip.
  ASSERT_TRUE(by == By::touch ? choose(buttonAt(client, {845, 659})) : moveFocusTo(buttonAt(client, {845, 659})));
  EXPECT_TRUE(shows(tr("userinfo_question_tips2")));
  lookAt("tip");
  // A tap on another mark must replace the tip, and the tap beside them must close it.
  client.tap(buttonAt(client, {845, 728}));
  EXPECT_TRUE(shows(tr("userinfo_question_tips1")) && !shows(tr("userinfo_question_tips2")));
  client.tap(Point{1000, 1000});
  EXPECT_FALSE(client.find<TipsLayout>());
}

TEST_F(OwnPageTest, AStoredAddressPassesThroughUntouched) {
  // The numbers 2, 21 and 212 have to come out as the province, city and district in the text
  // expected below.
  ASSERT_TRUE(onOwnPage([](demo::Account& account) { account.address = {"李四", "13800000001", "1 号", 2, 21, 212}; }));
  ASSERT_TRUE(edit(tr("userinfo_nodify_add_lab")));
  ASSERT_TRUE(choose(tr("gamevideo_edit_lab")));
  ASSERT_TRUE(choose(tr("common_next")));
  press(Press::back);  // a step, not the dialog
  // From the contact four steps lead to the confirmation, by way of region, area and detail.
  for (int step = 0; step < 4; ++step) ASSERT_TRUE(choose(tr("common_next")));
  EXPECT_TRUE(shows("浙江省 杭州市 西湖区 1 号"));
  // Three steps back from the confirmation reach the region, so three forward are enough this
  // time.
  press(Press::back, 3);
  for (int step = 0; step < 3; ++step) ASSERT_TRUE(choose(tr("common_next")));
  EXPECT_TRUE(shows("浙江省 杭州市 西湖区 1 号")) << "stepping back loses nothing";
  // Two steps back reach the area. Once another one is chosen, the detail that belonged to the old
  // place must be empty, so the second "next" is refused.
  press(Press::back, 2);
  ASSERT_TRUE(turn("西湖区", -1) && choose(tr("common_next")) && choose(tr("common_next")));
  EXPECT_TRUE(toasted(tr("userinfo_detail_address_empty_tips"))) << "another place has another detail";
  // From the detail three steps lead back to the contact, and the fourth closes the dialog.
  press(Press::back, 4);
  EXPECT_FALSE(client.find<Dialog>());
  EXPECT_TRUE(shows(tr("userinfo_editmotto")));
}

TEST_F(OwnPageTest, APhotoIsForSvipAndAVisitorIsInvitedAfterwards) {
  // Opened without loggedInWithPhone, so the user is still a visitor and the invitation is due
  // after the change.
  ASSERT_TRUE(open(21));
  ASSERT_TRUE(edit(tr("userinfo_changehead")));
  ASSERT_TRUE(waitFor([&] { return avatarCell(0); }));
  ASSERT_TRUE(choose(avatarCell(0)));
  EXPECT_TRUE(shows(tr("userinfo_userinfochangeheaddialog_customhead_notsvipdialog_message")));
  press(Press::back);
  // Only the client's own flag changes. The avatar dialog is still open, so the same cell can be
  // chosen again.
  MyUser::setSVIPValid(true);
  ASSERT_TRUE(choose(avatarCell(0)));
  ASSERT_TRUE(waitFor<VisitorRegisterTipsDialog>());
  // The photo has to be in place already when the invitation shows, whatever the visitor answers.
  EXPECT_THAT(MyUser::getAvatar(), testing::HasSubstr("/uploads/"));
  ASSERT_TRUE(choose(tr("common_cancel")));
  lookAt("photo");
}

TEST_F(OwnPageTest, TwoChangesAtOnceInviteAVisitorOnce) {
  ASSERT_TRUE(open(21));
  // Both changes are sent before either answer is in, so both successes could ask for the
  // invitation.
  emit(events::userinfoscene_event_changemotto, std::string("新签名"));
  emit(events::userinfoscene_event_changenickname, std::string("新名字"));
  ASSERT_TRUE(waitForText("新签名") && waitForText("新名字"));
  // One cancel must be enough; a second invitation would still be found afterwards.
  ASSERT_TRUE(choose(tr("common_cancel")));
  EXPECT_FALSE(client.find<VisitorRegisterTipsDialog>());
}

TEST_F(OwnPageTest, OfSeveralChangesTheLastCountsAndEachOwnerHasItsOwn) {
  ASSERT_TRUE(onOwnPage());
  Lifetime page, another;
  std::vector<std::string> changed;
  const auto change = [&](Lifetime& owner, const std::string& motto) {
    ptc::changemotto request;
    request.set_motto(motto);
    askInBackground(owner, request, [&changed, motto](const auto&) { changed.push_back(motto); });
    // The URL is what isTaken is asked about below, to see that the replaced request no longer
    // occupies its owner.
    return ptc::filled(request).getURL();
  };
  constexpr char action[] = "user/set_account_info";
  // Two faults for three requests: "first" and "elsewhere" are answered late, "last" at once. The
  // waits between the changes keep them in this order.
  for (int late = 0; late < 2; ++late) client.web.spoilNext(action, demo::Fault::Late);
  const std::string first = change(page, "first");
  ASSERT_TRUE(waitForRequest(action));
  change(another, "elsewhere");
  ASSERT_TRUE(waitForRequest(action, 2));
  change(page, "last");
  ASSERT_TRUE(waitFor([&] { return !changed.empty(); }));
  client.web.endFaults();
  // "first" never reports, because "last" came from the same owner and took its place. "elsewhere"
  // has another owner and still reports, after its late answer.
  EXPECT_TRUE(waitFor([&] { return changed.size() == 2 && !page.isTaken(first); }));
  EXPECT_THAT(changed, testing::ElementsAre("last", "elsewhere"));
}

TEST_F(OwnPageTest, APhotoThatTheDeviceReportsTwiceIsWaitedForOnce) {
  ASSERT_TRUE(onOwnPage());
  const std::string photo = files::writablePath() + "photo.png";
  files::write(photo, "a picture");
  // Both reports name the same file. If each opened a loading dialog of its own, one could remain
  // after the toast.
  for (int time = 0; time < 2; ++time) emit(events::userinfoscene_event_choosecustomhead, photo);
  EXPECT_TRUE(toasted(tr("userinfo_change_avatar_success_tips")));
  EXPECT_FALSE(client.find<LoadingDialog>());
}

TEST_F(OwnPageTest, AnExpiredLoginEndsWithTheChoiceOfAnAvatar) {
  ASSERT_TRUE(onOwnPage());
  ASSERT_TRUE(edit(tr("userinfo_changehead")));
  ASSERT_TRUE(waitFor([&] { return avatarCell(4); }));
  client.web.refuseNext("User/set_headimage", ptc::LOGIN_EXPIRED, "登录已过期");
  ASSERT_TRUE(choose(avatarCell(4)));
  EXPECT_TRUE(waitForText("登录已过期"));
}

TEST_F(OwnPageTest, ANameThatChangesBelowAnotherScreenLeavesNoDialogBehind) {
  ASSERT_TRUE(onOwnPage() && edit(tr("userinfo_changenickname")));
  ASSERT_TRUE(fill(tr("userinfo_userinfochangenicknamedialog_nicknamelen"), "新名字"));
  // The answer is held back until endFaults, so the name changes while another screen covers the
  // dialog. On the way back the dialog must close without a further touch.
  client.web.spoilNext("Client/modify_nick_name", demo::Fault::Late);
  ASSERT_TRUE(choose(tr("userinfo_userinfochangenicknamedialog_change")));
  ASSERT_TRUE(waitForRequest("Client/modify_nick_name") && open(13));
  client.web.endFaults();
  ASSERT_TRUE(waitFor([] { return MyUser::getNickname() == "新名字"; }));
  press(Press::back);
  EXPECT_TRUE(waitUntilGone<UserInfoChangeNicknameDialog>());
}

TEST_F(OwnPageTest, WhatTheServiceHasChangedShowsAlsoWhenItsAnswerIsLost) {
  ASSERT_TRUE(onOwnPage());
  // The service carries out the change but its answer never arrives, so the client has to read the
  // record to learn of it.
  const auto nextIsLost = [this](const std::string& action) { client.web.spoilNext(action, demo::Fault::LoseAnswer); };
  nextIsLost("Client/modify_nick_name");
  emit(events::userinfoscene_event_changenickname, std::string("新名字"));
  EXPECT_TRUE(waitForText("新名字"));
  // The first two readings after the lost answer fail as well, and only the third can bring the
  // name. The runs of 6 and 11 below leave time for the pauses between the attempts.
  client.web.spoilNext("User/login", demo::Fault::HangUp);  // the line isn't back yet
  client.web.spoilNext("User/login", demo::Fault::HangUp);
  nextIsLost("Client/modify_nick_name");
  const int readings = count("User/login");
  emit(events::userinfoscene_event_changenickname, std::string("另一个"));
  ASSERT_TRUE(waitForRequest("User/login", readings + 1));
  client.run(6);
  ASSERT_TRUE(waitForRequest("User/login", readings + 2));
  client.run(11);
  EXPECT_TRUE(waitForText("另一个"));
  nextIsLost("user/set_account_info");
  emit(events::userinfoscene_event_changemotto, std::string("新签名"));
  EXPECT_TRUE(waitForText("新签名"));
  nextIsLost("User/set_headimage");
  emit(events::userinfoscene_event_choosedefaulthead, OfferedAvatar{.id = "4"});
  EXPECT_TRUE(waitFor([] { return MyUser::getAvatar().ends_with("/avatars/4.png"); }));
  // This answer does arrive and reports success, but holds no address of the picture, so the
  // client has to find it another way.
  client.web.tamperNext("User/set_headimage", [](const std::string&) { return R"({"ret":0,"msg":""})"; });
  emit(events::userinfoscene_event_choosedefaulthead, OfferedAvatar{.id = "3"});
  EXPECT_TRUE(waitFor([] { return MyUser::getAvatar().ends_with("/avatars/3.png"); })) << "not named in the answer";

  ASSERT_TRUE(edit(tr("userinfo_modeify_title")));
  nextIsLost("User/set_account_info");
  ASSERT_TRUE(choose("竞技之星"));
  EXPECT_TRUE(waitFor([] { return MyUser::getTitleImg().ends_with("/titles/2.png"); }));
  press(Press::back);
  ASSERT_TRUE(edit(tr("userinfo_modify_contact")));
  ASSERT_TRUE(fill(sf(tr("userinfo_modifycontact_dialog_textinput_hint_tips"), "QQ"), "4242"));
  nextIsLost("User/set_account_info");
  // The reading that follows the lost answer fails too, so one failure must not end the attempts.
  client.web.spoilNext("User/login", demo::Fault::HangUp);
  ASSERT_TRUE(choose(tr("common_sure")));
  EXPECT_TRUE(waitForText("QQ:4242"));
}

TEST_F(OwnPageTest, WhatThePhoneHasHiddenStaysHidden) {
  ASSERT_TRUE(onOwnPage([](demo::Account& account) {
    // The inner assignment makes qq the contact on show and yields the key under which the number
    // is stored.
    account.contacts[account.shownContact = "qq"] = "4242";
    account.showsContact = true;
  }));
  // Empty means no answer yet, which a plain bool could not tell from a reading that failed.
  std::optional<bool> isRead;  // after the page's own reading
  screens::readOwnRecord([&](bool read) { isRead = read; });
  ASSERT_TRUE(waitFor([&] { return isRead.has_value(); }));
  ASSERT_TRUE(shows("QQ:4242"));
  // Changed at the service alone, as from another device; the client still believes that the
  // contact is on show.
  client.web.withState([](demo::State& state) { demo::currentAccount(state).showsContact = false; });
  // Opening the dialog reads the record first. This reading is refused, so no dialog may open; the
  // next choice of the row reads again and succeeds.
  client.web.refuseNext("User/login", 7, "维护中");
  ASSERT_TRUE(edit(tr("userinfo_modify_contact")));
  EXPECT_FALSE(client.find<ModifyUserContactDialog>()) << "nobody knows what it would overwrite";
  ASSERT_TRUE(choose(tr("userinfo_modify_contact")) && waitFor<ModifyUserContactDialog>());
  ASSERT_TRUE(choose(tr("common_sure")) && waitUntilGone<ModifyUserContactDialog>());
  // Saving without touching anything must send the hidden state that was just read, not the one
  // the page showed before.
  EXPECT_EQ(count("User/set_account_info"), 1);
  EXPECT_FALSE(account().showsContact);
}

TEST_F(OwnPageTest, ARecordThatWasReadBeforeAChangeDoesNotUndoIt) {
  ASSERT_TRUE(onOwnPage());
  // Starts a reading whose answer is held back, makes a change meanwhile, then lets the old answer
  // in. An ASSERT in here leaves only this lambda, so the second round runs even if the first has
  // failed.
  const auto readAround = [this](const std::string& motto, const std::function<void()>& change) {
    const int before = count("User/login");
    bool isRead = false;
    client.web.spoilNext("User/login", demo::Fault::Late);
    screens::readOwnRecord([&](bool) { isRead = true; });
    ASSERT_TRUE(waitForRequest("User/login", before + 1));
    change();
    ASSERT_TRUE(waitFor([&] { return MyUser::getMotto() == motto; }));
    client.web.endFaults();
    // The last check means something only after the late answer has come, as the motto is right
    // before that anyway.
    ASSERT_TRUE(waitFor([&] { return isRead; }));
    EXPECT_EQ(MyUser::getMotto(), motto);
  };
  // Here a newer reading overtakes the late one; in the second round it is a change made by the
  // user.
  readAround("别处改的", [this] {
    client.web.withState([](demo::State& state) { demo::currentAccount(state).motto = "别处改的"; });
    screens::readOwnRecord(nullptr);
  });
  readAround("这里改的", [] { emit(events::userinfoscene_event_changemotto, std::string("这里改的")); });
}

TEST_F(OwnPageTest, ThePartnersEditionOffersTheWeChatPictureOnceThatIsBound) {
  client.web.withState([](demo::State& state) { state.svipUntil = std::time(nullptr) + 3600; });
  ASSERT_TRUE(onOwnPage());
  // It needs a name: an unnamed object would end with this statement and put the former channel
  // back.
  const PartnerEdition edition;
  ASSERT_TRUE(edit(tr("userinfo_changehead")));
  ASSERT_TRUE(waitFor([&] { return avatarCell(2); }));
  // Cell 1 holds the WeChat picture in this edition. While no WeChat is bound, choosing it must
  // lead to the binding dialog and close the one for avatars.
  ASSERT_TRUE(choose(avatarCell(1)));
  lookAt("wechat_avatar");
  ASSERT_TRUE(choose(tr("userinfo_userinfochangeheaddialog_wechathead_notbindwechat_bind")));
  EXPECT_TRUE(waitFor<SafetyBindWechatDialog>());
  EXPECT_FALSE(client.find<UserInfoChangeHeadDialog>());
}

TEST_F(OwnPageTest, ASkinIsWornAndTakenOffAgain) {
  const auto pick = [this](const std::string& skin) {
    // Stands in for the picker and answers at once. The skin is captured by value, because the
    // stored function outlives this call.
    screens::pickProfileSkin = [skin](const std::string&, const auto& onSave) { onSave(skin); };
    return edit(tr("userinfo_change_skin"));
  };
  ASSERT_TRUE(onOwnPage());
  // The same heading is watched to the end, so the page has to recolour it and may not replace it.
  const Widget* heading = client.findByText(tr("userinfo_basicinfo_title"));
  ASSERT_TRUE(pick("1"));
  ASSERT_TRUE(waitFor([&] { return heading->getColor() != Color::white; }));
  lookAt("skin");
  ASSERT_TRUE(pick("default"));
  EXPECT_TRUE(waitFor([&] { return heading->getColor() == Color::white; }));
  // Taking the skin off must also remove its pictures from the shared frame cache.
  EXPECT_FALSE(SpriteFrameCache::getInstance().find("PerSkin_background.jpg"));
  lookAt("no_skin");
}

TEST_F(OwnPageTest, WhoIsNoMemberChangesTheNameOnce) {
  client.web.withState([](demo::State& state) { state.vipUntil = 0; });
  ASSERT_TRUE(onOwnPage());
  EXPECT_TRUE(shows(tr("userinfo_buyvip")));
  ASSERT_TRUE(edit(tr("userinfo_changenickname")));
  ASSERT_TRUE(fill(tr("userinfo_userinfochangenicknamedialog_nicknamelen"), "new"));
  // An unreadable answer must leave the dialog open for another try and must not use up the one
  // free change.
  client.web.spoilNext("Client/modify_nick_name", demo::Fault::Nonsense);
  ASSERT_TRUE(choose(tr("userinfo_userinfochangenicknamedialog_change")));
  EXPECT_TRUE(toasted(sf(tr("common_http_error"), -5)));
  ASSERT_TRUE(choose(tr("userinfo_userinfochangenicknamedialog_change")));
  ASSERT_TRUE(waitUntilGone<UserInfoChangeNicknameDialog>());
  ASSERT_TRUE(edit(tr("userinfo_changenickname")));
  // The second choice succeeded and spent the free change, so this attempt meets the offer of a
  // membership.
  EXPECT_TRUE(waitForText(tr("userinfo_vipchangenicknamenolimit_message")));
}

}  // namespace
