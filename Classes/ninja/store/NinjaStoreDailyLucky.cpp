/*
 * Builds the page from the first board it is given and turns later boards into an event. On an
 * empty page, show adds the pictures, the light, the cards with their darts, and the buttons.
 * After that it emits NINJASTORE_DAILYLUCK_REFRESH_END instead, and pictures, cards and buttons
 * update themselves from the reply. cards_ is filled once and serves to compare the prizes on the
 * page with new ones.
 */
#include "ninja/store/NinjaStoreDailyLucky.h"

#include "ninja/store/DartTrack.h"
#include "ninja/store/NinjaStoreDailyLuckyCard.h"
#include "ninja/store/NinjaStoreDailyLuckyDartLayout.h"
#include "ninja/store/PictureButtons.h"
#include "ui/picture/AnyImageView.h"

namespace {

using Board = ptc::NinjaStoreInfo1;
using NewBoard = ptc::NinjaStoreRefresh::response;

/// One of the board's pictures; it changes with the board.
AnyImageView* addBoardPicture(Node* parent, const Board& board, const std::string& (Board::*url)() const,
                              const Place& place) {
  auto* picture = add(parent, AnyImageView::create(false), place);
  picture->setImageURL((board.*url)());
  // The listener keeps the getter and not board, which is a local of show and gone by the time a
  // reply comes; the same getter then reads the new board.
  on(picture, events::NINJASTORE_DAILYLUCK_REFRESH_END,
     [picture, url](const NewBoard& reply) { picture->setImageURL((reply.get_data().*url)()); });
  return picture;
}

/// The light that turns behind the board during a draw.
class NinjaStoreDailyLuckSplash : public Layout {
 public:
  explicit NinjaStoreDailyLuckSplash(const Board& board) : board_(board) {}

  bool init() override {
    if (!Layout::init()) return false;
    setContentSize(Size{1361, 868});
    setVisible(false);
    light_ = addBoardPicture(this, board_, &Board::get_flash_bg_one, {680, 434, anchor::center, {1650, 1650}});
    on(this, events::NINJASTORE_DAILYLUCK_TRUE_CHOU_START, [this] { setVisible(true); });
    on(this, events::NINJASTORE_DAILYLUCK_TRUE_CHOU_END, [this] { setVisible(false); });
    return true;
  }
  void onEnter() override {
    Layout::onEnter();
    // The light turns even while the layout is hidden; at 45 degrees a second a full turn takes 8
    // s.
    light_->runAction(action::repeatForever(action::rotateBy(1, 45)));
  }
  void visit(Canvas& canvas, const Transform& parent, uint32_t flags) override {
    constexpr float soft = 260;
    // This has to come before pushClip, which needs its popClip. The clip is there because the
    // light, 1650 square, reaches beyond this box of 1361 by 868.
    if (!isVisible()) return;
    canvas.pushClip(getWorldBoundingBox());
    canvas.fadeEdges(soft, soft);
    Layout::visit(canvas, parent, flags);
    canvas.popClip();
  }

 private:
  const Board board_;
  Node* light_ = nullptr;
};

}  // namespace

void NinjaStoreDailyLucky::show(const std::string& infoJson) {
  Board board;
  // Text that does not parse leaves the page as it is.
  if (!board.from_json(infoJson)) return;
  if (!getChildren().empty()) {
    // A card ignores a board that has no prize at its index, so with the list emptied the pictures
    // and buttons still update.
    if (hasPrizesOf(board)) board.get_prize().clear();  // no card has to turn over
    NewBoard news;
    news.set_data(board);
    return emit(events::NINJASTORE_DAILYLUCK_REFRESH_END, news);
  }
  const Place whole{0, 0, anchor::bottomLeft, size};
  addBoardPicture(this, board, &Board::get_background, whole);
  add(this, make<NinjaStoreDailyLuckSplash>(board), {730, 480, anchor::center});
  addBoard(board);
  addButtons(board);
  addBoardPicture(this, board, &Board::get_foreground, whole);
}

// Compares the JSON of each card's prize with the prize at the same index. Prizes beyond the last
// card do not count, as they have no slot: with 16 cards, a 17th is not looked at. Fewer prizes
// than cards counts as a difference.
bool NinjaStoreDailyLucky::hasPrizesOf(const Board& board) const {
  const std::vector<BoardPrize>& prizes = board.get_prize();
  const auto isSame = [](const NinjaStoreDailyLuckyCard* card, const BoardPrize& prize) {
    return card->getPrize().to_json() == prize.to_json();
  };
  return prizes.size() >= cards_.size() && std::equal(cards_.begin(), cards_.end(), prizes.begin(), isSame);
}

void NinjaStoreDailyLucky::addBoard(const Board& board) {
  const std::vector<BoardPrize>& prizes = board.get_prize();
  // Fewer than 16 prizes leave the last slots empty; any beyond 16 are left out.
  const int slots = static_cast<int>(std::min<size_t>(prizes.size(), dartTrack::slots));
  const auto placeOf = [](int slot) {
    return Place{slotPoint(slot).x, slotPoint(slot).y, anchor::center, NinjaStoreDailyLuckyCard::size};
  };
  for (int slot = 0; slot < slots; ++slot) addNineSlice(this, "game_menu_background.png", placeOf(slot));
  addNineSlice(this, "game_menu_background.png", {349, 387, anchor::bottomLeft, {751, 325}});
  addBoardPicture(this, board, &Board::get_middle, {349, 387, anchor::bottomLeft, {751, 336}});

  // Made before the cards, which keep a pointer to it, but added after them so that the darts lie
  // on top. It has to stay at 0, 0, because the cards compare dart positions with their own boxes
  // without converting.
  auto* darts = make<NinjaStoreDailyLuckyDartLayout>(gameId_, board);
  for (int slot = 0; slot < slots; ++slot)
    cards_.push_back(
        add(this, make<NinjaStoreDailyLuckyCard>(prizes[static_cast<size_t>(slot)], slot, darts), placeOf(slot)));
  add(this, darts, {0, 0, anchor::bottomLeft});
}

void NinjaStoreDailyLucky::addButtons(const Board& board) {
  // The click handlers capture nothing, since they have to convert to a plain function pointer;
  // they only emit events.
  const auto addOne = [this](const ptc::NinjaStoreButton& info, const char* name, float x, void (*click)()) {
    auto* button = add(this, NinjaStoreDailyLuckyButton::create(info), {x, 140, anchor::center});
    button->getButton()->setName(name);
    button->clickFunc = click;
    return button;
  };
  auto* once = addOne(board.get_one_times(), "one_times", 380, [] { emit(events::NINJASTORETRUN_CHOU, 1); });
  auto* ten = addOne(board.get_ten_times(), "ten_times", 720, [] { emit(events::NINJASTORETRUN_CHOU, 10); });
  auto* refresh = addOne(board.get_freshen(), "freshen", 1060, [] { emit(events::NINJASTORE_DAILYLUCK_REFRESH); });

  on(this, events::NINJASTORE_DAILYLUCK_CHOU_ONE_REFRESH,
     [once](const ptc::NinjaStoreButton& info) { once->UpdateInfo(info); });
  on(this, events::NINJASTORE_DAILYLUCK_CHOU_TEN_REFRESH,
     [ten](const ptc::NinjaStoreButton& info) { ten->UpdateInfo(info); });
  // The two events above renew one button each between boards; a new board renews all three.
  on(this, events::NINJASTORE_DAILYLUCK_REFRESH_END, [once, ten, refresh](const NewBoard& reply) {
    once->UpdateInfo(reply.get_data().get_one_times());
    ten->UpdateInfo(reply.get_data().get_ten_times());
    refresh->UpdateInfo(reply.get_data().get_freshen());
  });
}
