/*
 * Shows one serial at a time: picture, name, summary, price, longer content and a row of buttons.
 * init() builds the widgets once and show() refills them for each serial, so whatever one serial
 * sets must be reset for the next. Which buttons appear is decided by marketActions(), and a press
 * only hands its action to the callback given to the constructor. The price hangs below the
 * summary, so the summary has to be filled first.
 */
#include "saves/market/SerialDetails.h"

#include "core/events/Ui.h"
#include "core/text/NorvaLanguage.h"
#include "pay/Look.h"
#include "pay/Price.h"
#include "saves/SerialPicture.h"
#include "ui/Keys.h"
#include "ui/focus/FocusManager.h"
#include "ui/picture/HollowOutFrame.h"

static constexpr Size contentSize{1310, 475};
static constexpr Size summarySize{769, 98};  // at most, or it would cover its price and the buttons

bool SerialDetails::init() {
  if (!Layout::init()) return false;
  picture_ = add(this, AnyImageView::create(), {500, 688, anchor::bottomLeft, {496, 279}});
  name_ = addText(this, "", 36, {1037, 920, anchor::bottomLeft})->setOneLine(790);
  summary_ = addText(this, "", 26, {1037, 912, anchor::topLeft}, colors::grey);
  summary_->setTextHorizontalAlignment(HorizontalAlignment::left);
  summary_->setTextVerticalAlignment(VerticalAlignment::top);
  price_ = addLayout(this, {1036, 0});
  addNineSlice(this, "userinfoscene_basicinfo_bg.png", {500, 122, anchor::bottomLeft, {1330, 515}}, Rect(4, 4, 2, 2));
  auto* frame = add(this, HollowOutFrame::create(), {500, 122, anchor::bottomLeft, {1330, 515}});
  content_ = add(this, ScrollView::create(), {520, 142, anchor::bottomLeft, contentSize});
  const auto showFrame = [=, this] {  // a finger that scrolls it takes the focus, too
    frame->setVisible(content_->isFocused() && FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY);
  };
  // Sets the first state, as neither the focus nor the input device has changed yet.
  showFrame();
  content_->setFocusChangedCallback([=](Widget*, Widget*) { showFrame(); });
  on(this, events::USER_CONTROLLER_CHANGE_ACTION, showFrame);
  // A step of 470 is 5 less than the visible height of 475, so the edge of the old view stays in
  // sight. Up returns whether it scrolled, Down returns nothing.
  onFocusedKey(content_, keys::up, [this] { return scrollContent(-470); });
  onFocusedKey(content_, keys::down, [this] { scrollContent(470); });

  using enum SerialAction;
  const std::pair<SerialAction, std::string> titles[] = {{tryOut, tr("save_try_game_save")},
                                                         {buy, tr("gameinfo_buy_lab")},
                                                         {setDefault, tr("setdefault_save_lab")},
                                                         {manage, tr("manager_save_lab")},
                                                         {give, tr("gift_to_friend_lab")}};
  // The x of 0 is provisional, as show() places the buttons. Each handler copies its action,
  // because titles is gone once init() returns.
  for (const auto& [action, title] : titles)
    buttons_[action] = addButton(this, smallTitleButton, title, {0, 663, anchor::bottomLeft},
                                 [this, action = action] { onAction_(action); });
  setVisible(false);
  return true;
}

void SerialDetails::show(const Serial& serial) {
  setVisible(true);
  showSerialPicture(picture_, serial);
  name_->setString(serial.get_name_for_user());
  // A height of 0 lets the text grow with its lines, and also undoes the fixed area a longer
  // summary may have left. Only a text higher than 98 is then held to that height.
  summary_->setTextAreaSize({summarySize.width, 0});
  summary_->setString(plainSerialText(serial.get_short_desc()));
  if (summary_->getContentSize().height > summarySize.height) summary_->setTextAreaSize(summarySize);
  showPrice(serial);
  showContent(serial.get_content());

  const std::vector<SerialAction> actions = marketActions(serial);
  // Visible buttons stand in the order of the actions, 276 apart: the first at 1011, the second at
  // 1287, the third at 1563.
  for (const auto& [action, button] : buttons_) {
    const auto place = std::ranges::find(actions, action);
    button->setVisible(place != actions.end());
    button->setPositionX(1011 + 276 * (place - actions.begin()));
  }
  // Needs at least one action in the list, since front() has no meaning for an empty one.
  firstButton_ = buttons_[actions.front()];
}

// Does nothing before the first show(), when no button has been chosen.
void SerialDetails::focusFirstButton() {
  if (firstButton_) FocusManager::ChangeFocus(firstButton_);
}

void SerialDetails::showPrice(const Serial& serial) {
  price_->removeAllChildren();
  if (serial.get_is_sale() != 1) return;
  // The summary's top is at 912, so the row's middle comes 25 below its bottom: a height of 98
  // gives 789.
  price_->setPositionY(887 - summary_->getContentSize().height);
  const ChargePoint& offer = serial.get_chargepoint();
  auto* line = add(price_, RichText::create(), {0, 0, anchor::left});
  line->append(RichText::text(tr("save_price_lab"), 30, colors::grey));
  line->append(RichText::text(sf("%d ", priceToPay(offer)), 30, colors::price));
  line->append(RichText::picture("image/norva_small_kcoin.png"));
  // 0 means there is no former price to show; the coupon mark is then left out as well.
  const int formerly = formerPrice(offer.get_origin_gold(), priceToPay(offer));
  if (formerly == 0) return;

  // Places a node to the right of another by its measured edge, so the earlier one must already
  // have its text.
  const auto behind = [](const Node* node, float gap) {
    return Place{node->getBoundingBox().right() + gap, 0, anchor::left};
  };
  const Text* label = addText(price_, tr("orgin_lab"), 26, behind(line, 15), colors::grey);
  const Text* former = addStruckText(price_, sf("%d", formerly), 26, behind(label, 2));
  if (offer.get_buy_way() == "coupon") addPicture(price_, "coupon_icon.png", behind(former, 19));
}

void SerialDetails::showContent(const std::string& markup) {
  const std::string content = plainSerialText(markup);
  content_->removeAllChildren();
  if (content.starts_with("http://")) {
    auto* picture = add(content_, AnyImageView::create(false), {0, 0, anchor::topLeft});
    // Set before the address, so that no change of texture is missed. The size is fitted now and
    // again whenever the texture changes.
    picture->setOnTextureChanged([this](ImageView* loaded) { fitContent(loaded); });
    picture->setImageURL(content);
    fitContent(picture);
  } else {
    Text* text = addText(content_, content, 26, {10, 0, anchor::topLeft}, colors::grey);
    text->setMaxLineWidth(1280);
    fitContent(text);
  }
}

// Content of height 300 gets an inner height of 475 and cannot be scrolled; one of 900 gets 900,
// with 425 to scroll. Its top is anchored at the inner height, so short content starts at the top,
// too. Only content that overflows can take the focus, and only then does Down from the buy button
// lead to it.
void SerialDetails::fitContent(Node* content) {
  const float height = std::max(contentSize.height, content->getContentSize().height);
  content_->setInnerContainerSize({contentSize.width, height});
  content->setPositionY(height);
  content_->jumpToTop();
  content_->setFocusEnabled(height > contentSize.height);
  buttons_[SerialAction::buy]->setDownFocusWidget(content_->isFocusEnabled() ? content_ : nullptr);
}

bool SerialDetails::scrollContent(float distance) {
  const float range = content_->getInnerContainerSize().height - contentSize.height;
  const float percent = content_->getScrolledPercent();
  if (range <= 0 || (distance < 0 && percent <= 0)) return false;
  // Turns a distance into a share of the scrollable range: with an inner height of 1415 the range
  // is 940, and 470 adds 50 percent.
  content_->jumpToPercent(percent + 100 * distance / range);
  return true;
}
