/*
 * Decides which class of tile stands for an action and which mark it shows in its corner.
 * registerHomeTiles ties action numbers to tile classes and has to run before tiles are made.
 * Marked tiles listen for the service's news and pass their action and parameters to markOfTile,
 * which returns a number, a dot or nothing. The chat tile takes its number from the local chat
 * lists instead.
 */
#include "catalog/home/HomeTiles.h"

#include "catalog/home/HomepageImageViewTabItem.h"
#include "catalog/home/HomepageLastGameTabItem.h"
#include "catalog/home/HomepagePersionTabItem.h"
#include "catalog/home/HomepageSigninTabItem.h"
#include "core/Capped.h"
#include "core/ChatLists.h"
#include "core/events/Catalog.h"
#include "core/events/Social.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/Figures.h"
#include "core/user/UserProfile.h"
#include "tasks/ReddotManager.h"

namespace {

enum TileAction {
  signIn = 4,
  speedTest = 7,
  ownCard = 21,
  tasks = 22,
  lastGame = 24,
  systemMessages = 26,
  arena = 39,
  coupons = 47,
  invitations = 48,
  chat = 54,
  rewardedVideo = 55,
};

using News = ptc::get_reddot_list::response::red_dot_list;

// Adds with cappedSum, as a plain + on extreme counts could overflow an int.
int sumOf(std::initializer_list<int> counts) {
  int sum = 0;
  for (const int count : counts) sum = cappedSum(sum, countOf(count));
  return sum;
}

// Rewards come before unread tasks, which keeps to a number or a dot but not both. Two rewards and
// three unread give the number 2 without a dot; no rewards and three unread give the dot alone.
TileMark markOfTasks(const News::type5& tasks) {
  const int rewards = sumOf({tasks.get_activity_task_unreward_count(), tasks.get_daily_task_unreward_count(),
                             tasks.get_grow_task_unreward_count()});
  const int unread =
      sumOf({tasks.get_activity_task_unread(), tasks.get_daily_task_unread(), tasks.get_grow_task_unread()});
  return {rewards, rewards == 0 && unread > 0};
}

// The tile's parameters are JSON that names its video type; only an entry of the same type with
// show_red above 0 counts. Once the stored flag is set, no entry brings the dot back.
bool hasNewVideo(const std::string& parameters, const News& news) {
  ActionParams video;
  video.from_json(parameters);
  return !UserProfile::getVideoAdRedPointShow() && std::ranges::any_of(news.get_type11(), [&](const auto& entry) {
    return entry.get_video_type() == video.get_advert_type() && entry.get_show_red() > 0;
  });
}

/// A picture with the mark that the service's news give it.
class HomepageMarkedTabItem : public HomepageImageViewTabItem {
 public:
  using HomepageImageViewTabItem::HomepageImageViewTabItem;

 protected:
  void onInit() override {
    // The base comes first: it loads the picture and sets up the click and the "new" flag.
    HomepageImageViewTabItem::onInit();
    on(this, events::HOMEPAGE_REDDOT_UPDATE, [this](const ptc::get_reddot_list::response& reply) {
      // Worked out afresh from each reply, so a mark also disappears once the news no longer has
      // it.
      const TileMark mark = markOfTile(item.get_function(), item.get_param(), reply.get_red_dot_list());
      SetReddotNumber(mark.number);
      SetReddotVisible(mark.dot);
    });
  }
};

// Takes the dot away as soon as the stored flag is set, without waiting for the next news. It
// never sets the dot here; that is left to the base class, whose hasNewVideo reads the same flag.
class HomepageRodiTabItem : public HomepageMarkedTabItem {
 public:
  using HomepageMarkedTabItem::HomepageMarkedTabItem;

 protected:
  void onInit() override {
    HomepageMarkedTabItem::onInit();
    on(this, events::HOMEPAGE_REDDOT_UPDATE1, [this] {
      if (UserProfile::getVideoAdRedPointShow()) SetReddotVisible(false);
    });
  }
};

// Does not derive from HomepageMarkedTabItem: markOfTile has no case for chat, so each reply with
// news would set the number back to 0.
class HomepageChatMessageTabItem : public HomepageImageViewTabItem {
 public:
  using HomepageImageViewTabItem::HomepageImageViewTabItem;

  void onEnter() override {
    HomepageImageViewTabItem::onEnter();
    // Counted on entering too, so that the number is right before any chat event arrives.
    countUnread();
  }

 protected:
  void onInit() override {
    HomepageImageViewTabItem::onInit();
    on(this, events::update_chat_converstation_list, [this] { countUnread(); });
    on(this, events::update_chat_message_list, [this] { countUnread(); });
  }

 private:
  void countUnread() { SetReddotNumber(static_cast<int>(ChatLists::unreadCount())); }
};

// Registers one factory per action; all actions of a call share the tile class.
template <class Tile>
void addKind(std::initializer_list<int> actions) {
  for (const int action : actions)
    HomepageTabItem::addKind(action,
                             [](const auto& item, bool isReflection) { return make<Tile>(item, isReflection); });
}

}  // namespace

TileMark markOfTile(int action, const std::string& parameters, const News& news) {
  // One region for which ReddotManager reports true is enough for the dot.
  const auto isNewRegion = [](const auto& region) {
    return ReddotManager::getInstance()->GetRegionStatus(region.get_id());
  };
  switch (action) {
    case tasks:
      return markOfTasks(news.get_type5());
    case speedTest:
      return {.dot = std::ranges::any_of(news.get_type2(), isNewRegion)};
    case rewardedVideo:
      return {.dot = hasNewVideo(parameters, news)};
    case systemMessages:
      return {.number = countOf(news.get_type6())};
    case arena:
      return {.dot = news.get_type7() > 0};
    case coupons:
      return {.dot = news.get_type8() > 0};
    case invitations:
      return {.dot = news.get_type9() > 0};
    default:
      return {};
  }
}

// Tiles get to markOfTile only through HomepageMarkedTabItem or a class derived from it, so a new
// case there also needs its action listed here.
void registerHomeTiles() {
  addKind<HomepageSigninTabItem>({signIn});
  addKind<HomepagePersionTabItem>({ownCard});
  addKind<HomepageLastGameTabItem>({lastGame});
  addKind<HomepageChatMessageTabItem>({chat});
  addKind<HomepageRodiTabItem>({rewardedVideo});
  addKind<HomepageMarkedTabItem>({tasks, speedTest, systemMessages, arena, coupons, invitations});
}
