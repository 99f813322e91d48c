/*
 * Base of the arena's tests: holds the two entries that they open and lets them speak for lobby
 * and game server through hear(). The demo lobby is set to stand still, so tests move a battle on
 * with advance().
 */
#pragma once

#include "core/text/NorvaLanguage.h"
#include "streaming/demo/DemoService.h"
#include "support/WholeClientTest.h"
#include "ui/Listen.h"

class ArenaTest : public WholeClientTest {
 protected:
  static constexpr char arena[] = R"({"room_type":0,"game_id":10,"fight_game_id":110})";
  static constexpr char cardArena[] = R"({"room_type":1,"game_id":19,"fight_game_id":119})";

  void SetUp() override { client.lobby->setPace(DiriziDara::DemoService::Pace::kStill); }

  /// As if lobby or game server had sent it.
  template <auto type>
  void hear(const DiriziDara::RecordOf<typename Messages<decltype(type)>::Records, type>& record = {}) {
    emit(Messages<decltype(type)>::event, MessageData<decltype(type)>(type, &record));
    client.run(0.05);
  }

  template <class T>
  int count() const {
    int found = 0;
    // The comma makes the visitor return false, so the search goes on through the whole tree.
    client.findIf([&](Node* node) { return found += dynamic_cast<T*>(node) != nullptr, false; });
    return found;
  }
};
