#pragma once

#include "core/Global.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/UserProfile.h"
#include "input/virtual/StoredLayouts.h"
#include "java/JavaHost.h"
#include "support/JavaCalls.h"
#include "support/WholeClientTest.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

/// The whole client, and what its keyboards and controllers send.
class InputTest : public WholeClientTest {
 protected:
  InputTest() { storedLayouts().clear(); }  // those of an earlier test would count as downloaded

  /// Logs in, waits for the layouts, and begins to listen.
  [[nodiscard]] bool ready() {
    if (!loggedIn() || !waitFor([] { return storedLayouts().isDownloaded(); })) return false;
    toasts = catchToasts();
    auto* pads = ControllerListener::create();
    pads->onKeyDown = [this](Controller*, int key, Event&) { held.insert(key); };
    pads->onKeyUp = [this](Controller*, int key, Event&) { held.erase(key); };
    pads->onAxis = [this](Controller* pad, int axis, Event&) { axes[axis] = pad->getKeyStatus(axis).value / 32767; };
    auto* keys = KeyListener::create();
    keys->onKeyPressed = [this](int key, Event& event) { event.source ? typed.push_back(key) : void(); };
    keys->onKeyReleased = [this](int key, Event& event) { event.source ? typed.push_back(-key) : void(); };
    for (const RefPtr<EventListener> listener : std::initializer_list<EventListener*>{pads, keys}) {
      EventDispatcher::getInstance().addListener(listener.get(), -5);
      listening_.atEnd([listener] { EventDispatcher::getInstance().removeListener(listener.get()); });
    }
    return true;
  }

  /// The middle of a node, which must show.
  Point at(const std::string& name) {
    const Node* node = client.findByName(name);
    EXPECT_TRUE(node) << name;
    return node ? node->getWorldBoundingBox().center() : Point{};
  }
  std::string uploaded() {
    return client.web.withState([](demo::State& state) { return state.controllerLayouts; });
  }

  Toasts toasts;
  std::set<int> held;
  std::map<int, float> axes;  ///< from -1 to 1
  std::vector<int> typed;     ///< by the on-screen keyboard; a release is negative

 private:
  Lifetime listening_;
};
