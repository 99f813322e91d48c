/*
 * Builds the panels for a test under way, a good result and a failure, and puts the latter two
 * into dialogs. showSpeedResult() fills in the texts and shows the dialog, after which addAnswer()
 * adds the buttons to the panel. The back key and touches outside are turned off, so a caller has
 * to add at least one answer for the user to get out.
 */
#include "lobby/speed/SpeedTestPanels.h"

#include "core/Analytics.h"
#include "core/entries/Settings.h"
#include "core/events/Launch.h"
#include "core/text/NorvaLanguage.h"
#include "ui/dialog/Dialog.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/PressRules.h"
#include "ui/hints/ProcessWidget.h"

bool SpeedTestPanel::init() {
  if (!Layout::init()) return false;
  setContentSize(size);
  addNineSlice(this, "dialog_content_background.png", {0, 0, anchor::bottomLeft, size});
  return true;
}

void SpeedTestPanel::setTitle(const std::string& title) {
  addTitleBar(this, title, 632);
}

// Adds a new text each time without removing an earlier one, so call it once for a panel.
void SpeedTestPanel::setFirstLine(const std::string& text) {
  addText(this, text, 36, {125, 225, anchor::bottomLeft, {850, 150}}, Color::white, HorizontalAlignment::center,
          VerticalAlignment::top);
}

bool SpeedTestDialogContent::init() {
  if (!SpeedTestPanel::init()) return false;
  status_ = addText(this, "", 36, {125, 465, anchor::bottomLeft, {890, 72}}, colors::green, HorizontalAlignment::left);
  bar_ =
      add(this, ProcessWidget::create(ProcessWidget::PROCESS_STRIP_HORIZONTAL), {550, 425, anchor::center, {890, 32}});
  return true;
}

// Sits higher than in the base class and to the left, because the second line takes the lower
// part.
void SpeedTestDialogContent::setFirstLine(const std::string& text) {
  addText(this, text, 36, {125, 445, anchor::bottomLeft, {850, 150}}, Color::white, HorizontalAlignment::left,
          VerticalAlignment::top);
}

void SpeedTestDialogContent::setSecondLine(const std::string& text) {
  addText(this, text, 30, {240, 225, anchor::bottomLeft, {600, 150}}, colors::grey, HorizontalAlignment::left,
          VerticalAlignment::top);
}

void SpeedTestDialogContent::setPercent(float fraction) {
  bar_->setPercent(fraction);
}

bool SpeedTestDialogSuccess::init() {
  if (!SpeedTestPanel::init()) return false;
  addPicture(this, "image/speed_success.png", {550, 510});
  // Both figures share this layout so that GonePingBindWidth() can hide them together.
  figures_ = addLayout(this, {});
  return true;
}

void SpeedTestDialogSuccess::setPing(int ping) {
  addFigure(sf(tr("speed_test_ping_result"), ping), "speed_ms.png", 200);
}

// Dividing by 1024.0 keeps the fraction: 8704 kbps become 8.5.
void SpeedTestDialogSuccess::setBindwidth(int kbps) {
  addFigure(sf(tr("speed_test_bandwidth_result"), kbps / 1024.0), "speed_mbps.png", 570);
}

void SpeedTestDialogSuccess::addFigure(const std::string& text, const std::string& unit, float x) {
  const Text* figure = addText(figures_, text, 30, {x, 255, anchor::left});
  // The unit follows the width of the text: with a right edge at 260 its picture starts at 270.
  addPicture(figures_, unit, {figure->getBoundingBox().right() + 10, 255, anchor::left});
}

bool SpeedTestDialogFailure::init() {
  if (!SpeedTestPanel::init()) return false;
  addPicture(this, "image/speed_error.png", {550, 510});
  NorvaAnalytics(187);
  return true;
}

Dialog* showSpeedResult(SpeedTestPanel* panel, const std::string& title, const std::string& firstLine) {
  panel->setTitle(title);
  panel->setFirstLine(firstLine);
  Dialog* dialog = Dialog::create();
  dialog->setBackgroundType(Dialog::BACKGROUND_SHADE)->setDismissOnBackKey(false)->setDismissOnTouchOutside(false);
  dialog->setContentNode(panel);
  // A game that starts takes the dialog away without running an answer's action.
  on(dialog, events::DIALOG_CONNECTGS_START_GAME, [dialog] { dialog->dismiss(); });
  dialog->show();
  noteUnaskedDialog();  // its answers lie where the test was to be stopped
  return dialog;
}

Button* addAnswer(Dialog* result, const std::string& title, const Place& place, std::function<void()> action,
                  bool focused) {
  Button* button = addButton(result->getContentNode(), plainButton, title, place, [result, action = std::move(action)] {
    // The dialog is dismissed before the action runs, as the action may open a screen or dialog of
    // its own. An empty action makes the button merely close.
    result->dismiss();
    if (action) action();
  });
  if (focused) FocusManager::ChangeFocus(button);
  return button;
}

void showSpeedFailure(const std::string& title, const std::string& firstLine) {
  Dialog* result = showSpeedResult(SpeedTestDialogFailure::create(), title, firstLine);
  addAnswer(result, tr("speed_more_help"), {380, 140}, [] { screens::openFAQ(""); });
  // This answer only closes the dialog and has the focus, so a plain press is enough to leave.
  addAnswer(result, tr("common_sure"), {710, 140}, nullptr, true);
}
