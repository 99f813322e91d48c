/*
 * Drives a text field with taps, typed text, keys and pad buttons, and checks who holds the
 * keyboard, what text remains and which dialogs stay open. While the field is typed in, a dialog
 * is on show, and most tests look for both the attached field and that dialog. Pauses are part of
 * the tests, since a keyboard that has just closed refuses to open for a while. A last test
 * outside the fixture measures a hint's layout.
 */
#include "ui/controls/TextInput.h"

#include <gmock/gmock.h>

#include "java/JavaHost.h"
#include "support/JavaCalls.h"
#include "ui/Build.h"
#include "ui/Stage.h"
#include "ui/dialog/TextInputDialog.h"
#include "ui/hints/TipsLayout.h"

using testing::ElementsAre;

namespace {

class TextInputTest : public testing::Test {
 protected:
  TextInputTest() {
    stage.run(1);  // a keyboard that was just closed doesn't open again
    input->setFontSize(36);
    input->setEventListener([this](TextInput*, TextInput::Event event) { events.push_back(static_cast<int>(event)); });
  }
  // Asks for the one attached field of the whole engine, so it also holds while a copy of the
  // input is edited.
  bool isTyping() const { return TextField::getAttached() != nullptr; }

  // Declared before the stage and therefore destroyed after it, so the listener still has its list
  // while the stage is torn down.
  std::vector<int> events;  // until the stage ends
  UiStage stage;
  TextInput* input = add(stage.screen.get(), TextInput::create(), {960, 500, anchor::center, {500, 75}});
};

TEST_F(TextInputTest, WhatCannotWaitTakesTheKeyboard) {
  stage.tap(input);
  stage.type("ab");
  int answers = 0;
  Dialog* urgent = Dialog::create();
  Button* button = addButton(nullptr, plainButton, "", {}, [&] { ++answers; });
  urgent->setContentNode(button);
  FocusManager::ChangeFocus(button);
  urgent->setUrgent()->show();
  stage.run();
  EXPECT_FALSE(isTyping());
  // Comes right after the dialog has taken over, so it must not count as an answer. After 0.3
  // seconds more the same key does.
  stage.key(KEY_RETURN);
  EXPECT_EQ(answers, 0) << "it was to end the line";
  stage.run(0.3);
  stage.key(KEY_RETURN);
  EXPECT_EQ(answers, 1);
  EXPECT_EQ(input->getText(), "ab");
}

TEST_F(TextInputTest, TypesInTheBoxUntilAKeyATouchOrAPadEndsIt) {
  stage.tap(input);
  EXPECT_TRUE(stage.find<Dialog>());
  stage.type("ab");
  stage.key(KEY_BACKSPACE);
  stage.key(KEY_RETURN);
  EXPECT_FALSE(isTyping());
  EXPECT_FALSE(stage.find<Dialog>());
  EXPECT_EQ(input->getText(), "a");
  // Compares order and number, so an event that is reported twice fails here as well.
  EXPECT_THAT(events, ElementsAre(0, 3, 4, 2, 1));

  // The touch that closes the keyboard doesn't open it again, however long it takes.
  stage.run(1);
  stage.tap(input);
  EXPECT_TRUE(isTyping());
  stage.run(0.3);
  stage.touchDown({960, 500});
  // The keyboard closes while the finger is still down, and the late release must not count as a
  // new tap on the field.
  stage.run(0.5);
  stage.touchUp();
  stage.run();
  EXPECT_FALSE(isTyping());

  stage.run(1);
  FocusManager::ChangeFocus(input);
  stage.pad(BUTTON_A);
  EXPECT_TRUE(isTyping());
  stage.pad(BUTTON_B);
  stage.run();
  EXPECT_FALSE(isTyping());
  EXPECT_FALSE(stage.find<Dialog>());
  EXPECT_TRUE(input->isFocused());
}

TEST_F(TextInputTest, WhatEndsTheTypingPressesWhatIsInSightButClosesNoDialog) {
  std::string sent;
  // Held here so that it can still be asked whether it is showing after it has closed.
  const RefPtr<Dialog> chat(Dialog::create());
  chat->setDismissOnControllerKey(BUTTON_B);
  Layout* content = addLayout(nullptr, {0, 0, anchor::center, {1000, 600}});
  // Keeps the field alive between its two parents, when neither of them holds it.
  const RefPtr<TextInput> moved(input);
  input->removeFromParent();
  add(content, input, {300, 300, anchor::center, {500, 75}});
  Button* send = addButton(content, plainButton, "", {800, 300}, [&] { sent = input->getText(); });
  chat->setContentNode(content);
  chat->show();
  input->setDarkensRest(false);
  const auto type = [&] {
    // The previous round has just closed the keyboard, and without this second the tap would not
    // open it again.
    stage.run(1);
    stage.tap(input);
    stage.type("a");
    stage.run(1);
    EXPECT_TRUE(isTyping());
  };

  type();
  // One tap does two things: it ends the typing and presses the button, which already finds the
  // typed text in the field.
  stage.tap(send);
  EXPECT_FALSE(isTyping());
  EXPECT_EQ(sent, "a");

  type();
  // Outside the 1000 by 600 content. With the keyboard open such a tap ends just the typing; the
  // same tap further down, with no typing under way, closes the dialog.
  stage.tap(Point{50, 50});
  EXPECT_FALSE(isTyping());
  EXPECT_TRUE(chat->isShowing());

  type();
  stage.pad(BUTTON_B);
  stage.run();
  EXPECT_FALSE(isTyping());
  EXPECT_TRUE(chat->isShowing());

  stage.run(1);
  stage.tap(Point{50, 50});
  EXPECT_FALSE(chat->isShowing());
}

TEST_F(TextInputTest, AFieldThatIsHiddenGivesTheKeyboardBack) {
  stage.tap(input);
  stage.type("ab");
  stage.screen->setVisible(false);
  // Hiding the screen doesn't touch the field directly; it has to notice by itself as time passes
  // that it is out of sight.
  stage.run(0.6);
  EXPECT_FALSE(isTyping());
  EXPECT_FALSE(stage.find<Dialog>());
}

TEST_F(TextInputTest, RefusesOnlyWhatTheServiceCantTake) {
  const Toasts toasts = catchToasts();
  input->setText("你");
  stage.tap(input);
  stage.type("好");
  stage.type("😀");
  EXPECT_EQ(input->getText(), "你好");
  EXPECT_EQ(toasts->size(), 1u);
  stage.type("!");
  EXPECT_EQ(input->getText(), "你好!");
  input->setText("a😀");  // of an older client
  // An insertion is refused as a whole: the b goes with the character after it, while the one
  // already in the text stays and doesn't block the c.
  stage.type("b😀");
  stage.type("c");
  EXPECT_EQ(input->getText(), "a😀c");
  input->setText("");  // as a chat does once it has sent the line
  stage.type("😀");
  EXPECT_EQ(input->getText(), "");
  JavaHost::getInstance().clear();
}

TEST_F(TextInputTest, EditsACopyNearTheTop) {
  input->setDirectInput(false);
  input->setText("old");
  stage.tap(input);
  // Held so that its missing parent can be checked once it has closed.
  const RefPtr<TextInputDialog> editor(stage.find<TextInputDialog>());
  ASSERT_TRUE(editor);
  stage.type("er");
  EXPECT_EQ(input->getText(), "old");
  // The copy is as large as the field but sits at a height of 930 instead of 500. The field itself
  // keeps its old text until the editing ends.
  const Rect copy = TextField::getAttached()->getParent()->getWorldBoundingBox();
  EXPECT_EQ(copy.center(), (Point{960, 930}));
  EXPECT_EQ(copy.size(), (Size{500, 75}));
  stage.key(KEY_RETURN);
  stage.run();
  EXPECT_EQ(editor->getParent(), nullptr);
  EXPECT_EQ(input->getText(), "older");

  // Its screen may go meanwhile.
  stage.run(1);
  stage.tap(input);
  // The input goes with its screen while the editor is open, so nothing below may use it any more.
  stage.screen->removeAllChildren();
  stage.run(1);
  stage.tap(Point{960, 300});
  stage.run();
  EXPECT_FALSE(stage.find<TextInputDialog>());
}

TEST(TipsLayoutTest, IsAsLargeAsItsText) {
  UiStage stage;
  TipsLayout* tips = TipsLayout::create("Hint");
  const float width = measureText("Hint", 26);
  EXPECT_EQ(tips->getContentSize().width, width + 62);
  tips->SetStr("A longer hint");
  // The margin of 62 around the text is the same for both hints, so a new text has to resize the
  // layout.
  EXPECT_EQ(tips->getContentSize().width, measureText("A longer hint", 26) + 62);
}

}  // namespace
