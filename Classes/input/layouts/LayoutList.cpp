#include "input/layouts/LayoutList.h"

#include "Android/Toast.h"
#include "core/entries/Input.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/Membership.h"
#include "input/virtual/StoredLayouts.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/focus/FocusManager.h"

namespace {

constexpr size_t mostLayouts = 10;

class ListViewItemLayout : public Layout {
 public:
  ListViewItemLayout(Size size, const std::string& title, const std::string& mark, Color color) {
    const Place whole{size.width / 2, size.height / 2, {}, size};
    addNineSlice(this, "rechargeitem_bk.png", whole);
    focus_ = addNineSlice(this, "buyvip_item_chargepoint_select.png",
                          {whole.x, whole.y, {}, {size.width + 66, size.height + 66}}, Rect{39, 39, 16, 16});
    mark_ = addPicture(this, mark, {65, whole.y});
    mark_->setScale(1.2f);
    title_ = addText(this, title, 40, {98, whole.y, anchor::left}, color)->setOneLine(size.width - 118);
    setContentSize(size);
    setTouchEnabled(true);
    setFocusEnabled(true);
  }
  void setTicked(bool ticked) {
    mark_->setVisible(ticked);
    title_->setTextColor(ticked ? colors::green : Color::white);
  }
  void onPressStateChangedToNormal() override { focus_->setVisible(false); }
  void onPressStateChangedToPressed() override { focus_->setVisible(true); }

 private:
  ImageView *focus_, *mark_;
  Text* title_;
};

}  // namespace

bool LayoutList::init() {
  if (!ListView::init()) return false;
  setItemsMargin(38.6f);
  select(storedLayouts().getCurrentConfigName());
  on(this, events::VGC_MANAGEMENT_UPDATE_LIST, [this] {
    select(storedLayouts().isNameInConfig(selected_) ? selected_ : storedLayouts().getCurrentConfigName());
  });
  return true;
}

void LayoutList::onEnter() {
  ListView::onEnter();
  showSelected();  // before, the list had no size
}

void LayoutList::showSelected() {
  jumpToItem(std::min(storedLayouts().getConfigIndexByName(selected_) + 1, getItemCount() - 1));
}

void LayoutList::select(const std::string& name) {
  selected_ = name;
  std::vector<std::string> names;
  for (const CustomConfig& layout : storedLayouts().getConfig()) names.push_back(layout.name);
  const int ticked = storedLayouts().getConfigIndexByName(selected_);

  if (names != names_ || getItemCount() == 0) {
    const bool hadFocus = std::ranges::any_of(getItems(), &Widget::isFocused);
    const auto addRow = [this](ListViewItemLayout* row, std::function<void()> choose) {
      row->addClickEventListener([this, choose](Widget*) { checkMembership() ? choose() : void(); });
      pushBackItem(row);
    };
    names_ = std::move(names);
    removeAllItems();
    for (const std::string& title : names_)
      addRow(make<ListViewItemLayout>(rowSize_, title, "game_menu_tick.png", Color::white),
             [this, title] { listener_.choose(title); });
    if (names_.size() < mostLayouts)
      addRow(make<ListViewItemLayout>(rowSize_, tr("soft_controller_management_new"), "plus_gray_circular.png",
                                      colors::grey),
             listener_.chooseNew);
    showSelected();
    if (hadFocus) FocusManager::ChangeFocus(getItem(std::max(ticked, 0)));
  }
  for (int i = 0; i < static_cast<int>(names_.size()); ++i)
    static_cast<ListViewItemLayout*>(getItem(i))->setTicked(i == ticked);
  if (isRunning() && !FocusManager::GetFocusWidget()) FocusManager::ChangeFocus(getItem(std::max(ticked, 0)));
}

bool LayoutList::checkMembership() {
  if (isMember(Membership::vip)) return true;
  std::vector<Choice> choices;
  if (listener_.buyMembership)
    choices = {{tr("common_cancel")}, {tr("soft_controller_management_buy_vip"), listener_.buyMembership}};
  askUser(aboveAll(this), tr("soft_controller_management_buy_vip_tip"), choices);
  return false;
}

Dialog* LayoutList::askToDelete(std::function<void(const std::string& next)> deleted) {
  // Namesakes go together, and one layout must stay.
  if (std::ranges::count(names_, selected_) == std::ssize(names_) || names_.size() < 2) {
    PopToast(tr("soft_controller_management_cannot_delete_tip"));
    return nullptr;
  }
  // The list may come anew below the question, without the one that it names.
  const auto erase = [deleted, name = selected_] {
    if (screens::refusesPress()) return;
    const int index = storedLayouts().getConfigIndexByName(name);
    if (!storedLayouts().deleteConfigByName(name)) {
      LOG(WARNING) << "delete config false.";
      return;
    }
    const std::vector<CustomConfig>& rest = storedLayouts().getConfig();
    if (!rest.empty()) deleted(std::string(rest[std::min<size_t>(index, rest.size() - 1)].name));
  };
  return askUser(aboveAll(this), sf(tr("soft_controller_management_dialog_delete"), selected_),
                 {{tr("common_cancel")}, {tr("common_sure"), erase}});
}
