/*
 * Merges what arrives, what a fetched history holds and what the user sends into one message list
 * per partner, and keeps the conversations beside it with their unread counts and latest times. An
 * arriving batch is corrected, filtered and appended, while a history replaces the partner's list
 * but takes over what is newer. A sent message waits among the unconfirmed and joins its
 * conversation only with the result 0. Players' records are held in memory and passed on to the
 * database. Pointers into the conversations must be used before the list grows or is sorted.
 */
#include "core/ChatLists.h"

#include "core/DBUtil.h"
#include "core/SortRecords.h"
#include "core/user/MyUser.h"
#include "net/http/ServiceTime.h"

// The relation for which findOrBegin() opens no new conversation.
constexpr int blocked = 2;

/// More of a conversation nobody scrolls through, and the messaging service keeps all.
static void dropOldest(std::vector<ptc::ChatMessageEntity>& messages) {
  // Of 503 messages the first 3 go.
  constexpr ptrdiff_t mostKept = 500;
  if (std::ssize(messages) > mostKept) messages.erase(messages.begin(), messages.end() - mostKept);
}

/// No message has an id, and the history may differ in what doesn't show.
static bool saysTheSame(const ptc::ChatMessageEntity& a, const ptc::ChatMessageEntity& b) {
  // The time is left out on purpose: newerThan() has to match messages whose clocks differ, and
  // isKnown() compares the time itself.
  return a.get_from() == b.get_from() && a.get_type() == b.get_type() && a.get_text() == b.get_text() &&
         a.get_uuid() == b.get_uuid() && a.get_isInvite() == b.get_isInvite() && a.get_room_id() == b.get_room_id() &&
         a.get_action_title() == b.get_action_title() && a.get_action_param() == b.get_action_param();
}

/// The messaging service doesn't say it of what the user has written on another device.
static void markOwn(std::vector<ptc::ChatMessageEntity>& messages) {
  for (auto& message : messages)
    if (message.get_from() == MyUser::getAccountID()) message.set_isSelf(1);
}

void ChatLists::clear() {
  conversations_.clear();
  latest_.clear();
  fresh_.clear();
  messages_.clear();
}

// lastSentTime_ stays, so that ids given out later don't repeat earlier ones.
void ChatLists::forgetAccount() {
  clear();
  drafts_.clear();
  unconfirmed_.clear();
  // Together: a list that counts as asked for would stay one of strangers.
  statuses_.clear();
  knownRelations_.clear();
  requests_.clear();
  players_.clear();
}

// --- What arrives

ChatLists::Delivery ChatLists::takeMessages(Messages batch) {
  constexpr int64_t inaccuracy = 3600;  // of the device's clock
  const int64_t now = serviceTime();
  for (auto& message : batch)  // or one with a wrong time would stand before or after all others
    if (message.get_timestamp() < 1 || message.get_timestamp() > now + inaccuracy) message.set_timestamp(now);
  // Must follow the correction of the times, as isKnown() compares them. It looks at the stored
  // messages, not at the rest of the batch.
  std::erase_if(batch, [](const auto& message) { return partnerOf(message) < 1 || isKnown(message); });
  markOwn(batch);
  Delivery delivery;
  for (const auto& message : batch) {
    const int partner = partnerOf(message);
    if (std::ranges::count(delivery.partners, partner) == 0) delivery.partners.push_back(partner);
    messages_[partner].push_back(message);  // messages of one second keep their order
    // Asked before findOrBegin(), which would make the answer false.
    const bool isNew = !find(partner);
    ptc::userinfo* conversation = findOrBegin(partner);
    // Somebody blocked without a conversation: the message is stored, but nothing is counted or
    // shown as new.
    if (!conversation) continue;
    if (isNew) delivery.newPartners.push_back(partner);
    // A negative count starts at 0, and the upper bound leaves room to add one.
    const int64_t unread = std::clamp<int64_t>(conversation->get_unreadnum(), 0, INT32_MAX);
    // Only the partner's messages count as unread, not what the user wrote on another device.
    conversation->set_unreadnum(unread + (message.get_from() == partner));
    conversation->set_lastmsgtime(std::max(conversation->get_lastmsgtime(), message.get_timestamp()));
  }
  // Waits until the loop is through, because sorting moves the records that `conversation` points
  // to.
  sort();
  latest_.insert(latest_.end(), batch.begin(), batch.end());
  dropOldest(latest_);
  for (const int partner : delivery.partners) dropOldest(messages_[partner]);
  // Replaces the previous batch, even if takeFresh() hasn't fetched it.
  fresh_ = std::move(batch);
  return delivery;
}

// Conversations missing from the given list stay as they are. The history is merged first, so that
// the check for newer messages below sees the merged list. takeHistory() works on a copy, because
// the history itself becomes latest_ at the end.
void ChatLists::takeConversations(const std::vector<ptc::userinfo>& conversations, Messages history) {
  if (!conversations.empty() && conversations.front().get_id() > 0)
    takeHistory(conversations.front().get_id(), history);
  for (const ptc::userinfo& user : conversations) {
    ptc::userinfo* known = find(user.get_id());
    if (!known) {
      conversations_.push_back(user);
      continue;
    }
    // Saved before the record is overwritten by the service's, which may be older than what has
    // arrived meanwhile.
    const int64_t unread = known->get_unreadnum(), latest = known->get_lastmsgtime();
    *known = user;
    // Only a message from the partner proves the service's record outdated; then the higher unread
    // count and the known time are kept. With 2 unread known and 1 given, 2 stay.
    const bool isOvertaken = std::ranges::any_of(messagesOf(user.get_id()), [&](const auto& message) {
      return message.get_from() == user.get_id() && message.get_timestamp() > user.get_lastmsgtime();
    });
    if (!isOvertaken) continue;
    known->set_unreadnum(std::max(unread, user.get_unreadnum()));
    known->set_lastmsgtime(latest);
  }
  sort();
  latest_ = std::move(history);
}

/// What has come or gone out since the history was put together, the oldest first.
static std::vector<ptc::ChatMessageEntity> newerThan(const std::vector<ptc::ChatMessageEntity>& history,
                                                     const std::vector<ptc::ChatMessageEntity>& known) {
  // Known messages from up to 60 seconds before the history's end are candidates, and the history
  // is searched twice as far back, as its copy may bear a time 60 seconds lower. If it ends at
  // 1000, known messages after 940 are compared with history after 880. An empty history gives an
  // end of 0, so what is known stays.
  constexpr int64_t inaccuracy = 60;  // what goes out has the time of this device
  int64_t end = 0;
  for (const auto& message : history) end = std::max(end, message.get_timestamp());
  const auto since = [](const auto& messages, int64_t time) {
    std::vector<ptc::ChatMessageEntity> later;
    std::ranges::copy_if(messages, std::back_inserter(later),
                         [=](const auto& message) { return message.get_timestamp() > time; });
    return later;
  };
  std::vector<ptc::ChatMessageEntity> newer = since(known, end - inaccuracy);
  for (const auto& message : since(history, end - 2 * inaccuracy)) {
    const auto same = std::ranges::find_if(newer, [&](const auto& other) { return saysTheSame(message, other); });
    // One entry of the history cancels one known message. A text written twice, but held only once
    // by the history, therefore keeps its second copy.
    if (same != newer.end()) newer.erase(same);
  }
  return newer;
}

// Replaces the partner's list by the history and what is newer. An unconfirmed message is taken
// out of the history when that holds more equal messages than the list does; otherwise confirm()
// would add it a second time. With one "ok" in the list, two in the history and one on its way,
// the last "ok" of the history goes.
void ChatLists::takeHistory(int partner, Messages history) {
  markOwn(history);
  // It may hold what is still on its way, which joins with its result.
  for (const auto& [id, sent] : unconfirmed_) {
    const auto isIt = [&sent = sent](const auto& message) { return saysTheSame(message, sent); };
    if (sent.get_to() == partner &&
        std::ranges::count_if(history, isIt) > std::ranges::count_if(messagesOf(partner), isIt))
      history.erase(std::next(std::find_if(history.rbegin(), history.rend(), isIt)).base());
  }
  // Has to be worked out before the assignment below overwrites the known list.
  const Messages newer = newerThan(history, messagesOf(partner));
  history.insert(history.end(), newer.begin(), newer.end());
  messages_[partner] = std::move(history);
}

// Time and content must both agree, so the same text sent again later is a message of its own.
bool ChatLists::isKnown(const ptc::ChatMessageEntity& message) {
  return std::ranges::any_of(messagesOf(partnerOf(message)), [&](const auto& known) {
    return known.get_timestamp() == message.get_timestamp() && saysTheSame(known, message);
  });
}

ChatLists::Messages ChatLists::takeFresh(int partner) {
  // Empties the whole list, also of what belongs to other partners.
  Messages fresh = std::exchange(fresh_, {});
  std::erase_if(fresh, [=](const auto& message) { return partnerOf(message) != partner; });
  return fresh;
}

// --- Conversations

std::vector<ptc::userinfo> ChatLists::partners(size_t most) {
  std::vector<ptc::userinfo> others;
  others.reserve(std::min(most, conversations_.size()));
  for (const ptc::userinfo& user : conversations_)
    if (others.size() < most && user.get_id() > 0 && user.get_id() != MyUser::getAccountID()) others.push_back(user);
  return others;
}

ptc::userinfo* ChatLists::find(int account) {
  const auto found = std::ranges::find(conversations_, account, [](const auto& user) { return user.get_id(); });
  return found == conversations_.end() ? nullptr : &*found;
}

// A conversation that exists is returned even for a blocked account; being blocked only prevents a
// new one. The new record goes to the end until sort() is called.
ptc::userinfo* ChatLists::findOrBegin(int account) {
  ptc::userinfo* conversation = find(account);
  if (conversation || statusOf(account).relation == blocked) return conversation;
  conversations_.emplace_back().set_id(account);
  return &conversations_.back();
}

const ptc::userinfo* ChatLists::findConversation(int account) {
  return find(account);
}

void ChatLists::removeConversation(int account) {
  std::erase_if(conversations_, [=](const ptc::userinfo& user) { return user.get_id() == account; });
}

void ChatLists::markRead(int account) {
  if (ptc::userinfo* conversation = find(account)) conversation->set_unreadnum(0);
}

void ChatLists::sort() {
  sortRecords(conversations_, [](const ptc::userinfo& user) { return user.get_lastmsgtime(); });
}

int64_t ChatLists::unreadCount() {
  // Negative counts are taken as 0, so one bad record can't hide the unread messages of others.
  int64_t sum = 0;
  for (const ptc::userinfo& partner : conversations_) sum += std::max<int64_t>(partner.get_unreadnum(), 0);
  return sum;
}

const ChatLists::Messages& ChatLists::messagesOf(int account) {
  // A shared empty list, so that asking doesn't create an entry in the map.
  static const Messages none;
  const auto found = messages_.find(account);
  return found == messages_.end() ? none : found->second;
}

// With the user being 7: 7 to 9 and 9 to 7 both give 9, as does 9 to 0, since a missing receiver
// means the user. 9 to 8 and 7 to 7 give -1.
int ChatLists::partnerOf(const ptc::ChatMessageEntity& message) {
  const int user = MyUser::getAccountID(), from = message.get_from(), to = message.get_to();
  if (from == user) return to == user ? -1 : to;
  return to > 0 && to != user ? -1 : from;
}

// --- What the user sends

std::string messageIdOf(const ptc::ChatMessageEntity& sent) {
  // Must be built the same way for addSent() and for whoever calls confirm(), as it is the key in
  // unconfirmed_.
  return std::to_string(static_cast<int32_t>(sent.get_timestamp()));
}

// Three messages sent in second 100 get the times 100, 101 and 102. The message isn't in
// messagesOf() yet; confirm() puts it there.
ptc::ChatMessageEntity ChatLists::addSent(ptc::ChatMessageEntity message) {
  // The time is the id, so two messages of one second don't share theirs.
  lastSentTime_ = std::max(serviceTime(), lastSentTime_ + 1);
  message.set_timestamp(lastSentTime_);
  message.set_isSelf(1);
  message.set_send_status(1);
  return unconfirmed_[messageIdOf(message)] = message;
}

void ChatLists::confirm(const std::string& id, int result) {
  const auto sent = unconfirmed_.find(id);
  // An id that is unknown or already confirmed changes nothing, which keeps a repeated result from
  // adding the message twice.
  if (sent == unconfirmed_.end()) return;
  ptc::ChatMessageEntity message = sent->second;
  message.set_send_status(result);
  // A failed message keeps its place under the same id, so a later result of 0 can still confirm
  // it.
  if (result != 0) return void(sent->second = message);

  // Only the copy may be used from here on, as erasing invalidates `sent`.
  unconfirmed_.erase(sent);
  const int partner = partnerOf(message);
  if (partner < 1) return;
  messages_[partner].push_back(message);
  if (ptc::userinfo* conversation = findOrBegin(partner)) {
    conversation->set_lastmsgtime(std::max(conversation->get_lastmsgtime(), message.get_timestamp()));
    sort();
  }
}

// --- Other accounts

const ChatMessageStatus& ChatLists::statusOf(int account) {
  static const ChatMessageStatus unknown;
  const auto found = statuses_.find(account);
  return found == statuses_.end() ? unknown : found->second;
}

// Also marks the relation as known, even if it equals the default; setActivity() doesn't, as it
// tells nothing of the relation.
void ChatLists::setRelation(int account, int relation) {
  statuses_[account].relation = relation;
  knownRelations_.insert(account);
}

void ChatLists::setActivity(int account, const std::string& game, bool isOnline) {
  statuses_[account].gamestatus = game;
  statuses_[account].state = isOnline;
}

void ChatLists::takeRelationChange(const ptc::NLSType11& change) {
  const int account = change.get_friend_account_id();
  // Keeps one change per account, the latest, at the end of the list.
  std::erase_if(relationChanges_, [=](const auto& other) { return other.get_friend_account_id() == account; });
  relationChanges_.push_back(change);
  setRelation(account, change.get_new_relation());
}

bool ChatLists::beginRequest(const std::string& accounts, int interval) {
  const int now = static_cast<int>(Clock::seconds());  // whatever is done to the calendar
  const auto [last, isNew] = requests_.try_emplace(accounts);
  // A refused call doesn't move the time. With an interval of 60 and a request at 100, 159 is
  // refused and 160 goes through.
  if (!isNew && now - last->second.time < interval) return false;
  last->second.time = now;
  return true;
}

// When a new account would exceed the limit, the whole memory is emptied, and records are read
// from the database again as needed. References given out before are invalid then.
std::shared_ptr<const ptc::userinfo>& ChatLists::playerInMemory(int account) {
  constexpr size_t most = 2000;
  if (players_.size() >= most && !players_.contains(account)) players_.clear();
  return players_[account];
}

void ChatLists::SaveUserinfo(const ptc::userinfo& user) {
  if (user.get_id() < 1) return;
  const auto record = std::make_shared<ptc::userinfo>(user);
  ptc::userinfo::device_info device = user.get_device_info();
  device.set_login_token("");  // the user's own record brings it
  record->set_device_info(device);
  playerInMemory(user.get_id()) = record;
  // The text is made when the database needs it, perhaps on the work thread. That is sound because
  // the shared record isn't changed any more.
  DBUtil::getInstance()->InsertUserInfo(user.get_id(), [record] { return record->to_json(); });
}

ptc::userinfo ChatLists::getUserinfoById(int account) {
  std::shared_ptr<const ptc::userinfo>& record = playerInMemory(account);
  if (!record) {
    ptc::userinfo user;
    const std::string json = DBUtil::getInstance()->GetUserInfoJson(account);
    // A player who isn't found, or whose text can't be read, is remembered as an empty record, so
    // the database isn't asked each time.
    record = std::make_shared<ptc::userinfo>(!json.empty() && user.from_json(json) ? user : ptc::userinfo());
  }
  return *record;
}

void ChatLists::forgetPlayers() {
  // Both stores have to go, or getUserinfoById() would bring back the old records from the other.
  players_.clear();
  DBUtil::getInstance()->forgetPlayers();
}
