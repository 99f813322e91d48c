/*
 * Drives dialogs the way a user would, through taps, keys and gamepad buttons on a simulated
 * stage, and checks who gets each press. The fixture holds the stage and one dialog; a test opens
 * it, feeds input, lets time pass with run() or frame(), then reads the dialog's parent or its own
 * counters. Much of it turns on timing: a press that comes too soon after a dialog appears or goes
 * must not reach what now lies there, so the pauses between steps are part of what is tested.
 */
#include "ui/dialog/Dialog.h"

#include <gmock/gmock.h>

#include "core/Global.h"
#include "ui/Build.h"
#include "ui/Stage.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"

using testing::ElementsAre;

namespace {

// With 800 by 500 content centred on inside, the content spans x 560 to 1360 and y 290 to 790,
// which leaves outside well clear of it.
constexpr Point inside{960, 540}, outside{100, 100};

class DialogTest : public testing::Test {
 protected:
  // Puts a new dialog in the shared field on each call, so isOpen() and later steps speak of the
  // latest one. The pointer it returns is borrowed from that field, and the run lets the dialog
  // appear before the caller sends input.
  Dialog* open() {
    dialog = Dialog::create();
    dialog->setContentNode(addLayout(nullptr, {0, 0, {}, {800, 500}}));
    dialog->setDismissOnControllerKey(BUTTON_B);
    dialog->show();
    stage.run();
    return dialog.get();
  }
  // Asks for the parent rather than isShowing(), as the two can differ: a dialog whose dismissal
  // was refused keeps its parent but no longer counts as showing.
  bool isOpen() const { return dialog->getParent() != nullptr; }
  // Takes a plain function pointer, so the lambdas given to it can't capture anything; they act
  // only through the driver. The run afterwards gives a dismissal time to take effect before the
  // parent is read.
  bool isOpenAfter(void (*input)(Driver&)) {
    input(stage);
    stage.run();
    return isOpen();
  }

  // Declared before the dialog so that it is destroyed after it: the last reference to a dialog is
  // dropped while the stage still exists.
  UiStage stage;
  // Keeps the dialog alive after it has left the scene, which is what lets isOpen() still ask it
  // for its parent.
  RefPtr<Dialog> dialog;
};

TEST_F(DialogTest, GoesOnABackKeyATouchOutsideAndItsGamepadKeys) {
  open();
  EXPECT_EQ(dialog->getParent(), Director::getInstance().getRunningScene());
  // The key going down must not close it; only the release does. The gamepad's B is held to the
  // same rule below.
  EXPECT_TRUE(isOpenAfter([](Driver& user) { user.keyDown(KEY_BACK); }));
  EXPECT_FALSE(isOpenAfter([](Driver& user) { user.keyUp(KEY_BACK); }));
  EXPECT_FALSE(dialog->isShowing());

  open();
  // Too short a wait on purpose: the tap outside that follows still counts as part of a quick
  // double tap, while the same tap after 0.3 s closes the dialog.
  stage.run();
  EXPECT_TRUE(isOpenAfter([](Driver& user) { user.tap(outside); })) << "the second of two quick taps";
  EXPECT_TRUE(isOpenAfter([](Driver& user) { user.tap(inside); }));
  stage.run(0.3);
  // A touch has to begin and end outside to close it, so a drag that crosses the edge in either
  // direction leaves it open.
  EXPECT_TRUE(isOpenAfter([](Driver& user) { user.drag(outside, inside); }));
  EXPECT_TRUE(isOpenAfter([](Driver& user) { user.drag(inside, outside); }));
  EXPECT_FALSE(isOpenAfter([](Driver& user) { user.tap(outside); }));

  open();
  // B pressed and released while A is still held doesn't close it. B on its own does, once
  // released.
  EXPECT_TRUE(isOpenAfter([](Driver& user) {
    user.padDown(BUTTON_A);
    user.pad(BUTTON_B);
    user.padUp(BUTTON_A);
  }));
  EXPECT_TRUE(isOpenAfter([](Driver& user) { user.padDown(BUTTON_B); }));
  EXPECT_FALSE(isOpenAfter([](Driver& user) { user.padUp(BUTTON_B); }));
}

TEST_F(DialogTest, OfSeveralQuickPressesOnlyTheFirstReachesWhatItWasMeantFor) {
  int questions = 0, answers = 0;
  const auto answer = [&] {
    ++answers;
    dialog->dismiss();
  };
  // Sits where the answer button of its dialog will appear, so the same tap, or the same key on
  // the focused button, hits either one. The two counters tell which of them got it.
  Button* ask = addButton(stage.screen.get(), plainButton, "", {960, 540}, [&] {
    ++questions;
    open();
    Button* yes = addButton(nullptr, plainButton, "", {}, answer);
    dialog->setContentNode(yes);
    FocusManager::ChangeFocus(yes);
  });
  using Press = void (*)(Driver&);
  for (const Press press :
       {Press([](Driver& user) { user.tap(inside); }), Press([](Driver& user) { user.key(KEY_RETURN); }),
        Press([](Driver& user) { user.pad(BUTTON_A); })}) {
    FocusManager::ChangeFocus(ask);
    // Waits 0.3 s so that the first press counts as a fresh one, then presses three times 0.05 s
    // apart. Only that first press may have an effect.
    const auto pressQuickly = [&] {
      stage.run(0.3);
      for (int i = 0; i < 3; ++i) {
        press(stage);
        stage.run(0.05);
      }
    };
    questions = answers = 0;
    pressQuickly();
    // The first press asks; the other two fall on the new dialog's button and must not answer.
    EXPECT_EQ(std::pair(questions, answers), std::pair(1, 0));
    pressQuickly();
    // Now the first press answers and dismisses the dialog, and the other two must not reach the
    // button below, which would make it two questions.
    EXPECT_EQ(std::pair(questions, answers), std::pair(1, 1));
    stage.run(0.3);
    press(stage);
    EXPECT_EQ(questions, 2);
    dialog->dismiss();
  }

  FocusManager::ChangeFocus(ask);
  stage.run(0.3);
  questions = answers = 0;
  stage.pad(BUTTON_A);
  stage.run(0.1);
  // Sent straight to the controller under another device name, 0.1 s after the question came: a
  // press from a second gamepad is held back just the same.
  for (const bool pressed : {true, false}) Controller::triggerButtonEvent("other", 9, BUTTON_A, pressed, "");
  EXPECT_EQ(std::pair(questions, answers), std::pair(1, 0)) << "another player's press";
  dialog->dismiss();

  FocusManager::ChangeFocus(ask);
  stage.run(0.3);
  questions = answers = 0;
  for (const int key : {BUTTON_A, BUTTON_X, BUTTON_A}) stage.pad(key), stage.run(0.05);
  EXPECT_EQ(std::pair(questions, answers), std::pair(1, 0)) << "another key in between";

  // The dialog from the step above is still open. From here on, nine presses 0.1 s apart, 0.9 s in
  // all, must leave it unanswered.
  noteUnaskedDialog();
  for (int i = 0; i < 9; ++i) stage.pad(BUTTON_A), stage.run(0.1);
  EXPECT_EQ(answers, 0) << "who goes on pressing hasn't read it";
}

TEST_F(DialogTest, WhoGoesOnPressingIsHeardAfterASecondButAnswersNoQuestion) {
  int presses = 0, heard = 0;  // the first press that was
  const auto show = [&] {
    open();
    // Keeps the number of the first press that got through. Zero can stand for none, because a
    // press heard as number 0 would be overwritten by the next one heard.
    Button* more = addButton(nullptr, plainButton, "", {}, [&] { heard = heard ? heard : presses; });
    dialog->setContentNode(more);
    FocusManager::ChangeFocus(more);
  };
  Button* ask = addButton(stage.screen.get(), plainButton, "", {960, 540}, show);
  enum { own, offer, ownAfterOffer };
  for (const int kind : {own, offer, ownAfterOffer})
    for (const bool isTap : {false, true}) {
      FocusManager::ChangeFocus(ask);
      stage.run(0.3);
      // For the two offer kinds the dialog comes without a press on the button, and is marked as
      // unasked only after it is shown.
      if (kind != own) show(), noteUnaskedOffer();
      // Dismisses the offer again, so that the first press of the loop opens a dialog of the
      // user's own. The stricter treatment of the offer must not carry over to that one.
      if (kind == ownAfterOffer) stage.run(0.4), dialog->dismiss();
      for (presses = heard = 0; presses < 20; ++presses) {
        isTap ? stage.tap(inside) : stage.pad(BUTTON_A);
        stage.run(0.19);
      }
      // Presses are 0.19 s apart, so number 5 comes 0.95 s and number 6 1.14 s after the press
      // that opened the dialog: about a second. An offer hears none of the 20, though they go on
      // for more than 3 s.
      EXPECT_TRUE(kind == offer ? heard == 0 : heard == 5 || heard == 6) << kind << ": " << heard;
      dialog->dismiss();
    }

  int answers = 0;
  const auto answer = [&answers] { ++answers; };
  FocusManager::ChangeFocus(addButton(stage.screen.get(), plainButton, "", {}, [&] {
    askUser(stage.screen.get(), "", {{"no"}, {"yes", answer, true}});
  }));
  stage.run(0.3);
  // The same rhythm that got through to the plain dialog after a second must never answer a
  // question, even over 3.8 s.
  for (int i = 0; i < 20; ++i) stage.pad(BUTTON_A), stage.run(0.19);
  EXPECT_TRUE(stage.find<DialogMessage>());
  EXPECT_EQ(answers, 0);

  stage.find<DialogMessage>()->dismiss();
  stage.run(0.3);
  stage.pad(BUTTON_A);
  for (int i = 0; i < 9; ++i) {
    stage.run(0.19);
    // The other gamepad presses for 1.71 s while the first one rests. Its presses neither answer
    // nor prolong the wait of the first player, whose next press counts at once.
    for (const bool pressed : {true, false}) Controller::triggerButtonEvent("other", 9, BUTTON_A, pressed, "");
  }
  EXPECT_EQ(answers, 0);
  stage.pad(BUTTON_A);
  EXPECT_EQ(answers, 1) << "another player goes on pressing";
}

TEST_F(DialogTest, OnASlowDeviceImpatientPressesAnswerNoQuestion) {
  int answers = 0;
  Button* ask = addButton(stage.screen.get(), plainButton, "", {}, [&] {
    askUser(stage.screen.get(), "", {{"no"}, {"yes", [&] { ++answers; }, true}});
  });
  FocusManager::ChangeFocus(ask);
  int frames = 0;
  // Down and up take turns, so one press needs two calls. At 0.15 s a frame that makes 0.3 s
  // between presses, a gap that would pass for a real pause if the long frames weren't taken into
  // account.
  Director::getInstance().setInputSource([&] { ++frames % 2 ? stage.padDown(BUTTON_A) : stage.padUp(BUTTON_A); });
  while (frames < 40) stage.frame(0.15);  // hears every 0.3 s what may have been pressed sooner
  // Has to come before the ASSERT, which leaves the test at once when it fails: the source refers
  // to the local counters.
  Director::getInstance().setInputSource(nullptr);
  ASSERT_EQ(answers, 0);

  // The time spent in the 0.4 s frame doesn't count as waiting: with a pause of 0.1 s, 0.5 s have
  // passed since the first press and still nothing is answered. The count isn't reset between
  // rounds, so the shorter pause must come first.
  for (const double pause : {0.1, 0.35}) {
    stage.find<DialogMessage>()->dismiss();
    stage.run(1);
    stage.padDown(BUTTON_A), stage.padUp(BUTTON_A);
    stage.frame(0.4);  // until it shows
    stage.run(pause);
    stage.pad(BUTTON_A);
    EXPECT_EQ(answers, pause > 0.3) << pause;
  }
}

TEST_F(DialogTest, StaysWhenToldSo) {
  // open() has made B a closing key, yet turning off the back key keeps the dialog open on B as
  // well.
  open()->setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  stage.run(0.3);
  EXPECT_TRUE(isOpenAfter([](Driver& user) {
    user.key(KEY_BACK);
    user.pad(BUTTON_B);
    user.tap(outside);
  }));

  dialog->setDismissOnTouchOutside(true);
  bool mayGo = false;
  dialog->setOnDismissListener([&](Dialog*) { return mayGo; });
  EXPECT_TRUE(isOpenAfter([](Driver& user) { user.tap(outside); }));
  // A listener that returns false keeps the dialog in the scene, but it stops counting as showing.
  // A later tap outside asks the listener again.
  EXPECT_FALSE(dialog->isShowing());
  mayGo = true;
  EXPECT_FALSE(isOpenAfter([](Driver& user) { user.tap(outside); }));
}

TEST_F(DialogTest, TakesAllInputFromWhatLiesBelow) {
  std::vector<std::string> heard;
  // Makes a listener that takes any arguments, so one helper serves touch, key, gamepad and wheel
  // callbacks of different signatures.
  const auto hear = [&heard](const char* what) { return [&heard, what](auto&&...) { heard.push_back(what); }; };
  addTouchArea(stage.screen.get(), {0, 0, anchor::bottomLeft, Director::designSize}, hear("touch"));
  auto* keys = KeyListener::create();
  keys->onKeyPressed = keys->onKeyReleased = hear("key");
  auto* pads = ControllerListener::create();
  pads->onKeyDown = pads->onKeyUp = hear("pad");
  auto* mouse = MouseListener::create();
  mouse->onMouseScroll = hear("wheel");
  for (EventListener* listener : std::vector<EventListener*>{keys, pads, mouse})
    EventDispatcher::getInstance().addListener(listener, stage.screen.get());

  open();
  stage.tap(inside);
  stage.key(KEY_A);
  stage.pad(BUTTON_A);
  stage.wheel(inside, 1);
  EXPECT_THAT(heard, ElementsAre());

  KeyEvent fromScreen(KEY_A, true);
  // Key events that name this source are let through to the screen below even while the dialog is
  // open.
  fromScreen.source = Global::NORVAKEYBOARD_NAME;
  EventDispatcher::getInstance().dispatch(fromScreen);
  EXPECT_THAT(heard, ElementsAre("key"));
  heard.clear();

  dialog->dismiss();
  stage.run(0.3);
  stage.tap(inside);
  stage.wheel(inside, 1);
  EXPECT_THAT(heard, ElementsAre("touch", "wheel"));
}

TEST_F(DialogTest, CoversWhatItsScreenHasRaised) {
  int touched = 0;
  addTouchArea(stage.screen.get(), {960, 540, anchor::center, {60, 60}, 3}, [&] { ++touched; });
  stage.tap(inside);
  dialog = Dialog::create(stage.screen.get());
  dialog->show();
  stage.run(0.3);
  stage.tap(inside);
  EXPECT_EQ(touched, 1);
}

TEST_F(DialogTest, AScreensDialogGoesWithItAndIsNotShownAfterwards) {
  RefPtr<Node> page = addLayout(stage.screen.get(), {});
  // The page is gone before show() is called. The test's own reference keeps the dialog alive, but
  // it must refuse to appear without its screen.
  dialog = Dialog::create(page.get());
  page->removeFromParent();
  page.reset();
  stage.run();
  dialog->show();
  EXPECT_FALSE(dialog->isShowing());
}

TEST_F(DialogTest, AnUrgentOneLiesAboveLaterDialogsAndScreensAndHasTheKeys) {
  std::vector<std::string> chosen;
  // Each dialog gets its button in the same place and takes the focus, so the name recorded tells
  // which dialog lay on top and which had the keys. The parameter hides the fixture's field of the
  // same name.
  const auto choice = [&](Dialog* dialog, const char* name) {
    Layout* panel = addLayout(nullptr, {0, 0, {}, {800, 500}});
    dialog->setContentNode(panel);
    Button* button = addButton(panel, plainButton, name, {400, 250}, [&chosen, name] { chosen.push_back(name); });
    FocusManager::ChangeFocus(button);
    dialog->show();
  };
  // One tap, one key and one gamepad press, hence three equal names when a single dialog gets all
  // input.
  const auto use = [this] {
    stage.run(0.3);
    stage.tap(inside);
    stage.key(KEY_RETURN);
    stage.pad(BUTTON_A);
    stage.run();
  };
  RefPtr<NorvaVirtualScene> game = make<NorvaVirtualScene>();
  Director::getInstance().pushScene(game.get());
  stage.run();
  dialog = Dialog::create(game.get());
  choice(dialog->setUrgent(), "urgent");
  Dialog* later = Dialog::create();
  choice(later, "later");
  Director::getInstance().pushScene(make<NorvaVirtualScene>());
  stage.run();
  use();
  EXPECT_THAT(chosen, ElementsAre("urgent", "urgent", "urgent"));

  chosen.clear();
  // Loses its rank while it is open, so a dialog shown later now covers it.
  dialog->setUrgent(false);
  choice(Dialog::create(), "last");
  use();
  EXPECT_THAT(chosen, ElementsAre("last", "last", "last"));

  ASSERT_TRUE(isOpen());
  // The scene removed lies below another one; its dialog still has to go with it.
  Director::getInstance().removeScene(game.get());
  game.reset();
  stage.run();
  EXPECT_FALSE(isOpen());
}

TEST_F(DialogTest, WhatIsPressedJustAsAnUrgentOneComesWasMeantForWhatLayThere) {
  int answers = 0;
  dialog = Dialog::create();
  Layout* panel = addLayout(nullptr, {0, 0, {}, {800, 500}});
  Button* answer = addButton(panel, plainButton, "", {400, 250, anchor::center, {100, 100}}, [&] { ++answers; });
  Button* other = addButton(panel, plainButton, "", {400, 400, anchor::center, {100, 100}});
  dialog->setContentNode(panel);
  FocusManager::ChangeFocus(answer);
  stage.key(KEY_LEFT_CTRL);  // shows the focus
  dialog->setUrgent()->show();
  // The first round follows show() without a pause, so no key, button, tap or arrow may act on the
  // dialog. The second comes 0.3 s later, when Return and A give two answers and the arrow moves
  // the focus.
  for (const bool isSeen : {false, true}) {
    stage.key(KEY_RETURN), stage.pad(BUTTON_A);
    EXPECT_EQ(answers, isSeen ? 2 : 0);
    stage.key(KEY_UP_ARROW);
    EXPECT_EQ(other->isFocused(), isSeen);
    if (!isSeen) stage.tap(inside);
    EXPECT_EQ(answers, isSeen ? 2 : 0);
    stage.run(0.3);
    stage.key(KEY_LEFT_CTRL);
  }
}

TEST_F(DialogTest, WhatIsPressedBeforeItShowsReachesNobody) {
  // A slow machine: each frame finds what was pressed while the one before it was drawn.
  int answers = 0;
  Button* question = addButton(stage.screen.get(), plainButton, "", {960, 540}, [&] {
    dialog = Dialog::create();
    Button* answer = addButton(nullptr, plainButton, "", {}, [&] { ++answers; });
    dialog->setContentNode(answer);
    FocusManager::ChangeFocus(answer);
    dialog->show();
  });
  stage.key(KEY_LEFT_CTRL);  // shows the focus
  for (const auto& press : std::vector<std::function<void()>>{
           [this] { stage.keyDown(KEY_ENTER), stage.keyUp(KEY_ENTER); },
           [this] { stage.padDown(BUTTON_A), stage.padUp(BUTTON_A); },
           [this] { stage.touchDown(inside), stage.touchUp(); },
       }) {
    answers = 0;
    FocusManager::ChangeFocus(question);
    Director::getInstance().setInputSource(press);
    stage.frame(1);
    // This press was made before the dialog had been drawn, so it must not answer. Frames last a
    // whole second, so elapsed time alone can't tell it from a real answer.
    stage.frame(1);
    EXPECT_EQ(answers, 0);
    Director::getInstance().setInputSource(nullptr);
    // A frame without input in which the dialog is seen; the press after it is the first that can
    // be meant as an answer.
    stage.frame(1);
    Director::getInstance().setInputSource(press);
    stage.frame(1);
    EXPECT_EQ(answers, 1);
    Director::getInstance().setInputSource(nullptr);
    dialog->dismiss();
    stage.run(1);
  }
}

TEST_F(DialogTest, ReadsKeysUpToTheFirstThatIsNone) {
  open()->setDismissOnControllerKey(BUTTON_B, BUTTON_A, 0);
  // The 0 ends the list, and the keys come back with A before B, not in the order given. The next
  // call replaces them, and A is dropped there because it follows 999.
  EXPECT_THAT(dialog->getDismissOnControllerKey(), ElementsAre(BUTTON_A, BUTTON_B));
  dialog->setDismissOnControllerKey(BUTTON_B, 999, BUTTON_A);
  EXPECT_THAT(dialog->getDismissOnControllerKey(), ElementsAre(BUTTON_B));
}

TEST_F(DialogTest, GoesAfterItsActionAlsoWhenAScreenCutsThatShort) {
  dialog = Dialog::create(stage.screen.get());
  dialog->setContentNode(Layout::create());
  dialog->setDismissAction(action::scaleTo(0.3f, 0));
  dialog->show();
  dialog->dismiss();
  stage.run(0.1);
  EXPECT_TRUE(isOpen());
  // Covers the screen 0.1 s into the 0.3 s action. Once the screen is back, 0.4 s leave room for
  // the whole action, after which the dialog must be gone.
  Director::getInstance().pushScene(make<NorvaVirtualScene>());
  stage.run(1);
  Director::getInstance().popScene();
  stage.run(0.4);
  EXPECT_FALSE(isOpen());
}

TEST_F(DialogTest, BClosesItAfterAKeyWhoseReleaseWasKeptFromIt) {
  Button* button = addButton(open()->getContentNode(), plainButton, "", {});
  FocusManager::ChangeFocus(button);
  auto* pads = ControllerListener::create();
  pads->onKeyUp = [](Controller*, int key, Event& event) {
    // The dialog may see this key go down but not come up. If it went on taking the key for held,
    // B would be ignored, as it is while A is held.
    if (key == BUTTON_DPAD_DOWN) event.stop();
  };
  FocusManager::getInstance()->RegisteEventFilter(button, pads);
  stage.pad(BUTTON_DPAD_DOWN);
  EXPECT_FALSE(isOpenAfter([](Driver& user) { user.pad(BUTTON_B); }));
}

}  // namespace
