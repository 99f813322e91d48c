/*
 * Builds a game's page out of sections in two columns and keeps their places and focus links in
 * step. The map sections_ holds each section's box and the widgets in it that take the focus; its
 * key order gives both the column and the place from top to bottom. show may run again with a
 * newer record: it adds what is lacking, drops offers that no longer hold, and ends in layOut,
 * which places the boxes and then calls linkFocus. showRanks adds its section later and needs show
 * to have run. When the focus moves by key, the page scrolls to the section that has it.
 */
#include "catalog/detail/info/GameDetailInfoPage.h"

#include "catalog/detail/GameDetailButtons.h"
#include "catalog/detail/StartRules.h"
#include "catalog/detail/info/GameDetailPicLoopDisplayLayout.h"
#include "catalog/detail/info/GameMarkDialog.h"
#include "catalog/detail/players/GameDetailLastPlayDialog.h"
#include "catalog/detail/players/GameDetailRankDialog.h"
#include "catalog/detail/players/GamePlayerRow.h"
#include "core/NodeTools.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/Figures.h"
#include "core/text/Markup.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/user/MyUser.h"
#include "ui/Build.h"
#include "ui/Keys.h"
#include "ui/dialog/BigDialogMessage.h"
#include "ui/focus/FocusManager.h"
#include "ui/focus/FocusMoves.h"

namespace {

// Left below each section, and kept free at the foot of the view when scrolling to the focus.
constexpr float gap = 11;
constexpr Point sectionText{27, 36};

/// Towards the end for a distance above 0. False when the view is at that end already.
bool scrollBy(ScrollView* view, float distance, float seconds = 0) {
  const float range = view->getInnerContainerSize().height - view->getContentSize().height;
  const float percent = view->getScrolledPercent();
  // Percentages aren't exact, hence the small tolerance at both ends. Without a range there is
  // nothing to scroll, and the division below would be by 0.
  if (range <= 0 || (distance > 0 ? percent > 99.9f : percent < 0.1f)) return false;
  // With a content of 1734 in a view of 734 the range is 1000, so a distance of 250 at 20 percent
  // leads to 45 percent.
  view->scrollToPercent(percent + 100 * distance / range, seconds);
  return true;
}

/// Checked like an address in a message.
void openLink(const std::string& url) {
  constexpr int webPage = 18;
  ptc::WebviewEntity page;
  page.set_url(url);
  GoAnyWhere(webPage, page.to_json());
}

/// Its middle part is green.
void addSentence(Node* section, const std::string& before, const std::string& stressed, const std::string& after) {
  RichText* line = add(section, RichText::create(), {sectionText.x, sectionText.y, anchor::left});
  line->append(RichText::text(before, 26));
  line->append(RichText::text(stressed, 26, {30, 171, 40, 255}));
  line->append(RichText::text(after, 26));
}

/// Makes the section as high as they need.
void addPills(GameDetailNormalRightBtn* section, const std::vector<std::string>& words, bool oneInARow) {
  constexpr float left = 9, right = 387, height = 42, rowHeight = 54, between = 14;
  Node* box = addLayout(section, {2, 0});
  float x = left, y = 0;
  for (const std::string& word : words) {
    // A long word gets at most 378, the whole row; its text doesn't wrap.
    const float width = std::min(GetTextDisplayLength(word, 30) + 18, right - left);
    // The first pill of a row never breaks it, so no row stays empty. A pill 118 wide leaves x at
    // 9 + 118 + 14 = 141; one of 268 would then end at 409, beyond 387, and goes to the next row
    // at y = -54.
    if (x > left && (oneInARow || x + width > right)) x = left, y -= rowHeight;
    Node* pill = addNineSlice(box, "gamedetail_right_info_tv_bk.png", {x, y, anchor::topLeft, {width, height}});
    addText(pill, word, 30, {0, 0, anchor::bottomLeft, {width, height}}, {28, 171, 32, 255})->setWrap(false);
    x += width + between;
  }
  // Rows go down from 0 to negative y, so subtracting y adds their height. Two rows have y = -54
  // and make the section 192 high; the box is raised to 110, which puts the foot of the lowest
  // pill 14 above the section's foot, however many rows there are.
  section->setHeight(height - y + 96);
  box->setPositionY(height - y + 14);
}

/// A text that scrolls by itself while it shows whole and has more to show; else the page around it does.
class NestedScrollView : public ScrollView {
 public:
  explicit NestedScrollView(ScrollView* outer) : outer_(outer) {}

 protected:
  bool interceptTouch(TouchPhase phase, const Touch& touch, Widget* sender) override {
    // Only the start of a drag is turned down. Once this view is being dragged, it keeps the touch
    // even at its end.
    if (phase == TouchPhase::moved && !isDragging() && !takes(touch.point.y - touch.start.y)) return false;
    return ScrollView::interceptTouch(phase, touch, sender);
  }
  void onWheel(float turns) override { scrollBy(takes(turns) ? this : outer_, turns * 120); }

 private:
  bool takes(float towardsEnd) const {
    const Rect box = getWorldBoundingBox(), page = outer_->getWorldBoundingBox();
    // Partly out of sight, so the page has to move first.
    if (box.y < page.y || box.top() > page.top()) return false;
    // Scrolling towards the end raises the inner container, from its lowest offset at the start of
    // the text to its highest at the end.
    const float y = getInnerContainer()->getPosition().y;
    return towardsEnd > 0 ? y < highestOffset().y : y > lowestOffset().y;
  }

  ScrollView* const outer_;
};

}  // namespace

// The panel with the game's description. It grows with the text up to a limit, and beyond that the
// text scrolls inside it by keys, wheel or touch.
class GameDetailInfoPage::Description : public GameDetailPanel {
 public:
  explicit Description(ScrollView* page) : GameDetailPanel({864, 646}), page_(page) {}

  bool init() override {
    if (!GameDetailPanel::init()) return false;
    heading_ = addText(this, tr("gameinfo_detail_tips"), 26, {17, 0, anchor::left});
    view_ = add(this, make<NestedScrollView>(page_), {2, 2, anchor::bottomLeft});
    text_ = addText(view_, "", 26, {17, 0, anchor::topLeft});
    text_->setMaxLineWidth(808);
    // At the text's ends the focus moves on.
    onFocusedKey(this, keys::up, [this] { return scrollBy(view_, -highest); });
    // The arrow key moves by 470, which leaves 104 of the 574 in sight to read on from. Other keys
    // for down move by the full height.
    onFocusedKey(this, keys::down,
                 [this](int key) { return scrollBy(view_, key == BUTTON_DPAD_DOWN ? 470 : highest); });
    return true;
  }

  // Changes the panel's height, so layOut has to follow, as it does in show. A text 800 high makes
  // the content 815, of which 574 show, in a panel of 646; one of 100 shows whole at 115, in a
  // panel of 187.
  void setText(const std::string& text) {
    text_->setString(text);
    const float height = text_->getContentSize().height + 15, shown = std::min(height, highest);
    setContentSize(864, shown + 72);
    heading_->setPositionY(shown + 45);
    view_->setContentSize(860, shown);
    view_->setInnerContainerSize({860, height});
    // The text hangs from its top edge, and the top of the inner container is at its full height.
    text_->setPositionY(height);
  }

 private:
  static constexpr float highest = 574;
  ScrollView* const page_;
  ScrollView* view_ = nullptr;
  Text *heading_ = nullptr, *text_ = nullptr;
};

bool GameDetailInfoPage::init() {
  if (!ScrollView::init()) return false;
  setContentSize(size);
  onFocusMoved(this, [this](Widget* gained) { focusMoved(gained); });
  return true;
}

// --- Sections

template <class W>
W* GameDetailInfoPage::addSection(Section section, W* box, std::function<void()> onClick) {
  // Call it only for a section that is lacking: a second box would take over the entry while the
  // first stayed on the page. The box itself is the only focus stop at first; callers with others
  // replace the list afterwards. Sections before idlePlay go to the left column, the rest to the
  // right. The height is 0 here until layOut places the box.
  if (onClick) box->addClickEventListener(OnClick(std::move(onClick)));
  sections_[section] = {box, {box}};
  return add(this, box, section < Section::idlePlay ? Place{16, 0, anchor::topLeft} : Place{1287, 0, anchor::topRight});
}

void GameDetailInfoPage::drop(Section section) {
  // Taken out of the map first, so that getFirstWidget can't choose the box that is about to go.
  // The focus has to leave before the box is removed.
  const auto part = sections_.extract(section);
  if (!part) return;
  if (part.mapped().box->isFocused()) FocusManager::ChangeFocus(getFirstWidget());
  part.mapped().box->removeFromParent();
}

void GameDetailInfoPage::show(const GameRecord& game) {
  addLeftSections(game);
  addRightSections(game);
  // Comes after both columns, since linkFocus joins one to the other.
  layOut();
}

void GameDetailInfoPage::addLeftSections(const GameRecord& game) {
  // The description also marks that the first record has been shown; the pictures are therefore
  // made once and not renewed.
  if (!description_) {
    if (auto* carousel = GameDetailPicLoopDisplayLayout::create(game); carousel->isVisible()) {
      carousel_ = addSection(Section::pictures, carousel);
      // Only the large frame is a stop of the column. The carousel links its thumbnails itself.
      sections_[Section::pictures].stops = {carousel->GetAllWidget().front()};
    }
    description_ = addSection(Section::description, make<Description>(this));
  }
  // Set on each call, unlike the sections below, which keep the content they were made with.
  description_->setText(withoutMarkup(game.get_desc()));

  // The button shows the notes cut at 55, the dialog all of them.
  if (const std::string notes = withoutMarkup(game.get_special_desc()); lacks(Section::notes) && !notes.empty())
    addSection(Section::notes, GameDetailTipsBtn::create(CutStringWithEnd(notes, 55)), [this, notes] {
      BigDialogMessage* whole = BigDialogMessage::create();
      whole->setTitle(tr("gameinfo_special_tips_lab"));
      whole->setScrollMessage(notes);
      whole->ownedBy(this)->show();
    });
  // Offered from level 2 on while the account isn't bound. A later record that says it is bound
  // removes the offer.
  if (game.get_steam_bind_level() <= 1 || game.get_is_bind_steam() != 0)
    drop(Section::binding);
  else if (lacks(Section::binding))
    addSection(Section::binding, GameDetailSteamBtn::create(), [url = game.get_steam_bind_url()] { openLink(url); });
}

void GameDetailInfoPage::addRightSections(const GameRecord& game) {
  using Right = GameDetailNormalRightBtn;
  const auto toLookAt = [](const std::string& icon, const std::string& title) {
    return Right::create(icon, title, "gamedetail_look_normal.png", "gamedetail_look_select.png");
  };
  const auto withDetails = [](const std::string& icon, const std::string& title) {
    return Right::create(icon, title, "gamedetail_detail_normal.png", "gamedetail_detail_select.png");
  };
  const Place line{sectionText.x, sectionText.y, anchor::left};

  // Checked again for each record: the game must be free, within its time interval and not locked
  // for play at the user's level.
  if (game.get_is_free() != 1 || game.get_is_in_time_interval() != 1 || locksOf(game, MyUser::getLevel()).play)
    drop(Section::idlePlay);
  else if (lacks(Section::idlePlay))
    addIdlePlay();
  if (lacks(Section::saves) && !game.get_gamesave_shortnames().empty())
    addPills(addSection(Section::saves, toLookAt("gamedetail_dlc_icon.png", tr("gameinfo_dlc_btn_title")),
                        actions_.openSaves),
             game.get_gamesave_shortnames(), true);
  // Added for each game, even without a text, because linkFocus looks this section up with at(),
  // which throws if it is missing.
  if (lacks(Section::controls))
    addText(addSection(Section::controls, Right::create("gamedetail_option_icon.png", tr("gameinfo_option_btn_title"))),
            game.get_controller_str(), 26, line)
        ->setOneLine(350);
  if (lacks(Section::tags)) {
    std::vector<std::string> tags;
    splitString(game.get_game_style(), " ", tags);
    // Two spaces in a row may leave an empty piece, which would become an empty pill.
    std::erase(tags, "");
    const auto list = [this, tags] { GameMarkDialog::create(tags)->ownedBy(this)->show(); };
    const std::string icon = "gamedetail_flag_icon.png", title = tr("gameinfo_mark_btn_title");
    if (tags.empty())
      addSection(Section::tags, Right::create(icon, title));
    else
      addPills(addSection(Section::tags, toLookAt(icon, title), list), tags, false);
  }
  if (lacks(Section::plugIn) && !game.get_xiaoge_url().empty())
    addText(addSection(Section::plugIn, withDetails("gamedetail_waigua_icon.png", tr("gameinfo_waigua_btn_title")),
                       [url = game.get_xiaoge_url()] { openLink(url); }),
            tr("gameinfo_plusin_desc_lab"), 26, line);
  if (lacks(Section::players)) {
    const auto list = [this, id = game.get_game_id()] { GameDetailLastPlayDialog::create(id)->ownedBy(this)->show(); };
    addSentence(addSection(Section::players,
                           withDetails("gamedetail_lastplay_icon.png", tr("gameinfo_lastplay_btn_title")), list),
                tr("gameinfo_lastplay_desc_1"),
                sf(tr("gameinfo_lastplay_desc_2"), countOf(game.get_all_played_user_num())),
                tr("gameinfo_lastplay_desc_3"));
  }
}

void GameDetailInfoPage::addIdlePlay() {
  auto* section =
      GameDetailNormalRightBtn::create("gamedetail_idel_icon.png", tr("gameinfo_idel_btn_title"),
                                       "gamedetail_idle_click_normal.png", "gamedetail_idle_click_select.png");
  // The mode is read at the click, since the user may change from keys to touch after the section
  // was built.
  addSection(Section::idlePlay, section,
             [this] { actions_.idlePlay(FocusManager::getFocusMode() == FocusManager::FOCUS_MODE_TOUCH); });
  addSentence(section, tr("gameinfo_idel_desc_1"), tr("gameinfo_idel_desc_2"), tr("gameinfo_idel_desc_3"));
}

void GameDetailInfoPage::showRanks(const std::vector<ptc::GameRankEntity>& ranks) {
  constexpr size_t mostRows = 3;
  constexpr float moreHeight = 70;
  // linkFocus needs the left column and the controls section, so show has to come first.
  if (ranks.empty() || hasRanks()) return;
  auto* section = addSection(
      Section::ranks, GameDetailNormalRightBtn::create("gamedetail_flag_icon.png", tr("gameinfo_rank_btn_title")));
  // The rows and the button in it take focus and touches, not the section as a whole.
  section->setFocusEnabled(false);
  section->setTouchEnabled(false);
  // Drops the box, which addSection entered as a stop. The reference stays valid, as a map doesn't
  // move its entries.
  auto& stops = sections_[Section::ranks].stops = {};

  const size_t rows = std::min(ranks.size(), mostRows);
  // Rows are placed from here downwards. Three leave 70 at the foot for the button that opens the
  // whole list; one or two leave nothing, as there is no button then.
  float top = GamedetailRankUserItem::size.height * static_cast<float>(rows) + (rows == mostRows ? moreHeight : 0);
  section->setHeight(top + 73);
  for (size_t i = 0; i < rows; ++i, top -= GamedetailRankUserItem::size.height) {
    auto* row = add(section, GamedetailRankUserItem::create(), {0, top, anchor::topLeft});
    row->setData(ranks[i]);
    row->addClickEventListener([account = ranks[i].get_account_id()](Widget*) { openRankedPlayer(account); });
    rememberPlayer(ranks[i]);
    stops.push_back(row);
  }
  if (rows == mostRows) {
    const ButtonLook look{"transparency_img.png", "gameinfo_rank_more_select.png", "transparency_img.png", 30,
                          colors::grey};
    stops.push_back(addButton(section, look, tr("gameinfo_rank_more_lab"),
                              {0, 0, anchor::bottomLeft, {GameDetailNormalRightBtn::width, moreHeight}},
                              [this, ranks] { GameDetailRankDialog::create(ranks)->ownedBy(this)->show(); }));
  }
  layOut();
}

// Adds up the columns first and then places the boxes from the top down. With columns of 900 and
// 1200 both start at 1200, so the shorter one leaves its space at the foot.
void GameDetailInfoPage::layOut() {
  float heights[2] = {};
  const auto heightOf = [&](Section section) -> float& { return heights[section >= Section::idlePlay]; };
  for (const auto& [section, part] : sections_) heightOf(section) += part.box->getContentSize().height + gap;
  setInnerContainerSize({size.width, std::max(heights[0], heights[1])});
  // Read back from the container, so that the columns start at the top it really has.
  heights[0] = heights[1] = getInnerContainerSize().height;
  for (const auto& [section, part] : sections_) {
    part.box->setPositionY(heightOf(section));
    heightOf(section) -= part.box->getContentSize().height + gap;
  }
  // Sections may have come or gone, so the links are made anew.
  linkFocus();
}

// --- Focus

Widget* GameDetailInfoPage::getFirstWidget() const {
  // The lowest key comes first: the pictures, or the description if the game has none.
  return sections_.empty() ? nullptr : sections_.begin()->second.stops.front();
}

/// By name, since what is scrolled out of sight isn't found by its place.
void GameDetailInfoPage::linkFocus() {
  std::vector<Widget*> left, right;
  for (const auto& [section, part] : sections_)
    for (Widget* stop : part.stops) (section < Section::idlePlay ? left : right).push_back(stop);
  const auto link = [this](const std::vector<Widget*>& column, Widget* toTheLeft, Widget* toTheRight) {
    for (size_t i = 0; i < column.size(); ++i) {
      column[i]->setUpFocusWidget(i == 0 ? neighbours_.above : column[i - 1]);
      column[i]->setDownFocusWidget(i + 1 == column.size() ? Widget::INVALIDP : column[i + 1]);
      column[i]->setLeftFocusWidget(toTheLeft);
      column[i]->setRightFocusWidget(toTheRight);
    }
  };
  // Going right from any stop on the left leads here, and going left from the right column leads
  // to the top of the left one, whatever is level with it.
  Widget* controls = sections_.at(Section::controls).box;
  neighbours_.above->setDownFocusWidget(getFirstWidget());
  link(left, neighbours_.left, controls);
  link(right, left.front(), Widget::INVALIDP);
  // Must follow link, which has pointed the frame's way down at the description. This call ends by
  // pointing it at the thumbnail of the page shown.
  if (carousel_) carousel_->setNeighbours(neighbours_.left, controls, description_);
}

void GameDetailInfoPage::focusMoved(const Widget* gained) {
  // The pictures hold still while the focus is on them, and go on when it leaves or there is none.
  if (carousel_) carousel_->setAutoLoop(!gained || !ContainChild(carousel_, gained));
  if (!gained || FocusManager::getFocusMode() != FocusManager::FOCUS_MODE_KEY) return;
  for (const auto& [section, part] : sections_) {
    if (part.box != gained && !ContainChild(part.box, gained)) continue;
    const Rect box = part.box->getWorldBoundingBox(), view = getWorldBoundingBox();
    // Moves just far enough to show the section's foot, but never pushes its top out of sight. In
    // a view from 0 to 734, a box from -100 to 200 gives 111; one from 600 to 900 gives -166, back
    // towards the start; a tall one from -300 to 500 wants 311 but gets 234, which puts its top at
    // the view's.
    const float distance = std::min(std::max(0.f, view.y + gap - box.y), view.top() - box.top());
    if (distance != 0) scrollBy(this, distance, 0.15f);
  }
}
