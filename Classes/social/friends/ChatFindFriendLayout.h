#pragma once

#include "core/Base.h"
#include "protocol/WebProtocol1.h"

class PagedGrid;

/// Searches players by name or number, and recommends some meanwhile.
class ChatFindFriendLayout : public Layout {
 public:
  /// The focus leaves to the tab on the left.
  static ChatFindFriendLayout* create(Widget* tab) { return make<ChatFindFriendLayout>(tab); }
  explicit ChatFindFriendLayout(Widget* tab) : tab_(tab) {}
  bool init() override;

  /// Without any the recommended ones show.
  void setData(const std::vector<ptc::userinfo>& found);

 private:
  void getRecommentList();
  void getSearchUserList(const std::string& text);

  Widget* const tab_;
  std::vector<ptc::userinfo> recommended_, shown_;
  bool showsFound_ = false;
  Text* label_ = nullptr;
  PagedGrid* grid_ = nullptr;
};
