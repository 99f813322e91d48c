/*
 * Wraps the page of one pack in a scene with back enabled.
 */
#include "pay/buy/PackageScene.h"

#include "core/Analytics.h"
#include "pay/buy/PackageLayer.h"

bool PackageScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addChild(make<PackageLayer>(pack_));
  NorvaAnalytics(33);
  return true;
}
