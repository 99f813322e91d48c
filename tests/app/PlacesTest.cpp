// Every place that the service fills, against services that refuse, hang up, have nothing or talk at length.

#include <json/json.h>

#include <cstdlib>

#include "Android/JavaCall.h"
#include "core/Screens.h"
#include "core/text/NorvaLanguage.h"
#include "protocol/Json.h"
#include "streaming/demo/DemoService.h"
#include "support/ActionRows.h"
#include "support/JavaCalls.h"
#include "support/WholeClientTest.h"
#include "ui/controls/Tile.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/dialog/PictureGuide.h"
#include "ui/focus/FocusManager.h"

namespace {

/// A screen, one of its tabs or a dialog: how to come there with a good service. The last step is the one that loads.
struct Place {
  std::string opens;  ///< the class of the screen or dialog
  int action;
  std::string parameters = "";
  std::vector<std::string> steps = {};  ///< what is clicked then: a text or its key

  // Only the last step is named, by its key where it has one, as in
  // BuyGameScene-buy_with_coin_lab. Traces, picture files, NORVA_PLACE and mayStaySilent all go by
  // this name, so changing a step here means changing it there too.
  std::string name() const { return opens + (steps.empty() ? "" : "-" + steps.back()); }
};

// The tabs and dialogs that need steps are listed by hand; the table of actions adds the rest, one
// place for each class that it opens.
std::vector<Place> allPlaces() {
  constexpr char game[] = R"({"game_id":1})", arena[] = R"({"room_type":0,"game_id":10,"fight_game_id":110})";
  constexpr char cardArena[] = R"({"room_type":1,"game_id":19,"fight_game_id":119})";
  std::vector<Place> places = {
      {"GameDetailScene", 1, game, {"short_video_lab"}},
      {"GameDetailScene", 1, game, {"game_comment_with_player_title"}},
      {"BuyGameScene", 1, game, {"gameinfo_buy_gametime_lab"}},
      {"BuyGameScene", 1, game, {"gameinfo_buy_gametime_lab", "buy_with_coin_lab"}},
      {"BuyGameScene", 1, game, {"gameinfo_buy_gametime_lab", "buy_with_cardpoint_lab"}},
      {"BuyGameScene", 1, game, {"gameinfo_buy_gametime_lab", "buy_with_fluxer_lab"}},
      {"GameListScene", 19, R"({"category":4})", {"动作"}},
      {"GameShopListScene", 58, R"({"id":"2"})", {"礼包"}},
      {"GameShopListScene", 58, R"({"id":"2"})", {"皮肤"}},
      {"GameShopListScene", 58, R"({"id":"2"})", {"周边"}},
      {"GameVideoListScene", 38, "", {"按游戏"}},
      {"GameVideoListScene", 38, "", {"对战录像"}},
      {"GameVideoListScene", 38, "", {"竞速挑战"}},
      {"ObverseListScene", 11, "", {"obverselist_exact_search"}},
      {"PayHistoryScene", 27, "", {"pay_card_history"}},
      {"PayHistoryScene", 27, "", {"pay_rmb_history"}},
      {"PayHistoryScene", 27, "", {"pay_activity_history"}},
      {"RechargeScene", 8, "", {"手机充值卡"}},
      {"RechargeScene", 8, "", {"官方商店"}},
      {"RechargeScene", 8, "", {"兑换码"}},
      {"CardTickManagerScene", 47, "", {"兑换券"}},
      {"CardTickManagerScene", 47, "", {"已失效"}},
      {"MyPointCardManagerScene", 61, "", {"used_lab"}},
      {"TasksScene", 22, R"({"tasktype_id":1})", {"tasks_task_promotion"}},
      {"MyFriendChatScene", 52, R"({"social_type":3})", {"my_friend_lab"}},
      {"MyFriendChatScene", 52, R"({"social_type":3})", {"add_friend_lab"}},
      {"MyFriendChatScene", 52, R"({"social_type":3})", {"black_list_lab"}},
      {"GameAchievementScene", 63, "", {"本周排行"}},
      {"GameAchievementScene", 63, "", {"成就规则"}},
      {"GameArenaScene", 44, arena, {"arena_rank_tab"}},
      {"GameArenaScene", 44, arena, {"arena_video_tab_lab"}},
      {"ArenaHistoryScene", 44, arena, {"arena_gamehistory_btn_title"}},
      {"MyNinjaScene", 44, cardArena, {"my_ninja_scene_title"}},
      {"NinjaStoreScene", 46, "", {"今日忍魂"}},
      {"NinjaStoreScene", 46, "", {"神秘卷轴"}},
      {"NinjaStoreScene", 46, "", {"ninja_store_open_myscroll"}},
      {"ControllerInstructionScene", 53, "", {"controller_instruction_game"}},
      {"FriendListDialog", 57, R"({"Vtype":1})", {"buy_vip_gift_friend_lab"}},
  };
  // The classes listed by hand are not put in, so the table still adds such a screen as it first
  // opens, without a step. The empty name keeps out rows that open nothing.
  std::set<std::string> seen{"GameScene", ""};  // the game server's, and home
  // The caller is tested first, so a row for pages only doesn't use up the name for a later row
  // that can be used.
  for (const ActionRow& row : actionRows)
    if (row.caller != ActionRow::pagesOnly && seen.insert(row.opens).second)
      places.push_back({row.opens, row.number, row.parameters});
  return places;
}

/// They lack adverts and recommendations.
const std::set<std::string> mayStaySilent = {"ShowYoumiAdTipsDialog", "BuyGameScene",
                                             "MyFriendChatScene-add_friend_lab"};

enum class Service { refuses, hangsUp, hasNothing, talks };

// The names are found by the enumerator's value, so they must stand in the order of Service: talks
// is 3 and gets the fourth.
std::string nameOf(Service service) {
  constexpr const char* names[] = {"refuses", "hangsUp", "hasNothing", "talks"};
  return names[static_cast<int>(service)];
}

// Changes a value before its parts. A change may therefore clear an array, and what was in it
// isn't visited any more.
void changeAll(Json::Value& value, const std::function<void(Json::Value&)>& change) {
  change(value);
  if (value.isObject() || value.isArray())
    for (Json::Value& part : value) changeAll(part, change);
}

std::string changed(const std::string& reply, const std::function<void(Json::Value&)>& change) {
  Json::Value json;
  std::istringstream(reply) >> json;
  changeAll(json, change);
  return ptc::writeJson(json);
}

// Marks the texts that were lengthened here, so that spilled() can leave all others out.
const std::string longMark = "长";

/// Old dates are longer than those of this year.
void exaggerate(Json::Value& object) {
  // getMemberNames() returns a copy, so the values can be changed during the loop.
  for (const std::string& name : object.getMemberNames()) {
    Json::Value& value = object[name];
    // Figures sent as strings stay as they are, even under a name that matches below.
    if (!value.isIntegral()) continue;
    if (name == "create_time" || name == "update_time") value = 1'000'000'000;
    if (name.ends_with("_num") || name.ends_with("gold") || name.ends_with("coin")) value = 1'234'567;
  }
}

/// What people read, as far as one can tell: words in the service's language.
bool isProse(const std::string& text) {
  // In UTF-8 each byte of a character beyond ASCII has its top bit set. Chinese words count, while
  // plain addresses, keys and figures don't and so are never lengthened, which would break them.
  return std::ranges::any_of(text, [](char byte) { return (byte & 0x80) != 0; });
}

// Both the number of test instances and the stride with which places() picks: share 2 takes the
// places 2, 8, 14 and so on, and the six together take each place once.
constexpr int shares = 6;

// Comes to a place as a logged-in user, spoils the replies to its last step and then reads the
// node tree to see what the user is left with: which texts are there, whether they fit and whether
// a key press has a place to start from.
class PlacesTest : public WholeClientTest, public testing::WithParamInterface<int> {
 protected:
  // Each call in spoilReplies() is for one reply, so there must be at least as many as a step and
  // its repeats ask for. Those left over are ended by endFaults().
  static constexpr int manyRequests = 60;

  void SetUp() override {
    client.lobby->setPace(DiriziDara::DemoService::Pace::kHurried);
    toasts = catchToasts();
    ASSERT_TRUE(loggedIn());
    for (const char* method : {"NativeDownFunction", "AnalyticsEvent"})  // a desktop has neither
      JavaHost::getInstance().set(::java::activity, method, "(Ljava/lang/String;)V",
                                  [](const auto&) { return JavaHost::none(); });
  }

  void spoilReplies(Service service) {
    for (int i = 0; i < manyRequests; ++i) {
      switch (service) {
        case Service::refuses:
          client.web.refuseNext(demo::WebService::anyAction, 7, "暂时不可用");
          break;
        case Service::hangsUp:
          client.web.spoilNext(demo::WebService::anyAction, demo::Fault::HangUp);
          break;
        case Service::hasNothing:
          client.web.tamperNext(demo::WebService::anyAction, [](const std::string& reply) {
            // Only lists are emptied. Objects, figures and words stay, so the reply keeps its form
            // and merely has no entries.
            return changed(reply, [](Json::Value& value) {
              if (value.isArray()) value.clear();
            });
          });
          break;
        case Service::talks:
          client.web.tamperNext(demo::WebService::anyAction, [](const std::string& reply) {
            return changed(reply, [](Json::Value& value) {
              if (value.isObject()) exaggerate(value);
              if (!value.isString() || !isProse(value.asString())) return;
              std::string text = longMark;
              // The mark and five copies: 礼包 becomes 长 and ten more characters.
              for (int times = 0; times < 5; ++times) text += value.asString();
              value = text;
            });
          });
          break;
      }
    }
  }

  /// Comes to the place; its last step with such a service.
  bool visit(const Place& place, std::optional<Service> service = {}) {
    // Spoils the replies just before the last step, so that the steps leading there still load
    // well. A place without steps has its opening as the last.
    const auto step = [&](bool isLast) {
      if (isLast && service) spoilReplies(*service);
    };
    toasts->clear();
    step(place.steps.empty());
    screens::GoAnyWhere(place.action, ActionRow{0, place.parameters, ""}.parametersFor(client.web.url()));
    rest();
    for (const std::string& text : place.steps) {
      step(&text == &place.steps.back());
      // A step is a key or the text itself. For a text such as 动作 the lookup is expected to give
      // nothing, and the text is clicked as it stands.
      const std::string known = tr(text);
      if (!choose(known.empty() ? text : known)) return false;
      rest();
    }
    return true;
  }

  /// Some ask again by themselves a moment later.
  void rest() {
    for (int i = 0; i < 3; ++i) settle();
    // A guide would stand between the user and the place, and closing one may bring the next,
    // hence the loop.
    while (auto* guide = client.find<PictureGuide>()) {
      guide->dismiss();
      settle();
    }
  }

  bool isOpen(const Place& place) const {
    return client.findIf([&](Node* node) { return typeName(*node) == place.opens; });
  }

  /// All that can be read, apart from figures, which change by themselves.
  std::set<std::string> texts() const {
    std::set<std::string> all;
    // The visitor returns false for every node, so the search never stops early and serves as a
    // walk over the whole tree. spilled() and letters() do the same.
    client.findIf([&](Node* node) {
      const auto* text = dynamic_cast<Text*>(node);
      const auto* button = dynamic_cast<Button*>(node);
      if (!(text && CameraVisible(text)) && !(button && CameraVisible(button))) return false;
      const std::string string = text ? text->getString() : button ? button->getTitleText() : "";
      // A text with a digit, such as a countdown, may differ between two visits and would be taken
      // for missing.
      if (isProse(string) && std::ranges::none_of(string, [](char c) { return std::isdigit(c); })) all.insert(string);
      return false;
    });
    return all;
  }

  /// Long texts that reach beyond the row, button or dialog that they stand in, or the screen, and aren't cut off
  /// there.
  std::vector<std::string> spilled() const {
    constexpr float slack = 4;
    std::vector<std::string> all;
    client.findIf([&](Node* node) {
      const auto* text = dynamic_cast<Text*>(node);
      if (!text || !text->getString().starts_with(longMark) || !CameraVisible(text)) return false;
      const Rect letters = text->getWorldBoundingBox();
      const auto holds = [&](const Rect& box) {
        return letters.x > box.x - slack && letters.right() < box.right() + slack && letters.y > box.y - slack &&
               letters.top() < box.top() + slack;
      };
      // A text that is wider than its own node doesn't fit, whatever is around it: 300 in a node
      // of 290 fails, as 294 is the limit. The loop is then skipped, so a clipping layout further
      // out doesn't excuse it.
      bool fits = text->getTextSize().width < letters.width + slack;
      // Goes outwards, and each box on the way has to hold the letters. A clipping layout or a
      // scroll view ends the walk without a complaint, but only if the boxes within it held them.
      for (const Node* around = text->getParent(); around && fits; around = around->getParent()) {
        const auto* layout = dynamic_cast<const Layout*>(around);
        if ((layout && layout->isClippingEnabled()) || dynamic_cast<const ScrollView*>(around)) return false;
        const auto* dialog = dynamic_cast<const Dialog*>(around->getParent());
        // The node without a parent is the root, for which the design size is taken as the box.
        const bool isBox = dynamic_cast<const Button*>(around) || dynamic_cast<const Tile*>(around) ||
                           (dialog && dialog->getContentNode() == around) || !around->getParent();
        if (isBox) fits = holds(around->getParent() ? around->getWorldBoundingBox() : Rect({}, Director::designSize));
        // What lies outside a dialog is no limit for the text in it.
        if (dialog) break;
      }
      if (!fits) all.push_back(text->getString());
      return false;
    });
    return all;
  }

  /// Where the next press of a key would start from.
  static bool hasFocus() {
    // A screen without anything to focus passes, as there is nothing that could have the focus.
    if (FindAllWidgets(Director::getInstance().getRunningScene(), false).empty()) return true;
    const Widget* focused = FocusManager::GetFocusWidget();
    return focused && AttributeVisible(focused) &&
           Rect({}, Director::designSize).intersects(focused->getWorldBoundingBox());
  }

  /// What is written where, as far as it shows.
  struct Letters {
    std::string text;
    const Node* layer;  ///< the dialog, or null
    Rect box;
  };

  std::vector<Letters> letters() const {
    std::vector<Letters> all;
    client.findIf([&](Node* node) {
      const auto* text = dynamic_cast<Text*>(node);
      if (!text || !CameraVisible(text) || text->getTextColor().a < 128) return false;  // a watermark
      const Transform world = text->worldTransform();
      const TextLayout& layout = text->getLayout();
      // Starts as the whole screen and shrinks with each clipping layout further out, so what
      // remains is the part in which this text can show.
      Rect visible({}, Director::designSize);
      const Dialog* dialog = nullptr;
      for (const Node* around = text; around; around = around->getParent()) {
        // A node that is fully transparent hides all that is in it, whatever the opacity of the
        // text itself.
        if (!around->getOpacity()) return false;
        const auto* clipping = dynamic_cast<const Layout*>(around);
        if (clipping && clipping->isClippingEnabled()) visible = visible.overlap(clipping->getWorldBoundingBox());
        // The first one met on the way out is kept, so a text in a dialog within a dialog belongs
        // to the inner one.
        if (!dialog) dialog = dynamic_cast<const Dialog*>(around);
      }
      for (const TextLayout::Line& line : layout.lines) {
        // A line counts as three quarters of its font size high, 30 for a size of 40, so that
        // lines set closely below each other aren't reported. The corners go through the world
        // transform, as nodes may be scaled.
        const Point low = world.apply(line.origin),
                    high = world.apply(line.origin + Point{line.width, 0.75f * layout.fontSize});
        const Rect box = visible.overlap(Rect(low.x, low.y, high.x - low.x, high.y - low.y));
        if (box.width > 0 && box.height > 0 && !line.text.empty()) all.push_back({line.text, dialog, box});
      }
      return false;
    });
    return all;
  }

  /// Lines that lie upon each other.
  std::vector<std::string> overlapping() const {
    constexpr float slack = 2;
    std::vector<std::string> all;
    const auto lines = letters();
    // With k below i each pair is compared once and no line with itself.
    for (size_t i = 0; i < lines.size(); ++i)
      for (size_t k = 0; k < i; ++k) {
        const Rect common = lines[i].box.overlap(lines[k].box);
        // A dialog may cover the text of the screen below it, so only lines of the same layer
        // count. The common part must exceed 2 both ways: 50 by 2 is let pass, 50 by 3 is not.
        if (lines[i].layer == lines[k].layer && common.width > slack && common.height > slack)
          all.push_back(lines[i].text + " / " + lines[k].text);
      }
    return all;
  }

  /// For contact sheets; drawing is slow.
  void leavePicture(const Place& place, const std::string& kind) {
    const char* folder = std::getenv("NORVA_SHEETS");
    if (!folder) return;
    const std::string path = std::string(folder) + "/" + kind;
    files::createFolder(path);
    // The condition is never true, so this simply lets 0.3 seconds pass before the picture is
    // taken.
    client.runUntil([] { return false; }, 0.3);
    client.picture(path + "/" + place.name() + ".png");
  }

  // Accepts three ends: a place that didn't open and a toast that tells why, a place that has all
  // its good texts after all or may lack them silently, or a way to try again that brings back
  // every text in good.
  void expectWayOut(const Place& place, Service service, const std::set<std::string>& good) {
    const auto missing = [&] {
      std::vector<std::string> all;
      // set_difference needs both ranges sorted, which the sets are. The texts are read anew at
      // each call, so the same function serves for waiting.
      std::ranges::set_difference(good, texts(), std::back_inserter(all));
      return all;
    };
    ASSERT_TRUE(visit(place, service));
    leavePicture(place, nameOf(service));
    // A question that offers to try again may be closed.
    if (auto* question = client.find<DialogMessage>(); question && shows(tr("common_retry"))) {
      question->dismiss();
      client.run(0.5);
    }
    // Has to come before trying again, which would otherwise meet the rest of the spoiled replies.
    client.web.endFaults();
    if (!isOpen(place) && !shows(tr("common_retry"))) {
      EXPECT_THAT(*toasts, testing::Not(testing::IsEmpty())) << "nothing tells why it doesn't open";
    } else if (const auto lost = missing();
               !lost.empty() && !mayStaySilent.contains(place.opens) && !mayStaySilent.contains(place.name())) {
      Node* again = nullptr;
      // Waits for either a way to ask again or the missing texts, since a screen that asks again
      // by itself may fill up first. A visible button is preferred to a plain text with the same
      // words.
      waitFor([&] {
        again = client.findIf([](Node* node) {
          const auto* button = dynamic_cast<Button*>(node);
          return button && button->getTitleText() == tr("common_retry") && CameraVisible(button);
        });
        if (!again) again = client.findByText(tr("common_retry"));
        return again || missing().empty();
      });
      if (missing().empty()) return;  // it only took its time
      ASSERT_TRUE(again) << "no way to ask again for " << testing::PrintToString(lost);
      EXPECT_TRUE(hasFocus());
      client.tap(again);
      rest();
      waitFor([&] { return missing().empty(); });
      EXPECT_THAT(missing(), testing::IsEmpty()) << "after trying again";
      // The button that was pressed may be gone by now, and the focus must not go with it.
      EXPECT_TRUE(hasFocus()) << "after trying again";
    }
  }

  /// This test's share of the places. NORVA_PLACE names some, by their beginning.
  std::vector<Place> places() const {
    // The share is taken before the name is looked at, so with NORVA_PLACE set some instances may
    // have nothing to visit, and they pass.
    const auto all = allPlaces();
    const char* only = std::getenv("NORVA_PLACE");
    std::vector<Place> share;
    for (size_t i = GetParam(); i < all.size(); i += shares)
      if (!only || all[i].name().starts_with(only)) share.push_back(all[i]);
    return share;
  }

  // Emptied at the start of visit(), so it holds what was said on the way to the current place and
  // since.
  Toasts toasts;
};

// The visit with a good service comes first, as the texts it finds are the measure for the two bad
// ones.
TEST_P(PlacesTest, ThatFailSayWhyAndCanBeTriedAgain) {
  for (const Place& place : places()) {
    SCOPED_TRACE(place.name());
    ASSERT_TRUE(visit(place));
    ASSERT_TRUE(isOpen(place));
    leavePicture(place, "good");
    EXPECT_THAT(overlapping(), testing::IsEmpty());
    const std::set<std::string> good = texts();
    ASSERT_TRUE(goHome());
    for (const Service service : {Service::refuses, Service::hangsUp}) {
      SCOPED_TRACE(nameOf(service));
      expectWayOut(place, service, good);
      // Not a repetition: expectWayOut() returns early when the visit fails, before it has ended
      // the faults, and the way home needs good replies.
      client.web.endFaults();
      ASSERT_TRUE(goHome());
    }
  }
}

// A step that can't be found is reported, but the checks still run on the screen that was reached,
// and the next place starts from home again.
TEST_P(PlacesTest, WithoutEntriesOrFullOfTextCanBeUsed) {
  for (const Place& place : places()) {
    for (const Service service : {Service::hasNothing, Service::talks}) {
      SCOPED_TRACE(place.name() + " " + nameOf(service));
      EXPECT_TRUE(visit(place, service));
      leavePicture(place, nameOf(service));
      EXPECT_THAT(spilled(), testing::IsEmpty());
      EXPECT_THAT(overlapping(), testing::IsEmpty());
      client.web.endFaults();
      ASSERT_TRUE(goHome());
    }
  }
}
// Range leaves out its end, so the parameters are 0 to 5.
INSTANTIATE_TEST_SUITE_P(Share, PlacesTest, testing::Range(0, shares));

}  // namespace
