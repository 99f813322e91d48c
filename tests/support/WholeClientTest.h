#pragma once

#include <gmock/gmock.h>

#include "support/ClientRun.h"

/// What the user holds.
enum class By { touch, keys, gamepad };
/// What he means, on keyboard and gamepad alike.
enum class Press { left, right, up, down, enter, back };
void PrintTo(By by, std::ostream* out);

/// A person in front of the whole client, which has not started yet. An action that the demo service doesn't know fails
/// the test.
///
///   TEST_F(ShopTest, ShowsItsOffers) {
///     ASSERT_TRUE(open(12));
///     ASSERT_TRUE(choose(tr("shop_offers")));
///     ASSERT_TRUE(waitFor<OfferTile>());
///     lookAt("offers");
///   }
class WholeClientTest : public testing::Test {
 protected:
  WholeClientTest();
  ~WholeClientTest() override;

  // --- Getting there

  /// Starts the client, unless it runs, as the demo's user and waits for home page and lobby.
  [[nodiscard]] bool loggedIn();
  /// The same, then a numbered action, and settle(). False when the client has no such action.
  [[nodiscard]] bool open(int action, const std::string& parameters = "");
  /// By the back key, and by a yes where that asks.
  [[nodiscard]] bool goHome();

  // --- Waiting

  /// False after a minute. The client's first ten seconds pass faster than real ones, so that animations cost none;
  /// client.run() passes any time at once.
  bool waitFor(const std::function<bool()>& condition);
  /// Until one shows and no spinner does; null if that doesn't happen.
  template <class T>
  T* waitFor() {
    return waitFor([this] { return client.find<T>() && !isBusy(); }) ? client.find<T>() : nullptr;
  }
  template <class T>
  bool waitUntilGone() {
    return waitFor([this] { return !client.find<T>(); });
  }
  bool waitForText(const std::string& text);
  /// Until the service was asked for an action, "User/login", this often.
  bool waitForRequest(const std::string& action, int count = 1);
  /// Until spinners have gone and what slides has arrived.
  void settle();

  // --- Seeing

  bool shows(const std::string& text) const { return client.findByText(text) != nullptr; }
  /// The latest request of this action; an empty one if there was none.
  demo::Query lastRequest(const std::string& action) const;
  /// Waits for the screen's pictures. Fails on a key that shows in place of its text, and on any picture that was
  /// missing so far.
  void expectWhole(const std::string& name);
  /// The same, and leaves looks/SUITE/NAME.png in the folder in which the tests run. Drawing is slow.
  void lookAt(const std::string& name);

  // --- Doing

  /// A key, or a button of the gamepad if the user holds one; then what it sets moving.
  void press(Press key, int times = 1);
  /// The key alone.
  void hit(Press key);
  /// Brings the focus to the widget, or to the one that it is part of, by direction keys.
  [[nodiscard]] bool moveFocusTo(Node* target);
  /// Taps it, or moves the focus there and presses Enter. False for null and for what can't be reached.
  [[nodiscard]] bool choose(Node* target);
  /// Waits for the text first.
  [[nodiscard]] bool choose(const std::string& text);
  /// Opens the field that has this hint, and types the text in place of what it held.
  [[nodiscard]] bool fill(const std::string& hint, const std::string& text);

  By by = By::touch;
  ClientRun client{false};

 private:
  bool isBusy() const;

  struct MissingPictures;
  const std::unique_ptr<MissingPictures> missing_;
};

/// Runs each TEST_P by touch, keys and gamepad, after INSTANTIATE_FOR_EACH_INPUT(Suite).
template <class Fixture = WholeClientTest>
class ByEachInput : public Fixture, public testing::WithParamInterface<By> {
 protected:
  ByEachInput() { this->by = GetParam(); }
};
#define INSTANTIATE_FOR_EACH_INPUT(Suite)                                                \
  INSTANTIATE_TEST_SUITE_P(By, Suite, testing::Values(By::touch, By::keys, By::gamepad), \
                           testing::PrintToStringParamName())
