/*
 * Draws a row of numbered pictures with labels, and changes their look as the user moves on.
 * init() creates a picture and a text for each step, and setCurrent() gives the pictures their
 * textures and the texts their colours.
 */
#include "account/widgets/StepMarks.h"

#include "ui/Build.h"

namespace {
constexpr struct {
  const char *normal, *current;
} numbers[] = {
    {"userinfochangegenderbirthdaydialog_1_normal.png", "userinfochangegenderbirthdaydialog_1_press.png"},
    {"userinfochangegenderbirthdaydialog_2_normal.png", "userinfochangegenderbirthdaydialog_2_press.png"},
    {"userinfochangegenderbirthdaydialog_3_normal.png", "userinfochangegenderbirthdaydialog_3_press.png"},
    {"userinfochangegenderbirthdaydialog_4_normal.png", "userinfochangegenderbirthdaydialog_4_press.png"},
};
}  // namespace

bool StepMarks::init() {
  // setCurrent() indexes numbers by step, so a fifth step would read past its end.
  if (!Layout::init() || steps_.size() > std::size(numbers)) return false;
  constexpr float y = 33;
  // A step at x 120 has its picture at 150 and its label from 185 on.
  for (const Step& step : steps_)
    marks_.emplace_back(addPicture(this, "", {step.x + 30, y}),
                        addText(this, step.label, fontSize_, {step.x + 65, y, anchor::left}));
  setCurrent(0);
  return true;
}

void StepMarks::setCurrent(size_t index) {
  for (size_t i = 0; i < marks_.size(); ++i) {
    marks_[i].first->loadTexture(i == index ? numbers[i].current : numbers[i].normal);
    marks_[i].second->setTextColor(i == index ? colors::green : colors::grey);
  }
}
