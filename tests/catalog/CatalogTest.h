#pragma once

#include "core/Screens.h"
#include "core/text/NorvaLanguage.h"
#include "demo/world/GamePage.h"
#include "support/WholeClientTest.h"
#include "ui/focus/FocusManager.h"

class CatalogTest : public WholeClientTest {
 protected:
  [[nodiscard]] bool openPage(int game) {
    const int before = client.web.count(ranks);
    if (!open(1, sf(R"({"game_id":%d})", game)) || !waitForRequest(ranks, before + 1)) return false;
    settle();
    return true;
  }
  /// From now on, in the record of every game.
  void changeRecords(std::function<void(ptc::get_gameinfo::response::game&)> change) {
    client.web.withState([&](demo::State& state) { state.part<demo::GamePages>().changeRecord = change; });
  }
  /// Stands in for another subsystem's screen, for the rest of the test. After the client has started.
  template <class Signature, class F>
  void replace(Entry<Signature>& entry, F function) {
    entry = function;
    replaced_.atEnd([&entry] { entry = nullptr; });
  }

  /// For what may be scrolled out of sight: the wheel brings it in for the finger.
  [[nodiscard]] bool reach(Node* target, Point wheelAt) {
    const auto isLow = [&] { return target->getWorldBoundingBox().center().y < 140; };
    for (int turns = 0; target && by == By::touch && turns < 30 && isLow(); ++turns) {
      client.wheel(wheelAt, 1);
      client.run(0.3);
    }
    return choose(target);
  }

  static constexpr char record[] = "GameList/game_info_with_point", ranks[] = "RankList/get_ranklist_by_game_id_V20";

 private:
  Lifetime replaced_;
};
