#pragma once

// What the screens that sell have in common.

#include "core/Purchase.h"
#include "ui/Build.h"
#include "ui/focus/FocusMoves.h"

class NorvaScene;
class TabColumn;

namespace colors {
inline constexpr Color price{249, 228, 61, 255};
inline constexpr Color discount{43, 208, 67, 255};
}  // namespace colors

inline const ButtonLook couponButton{"use_coupont_btn_normal.png", "use_coupont_btn_select.png", ""};
inline const ButtonLook giftButton{"gift_to_friend_normal.png", "gift_to_friend_select.png", ""};

RichText::Element currencyPicture(Currency currency);
/// The label, the amount in yellow, the currency's picture.
void writeAmount(RichText* line, const std::string& label, int amount, float fontSize,
                 Currency currency = Currency::gold);
RichText* addAmount(Node* parent, const std::string& label, int amount, float fontSize, const Place& place,
                    Currency currency = Currency::gold);
/// The user's gold, which it follows.
void addBalance(Node* parent, const std::string& label, float fontSize, const Place& place);
/// A price that doesn't hold any more.
Text* addStruckText(Node* parent, const std::string& text, float fontSize, const Place& place);
/// A line in the middle of the column of tabs.
RichText* addColumnBalance(Node* screen, float y);
void writeColumnBalance(RichText* line, const std::string& text, float fontSize, Currency currency);

/// What members save.
RichText* addRateLine(Node* parent, const Place& place);
/// Offers to become a member, or to stay one.
void dressVipButton(Button* button);
/// "8 折", or as this edition says it.
std::string discountText(int percent);
/// A note by its lower left corner, with a dot before it.
void addNote(Node* parent, const std::string& text, float dotX, Point at);
/// A grey hint behind its sign.
RichText* addTip(Node* parent, const std::string& text, float fontSize, const Place& place);

/// The column of tabs, title and hints. The back key leads from a page to its tab, and from there out of the screen.
TabColumn* addTabbedFrame(NorvaScene* screen, const std::string& title, std::function<void(int, bool)> onOpen,
                          std::initializer_list<int> hints = {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
/// The hints that most screens have.
void addUsualHints(Node* screen);
