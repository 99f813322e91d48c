#pragma once

#include "social/chat/ConversationItem.h"

/// The left of the chat: the way to the friend picker, then the partners. A page opens where the focus rests, or at
/// once by a click.
class ConversationColumn : public Layout {
 public:
  /// A partner without an id stands for the picker. `entered`: the focus belongs into the page.
  using OnChoice = std::function<void(const ptc::userinfo& partner, bool entered)>;

  static ConversationColumn* create(OnChoice onChoice) { return make<ConversationColumn>(std::move(onChoice)); }
  explicit ConversationColumn(OnChoice onChoice) : onChoice_(std::move(onChoice)) {}
  bool init() override;

  void UpdateConverstationListView(std::vector<ptc::userinfo> partners);
  const std::vector<ptc::userinfo>& getPartners() const { return partners_; }
  void putFirst(const ptc::userinfo& partner);
  /// Below 1: the picker.
  void setCurrent(int account);
  void setLit(bool lit);
  /// The picker's when the open conversation isn't listed.
  ConversationItem* getCurrentItem() const { return itemOf(currentPeerId_); }

 private:
  ConversationItem* itemAt(int index) const { return static_cast<ConversationItem*>(list_->getItem(index)); }
  /// The picker's when the partner isn't listed.
  ConversationItem* itemOf(int account) const;
  ConversationItem* makeItem();
  /// Those of all partners, in one request, some frames later if there are many.
  void askForAvatars(size_t first, std::vector<int> missing);
  void focusMoved(Widget* gained);
  void showRest();

  const OnChoice onChoice_;
  std::vector<ptc::userinfo> partners_;
  int currentPeerId_ = -1;
  bool lit_ = false;
  LongList* list_ = nullptr;
  ImageView* columnBackground_ = nullptr;  // below the items
  Layout* columnLine_ = nullptr;
};
