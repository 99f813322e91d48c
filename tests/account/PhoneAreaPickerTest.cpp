/*
 * Builds a phone area picker against canned replies to get_country_code and checks which area it
 * starts with, how it sets up the text field beside it, and how it recovers when the list fails to
 * come. open() clears the screen, makes button, field and picker anew, waits until the loading
 * dialog is gone and taps the button, so one test can go through several setups. The reply has to
 * be in place before the picker is built, and a later change to it is seen only when the list is
 * asked for again.
 */
#include "account/register/PhoneAreaPicker.h"

#include "core/text/NorvaLanguage.h"
#include "ui/Build.h"
#include "ui/WebTest.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/LoadingDialog.h"

namespace {

class PhoneAreaPickerTest : public WebTest {
 protected:
  ~PhoneAreaPickerTest() override { NorvaLanguage::Destroy(); }

  /// On a page of its own, with the list open if there is one.
  void open(PhoneAreaPicker::Email email, const std::string& reply, const std::string& account = "") {
    replies["get_country_code"] = reply;
    screen->removeAllChildren();
    auto* button = add(screen.get(), RegisterConfigButton::create(), {562, 621, anchor::bottomLeft});
    input = add(screen.get(), TextInput::create(), {1000, 621, anchor::bottomLeft});
    input->setText(account);
    picker = std::make_unique<PhoneAreaPicker>(screen.get(), button, input, email);
    ASSERT_TRUE(stage.runUntil([&] { return !stage.find<LoadingDialog>(); }));
    stage.tap(button);
  }
  // A, with status 2, is the area the tests find chosen at the start; B is there to be picked by
  // hand.
  static std::string areas(int isEmail) {
    return R"({"ret":0,"country_code":{"is_email":)" + std::to_string(isEmail) + R"(,"country_code":[
        {"id":1,"country_name":"A","country_code":"+1","status":2},
        {"id":2,"country_name":"B","country_code":"+2","status":1}]}})";
  }

  TextInput* input = nullptr;
  std::unique_ptr<PhoneAreaPicker> picker;
};

TEST_F(PhoneAreaPickerTest, StartsWithWhatTheServiceAndThePageAllow) {
  // An empty code means that the picker starts with e-mail or ID instead of an area. EMAIL_OR_ID
  // with isEmail 0 starts at +1, but the account 100086 already in the field turns that to no
  // area.
  const struct {
    PhoneAreaPicker::Email email;
    int isEmail;
    std::string code, hint;
    bool emailRow;
    std::string account = "";
  } cases[] = {
      {PhoneAreaPicker::NO_EMAIL, 1, "+1", "register_inputphone_hint", false},
      {PhoneAreaPicker::EMAIL_IF_OFFERED, 0, "+1", "register_inputphone_hint", false},
      {PhoneAreaPicker::EMAIL_IF_OFFERED, 1, "", "register_inputmail_hint", true},
      {PhoneAreaPicker::EMAIL_OR_ID, 0, "+1", "register_inputphone_hint", true},
      {PhoneAreaPicker::EMAIL_OR_ID, 1, "", "register_inputmail_or_id_hint", true},
      {PhoneAreaPicker::EMAIL_OR_ID, 0, "", "register_inputmail_or_id_hint", true, "100086"},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(&c - cases);
    open(c.email, areas(c.isEmail), c.account);
    EXPECT_EQ(picker->area().get_country_code(), c.code);
    EXPECT_EQ(input->getPlaceHolder(), tr(c.hint));
    EXPECT_EQ(stage.findByText(tr("register_phone_config_line")) != nullptr, c.emailRow);
    // Picking an area must also lead out of the e-mail state, so the field takes numbers again
    // whatever the case began with.
    stage.tap(stage.findByText("B"));
    EXPECT_EQ(picker->area().get_country_code(), "+2");
    EXPECT_EQ(input->getInputType(), TextField::InputType::number);
  }
}

TEST_F(PhoneAreaPickerTest, AsksAgainForAListThatDidNotCome) {
  for (const auto email : {PhoneAreaPicker::EMAIL_OR_ID, PhoneAreaPicker::NO_EMAIL}) {
    open(email, R"({"ret":-3,"msg":"closed"})");  // and clicks on the button, or beside the question
    const auto offersToAsk = [&] {
      return stage.runUntil([&] { return stage.findByText(tr("common_retry")) != nullptr; });
    };
    ASSERT_TRUE(offersToAsk()) << email;
    stage.run(0.5);
    stage.tap(stage.findByText(tr("common_sure")));
    // An e-mail address needs no area, so a missing list does not hold it up.
    EXPECT_TRUE(picker->isReadyFor("a@b.example"));
    EXPECT_FALSE(picker->isReadyFor("138 0000 0001")) << "it would go without its area";
    // The question was closed above, so finding it again shows that the refused phone number has
    // brought it back.
    ASSERT_TRUE(offersToAsk()) << email;
    // Mended before the retry is tapped, so that the new request finds a usable list.
    replies["get_country_code"] = areas(0);
    stage.run(0.5);
    stage.tap(stage.findByText(tr("common_retry")));
    EXPECT_TRUE(stage.runUntil([&] { return picker->area().get_country_code() == "+1"; })) << email;
  }
}

TEST_F(PhoneAreaPickerTest, ARowHasAFrameOnlyUnderTheFinger) {
  open(PhoneAreaPicker::NO_EMAIL, areas(0));
  const Node* row = stage.find<RegionInfoListItem>();
  ASSERT_TRUE(row);
  // The frame is the row's first child; another child put before it would make this test look at
  // the wrong node.
  const Node* frame = row->getChildren().front().get();
  EXPECT_FALSE(frame->isVisible());
  stage.touchDown(row->getWorldBoundingBox().center());
  stage.run(0.2);
  EXPECT_TRUE(frame->isVisible());
  stage.touchUp();
  // No time runs between the release and this check, so the frame has to go at once.
  EXPECT_FALSE(frame->isVisible());
}

}  // namespace
