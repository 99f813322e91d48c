/*
 * Hosts the shop layer and looks after the back button and the focus. A cell that leads elsewhere
 * announces itself by an event, and onEnter() gives it the focus again.
 */
#include "catalog/shop/GameShopListScene.h"

#include "catalog/shop/GameShopListLayer.h"
#include "core/Analytics.h"
#include "core/entries/Catalog.h"
#include "core/events/Catalog.h"
#include "core/screen/GoAnyWhere.h"
#include "ui/focus/FocusManager.h"

bool GameShopListScene::init() {
  if (!NorvaScene::init()) return false;
  NorvaAnalytics(190);
  // category_ is fixed for a screen's life, so another tab needs a new screen.
  stackMode = category_ > 0 ? replace : reuse;
  auto* layer = make<GameShopListLayer>(category_);
  addChild(layer);
  setBackEnable(true);
  setOnBackFunc([layer] {
    if (!layer->takeFocusBack()) Director::getInstance().popScene();
  });
  on(this, events::get_goods_type, [this](Widget* cell) { focusOnReturn_ = cell; });
  return true;
}

void GameShopListScene::onEnter() {
  NorvaScene::onEnter();
  // Used once, and only if the cell still shows; its list may have changed meanwhile.
  if (const RefPtr<Widget> cell = std::exchange(focusOnReturn_, nullptr); cell && cell->isVisibleInTree())
    FocusManager::ChangeFocus(cell.get());
}

void registerGoodsShop() {
  screens::openGoodsShop = [](int category) { openScreen<GameShopListScene>(category); };
  clientActions().add<ActionParams>({58, "goods shop", {takes::digits("id").orElse(-1)}}, [](const ActionParams& p) {
    screens::openGoodsShop(std::atoi(p.get_id().c_str()));
  });
}
