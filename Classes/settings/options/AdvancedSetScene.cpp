#include "settings/options/AdvancedSetScene.h"

#include "core/Analytics.h"
#include "settings/options/AdvancedSetLayer.h"

bool AdvancedSetScene::init() {
  if (!NorvaScene::init()) return false;
  addChild(make<AdvancedSetLayer>());
  setBackEnable(true);
  NorvaAnalytics(37);
  return true;
}
