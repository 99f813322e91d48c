/*
 * Lays out a dialog with one text field and checks the name when the submit button is clicked. A
 * blank or overlong name brings up a toast, and any other goes to the caller's function. build has
 * to run before such a click, since it makes the input_ that is read there.
 */
#include "video/VideoNameDialog.h"

#include "Android/Toast.h"
#include "base/Unicode.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "ui/controls/TextInput.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"

size_t unitsOf(const std::string& text) {
  return utf8ToUtf16(text).size();
}

void VideoNameDialog::build(const Texts& texts) {
  Layout* panel = addFrame(this, {1149, 786}, texts.title);
  addText(panel, texts.label, 36, {574.5, 574, anchor::bottom});
  addText(panel, tr("gamevideo_name_long_tips_1"), 26, {1046, 392, anchor::bottomRight}, colors::grey);
  addText(panel, texts.tips, 26, {574.5, texts.tipsY, anchor::bottom}, colors::grey);
  input_ = addInput(panel, "", {574.5, 425, anchor::bottom, {943, 75}}, {.maxLength = longestName});
  input_->setText(firstUnits(texts.name, longestName));
  FocusManager::ChangeFocus(input_);
}

Button* VideoNameDialog::addAction(const std::string& title, float x, OnClick onClick) {
  return addButton(getContentNode(), {"button_normal.png", "button_select.png", "button_disenable.png"}, title,
                   {x, 112, anchor::bottomLeft}, std::move(onClick));
}

Button* VideoNameDialog::addSubmit(const std::string& title, float x, OnName onName, bool keepsBlanks) {
  return addAction(title, x, [=, this] {
    std::string name = input_->getText();
    // Runs before the checks, so "a b" counts as two units.
    if (!keepsBlanks) std::erase(name, ' ');
    if (isBlank(name))
      PopToast(tr("gamevideo_joinselection_tips"));
    else if (unitsOf(name) > longestName)
      PopToast(tr("gamevideo_name_long_tips"));
    else
      onName(name);
  });
}
