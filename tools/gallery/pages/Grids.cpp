/*
 * Builds one page with a paged grid of game tiles, three picker columns and a list that loads more
 * rows at its end. The grid and the list play out a server's replies with timers: a request waits
 * a moment, new entries are appended, and the container is then told that they have arrived.
 */
#include "Page.h"
#include "ui/controls/Tile.h"
#include "ui/list/Galleries.h"
#include "ui/list/NorvaListView.h"
#include "ui/list/PagedGrid.h"
#include "ui/picture/AnyImageView.h"

namespace {

/// A game with its cover and its name.
class Game : public Tile {
 public:
  static Game* create() { return make<Game>(); }
  bool init() override {
    if (!Tile::init()) return false;
    setContentSize(410, 290);
    const std::string back = "image/gamelist_item_normal.png";
    setLook(pictures(addNineSlice(this, back, {0, 0, anchor::bottomLeft, {410, 290}}), back,
                     "image/gamelist_item_select.png"));
    cover_ = add(this, AnyImageView::create(false), {5, 60, anchor::bottomLeft, {400, 225}});
    name_ = addText(this, "", 30, {10, 13, anchor::bottomLeft});
    return true;
  }
  // Sets both parts that depend on the item, so nothing of an earlier item stays when a tile is
  // shown again.
  void show(const std::string& name, int number) {
    name_->setString(name);
    cover_->reuse("game_title_pic_default.png", coverUrl(number));
  }

 private:
  AnyImageView* cover_ = nullptr;
  Text* name_ = nullptr;
};

void games(Layout* panel) {
  // The names are shared because the grid's item function refers to the vector and outlives this
  // call; the copies of the pointer in the lambdas keep it alive.
  auto names = std::make_shared<std::vector<std::string>>();
  auto* grid = add(panel,
                   PagedGrid::create({.view = {1325, 870}, .columns = 3, .cell = {450, 330}, .item = {0, 40}},
                                     gridItems<Game>(*names, [names](Game* game, const std::string& name,
                                                                     int index) { game->show(name, index); })),
                   {30, 20});
  grid->useTriggers();
  // The names go in before the grid hears of them, so that it can look up the new items. Each
  // number is the size before the push plus one, which gives 1 for an empty list.
  const auto append = [names, grid](int count) {
    for (int i = 0; i < count; ++i) names->push_back("游戏 " + std::to_string(names->size() + 1));
    grid->pageArrived(count);
  };
  // Replies bring 12 names until there are 96, which takes eight of them. The ninth brings only 5,
  // for 101 in all.
  grid->setPages(12,
                 [=](int) { grid->scheduleOnce("reply", 0.3f, [=](float) { append(names->size() < 96 ? 12 : 5); }); });
  // Waits longer than the 0.3 seconds of a reply, since item 4 exists only once the first names
  // have arrived.
  grid->scheduleOnce("focus", 0.5f, [grid](float) {
    grid->focusItem(4);
    grid->getItem(4)->setHighlighted(true);
  });
}

void pickers(Layout* panel) {
  const struct {
    float x;
    int first, last;
    const char* unit;
  } columns[] = {{20, 1930, 2026, " 年"}, {175, 1, 12, " 月"}, {330, 1, 31, " 日"}};
  for (const auto& column : columns) {
    auto* gallery = add(panel, VerticalGallery::create(), {column.x, 20, {}, {150, 170}});
    for (int value = column.last; value >= column.first; --value)
      gallery->addItem(gallery->getItemCount(),
                       addText(nullptr, std::to_string(value) + column.unit, 36, {0, 0, {}, {150, 60}}));
    // Integer division and remainder give 13, 6 and 15 for the three columns, which is within
    // their 97, 12 and 31 items.
    gallery->scrollTo(column.last / 2 % 20, 0.3f);
    gallery->turnWithKeysOf(gallery);
  }
}

void rows(Layout* panel) {
  auto* list = add(panel, NorvaListView::create(), {20, 20, {}, {460, 580}});
  const auto append = [list](int count) {
    for (int i = 0; i < count; ++i) {
      Tile* row = add(static_cast<Node*>(nullptr), Tile::create(), {0, 0, {}, {450, 80}});
      addText(row, "第 " + std::to_string(list->getItemCount() + 1) + " 名", 30, {20, 40, anchor::left});
      const std::string back = "image/gamelist_item_normal.png";
      row->setLook(pictures(addNineSlice(row, back, {0, 0, anchor::bottomLeft, {450, 80}, -1}), back,
                            "image/gamelist_item_select.png"));
      list->pushBackItem(row);
    }
    // Every append allows loading again, so reaching the end keeps bringing 8 more rows.
    list->setCanLoadMore(true);
  };
  list->SetLoadMoreCallback([=] {
    list->scheduleOnce("reply", 2, [=](float) {
      // The running load is ended before the rows are added, because adding them allows the next
      // one.
      list->LoadFinish();
      append(8);
    });
  });
  append(3);
  list->DelaySetCanLoadMore(0);
}

const Page page("grids", "网格、选择条、续载列表", [](Layout* page) {
  games(panel(page, "一百多个游戏，只建看得见的", {20, 20, 1370, 960}));
  pickers(panel(page, "选择条", {1400, 720, 500, 260}));
  rows(panel(page, "到末尾时续载", {1400, 20, 500, 680}));
});

}  // namespace
