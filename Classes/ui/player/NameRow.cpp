/*
 * Lays out a mark, a badge with a level and a name in one row. show() fills the parts and layOut()
 * places them from left to right, then mirrors them if asked. A badge of unknown size has no width
 * at first, so the row is laid out again when its picture arrives.
 */
#include "ui/player/NameRow.h"

#include <algorithm>

#include "core/user/MyUser.h"
#include "ui/Build.h"

bool NameRow::init() {
  if (!Layout::init()) return false;
  mark_ = addPicture(this, "", {0, 0, anchor::left});
  badge_ = add(this, AnyImageView::create(false), {0, 0, anchor::left});
  badge_->setFocusEnabled(false);
  badge_->setTouchEnabled(false);
  level_ = add(badge_, GlyphLabel::create("", "image/userfaithlevelnumber.png", 12, 16), {0, 0, anchor::center});
  name_ = addText(this, "", fontSize_, {0, 0, anchor::left});
  return true;
}

void NameRow::show(const std::string& name, Membership membership, int faithLevel, const std::string& faithIcon) {
  mark_->setVisible(membership != Membership::none);
  if (mark_->isVisible()) mark_->loadTexture(markOf(membership));
  name_->setString(name);
  name_->setTextColor(nameColorOf(membership));

  badge_->setVisible(faithLevel > 0);
  level_->setString(std::to_string(faithLevel));
  // Removes the callback of an earlier show() before the picture changes, so that it doesn't lay
  // out a row that is only half filled.
  badge_->setOnTextureChanged(nullptr);
  badge_->reuse("", faithIcon);
  const auto known = FaithInfoMap.find(faithIcon);
  if (known != FaithInfoMap.end() && known->second.width >= 1) {
    badge_->setContentSize(known->second);
  } else {
    // Until the picture arrives the badge takes no room and its level stays hidden.
    badge_->setContentSize(Size{});
    badge_->setContentAdaptation(true);
    badge_->setOnTextureChanged([this](ImageView*) { layOut(); });
  }
  layOut();
}

void NameRow::showOwn() {
  show(MyUser::getNickname(), ownMembership(), MyUser::getFaithLevel(), MyUser::getFaithIcon());
}

void NameRow::layOut() {
  constexpr float gap = 8;
  const float height = std::max(36.f, fontSize_), middle = height / 2;
  float x = 0;
  for (Widget* mark : {static_cast<Widget*>(mark_), static_cast<Widget*>(badge_)}) {
    const float width = mark->getContentSize().width;
    mark->setPosition(x, middle);
    // Hidden or empty parts leave no gap. A visible mark 40 wide moves the next part to 48.
    if (mark->isVisible() && width > 0) x += width + gap;
  }
  level_->setVisible(badge_->getContentSize().width > 0);
  level_->setPosition(badge_->getContentSize().width / 2, badge_->getContentSize().height / 2);

  // 0 is passed when the row has no maximum, so a limited name gets at least 1. With a maximum of
  // 200 and 48 used, 152 remain.
  name_->setOneLine(maximumWidth_ > 0 ? std::max(1.f, maximumWidth_ - x) : 0);
  name_->setPosition(x, middle);
  setContentSize(Size{x + name_->getContentSize().width, height});
  // Needs the row's final width. In a row of 150, a part from 0 to 40 moves to 110. The level
  // moves along with the badge, its parent.
  if (!mirrored_) return;
  for (Node* part : std::initializer_list<Node*>{mark_, badge_, name_})
    part->setPositionX(getContentSize().width - part->getBoundingBox().right());
}
