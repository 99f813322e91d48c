/*
 * Asks the server for the arenas and lays them out as a row of cards that scrolls sideways, below
 * a strip of activities. The card decides on a click whether its arena can be entered, and which
 * of two screens fits its room type. When the focus moves by key to a card that is partly off the
 * screen, the row scrolls to bring it in.
 */
#include "arena/hall/ArenaListScene.h"

#include "Android/Toast.h"
#include "arena/hall/GameArenaScene.h"
#include "arena/hall/GameCardArenaScene.h"
#include "core/Global.h"
#include "core/NumberedActions.h"
#include "core/events/Arena.h"
#include "core/text/NorvaLanguage.h"
#include "ui/ServerRequest.h"
#include "ui/controls/LoadState.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/list/LoopDisplayLayout.h"
#include "ui/picture/AnyImageView.h"
#include "video/FocusKeeper.h"
#include "video/VideoCard.h"

namespace {
enum FightStatus { fightOpen = 1, fightClosed = 2, fightComing = 3 };
}

bool ArenaListItemLayout::init() {
  if (!Tile::init()) return false;
  setContentSize(410, 290);
  addCardGround(this, {0, 0, anchor::bottomLeft, getContentSize()});
  const Place picture{5, 60, anchor::bottomLeft, {400, 225}};
  add(this, AnyImageView::create(), picture)->reuse("game_title_pic_default.png", arena_.get_fight_pic());
  if (arena_.get_fight_status() == fightComing) addPicture(this, "image/arena_status_icon.png", picture);
  const Text* name = addText(this, arena_.get_game_name(), 30, {205, 31})->setOneLine(330);
  // The name is centred on 205, so its right edge lies half its width further: a name 200 wide
  // puts the dot at 205 + 100 + 12 = 317.
  if (arena_.get_reddot() == 1)
    addPicture(this, "redpoint_img.png", {205 + name->getContentSize().width / 2 + 12, 27, anchor::bottom});
  addClickEventListener([this](Widget*) { open(); });
  return true;
}

void ArenaListItemLayout::open() {
  // Closed and coming arenas have messages of their own. An unknown status or room type gets the
  // general one, so the code below sees just an open arena of type 0 or 1.
  const int status = arena_.get_fight_status(), kind = arena_.get_room_type();
  if (status == fightClosed) return PopToast(tr("arena_status_close_tips"));
  if (status == fightComing) return PopToast(tr("arena_status_wait_tips"));
  if (status != fightOpen || (kind != 0 && kind != 1)) return PopToast(tr("homepage_not_implement"));
  // Tells the list's focus keeper of this card before another screen opens.
  emit(events::last_focuse_widge, this);
  if (kind == 0) openScreen<GameArenaScene>(arena_);
  if (kind == 1) openScreen<GameCardArenaScene>(arena_.get_game_id(), arena_.get_fight_game_id());
}

bool ArenaListScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addFocusKeeper(this, events::last_focuse_widge);
  addScreenTitle(this, tr("arena_scene_titls"));
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  getData();
  return true;
}

void ArenaListScene::getData() {
  ptc::GetArenaList request;
  request.set_version(std::to_string(Global::getVersionCode()));
  askServer(
      this, request,
      [this](const ptc::GetArenaList::response& reply) {
        add(this, LoopDisplayLayout::create(reply.get_fight_hall().get_activity()), {0, 460});
        addArenas(reply.get_fight_hall().get_game_list());
      },
      FAILURE_ON_PAGE);
}

void ArenaListScene::addArenas(const std::vector<ptc::gameentity>& arenas) {
  constexpr float cell = 443, margin = 90, height = 290;
  if (arenas.empty()) return LoadState::of(this)->setEmpty(true);
  // The 147 leaves the same margin at the end as at the start: three cards make 1476, and the last
  // ends at 90 + 2 * 443 + 410 = 1386. A row shorter than the screen is centred by its anchor.
  const float screen = Director::designSize.width, length = cell * arenas.size() + 147;
  auto* row = add(this, ScrollView::create(), {screen / 2, 119, anchor::bottom, {std::min(length, screen), height}});
  row->setDirection(ScrollView::Axis::horizontal);
  row->setScrollBarEnabled(false);
  row->setInnerContainerSize({length, height});

  std::vector<Widget*> cards;
  for (const ptc::gameentity& arena : arenas) {
    // The size is read before the card is appended, so the first stands at 90 and the second at
    // 533.
    Widget* card = cards.emplace_back(add(row, ArenaListItemLayout::create(arena), {margin + cell * cards.size(), 0}));
    card->setFocusChangedCallback([=](Widget*, Widget* gained) {
      const Rect box = card->getWorldBoundingBox();
      // The distance to scroll, negative to the left. A card at x = -50 gives -135 and comes to
      // rest at 85; one ending 30 past the right edge gives 120 and stops a margin short of it. In
      // a row that fits, it stays 0 and the division below is not reached.
      const float cut = box.x < 0 ? box.x - 85 : box.right() >= screen ? box.right() - (screen - margin) : 0;
      if (gained == card && cut != 0 && FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_KEY)
        row->scrollToPercent(row->getScrolledPercent() + 100 * cut / (length - screen), 0.15f);
    });
  }
  // The end cards are their own neighbours, so the focus cannot leave the row sideways.
  cards.front()->setLeftFocusWidget(cards.front());
  cards.back()->setRightFocusWidget(cards.back());
  FocusManager::ChangeFocus(cards.front());
}
