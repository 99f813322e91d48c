/*
 * A screen starts at the design size, once its layout is initialised.
 */
#include "scene/VirtualScene.h"

#include "scene/Director.h"

bool NorvaVirtualScene::init() {
  if (!Layout::init()) return false;
  setContentSize(engine::Director::designSize);
  return true;
}
