#pragma once

#include "protocol/WebProtocol1.h"
#include "ui/controls/Tile.h"
#include "ui/list/LongList.h"

class Avatar;
class NumberBadge;

/// What marks the chat's open page.
inline constexpr Color chatLineColor{44, 161, 68, 255};
Layout* addLine(Node* parent, const Place& place, Color color = chatLineColor);

/// A partner in the chat's column; the current one is drawn as a tab of the page beside it. Without a partner it
/// stands for the friend picker.
class ConversationItem : public LongListItem<Tile> {
 public:
  static constexpr Size size{119, 117};

  static ConversationItem* create() { return make<ConversationItem>(); }
  bool init() override;

  void setData(const ptc::userinfo& partner);
  const ptc::userinfo& getConverstationData() const { return partner_; }
  void setIsCurrentPage(bool current);

 private:
  void build(Node* content) override;
  void fill() override;
  void showPartner();
  void showTab();

  ptc::userinfo partner_;
  bool current_ = false, pressed_ = false, columnHasFocus_ = true;
  ImageView *background_ = nullptr, *selection_ = nullptr, *addFriend_ = nullptr, *status_ = nullptr;
  Layout *rightLine_ = nullptr, *bottomLine_ = nullptr, *topLine_ = nullptr;
  Avatar* avatar_ = nullptr;
  NumberBadge* unread_ = nullptr;
};
