/*
 * Fills a vertical gallery with texts and lays a button over its middle for the keys. The
 * gallery's indices run against the order of the texts, so setRows() and chosen() both convert.
 */
#include "account/widgets/Wheel.h"

static constexpr float rowHeight = 60, height = 170;

void Wheel::setRows(const std::vector<std::string>& texts, int chosen) {
  removeAllItems();
  for (const std::string& text : texts) {
    Text* row = addText(nullptr, text, 36, {0, 0, anchor::center, {getContentSize().width, rowHeight}});
    row->setWrap(false);
    addItem(0, row);
  }
  // Without rows, last would be -1, and std::clamp needs a range that isn't reversed.
  if (texts.empty()) return;
  // Of 5 rows, chosen 1 becomes index 3. The position is then 85 - 3.5 * 60 = -125, which brings
  // that row's centre, at 210, to the middle at 85.
  const int last = getItemCount() - 1, index = last - std::clamp(chosen, 0, last);
  setScrollPosition(height / 2 - (static_cast<float>(index) + 0.5f) * rowHeight);
  scrollTo(index, 0);
}

void Wheel::setOnChange(std::function<void()> listener) {
  setScrollChangeCallback([listener = std::move(listener)](int, Widget*) { listener(); });
}

Wheel* addWheel(Node* parent, Point center, float width, Size buttonSize) {
  Wheel* wheel = add(parent, make<Wheel>(), {center.x, center.y, anchor::center, {width, height}});
  wheel->setSwallowTouches(false);
  wheel->setOpacityMin(110);
  wheel->button_ = addButton(parent, {"", "userinfochangegenderbirthdaydialog_birthday_press.png", ""}, "",
                             {center.x, center.y, anchor::center, buttonSize});
  wheel->button_->setSwallowTouches(false);
  wheel->turnWithKeysOf(wheel->button_);
  return wheel;
}
