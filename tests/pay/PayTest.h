#pragma once

#include "core/Global.h"
#include "core/entries/Pay.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "demo/world/Offers.h"
#include "demo/world/Orders.h"
#include "support/Heard.h"
#include "support/WholeClientTest.h"

/// A user with a bound phone on the home page, whose orders are paid when the test says so.
class PayTest : public WholeClientTest {
 protected:
  void SetUp() override;
  ~PayTest() override;

  /// The user has this much gold, and the client knows.
  [[nodiscard]] bool startWith(int gold);
  void setChannel(const std::string& name);

  template <class Use>
  auto service(Use use) {
    return client.web.withState(use);
  }
  int gold() {
    return service([](demo::State& state) { return state.gold; });
  }
  bool owns(int game) {
    return service([game](demo::State& state) { return state.owns(game) && !state.isExpired(game); });
  }
  /// Of all purchases so far, in either currency.
  std::vector<int> charged();
  /// As the game's page has it.
  ptc::get_gameinfo::response::game gameRecord(int game);
  demo::Order lastOrder();
  void payLastOrder();
  void pushOrder(const std::string& order, int status);

  /// The first number that shows in the node and is nothing but a number.
  static int amountIn(Node* node);
  /// The first of this class that shows the text.
  template <class T>
  T* findShowing(const std::string& text) {
    return static_cast<T*>(client.findIf([&](Node* node) { return dynamic_cast<T*>(node) && textIn(node, text); }));
  }
  static Widget* textIn(Node* node, const std::string& text);
  /// A button without a title, by the size of its pictures.
  Button* pictureButton(const std::string& picture, Node* within = nullptr);

  /// Notes the calls of a Java method in `calls`. `types` has a letter for each argument: S, I or F.
  void record(const std::string& owner, const std::string& method, const std::string& types);
  std::vector<std::string> calls;

 private:
  std::string channel_;
  std::vector<std::pair<std::string, std::string>> recorded_;
};
