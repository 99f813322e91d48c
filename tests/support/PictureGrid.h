/*
 * Fills a PagedGrid whose cells load their pictures over HTTP from a LocalServer, and counts what
 * that costs. The constructor paints one PNG, starts the HTTP thread, puts the grid on the given
 * node and reloads it; from then on the grid calls back into makeItem() and fill(). Each index has
 * an address of its own while the server answers them all with the same bytes, so cells don't
 * share an address but weigh the same.
 */
#pragma once

#include <algorithm>

#include "net/NetImageCache.h"
#include "net/http/HttpThread.h"
#include "support/LocalServer.h"
#include "ui/controls/Tile.h"
#include "ui/list/PagedGrid.h"
#include "ui/picture/AnyImageView.h"

/// A grid like that of the games, each cell with a picture of its own from a web server, and what it has cost so far.
/// For a test and for a benchmark.
class PictureGrid {
 public:
  static constexpr int columns = 4;
  static constexpr Size view{1800, 870}, cell{450, 290};

  // The height is 9/16 of the width in whole pixels: 400 gives 225, the size at which makeItem()
  // lays the picture out.
  PictureGrid(Node* screen, int cells, int pictureWidth) : png_(paint(pictureWidth, pictureWidth * 9 / 16)) {
    HttpThread::getInstance();
    grid = add(screen,
               PagedGrid::create({.view = view, .columns = columns, .cell = cell},
                                 {[cells] { return cells; }, [this] { return makeItem(); },
                                  [this](Widget* item, int index) { fill(item, index); }}),
               {60, 100});
    grid->reload();
  }
  ~PictureGrid() {
    // The grid's callbacks hold `this`, so it leaves the screen while the members that they use
    // still exist.
    grid->removeFromParent();
    HttpThread::Destroy();
    NetImageCache::Destroy();
  }

  void scrollBy(float points) const {
    grid->getTable()->setContentOffset(grid->getTable()->getContentOffset() + Point{0, points});
  }
  // True also while the table has no cells, so let it lay some out first.
  bool hasAllPictures() const {
    return std::ranges::all_of(grid->getTable()->getChildren(), [](const auto& cell) {
      return pictureOf(cell->getChildren().front().get())->getSpriteFrame() != nullptr;
    });
  }
  int downloads() const { return static_cast<int>(server_.requests().size()); }

  PagedGrid* grid = nullptr;
  // `shown` grows with each texture change that leaves a picture, so a reused cell counts again.
  int made = 0, filled = 0, shown = 0;

 private:
  static std::string paint(int width, int height) {
    std::vector<uint8_t> pixels(size_t{4} * width * height);
    // The cast keeps the lowest byte: i = 1000 gives 500, stored as 244.
    for (size_t i = 0; i < pixels.size(); ++i) pixels[i] = static_cast<uint8_t>(i * i / 1999);
    const std::string path = files::writablePath() + "cover.png";
    Image::fromPixels(std::move(pixels), width, height)->savePng(path, false);
    return *files::read(path);
  }
  static AnyImageView* pictureOf(Node* item) { return static_cast<AnyImageView*>(item->getChildren().front().get()); }

  Widget* makeItem() {
    ++made;
    Tile* item = Tile::create();
    item->setContentSize(410, 270);
    // The picture has to be the first child and the text the last: pictureOf() takes the front,
    // fill() the back.
    add(item, AnyImageView::create(false), {5, 40, anchor::bottomLeft, {400, 225}})
        ->setOnTextureChanged([this](ImageView* picture) { shown += picture->getSpriteFrame() != nullptr; });
    addText(item, "", 30, {10, 0, anchor::bottomLeft});
    return item;
  }
  void fill(Widget* item, int index) {
    ++filled;
    pictureOf(item)->reuse("", server_.url() + "/" + std::to_string(index));
    static_cast<Text*>(item->getChildren().back().get())->setString("游戏 " + std::to_string(index));
  }

  // Stands before server_, whose handler reads it: members go in reverse order, so the bytes
  // outlast the server.
  const std::string png_;
  LocalServer server_{[this](const LocalServer::Request&) { return LocalServer::Reply{.body = png_}; }};
};
