/*
 * Serves the video pages from made-up entries, together with what the user records, likes,
 * comments on and publishes. A video is little more than its id: the game, author, figures and
 * names are computed from it on demand, so the same id gives the same video in every list. What
 * the user changes is kept in Videos, a part of State, and is laid over the computed values.
 * Requests pass through forPage for the slice to show and through describeVideo, shortVideo or
 * battleVideo for the entries. keepShortVideo and keepBattleVideo add new recordings from outside.
 */
#include <json/json.h>

#include <algorithm>
#include <set>

#include "demo/Actions.h"
#include "demo/world/Account.h"
#include "demo/world/Catalogue.h"
#include "demo/world/Players.h"
#include "demo/world/Regions.h"
#include "demo/world/Shop.h"
#include "demo/world/Videos.h"
#include "protocol/AllProtocols.h"

// Videos: the centre's lists, likes and bullet comments, and the user's own.

namespace demo {

namespace {

constexpr int kPerGame = 14, kBattlesPerGame = 25, kPlaceOffer = 77001;
constexpr int kHour = 3600;

struct Comment {
  int id, account, second;
  std::string text;
};

struct Recording {
  // Must stay ahead of recordedAt, whose default is computed from it.
  int id;
  std::string name = {};    // empty until it is published
  int64_t convertedAt = 0;  // likewise
  // Spreads the recordings over the last two days by the id's final digit: an id ending in 3 was
  // recorded 15 hours ago.
  int64_t recordedAt = std::time(nullptr) - id % 10 * 5 * kHour;
};

struct Videos {
  std::set<int> liked;
  // Holds only the views added in this state; describeVideo adds them to a number computed from
  // the id.
  std::map<int, int> views;
  std::map<int, std::vector<Comment>> comments;
  // The ready-made comments of each video use the ids 1 to 7, so starting at 100 keeps the user's
  // comments apart from them.
  int nextComment = 100;

  // Published and unpublished recordings share this list; listOwn parts them by convertedAt.
  std::vector<Recording> own = {{videoId(1, 51)},
                                {videoId(5, 52)},
                                {videoId(18, 53)},
                                {videoId(2, 54), "极光下的漂移", std::time(nullptr) - 6 * kHour}};
  int places = 3, publishedToday = 0;
  std::vector<std::pair<int, std::string>> battles = {{videoId(kFightingGame, 61), "最后一秒反杀"},
                                                      {videoId(kFightingGame, 62), "十连胜纪念"}};
  // Shared by short and battle videos and only ever raised, so a number isn't given out again
  // after a deletion. It starts above the 51 to 54 and 61 to 62 used here.
  int nextOwn = 63;
};

// The digits above the last two are the game, so video 1807 belongs to game 18. An unknown game
// falls back to the first one instead of failing.
const Game& gameOf(int video) {
  const Game* game = findGame(video / 100);
  return game ? *game : games().front();
}

/// Somebody who has spoken or played: the user, or another.
template <class Record>
void describeAuthor(int account, const State& state, Record& record) {
  // The user is described from State instead, so the current nickname shows on old comments and
  // battles as well.
  if (account != state.accountId) return describePlayer(anyPlayer(account), state.url, record);
  record.set_nickname(state.nickname);
  record.set_avatar(state.url + currentAccount(state).avatar);
}

template <class Record>
void describeVideo(int id, const State& state, Record& video) {
  const Game& game = gameOf(id);
  // A reference is needed, since views is changed below even though the state is passed as const.
  auto& videos = state.part<Videos>();
  video.set_game_id(game.id);
  video.set_game_name(game.name);
  video.set_short_game_name(game.name);
  video.set_short_pic(state.picture(std::string("stills/") + game.picture));
  video.set_video_url(videoUrl(id, state));
  video.set_share_url(state.url + "/news?video=" + std::to_string(id));
  video.set_convert_time(std::time(nullptr) - id % 100 * 9 * kHour);
  // Scatters the likes between 0 and 179 by the id alone and adds the user's own: video 101 has
  // 137, or 138 once liked. Taking the remainder before multiplying keeps the product small.
  video.set_inner_thumb_up(id % 180 * 37 % 180 + videos.liked.contains(id));
  video.set_outer_thumb_up(id % 7);
  // Looking up the views adds an entry of 0 for a video not watched yet. Video 101 starts with
  // 1231 plays.
  video.set_inner_played_time(id % 4000 * 131 % 4000 + videos.views[id]);
}

/// Calls the function with the numbers, from 1, that fall on the page.
template <class F>
void forPage(const Query& query, int count, int rows, F function) {
  // Pages below 1 count as the first. With 29 entries and 10 rows, page 3 covers 21 to 29; a page
  // past the end or 0 rows calls the function not at all.
  const int page = std::max(1, query.number("page"));
  for (int n = (page - 1) * rows + 1; n <= std::min(count, page * rows); ++n) function(n);
}

// --- Lists

void listCategories(const Query&, State&, ptc::GetShareVideoCenterTaps::response& reply) {
  // The second strings come back as the type in listCategory, which has to know each of them.
  const std::pair<const char*, const char*> categories[] = {
      {"最新", "new"},
      {"最热", "hot"},
      {"上升最快", "fast"},
      {"按游戏", "bygame"},
      {"对战录像", "fight_video"},
      {"精彩对决", "custom_made"},
      {"竞速挑战", "rayman_challenge"},
  };
  for (const auto& [title, type] : categories) {
    auto& category = reply.get_content().emplace_back();
    category.set_title(title);
    category.set_type(type);
  }
}

// Shows a game through its first video. The game must exist, because the result of findGame is
// used without a test; the callers pass 1 to 20 and kFightingGame.
ptc::GameShortVideoEntity gameEntry(int game, const State& state) {
  auto entry = shortVideo(videoId(game, 1), state);
  entry.set_title_pic(entry.get_short_pic());
  entry.set_vip_level(findGame(game)->membership > 0);
  // Membership 1 sets only the VIP mark, while 2 and above set both.
  entry.set_svip_level(findGame(game)->membership > 1);
  entry.set_today_video_num(game % 4);
  entry.set_video_num(kPerGame);
  return entry;
}

void listCategory(const Query& query, State& state, ptc::GetGameShortVideoCenterList::response& reply) {
  const std::string type = query.text("type");
  // Must be a reference: the entries are pushed straight into the reply and nothing is set back
  // afterwards.
  auto& list = reply.get_video_list();
  const int rows = query.number("rows");
  if (type == "bygame") return forPage(query, 20, rows, [&](int n) { list.push_back(gameEntry(n, state)); });
  if (type == "fight_video")
    return forPage(query, 1, rows, [&](int) { list.push_back(gameEntry(kFightingGame, state)); });
  if (type == "custom_made")
    return forPage(query, 8, rows, [&](int n) {
      // Battles are another kind of entity and so go into a list of their own.
      reply.get_arena_video_list().push_back(battleVideo(videoId(kFightingGame, n), state, somePlayer(n).id));
    });
  if (type == "rayman_challenge")
    return forPage(query, 5, rows, [&](int n) {
      // Stage n is played in game n + 1; listOfStage makes the same shift and must agree with it.
      auto& stage = list.emplace_back(shortVideo(videoId(n + 1, 1), state));
      stage.set_type(type);
      stage.set_stage(std::to_string(n));
      stage.set_stage_title("第 " + std::to_string(n) + " 关 · " + stage.get_game_name());
      stage.set_stage_pic_url(stage.get_short_pic());
      stage.set_new_flag(n == 1);
    });
  // 1, 7 and 11 share no factor with 30, so each order visits 29 different games. "hot" begins
  // with games 8, 15 and 22, "new" with 2, 3 and 4. Types not tested for above are ordered like
  // "fast".
  const int step = type == "new" ? 1 : type == "hot" ? 7 : 11;
  forPage(query, 29, rows,
          [&](int n) { list.push_back(shortVideo(videoId(n * step % 30 + 1, n % kPerGame + 1), state)); });
}

void listOfGame(const Query& query, State& state, ptc::GetGameShortVideo::response& reply) {
  auto lists = reply.get_video_list();
  // Here a missing or zero row count means 10. The first page then has 3 videos by score and 7 by
  // time, the second the remaining 4 by time.
  forPage(query, kPerGame, query.number("rows") > 0 ? query.number("rows") : 10, [&](int n) {
    (n <= 3 ? lists.get_by_score() : lists.get_by_time())
        .push_back(shortVideo(videoId(query.number("game_id"), n), state));
  });
  reply.set_video_list(lists);
}

void listOfStage(const Query& query, State& state, ptc::GetChallengeVideoList::response& reply) {
  auto content = reply.get_content();
  forPage(query, 23, query.number("rows"), [&](int n) {
    auto& run = content.get_video_list().emplace_back(shortVideo(videoId(query.number("stage") + 1, n), state));
    // Replaces the length set by shortVideo. The value rises with n, so the runs are listed from
    // the fastest to the slowest.
    run.set_seconds(41 + n * 1.37);
  });
  reply.set_content(content);
}

void listBattles(const Query& query, State& state, ptc::GetArenaVideoList::response& reply) {
  const int game = query.number("game_id");
  auto result = reply.get_result();
  result.set_page(query.number("page"));
  // Going through a video id gives the name the same fallback for unknown games as the videos
  // have.
  result.set_game_name(gameOf(videoId(game, 0)).name);
  forPage(query, kBattlesPerGame, query.number("rows"),
          [&](int n) { result.get_video_list().push_back(battleVideo(videoId(game, n), state)); });
  reply.set_result(result);
}

void findVideo(const Query& query, State& state, ptc::GetVideoInfoById::response& reply) {
  const int id = query.number("video_id");
  reply.set_video_type(query.text("video_type"));
  // The two kinds are different types, so they are turned into JSON to fit the one field. Any type
  // but "fight" is taken as a short video.
  reply.set_data(reply.get_video_type() == "fight" ? battleVideo(id, state).to_json(ptc::Unset::LeaveOut)
                                                   : shortVideo(id, state).to_json(ptc::Unset::LeaveOut));
}

// --- Watching

int videoOf(const Query& query) {
  // The requests name the video in different ways. Taking the largest number relies on the names
  // not given reading lower than an id; if several are given, the highest wins.
  return std::max({query.number("video_id"), query.number("compete_video_id"), query.number("fight_video_id"),
                   query.number("fight_account_video_id")});
}

void watch(const Query& query, State& state, ptc::PlayVideoAndGetCanThumb::response& reply) {
  auto data = reply.get_data();
  auto& videos = state.part<Videos>();
  // Counts the view before anything else, so lists requested afterwards already include it.
  ++videos.views[videoOf(query)];
  data.set_is_thumb_today(videos.liked.contains(videoOf(query)));
  data.set_is_complain(0);
  data.get_default_danma() = {"666", "这操作太秀了", "学到了", "前方高能"};
  reply.set_data(data);
}

void listReasons(const Query&, State&, ptc::GetAllComplain::response& reply) {
  for (const char* text : {"内容低俗", "含有广告", "与游戏无关", "盗用他人视频"}) {
    auto& reason = reply.get_data().emplace_back();
    reason.set_id(static_cast<int>(reply.get_data().size()));
    reason.set_content(text);
  }
}

std::vector<Comment>& commentsOf(const Query& query, State& state) {
  // The first request for a video creates its entry and fills it. Later ones find the entry even
  // if it was emptied, so deleted comments don't return.
  const auto [comments, isNew] = state.part<Videos>().comments.try_emplace(videoOf(query));
  int n = 0;
  if (isNew)
    for (const char* text :
         {"来了来了", "这画面真好看", "前方高能", "我也卡在这一关", "666666", "求带！", "再看一遍"}) {
      ++n;
      // The squares widen the gaps: the seven comments appear at seconds 1, 2, 4, 6, 9, 13 and 17.
      comments->second.push_back({n, somePlayer(n).id, n * n / 3 + 1, text});
    }
  return comments->second;
}

void tellComments(const Query& query, State& state, ptc::GetDanmuJson::response& reply) {
  Json::Value script(Json::arrayValue);
  for (const Comment& comment : commentsOf(query, state)) {
    Json::Value& line = script.append(Json::objectValue);
    line["time"] = comment.second;
    line["text"] = comment.text;
  }
  // The client gets the comments as JSON text inside a string field, in the order they were added
  // and not by time.
  reply.set_danma_json(Json::writeString(Json::StreamWriterBuilder(), script));
}

void listComments(const Query& query, State& state, ptc::GetDanmuList::response& reply) {
  auto page = reply.get_account_info();
  const auto& comments = commentsOf(query, state);
  const int count = static_cast<int>(comments.size());
  // Rounds up: 7 or 20 comments make one page, 21 make two. The 20 must match the rows passed to
  // forPage.
  page.set_pages((count + 19) / 20);
  forPage(query, count, 20, [&](int n) {
    // Counts back from the end so that the newest comment comes first: n = 1 is the last element.
    const Comment& comment = comments[count - n];
    auto& row = page.get_danma_data().emplace_back();
    row.set_id(comment.account);
    describeAuthor(comment.account, state, row);
    row.set_danmu_id(comment.id);
    row.set_danmu_msg(comment.text);
  });
  reply.set_account_info(page);
}

void addComment(const Query& query, State& state) {
  const int id = state.part<Videos>().nextComment++;
  // commentsOf fills in the ready-made comments first if nobody has asked for them yet, so the
  // user's comment always follows them.
  commentsOf(query, state).push_back({id, state.accountId, query.number("show_time"), query.text("msg")});
}

void deleteComment(const Query& query, State& state, ptc::DelDanmu::response& reply) {
  // The search stays within one video, which matters because the ids 1 to 7 occur in each of them.
  std::erase_if(commentsOf(query, state),
                [&](const Comment& comment) { return comment.id == query.number("danmu_id"); });
  reply.set_msg("弹幕已删除");
}

// --- The user's own

std::optional<Goods> sellPlace(int id, const State&) {
  // An empty result says that the offer isn't sold here. listOwn depends on kPlaceOffer being
  // accepted, since it reads the offer without a test.
  if (id != kPlaceOffer) return {};
  return Goods{offerOf(id, "精选位", 100), [](State& state) { ++state.part<Videos>().places; }};
}

void listOwn(const Query&, State& state, ptc::GetMyGameShortVideoList::response& reply) {
  const auto& videos = state.part<Videos>();
  auto lists = reply.get_video_list();
  for (const Recording& recording : videos.own) {
    ptc::MyShortGameVideo video;
    if (recording.convertedAt > 0) {
      describeVideo(recording.id, state, video);
      video.set_video_name(recording.name);
      // Has to follow describeVideo, which sets a time computed from the id; this one is when the
      // user really published.
      video.set_convert_time(recording.convertedAt);
      video.set_outer_played_time(0);
    } else {
      const auto published = shortVideo(recording.id, state);
      video.set_game_id(published.get_game_id());
      video.set_game_name(published.get_game_name());
      video.set_video_url(published.get_video_url());
      video.set_record_start_time(recording.recordedAt);
      // An unpublished recording expires seven days after it was made.
      video.set_expire_time(video.get_record_start_time() + 7 * 24 * kHour);
    }
    video.set_id(recording.id);
    video.set_short_pic(state.picture(std::string("stills/") + gameOf(recording.id).picture));
    video.set_account_id(state.accountId);
    (recording.convertedAt > 0 ? lists.get_select_dedio() : lists.get_my_video()).push_back(video);
  }
  lists.set_vs_video_count(static_cast<int>(videos.battles.size()));
  lists.set_select_video_num(static_cast<int>(lists.get_select_dedio().size()));
  lists.set_select_limit_num(videos.places);
  lists.set_chargepoint(sellPlace(kPlaceOffer, state)->offer);
  constexpr int normal = 3, vip = 5, svip = 10;
  const int64_t now = std::time(nullptr);
  // SVIP is tested first, so a user with both memberships gets 10 a day and not 5.
  const int daily = state.svipUntil > now ? svip : state.vipUntil > now ? vip : normal;
  lists.set_today_remained_convert_num(daily - videos.publishedToday);
  lists.set_normal(normal);
  lists.set_vip(vip);
  lists.set_svip(svip);
  reply.set_video_list(lists);
}

void renameOwn(const Query& query, State& state) {
  for (Recording& recording : state.part<Videos>().own)
    if (recording.id == videoOf(query)) recording.name = query.text("video_name");
}

void publishOwn(const Query& query, State& state) {
  constexpr int converted = 9;
  // The request carries the name too, so the recording is named before it moves to the published
  // ones.
  renameOwn(query, state);
  auto& videos = state.part<Videos>();
  for (Recording& recording : videos.own)
    if (recording.id == videoOf(query)) recording.convertedAt = std::time(nullptr);
  ++videos.publishedToday;
  state.push(converted, "{}", 3);
}

void deleteOwn(const Query& query, State& state) {
  std::erase_if(state.part<Videos>().own, [&](const Recording& recording) { return recording.id == videoOf(query); });
}

void listOwnBattles(const Query& query, State& state, ptc::GetUserArenaVideoList::response& reply) {
  const int account = query.number("account_id");
  // For another player, 12 battles are made up with that player in the first seat. No account, or
  // the user's own, leads to the stored list below.
  if (account > 0 && account != state.accountId)
    return forPage(query, 12, query.number("row"), [&](int n) {
      reply.get_result().push_back(battleVideo(videoId(kFightingGame, n), state, account));
    });
  const auto& battles = state.part<Videos>().battles;
  forPage(query, static_cast<int>(battles.size()), query.number("row"), [&](int n) {
    const auto& [id, name] = battles[n - 1];
    // The stored name replaces the "A vs B" that battleVideo composes.
    reply.get_result().emplace_back(battleVideo(id, state, state.accountId)).set_video_name(name);
  });
}

void processOwnBattle(const Query& query, State& state, ptc::ProcessSavedBattleVideo::response& reply) {
  auto& battles = state.part<Videos>().battles;
  const auto battle = std::find_if(battles.begin(), battles.end(),
                                   [&](const auto& one) { return one.first == query.number("fight_id"); });
  if (battle == battles.end()) return refuse(reply, 1, "录像不存在");
  // Anything but "d" is treated as a change of name.
  const bool deleting = query.text("type") == "d";
  reply.set_msg(deleting ? "录像已删除" : "名称已修改");
  if (deleting)
    battles.erase(battle);
  else
    battle->second = query.text("name");
}

}  // namespace

std::string videoUrl(int id, const State& state) {
  // The file depends on the game only, so its videos share one; the id after the question mark
  // still makes each address different.
  return state.url + "/videos/" + gameOf(id).picture + ".mp4?" + std::to_string(id);
}

ptc::GameShortVideoEntity shortVideo(int id, const State& state) {
  constexpr const char* names[] = {"一命通关",     "这个跳跃练了三天", "隐藏房间找到了", "新手也能看懂的打法",
                                   "差一点就成了", "最美的一段风景",   "和朋友的神配合"};
  const Player& author = somePlayer(id);
  ptc::GameShortVideoEntity video;
  describeVideo(id, state, video);
  describePlayer(author, state.url, video);
  video.set_id(id);
  video.set_account_id(author.id);
  // Video 101 takes the name at index 3, as 101 leaves 3 when divided by the 7 names.
  video.set_video_name(names[id % std::size(names)]);
  video.set_seconds(kVideoSeconds);
  video.set_outer_played_time(id % 50);
  // Copies what describeVideo set, so that call has to come first.
  video.set_video_upload_time(video.get_convert_time());
  return video;
}

ptc::ArenaVideoListItemEntity battleVideo(int id, const State& state, int owner) {
  ptc::ArenaVideoListItemEntity video;
  describeVideo(id, state, video);
  video.set_fight_id(id);
  video.set_fight_video_id(id);
  video.set_video_owner(owner);
  video.set_superscript(id % 100 <= 2);
  // Fills one side of the battle; both must be seated before the winner and the title are read
  // from them.
  const auto seat = [&](auto& info, int account, int score) {
    info.set_account_id(account);
    describeAuthor(account, state, info);
    info.set_score(score);
  };
  ptc::ArenaVideoListItemEntity::ArenaVideoUserInfo first, second;
  // An owner of 0 means nobody in particular, and the id picks the player. Scores lie between 1200
  // and 1899: battle 1801 gives 1453 here and 1629 for the second seat.
  seat(first, owner ? owner : somePlayer(id).id, 1200 + id % 700 * 53 % 700);
  seat(second, somePlayer(cappedSum(id, 5)).id, 1200 + id % 700 * 29 % 700);
  // Odd ids are won by the first player and even ones by the second; the scores play no part.
  video.set_win_id((id % 2 ? first : second).get_account_id());
  video.set_video_name(first.get_nickname() + " vs " + second.get_nickname());
  video.set_p1_account_info(first);
  video.set_p2_account_info(second);
  ptc::ArenaVideoListItemEntity::ArenaVideoScreenPostion places;
  places.from_json(R"({"vs":"720,735",
      "p1":{"avatar":"610,740","nickname":"555,742","score":"555,702"},
      "p2":{"avatar":"830,740","nickname":"885,742","score":"885,702"}})");
  video.set_fight_screen_pos(places);
  return video;
}

void keepBattleVideo(int game, const std::string& name, State& state) {
  auto& videos = state.part<Videos>();
  videos.battles.emplace(videos.battles.begin(), videoId(game, videos.nextOwn++), name);
}

void keepShortVideo(int game, State& state) {
  auto& videos = state.part<Videos>();
  // The time is given because the default would date the recording back by its id. Without
  // convertedAt it counts as unpublished. Putting it in front lists the newest first.
  videos.own.insert(videos.own.begin(), {.id = videoId(game, videos.nextOwn++), .recordedAt = std::time(nullptr)});
}

void addVideoActions(Actions& actions) {
  addSeller(sellPlace);
  actions.add("video/share_video_center_taps", replying(listCategories));
  actions.add("video/share_video_center", replying(listCategory));
  actions.add("video/share_video_list_by_game_id", replying(listOfGame));
  actions.add("video/compete_video_by_type", replying(listOfStage));
  actions.add("video/fight_video_by_game", replying(listBattles));
  actions.add("video/get_video_info", replying(findVideo));
  actions.add("video/look_a_video", replying(watch));
  // Likes are a set, so liking a video twice counts once and taking back a like that isn't there
  // does nothing.
  actions.add("video/thumb_up_video",
              doing([](const Query& query, State& state) { state.part<Videos>().liked.insert(videoOf(query)); }));
  actions.add("video/cancel_thumb_up_video",
              doing([](const Query& query, State& state) { state.part<Videos>().liked.erase(videoOf(query)); }));
  actions.add("video/get_all_complain_reason", replying(listReasons));
  actions.add("video/danmaku", replying(tellComments));
  actions.add("video/danmaku_list", replying(listComments));
  actions.add("video/up_danmaku", doing(addComment));
  actions.add("video/del_danmaku", replying(deleteComment));
  actions.add("video/get_my_video", replying(listOwn));
  actions.add("video/account_convert_video", doing(publishOwn));
  actions.add("video/modify_video_name", doing(renameOwn));
  actions.add("video/del_video", doing(deleteOwn));
  actions.add("video/my_arena_video_list", replying(listOwnBattles));
  actions.add("video/process_saved_arena_video", replying(processOwnBattle));
}

}  // namespace demo
