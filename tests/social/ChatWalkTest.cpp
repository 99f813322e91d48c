/*
 * Walks through chats by each input method: voice messages, notices, invitations into a game, a
 * chat over a running game, and long histories. What the user does is checked in three places: the
 * stored messages, the local voice engine and the state of SDL's audio devices. Devices are
 * counted by state, so tests take a count first and compare later ones with it. A hold to talk
 * stays down until letGo ends it, which lets tests interrupt a recording in between.
 */
#include <SDL.h>

#include "app/ClientApplication.h"
#include "audio/AudioOutput.h"
#include "core/Global.h"
#include "core/events/Stream.h"
#include "core/screen/ChatIntake.h"
#include "lobby/NLS.h"
#include "social/SocialTest.h"
#include "social/chat/ChatMessageListDialogItem.h"
#include "social/chat/MessageRows.h"
#include "social/chat/RightBottomMessageTips.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "voice/LocalEngine.h"

namespace {

/// Speakers and a microphone on any machine. The driver is chosen once for the program, so before its first test.
struct SoundDevices : testing::Environment {
  // SDL's disk driver plays into a file and records from one. Here output is dropped and the
  // microphone hears zeros, so no hardware is needed.
  void SetUp() override {
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", "/dev/null", 1);
    setenv("SDL_DISKAUDIOFILEIN", "/dev/zero", 1);
  }
};
// Registered while the program's globals are set up, hence before the tests run. GoogleTest takes
// ownership of the object, and the variable exists only to make the call.
[[maybe_unused]] const auto* const devices = testing::AddGlobalTestEnvironment(new SoundDevices);

class ChatWalk : public ByEachInput<SocialTest> {
 protected:
  // SDL numbers its open devices from 1 to 16 and reports a free number as stopped. The count
  // therefore makes sense for playing or paused, not for stopped.
  static int soundDevices(SDL_AudioStatus status) {
    int count = 0;
    for (SDL_AudioDeviceID device = 1; device <= 16; ++device) count += SDL_GetAudioDeviceStatus(device) == status;
    return count;
  }

  /// The client's own sounds share one, which is paused while there are none: with this one it never is.
  struct Silence : AudioSource {
    // Leaves the buffer as it is and reports that it is still active, which keeps the shared
    // device running.
    bool mix(float*, size_t) override { return true; }
  };
  const std::shared_ptr<Silence> silence_ = std::make_shared<Silence>();
  // Takes the source out again for the tests that added it, so the next one starts without it.
  ~ChatWalk() override { AudioOutput::remove(silence_.get()); }

  bool switchToVoice() {
    if (!choose(client.findByName("voiceModeButton"))) return false;
    // Keys and gamepad act on whatever has the focus, so it must be on the talk button before
    // holdToTalk. A finger goes there directly.
    return by == By::touch || moveFocusTo(client.findByText(tr("press_hold_voice_tips")));
  }
  // Presses and doesn't release. The 2.2 make it long enough to count as a message, and each call
  // needs a letGo with the same input before the next hold.
  void holdToTalk() {
    if (by == By::touch)
      client.touchDown(client.findByText(tr("press_hold_voice_tips"))->getWorldBoundingBox().center());
    if (by == By::keys) client.keyDown(KEY_ENTER);
    if (by == By::gamepad) client.padDown(BUTTON_A);
    client.run(2.2);
  }
  void letGo(bool callingOff = false) {
    // Calling off happens while the button is still down: a finger slides away from it, the others
    // press back. The release that follows must then send nothing.
    if (callingOff) by == By::touch ? client.touchMove({800, 700}) : press(Press::back);
    if (by == By::touch) client.touchUp();
    if (by == By::keys) client.keyUp(KEY_ENTER);
    if (by == By::gamepad) client.padUp(BUTTON_A);
    client.run(0.3);
  }
  bool openFromGameMenu(const char* row) {
    client.run(0.5);  // a press at once would be meant for what was there before
    if (by == By::touch) emit(events::GAMESCENE_STANDARD_GLOBAL_MENU);
    if (by == By::keys) client.key(KEY_BACK);
    // On a gamepad the menu needs the start button held, not just pressed.
    if (by == By::gamepad) client.padDown(BUTTON_START), client.run(1.6), client.padUp(BUTTON_START);
    client.run(0.5);
    return choose(tr(row));
  }
  // Gives null while the text isn't shown, and otherwise the message row around it.
  ChatMessageListDialogItem* rowWith(const std::string& text) {
    const Widget* shown = client.findByText(text);
    return shown ? GetParentWithType<ChatMessageListDialogItem>(shown) : nullptr;
  }

  // The same engine the client uses, so its state tells what the client has really asked for.
  gcloud_voice::LocalEngine& voice = gcloud_voice::LocalEngine::getInstance();
};
INSTANTIATE_FOR_EACH_INPUT(ChatWalk);

TEST_P(ChatWalk, RecordsCallsOffAndPlaysVoiceMessagesToTheirEnd) {
  ASSERT_TRUE(chatWith(xiaoman));
  // The chat may already hold messages, so the later checks are relative to this count.
  const size_t before = stored(xiaoman).size();
  ASSERT_TRUE(switchToVoice());
  holdToTalk();
  letGo(true);
  ASSERT_TRUE(client.find<ChatMessageDialog>());
  EXPECT_EQ(stored(xiaoman).size(), before);

  // Each recording is stored together with the partner's answer to it, so two rounds add four
  // messages.
  for (const char* answer : {"在呢！刚打完一局。", "听听这段配乐，是不是很好听？"}) {
    holdToTalk();
    letGo();
    ASSERT_TRUE(waitForText(answer));
  }
  EXPECT_EQ(stored(xiaoman).size(), before + 4);

  // The partner's, then the user's own. The engine's word ends them, a second before the row's timer would.
  const std::vector<Widget*> rows = client.find<MessageRows>()->getItems();
  for (Widget* widget : {rows.back(), rows[rows.size() - 2]}) {
    auto* row = static_cast<ChatMessageListDialogItem*>(widget);
    ASSERT_TRUE(choose(row));
    EXPECT_TRUE(voice.isPlaying() && row->isPlaying());
    if (widget == rows.back() && by == By::keys) lookAt("playing");
    ASSERT_TRUE(waitFor([&] { return !voice.isPlaying(); }));
    // Kept this short so that the row can only have heard of the end from the engine; its own
    // timer would come too late for the check.
    client.run(0.05);
    EXPECT_FALSE(row->isPlaying());
  }
}

/// What keeps the end of the hold from the chat would leave the microphone on.
TEST_P(ChatWalk, AnInterruptedRecordingIsCalledOff) {
  ASSERT_TRUE(chatWith(xiaoman) && switchToVoice());
  const size_t before = stored(xiaoman).size();
  // True only if the recording was running before the interruption and has ended after it.
  // Otherwise one that had never begun would pass.
  const auto endsWith = [this](const std::function<void()>& interruption) {
    holdToTalk();
    const bool recorded = voice.isRecording();
    interruption();
    client.run(0.1);
    return recorded && !voice.isRecording();
  };
  EXPECT_TRUE(endsWith([this] {
    client.application->applicationDidEnterBackground();
    client.application->applicationWillEnterForeground();
  }));
  // The button is still down after the interruption. It is released here so that the next hold
  // starts afresh, and the release must not send anything.
  letGo();
  EXPECT_TRUE(endsWith([] { tellUser(aboveAll(), "news"); }));
  letGo();
  ASSERT_TRUE(shows("news") && choose(tr("common_sure")));
  // Only here is there a controller that can be lost in the middle of a hold.
  if (by == By::gamepad)
    EXPECT_TRUE(endsWith([] {
      const RefPtr<Controller> pad = Controller::getAll().front();
      Controller::triggerDisconnectEvent(pad->getDeviceName(), pad->getDeviceId(), pad->getFingerprint());
    }));
  // Leaves time for a message sent by mistake, and for the partner's answer to it, to show up in
  // the count.
  client.run(3);
  EXPECT_EQ(stored(xiaoman).size(), before);
}

TEST_P(ChatWalk, TheNoticeOnAnotherScreenLeadsToTheMessage) {
  ASSERT_TRUE(open(52));
  const Widget* focused = FocusManager::GetFocusWidget();
  if (by != By::touch) press(Press::left);
  ImChatMessageByJson("[" + from(inRoom, "来玩吗") + "]");
  ASSERT_TRUE(waitFor<RightBottomMessageTips>());
  client.run(0.2);
  lookAt("notice");
  // The notice may appear over the screen but must not take the focus from what the user was
  // doing.
  EXPECT_EQ(FocusManager::GetFocusWidget(), focused);

  if (by == By::touch) client.tap(client.find<RightBottomMessageTips>());
  if (by == By::gamepad) client.pad(BUTTON_RIGHT_SHOULDER);
  if (by == By::keys) {  // a keyboard has no key for it
    ASSERT_TRUE(waitUntilGone<RightBottomMessageTips>());
    ASSERT_TRUE(choose("阿树"));
    ASSERT_TRUE(choose(tr("userprofile_chat")));
  }
  ASSERT_TRUE(waitFor<ChatMessageDialog>());
  EXPECT_EQ(client.find<ChatMessageDialog>()->getPartner(), inRoom);
  EXPECT_TRUE(rowWith("来玩吗"));
  EXPECT_FALSE(client.find<RightBottomMessageTips>());
}

TEST_P(ChatWalk, AnInvitationLeadsIntoAGameWhoseSoundAndVoiceOutlastTheChat) {
  client.web.withState(
      [](demo::State& state) { state.owned[demo::findPlayer(inRoom)->game] = std::time(nullptr) + 3600; });
  ASSERT_TRUE(AudioOutput::add(silence_));
  // Taken with the silent source added, so the client's own sounds already count as playing and
  // the game must add exactly one more.
  const int playing = soundDevices(SDL_AUDIO_PLAYING);
  ChatMessageDialog* chat = chatWith(inRoom);
  // The partner answers these, and the invitation that is chosen next has to be among the answers.
  for (const char* text : {"在吗？", "最近在听什么？", "带我一个"}) {
    chat->SendTextMessage(text);
    client.run(2);
  }
  ASSERT_TRUE(choose(tr("chat_message_click_join_lab")));
  ASSERT_TRUE(waitForText(sf(tr("room_join_game_tips"), "阿树" + tr("room_room_name"), "暮色骑士团")));
  ASSERT_TRUE(agreeUntil([] { return Global::getGameState() == Global::GAME_PLAYING; }));
  EXPECT_FALSE(client.find<ChatMessageDialog>());
  ASSERT_TRUE(agreeUntil([&] { return voice.status().speaker && !client.find<Dialog>(); }));
  ASSERT_TRUE(waitFor([&] { return soundDevices(SDL_AUDIO_PLAYING) == playing + 1; })) << "the game's first sound";

  // Copies the engine's values into a tuple, so that the state before the chat can be compared
  // with the one after it, whatever has changed in between.
  const auto voiceState = [&] {
    const auto& [notify, mode, room, mic, speaker] = voice.status();
    return std::tuple(notify, mode, room, mic, speaker);
  };
  const auto before = voiceState();
  const int paused = soundDevices(SDL_AUDIO_PAUSED);
  ASSERT_TRUE(openFromGameMenu("game_chat_message"));
  ASSERT_TRUE(waitFor<ChatMessageDialog>());
  ASSERT_TRUE(type("进来了"));
  EXPECT_THAT(stored(inRoom), testing::Contains("进来了"));
  ASSERT_TRUE(menu("chat_send_more_lab", "chat_room_master_invite_item_str"));
  ASSERT_TRUE(choose(tr("common_sure")));
  ASSERT_TRUE(switchToVoice());
  holdToTalk();
  ASSERT_TRUE(voice.isRecording());
  EXPECT_TRUE(waitFor([&] { return soundDevices(SDL_AUDIO_PAUSED) == paused + 2; })) << "game and videos are silent";
  EXPECT_FALSE(voice.status().mic || voice.status().speaker) << "the room doesn't hear what is meant for one";
  lookAt("over-game");
  letGo();
  EXPECT_EQ(soundDevices(SDL_AUDIO_PAUSED), paused);
  // Counts the user's own messages of one kind, leaving out the partner's, which would match as
  // well.
  const auto sent = [](const auto& isOfKind) {
    return std::ranges::count_if(ChatLists::messagesOf(inRoom), [&](const ptc::ChatMessageEntity& message) {
      return message.get_isSelf() == 1 && isOfKind(message);
    });
  };
  EXPECT_EQ(sent([](const auto& message) { return message.get_type() == "Voice"; }), 1);
  EXPECT_EQ(sent([](const auto& message) { return message.get_isInvite() == 1 && message.get_room_id() > 0; }), 1);

  // It goes while the button is held.
  holdToTalk();
  client.find<ChatMessageDialog>()->dismiss();
  // The button is released when there is no longer a chat to notice it. The sounds and the game's
  // voice room must already be as they were.
  letGo();
  EXPECT_EQ(soundDevices(SDL_AUDIO_PAUSED), paused);
  EXPECT_EQ(voiceState(), before);
  EXPECT_EQ(Global::getGameState(), Global::GAME_PLAYING);

  screens::openProfile(inRoom);
  ASSERT_TRUE(waitFor([&] { return soundDevices(SDL_AUDIO_PAUSED) == paused + 1; })) << "its videos have sound, too";
  ASSERT_TRUE(chatWith(inRoom) && switchToVoice());
  holdToTalk();
  letGo();
  // Ending a recording brings back the state from before it, not full sound: the game stays
  // paused, since the profile's videos still play over it.
  EXPECT_EQ(soundDevices(SDL_AUDIO_PAUSED), paused + 1);
  // Closes the chat and then the profile, after which the game has to be heard again.
  press(Press::back, 2);
  EXPECT_TRUE(waitFor([&] { return soundDevices(SDL_AUDIO_PAUSED) == paused; }));
}

TEST_P(ChatWalk, AGameThatIsWatchedInTheQueueIsSilentDuringARecording) {
  NLS::Join join;
  join.gameId = 1;
  ASSERT_EQ(NLS::getInstance()->JoinQueue(1, join), 0);
  ASSERT_TRUE(waitFor([] { return runningScreenKind() == ScreenKind::queue; }) &&
              waitFor([this] { return client.findByName("preview"); }));
  ASSERT_TRUE(AudioOutput::add(silence_));
  const int paused = soundDevices(SDL_AUDIO_PAUSED), playing = soundDevices(SDL_AUDIO_PLAYING);
  ASSERT_TRUE(chatWith(xiaoman) && switchToVoice());
  holdToTalk();
  // Clicked directly, because the input under test is busy holding the talk button.
  static_cast<Widget*>(client.findByName("preview"))->click();
  ASSERT_TRUE(waitFor([] { return Global::getObserveState() == Global::GAME_PLAYING; }));
  // Waits in real time without running the client, so that a device which starts late would still
  // be caught by the count.
  SDL_Delay(300);
  EXPECT_EQ(soundDevices(SDL_AUDIO_PLAYING), 1) << "the microphone";
  letGo();
  // The watched game began during the recording and had to stay silent. Only now may it add its
  // own device to those that play.
  ASSERT_TRUE(waitFor([&] { return soundDevices(SDL_AUDIO_PLAYING) == playing + 1; }));
  holdToTalk();
  EXPECT_EQ(soundDevices(SDL_AUDIO_PAUSED), paused + 2) << "game and videos";
  letGo();
  EXPECT_EQ(soundDevices(SDL_AUDIO_PAUSED), paused);
}

/// In the main thread's own processor time, which a busy machine doesn't stretch.
TEST_P(ChatWalk, AThousandMessagesOpenAndScrollLikeFifty) {
  // Gives milliseconds. Waiting and the work of other threads aren't counted.
  const auto costOf = [](const auto& work) {
    const auto now = [] {
      timespec time;
      clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
      return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
    };
    const double start = now();
    work();
    return now() - start;
  };
  struct Milliseconds {
    double opening = 0, frame = 0;
  };
  const auto read = [&](int partner, int count) {
    std::string history;
    // The highest number comes first: for 50 messages the list runs from 50 down to 1.
    for (int i = 0; i < count; ++i) history += (i ? "," : "") + from(partner, sf("第 %d 条消息", count - i));
    ImChatMessageByJson("[" + history + "]");
    settle();
    Milliseconds cost;
    cost.opening = costOf([&] { screens::showChatWith(player(partner)), client.run(); });
    settle();

    const MessageRows* rows = client.find<MessageRows>();
    // Starts with one entry so that there is a value to pick below even if nothing had to be
    // scrolled.
    std::vector<double> frames{0};
    const auto frame = [&](const auto& input) { frames.push_back(costOf(input)); };
    // Scrolls until the list is within one percent of its start, for at most 80 steps. The check
    // after the loop tells a list that got there from one that ran out of steps.
    for (int step = 0; step < 80 && rows->getScrolledPercent() > 1; ++step) {
      if (by == By::touch) {
        frame([&] { client.touchDown({1000, 850}), client.run(); });
        // Five moves from 750 to 350 make one drag of 500 along with the touch at 850.
        for (float y = 750; y >= 350; y -= 100) frame([&] { client.touchMove({1000, y}), client.run(); });
        frame([&] { client.touchUp(), client.run(); });
      } else {
        frame([&] { by == By::keys ? client.key(KEY_UP_ARROW) : client.pad(BUTTON_DPAD_UP); });
      }
      // The frames after each step are measured too, as the list may still be rolling.
      for (int i = 0; i < 10; ++i) frame([&] { client.run(); });
    }
    EXPECT_LE(rows->getScrolledPercent(), 1);
    press(Press::back);
    // Takes the frame at 95 percent of the sorted times: of 200 frames that is index 190, so the
    // nine slowest above it are left out.
    const auto slow = frames.begin() + static_cast<long>(frames.size() * 95 / 100);  // the slowest tell of the machine
    std::ranges::nth_element(frames, slow);
    cost.frame = *slow;
    return cost;
  };
  // Two partners, so that the histories don't mix. The short one sets the scale for this machine:
  // if it opens in 10 ms, the long one may take up to 70, while a cost that grew with the count
  // would be near 200.
  const Milliseconds few = read(stranger, 50), many = read(inRoom, 1000);
  std::cout << "1,000 messages: " << many.opening << " ms to open, slow frame " << many.frame << " ms\n";
  EXPECT_LT(many.opening, 5 * few.opening + 20);  // twenty times as many would cost as much more
  EXPECT_LT(many.frame, 5 * few.frame + 20);
}

}  // namespace
