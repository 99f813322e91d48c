/*
 * Lets tests push scenes over the stage's own, with the focus manager working from the fixture's
 * start until its end.
 */
#pragma once

#include "core/Screens.h"
#include "core/screen/NorvaScene.h"
#include "core/update/Updater.h"
#include "ui/WebTest.h"
#include "ui/focus/FocusManager.h"

template <ScreenKind kind_>
struct ScreenOf : NorvaScene, ScreenOfKind {
  ScreenOf() : ScreenOfKind(kind_) {}
};

/// Screens come and go above the empty one.
class SceneTest : public WebTest {
 protected:
  SceneTest() { FocusManager::getInstance()->StartWorking(); }
  ~SceneTest() override {
    Updater::getInstance()->reset();
    FocusManager::Destroy();
  }

  template <class T = NorvaScene>
  T* push() {
    T* scene = make<T>();
    Director::getInstance().pushScene(scene);
    // Running the stage here lets the push take effect before the caller uses the scene.
    stage.run();
    return scene;
  }
};
