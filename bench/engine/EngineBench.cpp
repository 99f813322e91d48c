/*
 * Times four things in the engine: a full frame, the layout of a text, an event that many nodes
 * hear, and a tap among many buttons. All but the layout build a Stage first, which gives the
 * Director a scene and a NoDevice to draw to. The scene is filled before the timed loop, so that
 * only the repeated work counts.
 */
#include <benchmark/benchmark.h>

#include "Engine.h"
#include "testing/Driver.h"
#include "testing/NoDevice.h"

using namespace engine;

namespace {

// The members exist before the constructor's body hands them over, and outlive the destructor's
// body. So the Director lets go of the device before it is destroyed.
struct Stage {
  Stage() {
    Director::getInstance().setGraphicsDevice(&device);
    Director::getInstance().runWithScene(screen.get());
  }
  ~Stage() { Director::getInstance().setGraphicsDevice(nullptr); }

  Driver driver;
  NoDevice device;
  RefPtr<NorvaVirtualScene> screen = make<NorvaVirtualScene>();
};

struct Rows : TableViewDataSource {
  explicit Rows(ssize_t count) : count(count) {}
  Size cellSizeForTable(TableView*) override { return {600, 80}; }
  ssize_t numberOfCellsInTableView(TableView*) override { return count; }
  TableViewCell* tableCellAtIndex(TableView* table, ssize_t index) override {
    // A cell is built only when the table has none to give back; otherwise just its text changes.
    // Scrolling thus costs a new string for each row, not new nodes.
    TableViewCell* cell = table->dequeueCell();
    if (!cell) {
      cell = TableViewCell::create();
      cell->setContentSize(600, 80);
      cell->addChild(ImageView::create("picture"));
      Text* text = Text::create("", 28);
      text->setPosition(300, 40);
      cell->addChild(text, 0, "text");
    }
    static_cast<Text*>(cell->getChildByName("text"))->setString("第 " + std::to_string(index) + " 行");
    return cell;
  }
  ssize_t count;
};

/// 300 pictures, 100 texts and a table that scrolls by some points each frame.
void fullScreen(benchmark::State& state) {
  Stage stage;
  Texture* sheet = Texture::create(std::vector<uint8_t>(256 * 256 * 4, 255).data(), 256, 256);
  SpriteFrameCache::getInstance().addFrame("picture", SpriteFrame::create(sheet, {0, 0, 64, 64}));
  for (int i = 0; i < 300; ++i) {
    ImageView* picture = ImageView::create("picture");
    // Twenty in a row and fifteen rows: the last, number 299, is at 1248, 1015.
    picture->setPosition(static_cast<float>(i % 20) * 64 + 32, static_cast<float>(i / 20) * 70 + 35);
    picture->setNineSlice(i % 3 == 0);
    stage.screen->addChild(picture);
  }
  for (int i = 0; i < 100; ++i) {
    Text* text = Text::create("云端畅玩 " + std::to_string(i), 24);
    text->setPosition(static_cast<float>(i % 10) * 125 + 60, static_cast<float>(i / 10) * 100 + 40);
    stage.screen->addChild(text);
  }
  Rows rows(state.range(0));
  TableView* table = TableView::create(&rows, {600, 1000});
  table->setVerticalFillOrder(TableView::VerticalFillOrder::topDown);
  table->setPosition(1300, 40);
  stage.screen->addChild(table);
  table->reloadData();

  float offset = table->minContainerOffset().y;
  for (auto _ : state) {
    // Climbs by 20 points a frame from the lowest offset; once it is at -100 or above, it starts
    // again from the lowest.
    offset = offset < -100 ? offset + 20 : table->minContainerOffset().y;
    table->setContentOffset({0, offset});
    Director::getInstance().step(1.0 / 60);
  }
  state.counters["quads"] = Director::getInstance().canvas().statistics().quads;
  // The rows are destroyed before the stage, which may still hold the table, so the table must
  // forget them here.
  table->setDataSource(nullptr);
}
BENCHMARK(fullScreen)->ArgName("rows")->Arg(1000)->Arg(100000)->Unit(benchmark::kMicrosecond);

/// Twenty characters and their place in a box, anew each time.
void layTextOut(benchmark::State& state) {
  const TextStyle style{.fontSize = 28, .width = 300, .horizontal = HorizontalAlignment::center};
  // The number makes each text a new one, so no layout kept from an earlier turn could serve.
  for (int i = 0; auto _ : state)
    benchmark::DoNotOptimize(layoutText("随时随地，云端畅玩大作游戏 " + std::to_string(i++), style));
  state.SetItemsProcessed(state.iterations());
}
BENCHMARK(layTextOut);

/// 500 nodes on stage that all hear it.
void hearEvent(benchmark::State& state) {
  Stage stage;
  int heard = 0;
  for (int i = 0; i < 500; ++i) {
    Node* node = Node::create();
    stage.screen->addChild(node);
    EventDispatcher::getInstance().addListener(CustomListener::create("event", [&heard](CustomEvent&) { ++heard; }),
                                               node);
  }
  stage.driver.run();
  for (auto _ : state) {
    CustomEvent event("event");
    EventDispatcher::getInstance().dispatch(event);
  }
  // An item is one event, not one listener's call.
  state.SetItemsProcessed(state.iterations());
  benchmark::DoNotOptimize(heard);
}
BENCHMARK(hearEvent);

/// A finger taps one of 500 buttons.
void tapButton(benchmark::State& state) {
  Stage stage;
  for (int i = 0; i < 500; ++i) {
    Button* button = Button::create();
    button->setContentSize({60, 40});
    // Neighbours are 70 points apart across and 50 up, and a button is 60 by 40, so none overlap.
    // Button 0 is at 40, 40, where the finger taps.
    button->setPosition(static_cast<float>(i % 25) * 70 + 40, static_cast<float>(i / 25) * 50 + 40);
    stage.screen->addChild(button);
  }
  stage.driver.run();
  auto& events = EventDispatcher::getInstance();
  for (auto _ : state) {
    events.touchBegan({Touch(0, {40, 40})});
    events.touchEnded({Touch(0, {40, 40})});
  }
  state.SetItemsProcessed(state.iterations());
}
BENCHMARK(tapButton);

}  // namespace
