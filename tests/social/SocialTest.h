/*
 * Drives a logged-in client through the parts that deal with other players. A test acts through
 * widgets, as a user would, or hands a push straight to the client, then waits until the effect
 * shows in the relations, the stored chat messages or the toasts. Waiting runs through waitFor and
 * its relatives, so a helper that returns false has met something that didn't appear or couldn't
 * be chosen.
 */
#pragma once

#include "Android/Im.h"
#include "Android/Toast.h"
#include "core/ChatLists.h"
#include "core/entries/Social.h"
#include "core/text/NorvaLanguage.h"
#include "core/threads/Timing.h"
#include "demo/world/Players.h"
#include "java/JavaHost.h"
#include "launch/start/DialogConnectGS.h"
#include "lobby/ServerPush.h"
#include "social/Relations.h"
#include "social/chat/ChatMessageDialog.h"
#include "support/WholeClientTest.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/PanelDialog.h"

constexpr int xiaoman = 200001, inRoom = 200002, stranger = 200038;

class SocialTest : public WholeClientTest {
 protected:
  // Waits for a known friendship first, so that no test starts before the relations have arrived.
  // If an assertion fails here, the recorder for toasts isn't installed.
  void SetUp() override {
    ASSERT_TRUE(loggedIn());
    ASSERT_TRUE(waitFor([] { return relationOf(xiaoman) == Relation::friends; }));
    record(java::util, "PopToast", 1, toasts);
  }

  using Texts = std::shared_ptr<std::vector<std::string>>;
  /// Takes a Java method's place, and keeps its last text.
  static void record(const char* owner, const char* method, int texts, const Texts& heard) {
    // With texts = 2 this becomes "(Ljava/lang/String;Ljava/lang/String;)V". At least one text is
    // needed, since the handler reads the last one.
    std::string signature = "(";
    for (int i = 0; i < texts; ++i) signature += "Ljava/lang/String;";
    // The handler holds its own share of the list, so the list stays valid even if the handler
    // outlives the test.
    JavaHost::getInstance().set(owner, method, signature + ")V", [heard](const JavaHost::Call& call) {
      heard->push_back(call.texts.back());
      return JavaHost::none();
    });
  }
  static ptc::userinfo player(int account) {
    ptc::userinfo user;
    // The account must exist in the demo world, as the result of the search is dereferenced. The
    // setters come afterwards so that they replace what the description filled in.
    demo::describePlayer(*demo::findPlayer(account), "", user);
    user.set_avatar("");
    user.set_account_title_image("");
    user.set_id(account);
    return user;
  }
  ChatMessageDialog* chatWith(int account) {
    screens::showChatWith(player(account));
    return waitFor<ChatMessageDialog>();
  }
  static std::string from(int account, const std::string& text) {
    // The text is inserted as it is, so it must not contain quotes or backslashes.
    return sf(R"({"from":%d,"type":"Text","text":"%s","timestamp":%d})", account, text, int(getCurrentTime()));
  }
  static std::vector<std::string> stored(int account) {
    std::vector<std::string> texts;
    for (const auto& message : ChatLists::messagesOf(account)) texts.push_back(message.get_text());
    return texts;
  }
  bool toasted(const std::string& text) {
    // Looks through all toasts since SetUp, so an earlier toast with the same text also counts.
    return waitFor([&] { return std::ranges::count(*toasts, text) > 0; });
  }
  bool type(const std::string& text) {
    client.run(0.3);
    if (!choose(client.find<TextInput>())) return false;
    client.type(text);
    client.key(KEY_ENTER);
    settle();
    return true;
  }
  bool menu(const char* more, const char* entry) {
    if (!choose(tr(more)) || !waitForText(tr(entry))) return false;
    // An entry at y = 100 is dragged first, one at y = 260 is not. The pause lets the list come to
    // rest, and choose() then looks the entry up anew because its position has changed.
    if (by == By::touch && client.findByText(tr(entry))->getWorldBoundingBox().y < 260) {
      client.drag({960, 300}, {960, 700});
      client.run(1.5);
    }
    return choose(tr(entry));
  }
  static void relationChangesElsewhere(int account, Relation now) {
    DiriziDara::NlsNotify push;
    push.subType = 11;
    push.json = sf(R"({"friend_account_id":%d,"new_relation":%d})", account, static_cast<int>(now));
    takeServerPush(push);
  }
  /// On a player's page.
  bool unfollowAndGoBack() {
    // The steps stop at the first that fails, which leaves the page open. Waiting for the follow
    // label makes sure that the page shows the change before it is left.
    if (!menu("userprofile_more", "userprofile_cancel_follow") || !choose(tr("userprofile_no_more_follow")) ||
        !waitForText(tr("userprofile_follow")))
      return false;
    settle();
    press(Press::back);
    return true;
  }
  /// Agrees to every question on the way.
  bool agreeUntil(const std::function<bool()>& condition) {
    // The condition is tested before any click, so a dialog that is open once it holds stays
    // untouched. After a click the next round decides; with two buttons, the one at index 1 is
    // clicked.
    const bool reached = waitFor([&] {
      if (condition()) return true;
      auto* question = client.find<PanelDialog>();
      // The room's server may also be offered for a moment, which isn't what was asked.
      if (question && !dynamic_cast<DialogConnectGS*>(question))
        question->getButton(question->getButtonCount() - 1)->click();
      return false;
    });
    if (!reached) lookAt("stuck");
    return reached;
  }

  // Shared with the handler from SetUp. Each test has its own fixture object and so begins with an
  // empty list.
  const Texts toasts = std::make_shared<std::vector<std::string>>();
};
