/*
 * Shows the user's titles as cards in a horizontal strip, led by a card for wearing none. Each
 * card draws the avatar with its title, and a click passes the title's id and image to wearTitle,
 * along with the closing of the dialog. The strip shows up to three cards; with more, arrows tell
 * where it goes on, and moving the focus by keys scrolls it. The width of the strip and the scroll
 * position are both worked out from cardSize.
 */
#include "account/profile/ModifyUserTitleDialog.h"

#include "account/AccountRequests.h"
#include "account/profile/ProfileRules.h"
#include "core/NodeTools.h"
#include "core/text/NorvaLanguage.h"
#include "core/threads/Timing.h"
#include "core/user/MyUser.h"
#include "ui/dialog/DialogFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/player/Avatar.h"

namespace {

constexpr Size cardSize{320, 330};

std::string imageOf(const UserTitle& title) {
  return GetUserTitleImage(title.get_account_title_image(), title.get_account_title_gif_image());
}

}  // namespace

bool ModifyUserTieleDialogItem::init() {
  if (!Tile::init()) return false;
  // Id 0 stands for no title: the card then carries the default label and has no deadline line.
  const bool none = title_.get_account_title_id() == 0;
  setContentSize(cardSize);
  add(this, Avatar::create(180, 206), {160, 226, anchor::center})
      ->show(ownMembership(), MyUser::getAvatar(), imageOf(title_));
  addText(this, none ? tr("to_default_lab") : title_.get_account_title_name(), 30, {160, 68, anchor::bottom})
      ->setOneLine(300);
  if (!none)
    addText(this, titleDeadlineText(title_.get_deadline(), getCurrentTime()), 30, {160, 24, anchor::bottom},
            colors::grey);
  ImageView* flag = addPicture(this, "modify_usertitle_current_flag.png", {160, 2, anchor::bottom});
  setLook([flag](bool pressed) { flag->setVisible(pressed); });
  return true;
}

bool ModifyUserTitleDialog::init() {
  if (!Dialog::init()) return false;
  constexpr float middle = 574.5;
  Layout* panel = addFrame(this, {1149, 786}, tr("userinfo_modeify_title"));
  addText(panel, tr("userprofile_please_select_title_tips"), 36, {middle, 574.5, anchor::bottom});
  // The extra card for no title counts too: one title makes two cards and a strip of 640, two
  // titles make three cards and 960. Beyond that the width stays 960 and the strip scrolls.
  const float width = cardSize.width * (titles_.size() < 2 ? 2 : 3);
  strip_ = add(panel, ListView::create(), {middle - width / 2, 209, anchor::bottomLeft, {width, cardSize.height}});
  strip_->setDirection(ScrollView::Axis::horizontal);
  strip_->setScrollBarEnabled(false);
  UserTitle none;
  none.set_account_title_id(0);
  addCard(none);
  for (const UserTitle& title : titles_) addCard(title);
  // Three titles make four cards, the first number that does not fit into the strip.
  if (titles_.size() > 2) addArrows(panel);
  addButton(panel, plainButton, tr("common_cancel"), {middle, 48, anchor::bottom, {340, 128}}, [this] { dismiss(); });
  FocusManager::ChangeFocus(strip_->getItem(0));
  return true;
}

void ModifyUserTitleDialog::addCard(const UserTitle& title) {
  auto* card = make<ModifyUserTieleDialogItem>(title);
  // The title is captured by value, so the click does not depend on the reference that addCard was
  // given.
  card->addClickEventListener([this, title](Widget*) { setUserTitle(title.get_account_title_id(), imageOf(title)); });
  card->setFocusChangedCallback([this, card](Widget*, Widget* gained) {
    // The callback also reports focus that goes elsewhere, hence the comparison. Focus by touch
    // must not move the strip under the finger.
    if (gained == card && FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY) scrollPast(card);
  });
  strip_->pushBackItem(card);
}

void ModifyUserTitleDialog::addArrows(Node* panel) {
  ImageView* left = addPicture(panel, "image/arenalist_activity_left.png", {36, 425, anchor::left});
  ImageView* right = addPicture(panel, "image/arenalist_activity_right.png", {1113, 425, anchor::right});
  // The strip starts at its left end, and the listener sets the arrows only once it scrolls. The
  // margins of 0.1 percent absorb rounding at both ends.
  left->setVisible(false);
  strip_->addScrollListener([left, right](ScrollView* strip) {
    left->setVisible(strip->getScrolledPercent() > 0.1f);
    right->setVisible(strip->getScrolledPercent() < 99.9f);
  });
}

void ModifyUserTitleDialog::scrollPast(const Node* card) {
  const float range = strip_->getInnerContainerSize().width - strip_->getContentSize().width;
  // Aims to leave one card's width visible before the focused one. With five cards the range is
  // 1600 - 960 = 640, so the third card, at x 640, gives 100 * (640 - 320) / 640 = 50 percent and
  // sits in the middle. The first card gives -50 and the last 150; both are passed on as they are.
  // A range of 0 must not reach the division.
  if (range > 0) strip_->scrollToPercent(100 * (card->getBoundingBox().x - cardSize.width) / range, 0.15f);
}

void ModifyUserTitleDialog::setUserTitle(int titleId, const std::string& image) {
  wearTitle(this, titleId, image, [this] { dismiss(); });
}
