/*
 * Lets testers edit numbers kept in UserProfile. Each dialog is just a list of TestValues, a label
 * with a getter and a setter, and the shared base class makes one row of each. The getter fills
 * the field when the dialog opens; the setter runs only on confirmation, so cancelling changes
 * nothing.
 */
#include "settings/diagnostics/TestValueDialogs.h"

#include <boost/lexical_cast/try_lexical_convert.hpp>

#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "ui/controls/TextInput.h"
#include "ui/focus/FocusManager.h"

using Profile = UserProfile;

// The whole text must convert: "-1" gives -1, but "60 fps", an empty text and 3000000000 give 0,
// just like a typed 0.
int readTestValue(const std::string& text) {
  int value = 0;
  return boost::conversion::try_lexical_convert(text, value) ? value : 0;
}

// If confirm returns false, the dialog stays open. The box is returned for the caller to fill; in
// one 960 wide the buttons are centred at 240 and 720.
Layout* addTesterBox(Dialog* dialog, Size size, std::function<bool()> confirm) {
  Layout* box = addLayout(nullptr, {0, 0, {}, size});
  box->setBackgroundColor(Color::black);
  addButton(box, plainButton, tr("common_cancel"), {size.width / 4, 50}, [dialog] { dialog->dismiss(); });
  addButton(box, plainButton, tr("common_sure"), {size.width * 3 / 4, 50}, [dialog, confirm] {
    if (confirm()) dialog->dismiss();
  });
  dialog->setBackgroundType(Dialog::BACKGROUND_SHADE);
  dialog->setDismissOnControllerKey(BUTTON_B);
  dialog->setContentNode(box);
  return box;
}

namespace {

// One label with its input field. The using-declaration keeps the inherited update() visible,
// which the one declared here would otherwise hide.
class TextInputLabItem : public Layout {
 public:
  explicit TextInputLabItem(TestValue value) : value_(std::move(value)) {}

  bool init() override {
    if (!Layout::init()) return false;
    setContentSize(960, 85);
    setBackgroundColor({128, 128, 128, 150});
    addText(this, value_.label, 36, {20, 42.5, anchor::left});
    input_ = addInput(this, "", {940, 42.5, anchor::right, {350, 60}}, {.fontSize = 32});
    input_->setText(std::to_string(value_.get()));
    return true;
  }

  Widget* getInput() const { return input_; }
  /// Stores what is typed.
  void update() const { value_.set(readTestValue(input_->getText())); }
  using Layout::update;

 private:
  const TestValue value_;
  TextInput* input_ = nullptr;
};

}  // namespace

bool TestValueDialog::init() {
  if (!Dialog::init()) return false;
  std::vector<TextInputLabItem*> rows;
  for (const TestValue& value : values_) rows.push_back(make<TextInputLabItem>(value));
  // The rows must all exist by now, because the handler copies the vector. It always lets the
  // dialog close, even when a text was unreadable and 0 was stored.
  Layout* box = addTesterBox(this, {960, 432}, [rows] {
    for (const TextInputLabItem* row : rows) row->update();
    return true;
  });
  // Rows are 85 high and start 90 apart, at 432, 342 and 252; a third one ends at 167, above the
  // buttons.
  for (size_t i = 0; i < rows.size(); ++i) add(box, rows[i], {0, 432.f - 90 * i, anchor::topLeft});
  // Needs at least one value in the list.
  FocusManager::ChangeFocus(rows.front()->getInput());
  return true;
}

ReportTestSpeedDialog::ReportTestSpeedDialog()
    : TestValueDialog({{tr("hidmenu_test_speed"), Profile::getHackTestSpeed, Profile::setHackTestSpeed}}) {}

SetTestBitRateDialog::SetTestBitRateDialog()
    : TestValueDialog({{tr("hidmenu_test_bitrate"), Profile::getHackTestBitrate, Profile::setHackTestBitrate}}) {}

SetTestFPSDialog::SetTestFPSDialog()
    : TestValueDialog({{tr("hidemenu_test_fps"), Profile::getHackTestFPS, Profile::setHackTestFPS},
                       {tr("hidemenu_test_clent_fps"), Profile::getHackTestClientFPS, Profile::setHackTestClientFPS}}) {
}

SetTestResolutionDialog::SetTestResolutionDialog()
    : TestValueDialog(
          {{tr("hidmenu_test_width"), Profile::getHackTestWidth, Profile::setHackTestWidth},
           {tr("hidmenu_test_height"), Profile::getHackTestHeight, Profile::setHackTestHeight},
           {tr("hidmenu_test_encodetype"), Profile::getHackTestEncodeType, Profile::setHackTestEncodeType}}) {}
