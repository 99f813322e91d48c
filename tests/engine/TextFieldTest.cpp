/*
 * Drives one TextField by taps, keys and inserted text and checks its string, its events and
 * whether it holds the keyboard. The fixture's listener writes each event down as its number
 * followed by the text at that moment, and events() hands over the list and empties it, so each
 * check covers what happened since the last call. TextField::getAttached() tells which field has
 * the keyboard, a state that all fields share.
 */
#include <gmock/gmock.h>

#include "Engine.h"
#include "testing/Driver.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class TextFieldTest : public testing::Test {
 protected:
  TextFieldTest() {
    Director::getInstance().runWithScene(screen_.get());
    driver_.run();
    field_ = TextField::create("Name", 36);
    field_->setContentSize(300, 60);
    field_->setPosition(100, 100);
    field_->addEventListener([this](TextField* field, TextField::Event event) {
      events_.push_back(std::to_string(static_cast<int>(event)) + field->getString());
    });
    screen_->addChild(field_.get());
  }

  /// What was raised since the last call: the event's number and the field's text at that moment.
  std::vector<std::string> events() { return std::exchange(events_, {}); }

  // Declared first, so it outlives the driver, the screen and the field, whose listener writes
  // into it.
  std::vector<std::string> events_;
  Driver driver_;
  RefPtr<NorvaVirtualScene> screen_ = make<NorvaVirtualScene>();
  RefPtr<TextField> field_;
};

TEST_F(TextFieldTest, TellsWhatTheUserDoes) {
  driver_.tap(field_.get());
  EXPECT_EQ(TextField::getAttached(), field_.get());
  EXPECT_THAT(events(), ElementsAre("0"));

  field_->insertText("你好");
  // Removes a whole character, though each of these takes three bytes in UTF-8.
  driver_.key(KEY_BACKSPACE);
  EXPECT_THAT(events(), ElementsAre("3你好", "4你"));

  // Text set by the program raises no event, so a handler may call this without hearing itself.
  field_->setString("set by a program");
  EXPECT_THAT(events(), IsEmpty());

  driver_.key(KEY_ENTER);
  EXPECT_EQ(TextField::getAttached(), nullptr);
  // The return is told before the keyboard closes, and both events carry the text.
  EXPECT_THAT(events(), ElementsAre("2set by a program", "1set by a program"));
}

TEST_F(TextFieldTest, OtherWaysToCloseTheKeyboard) {
  auto* other = TextField::create("Other", 36);
  other->setContentSize(300, 60);
  other->setPosition(100, 300);
  screen_->addChild(other);
  // Leaving the stage has to stay last, since the field isn't put back on the screen for another
  // round.
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"escape", [&] { driver_.key(KEY_ESCAPE); }},
      {"touch elsewhere",
       [&] {
         driver_.tap({1000, 1000});
       }},
      {"another field", [&] { other->attachKeyboard(); }},
      {"leaving the stage", [&] { field_->removeFromParent(); }},
  };
  for (const auto& [name, close] : ways) {
    field_->attachKeyboard();
    driver_.tap(field_.get());
    EXPECT_EQ(TextField::getAttached(), field_.get()) << "a touch inside keeps it open";
    // Throws away the event of the opening, so that the closing is all that remains to be
    // compared.
    events();
    close();
    EXPECT_THAT(events(), ElementsAre("1")) << name;
  }
}

TEST_F(TextFieldTest, TakesOnlyWhatBelongsThere) {
  field_->setMaxLengthEnabled(true);
  field_->setMaxLength(4);
  // The field has one line here, so the line break and the tab are dropped, and three characters
  // of the allowed four are used. Of the next two characters just the first fits.
  field_->insertText("一\n二\t三");
  EXPECT_EQ(field_->getString(), "一二三");
  field_->insertText("四五");
  EXPECT_EQ(field_->getString(), "一二三四");
  events();
  // The field is full: nothing changes, so nothing is raised.
  field_->insertText("六");
  EXPECT_THAT(events(), IsEmpty());

  field_->setMaxLengthEnabled(false);
  field_->setMultiline(true);
  field_->attachKeyboard();
  driver_.key(KEY_ENTER);
  EXPECT_EQ(field_->getString(), "一二三四\n");
  EXPECT_EQ(TextField::getAttached(), field_.get());
}

TEST_F(TextFieldTest, KeepsTheEndOfALongTextInView) {
  const auto* label = static_cast<Text*>(field_->getChildren().front().get());
  field_->setString("short");
  EXPECT_EQ(label->getPosition().x, 0);
  const float line = label->getContentSize().height;
  field_->setString("two\nlines");
  // A line break in the string must not make the one-line label any higher.
  EXPECT_EQ(label->getContentSize().height, line);
  field_->setString("a text that is much longer than the field can show");
  EXPECT_LT(label->getPosition().x, 0);
  // The label's right end stays near the field's right edge at 300, so its beginning slides out to
  // the left.
  EXPECT_NEAR(label->getBoundingBox().right(), 300, 5);

  field_->setPasswordEnabled(true);
  EXPECT_EQ(label->getString().find("text"), std::string::npos);
  // Counts characters, not bytes, because the sign that hides a letter may take more bytes than
  // the letter.
  EXPECT_EQ(utf8Length(label->getString()), utf8Length(field_->getString()));
}

TEST_F(TextFieldTest, HandlerMayEndTheField) {
  field_->attachKeyboard();
  field_->addEventListener([this](TextField* field, TextField::Event event) {
    if (event != TextField::Event::returned) return;
    // The parent still holds the field after this, so the next line may use it. After that line
    // neither holds it, while the key press is still being handled.
    field_.reset();
    field->removeFromParent();
  });
  driver_.key(KEY_ENTER);
  driver_.run();
  EXPECT_EQ(TextField::getAttached(), nullptr);
}

}  // namespace
