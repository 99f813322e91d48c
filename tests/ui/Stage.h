#pragma once

#include "core/Base.h"
#include "testing/Driver.h"
#include "ui/focus/FocusManager.h"

/// An engine with an empty screen on show, and the focus navigation at work.
struct UiStage : Driver {
  explicit UiStage(Renderer renderer = Renderer::none) : Driver(renderer) {
    FocusManager::getInstance()->StartWorking();
    Director::getInstance().runWithScene(screen.get());
    run();
  }
  ~UiStage() { FocusManager::Destroy(); }

  RefPtr<NorvaVirtualScene> screen = make<NorvaVirtualScene>();
};
