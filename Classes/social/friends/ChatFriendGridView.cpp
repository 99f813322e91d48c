/*
 * Fits the shared grid to the friends screen: it says where a pick leads, how pages are asked for,
 * and keeps a line that counts who is online. News of a changed relation comes as an event or as a
 * push, and both ways end in relationChanged, which decides whether this list must load again.
 */
#include "social/friends/ChatFriendGridView.h"

#include "core/ChatLists.h"
#include "core/entries/Social.h"
#include "core/text/NorvaLanguage.h"
#include "social/Players.h"
#include "ui/Build.h"
#include "ui/Listen.h"
#include "ui/ServerRequest.h"

static void visit(const ptc::userinfo& user) {
  user.get_id() == assistantAccount ? screens::showChatWith(user) : screens::openProfile(user.get_id());
}

ChatFriendGridView::ChatFriendGridView(FriendList list)
    : FriendGrid(list,
                 {.view = {1338, 870},
                  .columns = 2,
                  .cell = {669, 194},
                  .item = {334.5, 97, anchor::center},
                  .band = GridShape::Band{112, 182, 932, 962},
                  .bar = Point{1340, 435}},
                 ::visit) {}

bool ChatFriendGridView::init() {
  if (!FriendGrid::init()) return false;
  online_ = addText(this, "", 36, {1294, 918, anchor::topRight});
  const auto take = [this](const ptc::NLSType11& change) {
    relationChanged(change.get_friend_account_id(), static_cast<Relation>(change.get_new_relation()));
  };
  on(this, events::user_relation_change_action, take);
  // The subtype is tested first, so other pushes are never parsed. One whose JSON can't be read is
  // dropped.
  on<I_NlsNotify::kPush>(this, [take](const DiriziDara::NlsNotify& push) {
    constexpr int relationPush = 11;
    ptc::NLSType11 change;
    if (push.subType == relationPush && change.from_json(push.json)) take(change);
  });
  return true;
}

void ChatFriendGridView::ask(const ptc::GetChatFriendList& request, std::function<void(const Reply&)> onReply) {
  askServer(this, request, std::move(onReply), FAILURE_RETRY_ON_PAGE);
}

// The base calls this for friends and followed players only, so the line stays blank in the other
// lists. State 1 counts as online: states 1, 0 and 1 give 2 of 3.
void ChatFriendGridView::statesChanged() {
  const auto online =
      std::ranges::count(users_, 1, [](const auto& user) { return ChatLists::statusOf(user.get_id()).state; });
  online_->setVisible(!users_.empty());
  online_->setString(sf(tr("chat_current_online_lab"), static_cast<int>(online), static_cast<int>(users_.size())));
}
