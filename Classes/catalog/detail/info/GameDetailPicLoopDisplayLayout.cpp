/*
 * Merges a game's promotions, trailer and screenshots into one list of entries and shows it twice:
 * as large pages inside a frame and as a strip of thumbnails below. The index of an entry is also
 * that of its page, and its thumbnail comes one later in widgets_, after the frame. A click on a
 * thumbnail turns to its page; a click on the frame or a page opens the entry shown. Turning a
 * page redirects the focus from the frame to the matching thumbnail.
 */
#include "catalog/detail/info/GameDetailPicLoopDisplayLayout.h"

#include "Android/Apps.h"
#include "catalog/detail/info/GamePicDialog.h"
#include "catalog/detail/videos/GameDetailShortVideoScene.h"
#include "core/Analytics.h"
#include "core/screen/GoAnyWhere.h"
#include "ui/Build.h"
#include "ui/dialog/LeaveVR.h"
#include "ui/list/ScrollPage.h"
#include "ui/picture/AnyImageView.h"

namespace {

constexpr int promotion = 1;
constexpr Size pageSize{853, 472};

bool isVideo(const GameRecord::pic& entry) {
  // An entry with both a picture file and a video address counts as a picture.
  return entry.get_pic_file().empty() && !entry.get_video_url().empty();
}

AnyImageView* addEntryPicture(Node* parent, const GameRecord::pic& entry, const Place& place, Size playIcon = {}) {
  AnyImageView* picture = add(parent, AnyImageView::create(), place);
  // The video's still goes first; the picture file serves entries without one.
  picture->setImageURL(entry.get_video_pic().empty() ? entry.get_pic_file() : entry.get_video_pic());
  if (isVideo(entry))
    addPicture(picture, "video_play_icon.png", {place.size.width / 2, place.size.height / 2, anchor::center, playIcon});
  return picture;
}

}  // namespace

// The screenshots have to come last, as openShown works out their own index from that.
GameDetailPicLoopDisplayLayout::GameDetailPicLoopDisplayLayout(const GameRecord& game)
    : screenshots_(game.get_pics()), hasPromotions_(!game.get_game_action().empty()) {
  for (const auto& action : game.get_game_action()) {
    GameRecord::pic& entry = entries_.emplace_back();
    entry.set_type(promotion);
    entry.set_pic_file(action.get_img());
    entry.set_action(action.get_type());
    entry.set_param(action.get_param());
  }
  // A trailer without a picture, or a picture without an address, is left out.
  if (!game.get_video_pic().empty() && !game.get_video_url().empty()) {
    GameRecord::pic& entry = entries_.emplace_back();
    entry.set_video_pic(game.get_video_pic());
    entry.set_video_url(game.get_video_url());
  }
  entries_.insert(entries_.end(), screenshots_.begin(), screenshots_.end());
}

bool GameDetailPicLoopDisplayLayout::init() {
  if (!Layout::init()) return false;
  setContentSize(861, 553);
  // The info page reads this to decide whether to add the carousel at all.
  setVisible(!entries_.empty());
  Button* frame = addButton(this, {"image/gamelist_item_normal.png", "image/gamelist_item_select.png", ""}, "",
                            {0, 73, anchor::bottomLeft, {861, 480}}, [this] { openShown(); });
  frame->setSwallowTouches(false);
  // Must be in place before the entries are added, since each thumbnail takes widgets_.front() as
  // its way up.
  widgets_.push_back(frame);
  pages_ = add(frame, PageView::create(), {4, 4, anchor::bottomLeft, pageSize});
  pages_->setWheelEnabled(false);

  ListView* strip = add(this, ListView::create(), {0, 0, anchor::bottomLeft, {861, 73}});
  strip->setDirection(ScrollView::Axis::horizontal);
  strip->setScrollBarEnabled(false);
  strip->setWheelEnabled(false);
  for (int index = 0; index < std::ssize(entries_); ++index) addEntry(index, strip);
  pages_->addPageTurnedListener([this](PageView*) { pageViewEvent(); });
  setAutoLoop(true);
  return true;
}

void GameDetailPicLoopDisplayLayout::addEntry(int index, ListView* strip) {
  AnyImageView* page = addEntryPicture(pages_, entries_[index], {0, 0, anchor::bottomLeft, pageSize});
  page->setTouchEnabled(true);
  page->addClickEventListener([this](Widget*) { openShown(); });

  const ButtonLook look{"transparency_img.png", "game_detail_pic_small_select.png", "transparency_img.png"};
  Button* thumbnail =
      addButton(strip, look, "", {0, 0, anchor::bottomLeft, {105, 73}}, [this, index] { pages_->scrollToPage(index); });
  thumbnail->setSwallowTouches(false);
  thumbnail->setUpFocusWidget(widgets_.front());
  addEntryPicture(thumbnail, entries_[index], {52.5, 36.5, anchor::center, {97, 61}}, {36, 36});
  widgets_.push_back(thumbnail);
}

void GameDetailPicLoopDisplayLayout::setNeighbours(Widget* left, Widget* right, Widget* below) {
  // Starts at 1 because the frame isn't part of the strip. The outer thumbnails lead to the given
  // neighbours, the others to each other.
  for (size_t i = 1; i < widgets_.size(); ++i) {
    widgets_[i]->setLeftFocusWidget(i == 1 ? left : widgets_[i - 1]);
    widgets_[i]->setRightFocusWidget(i + 1 == widgets_.size() ? right : widgets_[i + 1]);
    widgets_[i]->setDownFocusWidget(below);
  }
  // The owner may have linked the frame to something else, so its way down is set again.
  pageViewEvent();
}

void GameDetailPicLoopDisplayLayout::pageViewEvent() {
  // Page 2 belongs to widgets_[3], the frame being at 0. Without entries there is no thumbnail to
  // lead to.
  if (!entries_.empty()) widgets_.front()->setDownFocusWidget(widgets_[getShownIndex() + 1]);
}

void GameDetailPicLoopDisplayLayout::setAutoLoop(bool on) {
  constexpr float secondsForEach = 3;
  const auto advance = [this](float) { toRight(); };
  // Promotions keep the timer off whatever is asked. The fixed name lets a later call find the
  // timer and stop it.
  on && !hasPromotions_ ? schedule("autoLoopActivity", advance, secondsForEach) : unschedule("autoLoopActivity");
}

void GameDetailPicLoopDisplayLayout::turn(int pages) {
  turnAround(pages_, getShownIndex(), pages);
}

void GameDetailPicLoopDisplayLayout::openShown() {
  // at() throws if there is no entry to open.
  const GameRecord::pic& entry = entries_.at(getShownIndex());
  if (isVideo(entry)) {
    AnalyticsEvent("LookGameVideoWithGameDetail");
    NorvaAnalytics(71);
    // The address is copied, so the callback doesn't depend on this layout.
    CheckVRQuitMessageDialog([url = entry.get_video_url()] { openScreen<GameDetailShortVideoScene>(url); });
  } else if (entry.get_type() == promotion) {
    GoAnyWhere(entry.get_action(), entry.get_param());
  } else {
    AnalyticsEvent("LookPicWithGameDetail");
    NorvaAnalytics(70);
    // The dialog gets the screenshots alone. With two promotions, a trailer and five screenshots,
    // 8 - 5 = 3 entries come before them, so page 4 opens screenshot 1.
    const int before = static_cast<int>(entries_.size() - screenshots_.size());
    GamePicDialog::create(nullptr, screenshots_, getShownIndex() - before)->ownedBy(this)->show();
  }
}
