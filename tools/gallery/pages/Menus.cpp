/*
 * Shows a two-level menu and a five-key character pad. Menu items build their submenu on the first
 * click, while the pad reports each typed character through a global event that the page listens
 * to and appends to a text. Pads are made by one function, both for real use and as still
 * pictures.
 */
#include "Page.h"
#include "ui/Build.h"
#include "ui/Listen.h"
#include "ui/controls/Char5Pad.h"
#include "ui/focus/FocusManager.h"
#include "ui/list/GMenu.h"

namespace {

constexpr EventOf<char> typedEvent{"gallery_typed"};

// A menu row that has a submenu exactly when it was given choices. The rows of that submenu get
// none, so nesting stops at the second level.
class Item : public GMenuItem {
 public:
  Item(std::string title, std::vector<std::string> choices) : title_(std::move(title)), choices_(std::move(choices)) {}
  bool init() override {
    if (!GMenuItem::init()) return false;
    setContentSize(Size{500, 70});
    addText(this, title_ + (choices_.empty() ? "" : "　›"), 36, {22, 35, anchor::left});
    setOnMenuItemStateChangedFunc([this](MenuItemState state) {
      // Full opacity marks the focused row; other states scale by their enum value, which must
      // stay below 3 for 90 * state to fit in a byte.
      setBackgroundColor({35, 170, 55, static_cast<uint8_t>(state == MENU_ITEM_FOCUSED ? 255 : 90 * state)});
    });
    return true;
  }
  bool getAutoClicked() override { return !choices_.empty(); }
  bool OnClicked() override {
    // Built once: later clicks find the submenu and skip this. Its height is 70 for each choice,
    // so three choices give 210.
    if (!choices_.empty() && !getSubMenu()) {
      GMenu* menu = GMenu::create(this);
      const float height = 70 * static_cast<float>(choices_.size());
      menu->setBackgroundColor({29, 34, 44, 255});
      // Placed without a parent; setSubMenu below attaches it to this item.
      add(nullptr, menu, {505, 70, anchor::topLeft, {500, height}});
      for (const std::string& choice : choices_) menu->AddMenuItem(make<Item>(choice, std::vector<std::string>()));
      menu->EndAdd();
      setSubMenu(menu);
    }
    return false;
  }

 private:
  const std::string title_;
  const std::vector<std::string> choices_;
};

void addMenu(Layout* panel) {
  GMenu* menu = add(panel, GMenu::create(nullptr), {30, 60, {}, {500, 280}});
  using Titles = std::vector<std::string>;
  menu->AddMenuItem(make<Item>("继续游戏", Titles()));
  menu->AddMenuItem(make<Item>("画质", Titles{"流畅", "标准", "高清"}));
  menu->AddMenuItem(make<Item>("声音", Titles{"静音", "打开"}));
  menu->AddMenuItem(make<Item>("退出游戏", Titles()));
  menu->EndAdd();
  // Comes last, since the items must be in the menu before one can take focus.
  FocusManager::ChangeFocus(menu->getItem(1));
}

Char5Pad* makePad() {
  Char5Pad* pad = Char5Pad::create();
  const std::string pressed = "char5pad_key_updownleftright_press.png";
  const Char5Pad::KeyPictures upright{"char5pad_key_updown_normal.png", pressed};
  // The two vertical keys share one set of pictures and the two horizontal keys another; all four
  // share the pressed one.
  const Char5Pad::KeyPictures across{"char5pad_key_leftright_normal.png", pressed};
  pad->loadTextures(
      "char5pad_bg.png", "", "",
      {{{"char5pad_key_center_normal.png", "char5pad_key_center_press.png"}, upright, upright, across, across}});
  pad->setKeys({'2', 'A', 'B', 'C', 'a'});
  pad->setDpadEventType(typedEvent);
  return pad;
}

/// Its looks alone: a pad on stage would take all keys.
void addPadPicture(Layout* panel, Point place, int picked) {
  Char5Pad* pad = makePad();
  pad->setPosition(place);
  pad->resetBright(picked);
  // Walks over a copy because removeChild changes the pad's own list. The copied pointers also
  // keep each part alive between leaving the pad and joining the panel.
  for (const auto& part : std::vector(pad->getChildren())) {
    pad->removeChild(part.get());
    panel->addChild(part.get());
  }
}

const Page page("menus", "多级菜单、五键字符盘", [](Layout* page) {
  addMenu(panel(page, "菜单：右键进入，左键返回", {40, 560, 1840, 420}));
  Layout* typing = panel(page, "字符盘：方向键或滑动选择，松开确认", {40, 20, 1840, 500});
  Text* typed = addText(typing, "", 48, {60, 180, anchor::left});
  Layout* opener = addTouchArea(typing, {60, 280, anchor::left, {300, 100}}, {});
  opener->setFocusEnabled(true);
  addText(opener, "打开字符盘", 36, {150, 50, anchor::center});
  // Each click makes a fresh pad and puts it on the running scene, not in the panel, so it lies
  // over the whole page.
  opener->addClickEventListener([](Widget*) { Director::getInstance().getRunningScene()->addChild(makePad(), 9); });
  on(page, typedEvent, [typed](char character) { typed->setString(typed->getString() + character); });
  addPadPicture(typing, {900, 240}, 0);
  addPadPicture(typing, {1400, 240}, 4);
});

}  // namespace
