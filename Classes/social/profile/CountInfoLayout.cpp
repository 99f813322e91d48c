/*
 * Arranges a player's figures as cards in columns and remembers the card flagged as the current
 * status for getStatusItem.
 */
#include "social/profile/CountInfoLayout.h"

#include "core/text/NorvaLanguage.h"
#include "social/profile/CountInfoItem.h"
#include "social/profile/SkinLook.h"

bool CountInfoLayout::init() {
  if (!Layout::init()) return false;
  dressSection(this, "CountInfoLayout", 403, tr("userprofile_count_info"), "skin_status_info_title.png");
  return true;
}

void CountInfoLayout::addItems(const std::vector<ptc::userinfo::item>& items) {
  constexpr float column = 327.75;
  const int count = static_cast<int>(items.size());
  for (int i = 0; i < count; ++i) {
    // Each column fills from the top: card 0 sits at y 607, card 4 at 0, and card 5 opens the next
    // column at x 327.75.
    const Place place{static_cast<float>(i / 5) * column, 607 - static_cast<float>(i % 5) * 151.75f,
                      anchor::bottomLeft};
    auto* card = add(this, make<CountInfoItem>(items[i].get_title(), items[i].get_content()), place);
    if (items[i].get_flag() == "current status") status_ = card;
  }
  setContentSize(Size{static_cast<float>(count / 5) * column + 301, getContentSize().height});
}
