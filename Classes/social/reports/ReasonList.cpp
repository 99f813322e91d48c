/*
 * Builds a list of picture-and-text rows, one of which can be chosen at a time. A click stores the
 * row's index in chosen_, and each row's look compares that shared index with its own.
 */
#include "social/reports/ReasonList.h"

#include "ui/Build.h"
#include "ui/controls/Tile.h"
#include "ui/focus/FocusManager.h"

ReasonList* ReasonList::addTo(Node* panel) {
  ReasonList* list = add(panel, make<ReasonList>(), {574.5, 527, anchor::top, {640, 331}});
  list->setScrollBarEnabled(false);
  return list;
}

void ReasonList::addReason(const std::string& text) {
  const int index = getItemCount();
  Tile* row = add(this, Tile::create(), {0, 0, {}, {615, 76}});
  ImageView* box = addPicture(row, "game_hackmagic_noconfim_normal.png", {0, 38, anchor::left});
  Text* label = addText(row, text, 36, {50, 38, anchor::left});
  // The chosen row keeps the select picture whether pressed or not; its text colour still follows
  // the press.
  row->setLook([=, this](bool pressed) {
    box->loadTexture(chosen_ == index ? "game_hackmagic_noconfim_select.png"
                     : pressed        ? "game_hackmagic_noconfim_focus.png"
                                      : "game_hackmagic_noconfim_normal.png");
    label->setTextColor(pressed ? Color{49, 237, 75, 255} : colors::grey);
  });
  row->addClickEventListener([this, index](Widget*) {
    // Set before the loop, since the looks that it brings up to date read chosen_.
    chosen_ = index;
    for (Widget* each : getItems())
      each->isHighlighted() ? each->onPressStateChangedToPressed() : each->onPressStateChangedToNormal();
  });
  if (index == 0) FocusManager::ChangeFocus(row);
}
