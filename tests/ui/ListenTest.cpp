/*
 * Checks typed events in two ways. The concepts settle at compile time which values may be sent
 * and which handler arguments are accepted, while the tests emit at run time and compare what the
 * listeners recorded. One listener is bound to a Lifetime, the others to nodes.
 */
#include "ui/Listen.h"

#include <gmock/gmock.h>

#include "ui/Stage.h"

using testing::ElementsAre;

namespace {

constexpr EventOf<> plain{"plain"};
constexpr EventOf<std::string> words{"words"};
constexpr EventChannel family{"family"};
constexpr EventOf<int> number{family, "number"};
constexpr EventOf<bool> sibling{family, "sibling"};

// A requires expression doesn't look into function bodies, so a refusal such as int for a bool
// event has to sit in emit's declaration. The same goes for on below.
template <class T, class V>
concept Sends = requires(EventOf<T> event, V value) {
  emit(event, value);
};
static_assert(Sends<int, short> && !Sends<bool, int> && !Sends<bool, Node*> && !Sends<int, std::string> &&
              !Sends<Nothing, int>);
template <class T, class A>
concept Receives = requires(Node* node, EventOf<T> event, void (*function)(A)) {
  on(node, event, function);
};
static_assert(Receives<int, const int&> && !Receives<int, bool> && !Receives<Node*, Widget*> &&
              !Receives<Nothing, int>);

// The Lifetime's listener is registered first and still misses 2, so the node's listener has to
// run before it for stop to take effect. The 4 is missing because the lifetime has ended by then.
TEST(ListenTest, AListenerCanStopTheEventAndALifetimeHearsUntilItsEnd) {
  UiStage stage;
  Lifetime lifetime;
  std::vector<int> heard;
  on(lifetime, number, [&](int value) { heard.push_back(value); });
  on(stage.screen.get(), number, [](int value, Event& event) {
    if (value == 2) event.stop();
  });
  for (const int value : {1, 2, 3}) emit(number, value);
  lifetime.end();
  emit(number, 4);
  EXPECT_THAT(heard, ElementsAre(1, 3));
}

TEST(ListenTest, HearsWhatItAsksForWhileOnStage) {
  UiStage stage;
  std::vector<std::string> heard;
  RefPtr<Node> node = Node::create();
  stage.screen->addChild(node.get());
  on(node.get(), plain, [&] { heard.push_back("plain"); });
  on(node.get(), words, [&](const std::string& text) { heard.push_back(text); });
  on(node.get(), number, [&](int value) { heard.push_back(std::to_string(value)); });
  on<I_NlsNotify::kPush>(node.get(), [&](const DiriziDara::NlsNotify& push) { heard.push_back(push.json); });
  on<I_GsNotify::kOnline>(node.get(), [&] { heard.push_back("online"); });

  // Seven emits give five entries: sibling shares a channel with number, and kChat a data type
  // with kPush, yet neither may reach these listeners.
  const auto tellAll = [] {
    emit(plain);
    emit(words, "text");
    emit(number, 0);
    emit(sibling, true);
    const DiriziDara::NlsNotify push{6, "{}"};
    emit(Messages<I_NlsNotify::MSG_DATA_TYPE>::event, {I_NlsNotify::kPush, &push});
    emit(Messages<I_NlsNotify::MSG_DATA_TYPE>::event, {I_NlsNotify::kChat, &push});
    emit(Messages<I_GsNotify::MSG_DATA_TYPE>::event, {I_GsNotify::kOnline, nullptr});
  };
  tellAll();
  EXPECT_THAT(heard, ElementsAre("plain", "text", "0", "{}", "online"));

  // The RefPtr keeps the node alive, so it is leaving the stage that silences it, not its
  // destruction.
  node->removeFromParent();
  tellAll();
  EXPECT_EQ(heard.size(), 5u);
}

}  // namespace
