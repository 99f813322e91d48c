/*
 * Offers a search above a grid of players, which shows either recommended or found ones. Two
 * requests feed it on their own: the recommended players are asked for once, at the start, and
 * kept; each search brings its own result. Both end in setData, which picks the source and copies
 * it into shown_ for the grid. showsFound_ keeps recommendations that arrive late from replacing a
 * result.
 */
#include "social/friends/ChatFindFriendLayout.h"

#include "Android/Toast.h"
#include "core/Analytics.h"
#include "core/ChatLists.h"
#include "core/Global.h"
#include "core/entries/Social.h"
#include "core/text/Encoding.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/WebProtocol6.h"
#include "protocol/WebProtocol8.h"
#include "social/Players.h"
#include "social/friends/FriendChatItem.h"
#include "social/friends/FriendGrid.h"
#include "ui/Build.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/TextInput.h"
#include "ui/list/PagedGrid.h"

bool ChatFindFriendLayout::init() {
  if (!Layout::init()) return false;
  setContentSize(Size{1338, 910});
  TextInput* field = addInput(this, tr("chat_serarch_textinput_hint"), {669, 870, anchor::top, {797, 76}});
  Button* search =
      addButton(this, plainButton, tr("chat_find_friend_btn_title"), {669, 758, anchor::top}, [this, field] {
        NorvaAnalytics(162);
        getSearchUserList(field->getText());
      });
  field->setLeftFocusWidget(tab_);
  search->setLeftFocusWidget(tab_);
  label_ = addText(this, "", 36, {28, 475, anchor::bottomLeft});
  // Two columns of 669 fill the width of 1338, and each item is centred in its cell, at half of
  // 669 by 194.
  const GridShape shape{.view = {1338, 468},
                        .columns = 2,
                        .cell = {669, 194},
                        .item = {334.5, 97, anchor::center},
                        .band = GridShape::Band{112, 182, 418, 448},
                        .bar = Point{1340, 234}};
  const auto fill = [](FriendChatItem* item, const ptc::userinfo& user) {
    // The account is copied into the listener, as `user` is only a reference for the length of
    // this call.
    item->setData(user);
    item->addClickEventListener([account = user.get_id()](Widget*) { screens::openProfile(account); });
  };
  grid_ = add(this, PagedGrid::create(shape, gridItems<FriendChatItem>(shown_, fill)), {0, 0});
  grid_->setNeighbours(tab_, nullptr, search);

  // Comes after the grid is made, since the request is tied to it.
  getRecommentList();
  return true;
}

void ChatFindFriendLayout::getRecommentList() {
  const auto take = [this](const ptc::GetRecommentFriendList::response& reply) {
    recommended_ = reply.get_content();
    // An empty list stands for "show the recommended ones". While a result is on show they are
    // only stored, and appear after a search that finds nobody.
    if (!showsFound_) setData({});
  };
  askServer(grid_, ptc::GetRecommentFriendList(), take, FAILURE_ON_PAGE);
}

void ChatFindFriendLayout::getSearchUserList(const std::string& text) {
  if (text.empty()) return PopToast(tr("chat_search_str_empty_tips"));
  ptc::SearchUser request;
  request.set_target(UrlEncode(text));
  request.set_ver(Global::getVersionCode());
  const auto take = [this](const ptc::SearchUser::response& reply) {
    for (const ptc::userinfo& user : reply.get_content()) ChatLists::SaveUserinfo(user);
    askForStates(accountsOf(reply.get_content()));
    // A search without result goes on to setData all the same, which brings the recommended
    // players back under their own label.
    if (reply.get_content().empty()) PopToast(tr("chat_search_empty_tips"));
    setData(reply.get_content());
  };
  askServer(this, request, take, FAILURE_RETRY);
}

void ChatFindFriendLayout::setData(const std::vector<ptc::userinfo>& found) {
  showsFound_ = !found.empty();
  shown_ = showsFound_ ? found : recommended_;
  label_->setString(tr(showsFound_ ? "chat_search_result_lab" : "chat_recomment_friend_lab"));
  label_->setVisible(!shown_.empty());
  LoadState::of(grid_)->setVisible(!showsFound_);  // it stands for the recommended ones
  grid_->reload();
  // The new list may be shorter than the old one, so the old scroll position means nothing to it.
  grid_->getTable()->jumpToTop();
}
