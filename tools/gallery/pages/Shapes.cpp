/*
 * Collects the common controls, dialogs and server requests. Buttons and tiles do not touch the
 * message text themselves: they emit an event with a string, and the text at the bottom right
 * listens for it. The request buttons run the real request path against a fake sender that answers
 * after a delay.
 */
#include "Page.h"
#include "protocol/WebProtocol2.h"
#include "ui/Listen.h"
#include "ui/ServerRequest.h"
#include "ui/controls/TextInput.h"
#include "ui/controls/Tile.h"
#include "ui/dialog/DialogMessage.h"

namespace {

constexpr EventOf<std::string> newsEvent{"gallery_news"};

void tell(const std::string& news) {
  emit(newsEvent, news);
}

void building(Layout* box) {
  addPicture(box, "scene_back_icon.png", {60, 350});
  addText(box, "图片、文字", 36, {100, 350, anchor::left}, colors::title);
  addNineSlice(box, "general_input_selected.png", {460, 350, anchor::left, {400, 75}}, Rect(10, 10, 2, 55));
  // Uses the same place and size as the frame before it, so the alignment is applied within the
  // frame.
  addText(box, "九宫格", 30, {460, 350, anchor::left, {400, 75}}, colors::green);
  addInput(box, "输入框", {40, 230, anchor::left, {820, 75}});
  addButton(box, plainButton, "按钮", {40, 100, anchor::left}, [] { tell("点击了按钮"); });
}

void tiles(Layout* box) {
  // 260 wide and 280 apart, which leaves gaps of 20. The exact comparison with 40 below works
  // because these values have no rounding.
  for (const float x : {40.f, 320.f, 600.f}) {
    Tile* tile = add(box, Tile::create(), {x, 60, anchor::bottomLeft, {260, 320}});
    ImageView* back = addNineSlice(tile, "image/gamelist_item_normal.png", {0, 0, anchor::bottomLeft, {260, 320}});
    addText(tile, x == 40 ? "按下或有焦点" : "卡片", 32, {130, 160, anchor::center});
    tile->setLook(pictures(back, "image/gamelist_item_normal.png", "image/gamelist_item_select.png"));
    tile->addClickEventListener([](Widget*) { tell("点击了卡片"); });
    // Shows the selected look without focus or a press, on the first tile alone.
    tile->setHighlighted(x == 40);
  }
}

/// No service stands behind the gallery: this one refuses after a second.
void askInVain(Layout* owner, HttpFailureBehavior behavior) {
  using Request = ptc::get_gamelist;
  // Stands in for the network call. It returns at once, so the delayed task must hold its own
  // copies of owner and done.
  const auto send = [owner](ptc::Callback<Request> done) {
    owner->scheduleOnce("reply", 1, [done](float) {
      Request::response reply;
      reply.set_ret(5);
      reply.set_msg("服务器正在维护");
      // The refusal travels in the reply's code 5 and message, not in the first argument, which is
      // 0. The reply is a local object, so its pointer is valid only during this call.
      done(0, "", &reply);
    });
  };
  // The behavior chosen by the button is what separates the two request samples; the send function
  // is the same.
  serverRequest::run<Request>(owner, nullptr, behavior, send, [](auto&&...) { tell("收到了回复"); });
}

void questions(Layout* box) {
  const auto addAt = [box](float x, float y, const std::string& title, OnClick onClick) {
    addButton(box, plainButton, title, {x, y, anchor::left, {400, 128}}, std::move(onClick));
  };
  addAt(40, 300, "提问", [] {
    // Cancel has no action of its own. aboveAll is called at the click, not when the page is
    // built.
    askUser(aboveAll(), "删除这个存档吗？", {{"取消"}, {"删除", [] { tell("选择了删除"); }, true}});
  });
  addAt(460, 300, "告知", [] { tellUser(aboveAll(), "存档已保存"); });
  addAt(40, 140, "请求：失败时告知", [box] { askInVain(box, FAILURE_MESSAGE); });
  addAt(460, 140, "请求：失败时重试", [box] { askInVain(box, FAILURE_RETRY); });
}

const Page page("shapes", "常用的形状", [](Layout* page) {
  building(panel(page, "一行一个控件", {40, 510, 900, 470}));
  tiles(panel(page, "卡片", {980, 510, 900, 470}));
  questions(panel(page, "提问与请求", {40, 20, 900, 470}));
  Text* news = addText(panel(page, "在场时收听", {980, 20, 900, 470}), "还没有消息", 40, {450, 235, anchor::center});
  // Registered with the text itself, which is also what the handler writes to.
  on(news, newsEvent, [news](const std::string& text) { news->setString(text); });
});

}  // namespace
