/*
 * Answers for friends, profiles, system messages and comments, whose content is mostly worked out
 * from ids and the catalogue instead of being stored. What the user changes, such as relations,
 * remarks and read messages, is kept in Social and laid over the fixed players, so relations are
 * read through relationTo and not from a player directly. User records start in recordOf, and
 * addPage extends them for a profile page. Likes and reports of comments go to GamePages instead.
 */
#include <set>
#include <sstream>

#include "core/Capped.h"
#include "demo/Actions.h"
#include "demo/Paging.h"
#include "demo/world/Account.h"
#include "demo/world/Catalogue.h"
#include "demo/world/GamePage.h"
#include "demo/world/Players.h"
#include "demo/world/Skins.h"
#include "demo/world/Videos.h"
#include "protocol/WebProtocol3.h"
#include "protocol/WebProtocol6.h"
#include "protocol/WebProtocol8.h"

// Friends, profiles, system messages, and the list of all comments.

namespace demo {

namespace {

// Messages 1 to 3 start out unread; those with higher ids count as read from the beginning.
constexpr int kNewMessages = 3;

struct Social {
  // By account id. An entry here replaces the relation that the player came with, even when it is
  // set back to STRANGER.
  std::map<int, Relation> changed;
  std::map<int, std::string> remarks;
  // Both are kept and returned as plain text; nothing here takes the lists apart.
  std::string remindedBy = "4,1,3,0", seenBy = "4,1,3";
  std::set<int> readMessages;

  bool isUnread(int message) const { return message <= kNewMessages && !readMessages.contains(message); }
};

Relation relationTo(int id, const State& state) {
  const auto& changed = state.part<Social>().changed;
  return changed.contains(id) ? changed.at(id) : anyPlayer(id).relation;
}

// Splits at commas and drops what does not start with a positive number: "4,,x,7" gives 4 and 7.
// Order and repeats are kept, so an id asked for twice is answered twice.
std::vector<int> idsIn(const Query& query) {
  std::vector<int> ids;
  std::istringstream list(query.text("account_ids"));
  for (std::string id; std::getline(list, id, ',');)
    if (std::atoi(id.c_str()) > 0) ids.push_back(std::atoi(id.c_str()));
  return ids;
}

// The user's own record is filled from the state and may carry the skin in use; the others come
// from the players. Reading a remark by index creates an empty one where none was kept, so the
// remark name is then empty.
ptc::userinfo recordOf(int id, const State& state) {
  ptc::userinfo user;
  if (id == state.accountId) {
    describeUser(state, user);
    if (const auto skin = skinInUse(state)) user.set_skin(*skin);
    return user;
  }
  describePlayer(anyPlayer(id), state.url, user);
  // Set from the id that was asked for, so the record answers to it whatever player anyPlayer
  // returned.
  user.set_id(id);
  user.set_remark_name(state.part<Social>().remarks[id]);
  return user;
}

// Expects a record from recordOf, since it reads the id, level, nickname and avatar. Remainders of
// the id decide how much there is, so the amounts stay the same between requests without being
// stored: another player with id 14 gets two games, five achievements and four videos.
void addPage(ptc::userinfo& user, const State& state) {
  const int id = user.get_id(), first = findPlayer(id) ? findPlayer(id)->game : 1;
  std::vector<int> played;
  // Walks the catalogue in steps of 7 from the player's game and wraps around at its end: a first
  // of 3 gives the places 2 and 9, taken modulo the number of games.
  for (int n = 0; n < 2 + id % 2; ++n) played.push_back(games()[(first - 1 + 7 * n) % games().size()].id);
  // For the user's own page the real list replaces the invented one. Its numbers have to be in the
  // catalogue, because the result of findGame is used directly below.
  if (id == state.accountId) played = state.played;
  for (const int number : played) {
    const Game& game = *findGame(number);
    auto& record = user.get_history_games().emplace_back();
    record.set_game_id(game.id);
    record.set_game_name(game.name);
    record.set_screenshot(state.picture(game.screenshot()));
    record.set_title_pic(state.picture(std::string("covers/") + game.picture));
  }
  for (int n = 0; n < id % 9; ++n) {
    auto& achievement = user.get_achievement_info().emplace_back();
    achievement.set_back_image(state.picture("tasks/badge-" + std::to_string(1 + n % 6)));
    achievement.set_fore_image(state.picture("titles/" + std::to_string(1 + n % 3)));
  }
  for (int n = 0; n < id % 5; ++n) {
    auto& video = user.get_selected_video().emplace_back(shortVideo(videoId(first, n + 1), state));
    // Replaces the video's author, so that it appears as the work of the profile's owner.
    video.set_account_id(id);
    video.set_nickname(user.get_nickname());
    video.set_avatar(user.get_avatar());
  }
  if (id % 3 == 0) user.get_arena_video().push_back(battleVideo(videoId(10, 1), state, id));
  const std::array<std::string, 3> figures[] = {{"当前状态", "", "current status"},
                                                {"游戏时长", std::to_string(12 * user.get_level()) + " 小时", ""},
                                                {"粉丝", std::to_string(id % 97), ""},
                                                {"获赞", std::to_string(id % 613), ""}};
  for (const auto& [title, content, flag] : figures) {
    auto& item = user.get_info().emplace_back();
    item.set_title(title);
    item.set_content(content);
    item.set_flag(flag);
  }
}

void showUsers(const Query& query, State& state, ptc::GetUserInfo::response& reply) {
  for (const int id : idsIn(query)) {
    ptc::userinfo& user = reply.get_users_info().emplace_back(recordOf(id, state));
    if (query.text("extra") == "evhs") addPage(user, state);
  }
}

// --- Relations

void listFriends(const Query& query, State& state, ptc::GetChatFriendList::response& reply) {
  const int type = query.number("type");
  // Types 1 to 3 ask for friends, followed and fans; other numbers give the blocked.
  const Relation wanted = type == 1 ? FRIEND : type == 2 ? FOLLOWED : type == 3 ? FAN : BLOCKED;
  std::vector<ptc::userinfo> all;
  for (const Player& player : players())
    if (relationTo(player.id, state) == wanted) all.push_back(recordOf(player.id, state));
  // Relations can also be changed for ids outside the players, so these are added from the
  // changes. Leaving out the ids that findPlayer knows keeps players from being listed twice.
  for (const auto& [id, relation] : state.part<Social>().changed)
    if (!findPlayer(id) && relation == wanted) all.push_back(recordOf(id, state));
  // Friends and followed go out whole, and just the types above 2 are cut into pages.
  reply.get_content() = type > 2 ? askedPage(all, query) : all;
}

void recommend(const Query&, State& state, ptc::GetRecommentFriendList::response& reply) {
  for (const Player& player : players())
    if (relationTo(player.id, state) == STRANGER)
      reply.get_content()
          .emplace_back(recordOf(player.id, state))
          .set_recommend_reason(std::string("也在玩 ") + findGame(player.game)->name);
}

void search(const Query& query, State& state, ptc::SearchUser::response& reply) {
  // Part of a nickname is enough, but an id has to match in full, so 12 does not find player 120
  // by id. An empty target is contained in every nickname and so finds all players.
  const std::string target = query.text("target");
  for (const Player& player : players())
    if (player.nickname.find(target) != std::string::npos || std::to_string(player.id) == target)
      reply.get_content().push_back(recordOf(player.id, state));
}

void showRelations(const Query& query, State& state, ptc::GetUserOnlineStatus::response& reply) {
  for (const int id : idsIn(query)) {
    auto& status = reply.get_content().emplace_back();
    status.set_id(id);
    status.set_rel(relationTo(id, state));
  }
}

void showRelation(const Query& query, State& state, ptc::GetUserRelation::response& reply) {
  ptc::GetUserRelation::response::relationship content;
  content.set_rel(relationTo(query.number("account_id"), state));
  reply.set_content(content);
}

// Splits the old relation into two facts, who follows whom, changes them by the action and joins
// them again. Action 1 turns a FAN into a FRIEND, -1 turns a FRIEND into a FAN, 0 turns a FRIEND
// into FOLLOWED, and 2 blocks.
void changeRelation(const Query& query, State& state, ptc::ReportRelationChange::response& reply) {
  const int id = query.number("account_id"), action = query.number("action");
  const Relation before = relationTo(id, state);
  // Action -1 ends the user's own following, 1 starts it, and the others leave it as it was.
  const bool follows = action == 1 || (action != -1 && (before == FOLLOWED || before == FRIEND));
  // Action 0 removes the other side's following, so a FAN becomes a STRANGER.
  const bool isFan = action != 0 && (before == FAN || before == FRIEND);
  // A second device may unfollow somebody whom the first has blocked.
  const bool isBlocked = action == 2 || (before == BLOCKED && (action == -1 || action == 0));
  // Blocking wins over both facts, and what stood before it is forgotten: action 1 on a blocked
  // player gives FOLLOWED, even if the two were friends earlier.
  const Relation now = isBlocked ? BLOCKED : follows ? (isFan ? FRIEND : FOLLOWED) : isFan ? FAN : STRANGER;
  state.part<Social>().changed[id] = now;
  ptc::ReportRelationChange::response::relationship content;
  content.set_res(0);
  content.set_rel(now);
  reply.set_content(content);
  ptc::NLSType11 notice;
  notice.set_friend_account_id(id);
  notice.set_new_relation(now);
  // Sent in addition to the reply, with the same new relation; the number 11 goes with the
  // NLSType11 content.
  state.push(11, notice.to_json());
}

void showRemark(const Query& query, State& state, ptc::GetCertainUserRemark::response& reply) {
  reply.set_remark(state.part<Social>().remarks[query.number("account_id")]);
}

void keepRemark(const Query& query, State& state) {
  state.part<Social>().remarks[query.number("account_id")] = query.text("remark");
}

void listPhrases(const Query&, State&, ptc::GetCommonSentence::response& reply) {
  reply.get_content() = {"你好，一起玩吗？", "稍等，马上来！", "打得漂亮！", "今天先到这里，下次再约。"};
}

void listReportTypes(const Query&, State&, ptc::GetReportUserTitleList::response& reply) {
  reply.get_return_code() = {"辱骂或骚扰", "发布广告", "恶意挂机", "头像或昵称违规"};
}

// --- The user's own settings

void showPrivacy(const Query&, State& state, ptc::GetFriendPermisstion::response& reply) {
  ptc::GetFriendPermisstion::response::VipInfoPage page;
  page.set_account_id(state.accountId);
  page.set_new_message_remind(state.part<Social>().remindedBy);
  page.set_personal_info_lookup(state.part<Social>().seenBy);
  reply.set_content(page);
}

void keepPrivacy(const Query& query, State& state, ptc::SetFriendPermisstion::response& reply) {
  // A setting that the query leaves out keeps its value, whereas one sent as an empty text is
  // stored as empty. Reading both without the check would wipe the one that was not sent.
  if (query.fields.contains("new_message_remind")) state.part<Social>().remindedBy = query.text("new_message_remind");
  if (query.fields.contains("personal_info_lookup")) state.part<Social>().seenBy = query.text("personal_info_lookup");
  reply.set_msg("设置已保存");
}

void keepBackground(const Query& query, State& state, ptc::SetBackgourd::response& reply) {
  // The number of files goes into the name, so the path changes as files are added and a new
  // picture need not take the place of an earlier one.
  const std::string path = "/uploads/background-" + std::to_string(state.files.size()) + ".png";
  std::string& background = currentAccount(state).background;
  // Going back to the default stores an empty text and serves nothing; otherwise the address of
  // the uploaded picture is kept.
  background = query.number("is_default") == 1 ? "" : state.serve(path, "image/png", query.text("image_data"));
  reply.set_background_img(background);
  reply.set_msg("背景已更换");
}

// --- System messages

void listMessages(const Query& query, State& state, ptc::get_messagelist::response& reply) {
  ptc::get_messagelist::response::messagelist list;
  // Each of the nine messages takes its own game, so the catalogue needs at least nine.
  std::vector<ptc::get_messagelist::response::messagelist::message_entity> all(9);
  for (int n = 0; auto& message : all) {
    const Game& game = games()[n];
    // Up to here n is the game's place from 0, and from here on the message's id from 1. The game
    // therefore has to be picked before this line, and the unread check after it.
    message.set_id(++n);
    message.set_msg_type(1);
    message.set_sender("Norva 运营团队");
    // The age grows with the square of the id, so the list runs from newest to oldest: 8 hours for
    // message 1, 32 for message 2 and 648 for message 9.
    message.set_create_time(std::time(nullptr) - n * n * 8 * 3600);
    message.set_unread(state.part<Social>().isUnread(n));
    message.set_title(std::string("《") + game.name + (n % 3 == 2 ? "》新海报" : "》现已上线"));
    // Messages 2, 5 and 8 are posters, whose content is the address of a picture and not HTML. The
    // title uses the same test, and the two have to agree.
    message.set_content(n % 3 == 2 ? state.picture(std::string("covers/") + game.picture)
                                   : std::string("<p>") + game.description +
                                         "</p>\n<p>无需下载，打开&ldquo;全部游戏&rdquo;就能玩。</p>");
    // This is a copy, so the changed parameters must be set again to reach the message.
    auto parameters = message.get_action_params_v2();
    parameters.set_game_id(game.id);
    message.set_action_params_v2(parameters);
    message.set_action_page_v2(1);
    message.set_action_name_v2("去看看");
  }
  // Counts all messages and not just those on the page.
  list.set_total(static_cast<int>(all.size()));
  list.set_page(query.number("page"));
  list.get_msg_list() = askedPage(all, query);
  reply.set_msg_list(list);
}

void readMessage(const Query& query, State& state) {
  // Other ids may end up in the set too, without effect, since isUnread is false for ids above
  // kNewMessages anyway.
  state.part<Social>().readMessages.insert(query.number("msgid"));
}

// --- Comments

template <int first, int count>
void listComments(const Query& query, State& state, ptc::GetGameCommentList::response& reply) {
  static constexpr const char* opinions[] = {"一上手就停不下来，节奏把握得很好。",
                                             "音乐和美术都是一流的，推荐给所有人。",
                                             "有几关很难，不过通关那一刻真的值了。", "适合和朋友一起玩。"};
  // A page holds 20 comments, and a page number below 1 counts as the first.
  const int game = query.number("game_id"), skipped = 20 * std::max(query.number("page") - 1, 0);
  ptc::GetGameCommentList::response::Comment page;
  // With first 3 and count 27, page 1 gives n from 3 to 22 and page 2 from 23 to 29. Page 3 would
  // start at 43, beyond the end of 30, and stays empty.
  for (int n = first + skipped; n < first + std::min(count, skipped + 20); ++n) {
    ptc::CommentEntity& comment = page.get_comment_list().emplace_back();
    describePlayer(somePlayer(game + n), state.url, comment);
    // A hundred ids for each game keep the comments of different games apart, as n stays below 30:
    // game 12 and n 3 give 1203. The product is made in 64 bits, so a large game number does not
    // overflow it.
    comment.set_id(cappedSum(int64_t{100} * game, n));
    comment.set_account_id(somePlayer(game + n).id);
    comment.set_content(opinions[n % std::size(opinions)]);
    describeMarks(state, 60 - n, comment);
    comment.set_create_time(std::time(nullptr) - n * 36 * 3600);
    comment.set_update_time(comment.get_create_time());
    comment.set_game_time(std::to_string(3 + n) + " 小时");
  }
  reply.set_comment(page);
}

void listCommentReasons(const Query&, State&, ptc::GetReportCommentList::response& reply) {
  for (int id = 0; const char* text : {"广告或垃圾信息", "人身攻击", "剧透", "与游戏无关"}) {
    ptc::ReportEntity& reason = reply.get_report_content().emplace_back();
    reason.set_id(++id);
    reason.set_content(text);
  }
}

// A report is noted and ends the call, leaving likes alone. Any other action switches the like on
// or off, so sending it twice restores the first state.
void likeOrReport(const Query& query, State& state, ptc::ReportOrSupportCommentHttp::response& reply) {
  if (query.text("action") == "report") {
    state.part<GamePages>().reportedComments.insert(query.number("id"));
    return reply.set_msg("举报已提交");
  }
  auto& liked = state.part<GamePages>().likedComments;
  // The number of erased entries tells what was there: 0 means the comment was not liked and is
  // now to be, 1 that the like has just been taken back.
  const bool likes = liked.erase(query.number("id")) == 0;
  if (likes) liked.insert(query.number("id"));
  reply.set_msg(likes ? "已点赞" : "已取消点赞");
}

}  // namespace

int countUnreadMessages(const State& state) {
  int count = 0;
  // Ids above kNewMessages are never unread, so the loop can stop there; each unread message adds
  // 1 as a bool.
  for (int message = 1; message <= kNewMessages; ++message) count += state.part<Social>().isUnread(message);
  return count;
}

void addSocialActions(Actions& actions) {
  actions.add("User/get_users_info", replying(showUsers));
  actions.add("User/set_background_image", replying(keepBackground));
  actions.add("Friend/my_friend", replying(listFriends));
  actions.add("Friend/get_recommend_friends", replying(recommend));
  actions.add("Friend/search", replying(search));
  actions.add("Friend/online_status", replying(showRelations));
  actions.add("Friend/relation", replying(showRelation));
  actions.add("Friend/operate", replying(changeRelation));
  actions.add("Friend/get_remark", replying(showRemark));
  actions.add("Friend/remark", doing(keepRemark));
  actions.add("Friend/common_sentence", replying(listPhrases));
  actions.add("Friend/get_report_type", replying(listReportTypes));
  // Answers with fixed JSON text and keeps nothing of the report.
  actions.add("Friend/set_report_message",
              [](const Query&, State&) { return R"({"ret":0,"return_mes":"举报已提交，感谢你的反馈"})"; });
  actions.add("Friend/get_friend_privacy", replying(showPrivacy));
  actions.add("Friend/set_friend_privacy", replying(keepPrivacy));
  actions.add("Message/msg_list", replying(listMessages));
  actions.add("Message/read_msg", doing(readMessage));
  // The two lists share one numbering: this one takes n from 0 to 2 and the next 3 to 29, so no
  // comment appears in both. Changing one range means changing the other.
  actions.add("GameList/get_select_comment_list", replying(listComments<0, 3>));
  actions.add("GameList/get_comment_list", replying(listComments<3, 27>));
  actions.add("GameList/report_content", replying(listCommentReasons));
  actions.add("GameList/laud_report", replying(likeOrReport));
  actions.acknowledge({"Tim/query_secy_message", "video/share_video", "video/complain_video"});
}

}  // namespace demo
