/*
 * Shows a count on a button that takes neither focus nor touches, and hides it below 1.
 */
#include "ui/hints/NumberBadge.h"

#include "core/text/Texts.h"

bool NumberBadge::init() {
  if (!Button::init()) return false;
  dressButton(this, {"redpoint_number_img.png", "", "", 26}, "", {0, 0, std::nullopt, {39, 39}});
  setFocusEnabled(false);
  setTouchEnabled(false);
  setVisible(false);
  return true;
}

void NumberBadge::show(int64_t number, int64_t largest) {
  setVisible(number > 0);
  if (number < 1) return;
  const std::string text = number > largest ? "..." : std::to_string(number);
  setTitleText(text);
  // The badge widens with its text: one 20 wide gives 47.5. With a largest number of 99, 100 shows
  // the dots.
  setContentSize(Size{GetTextDisplayLength(text, getTitleFontSize()) + 27.5f, 39});
}
