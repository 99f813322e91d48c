#pragma once

#include "core/Base.h"
#include "testing/Driver.h"

/// An engine with an empty screen on show.
struct UiStage : Driver {
  explicit UiStage(Renderer renderer = Renderer::none) : Driver(renderer) {
    Director::getInstance().runWithScene(screen.get());
    run();
  }

  RefPtr<NorvaVirtualScene> screen = make<NorvaVirtualScene>();
};
