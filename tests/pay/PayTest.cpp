/*
 * Prepares the demo service and the client's globals for payment tests, and reads back what either
 * side holds. SetUp logs in first, remembers the channel and puts off the demo's own payments; the
 * destructor restores the channel and removes the recorded Java methods. Helpers reach the
 * service's state through `service`, whose results they use as values once the access is over.
 * Calls from the client into Java end up as lines in `calls`, which tests compare as text.
 */
#include "pay/PayTest.h"

#include <sstream>

#include "core/NodeTools.h"
#include "java/JavaHost.h"

namespace {
// The texts come in the order of the walk, which is what makes a match the first one for amountIn
// and textIn. Hidden texts are left out.
std::vector<Text*> textsIn(Node* node) {
  std::vector<Text*> texts;
  FindAllNodeWithNode(
      node,
      [&](Node* inside) {
        if (auto* text = dynamic_cast<Text*>(inside); text && text->isVisibleInTree()) texts.push_back(text);
      },
      true);
  return texts;
}
}  // namespace

void PayTest::SetUp() {
  ASSERT_TRUE(loggedIn());
  channel_ = Global::getChannelName();
  MyUser::setBindPhone("13800000001");
  // An hour is longer than a test runs, so no order is paid before payLastOrder asks for it.
  service([](demo::State& state) {
    state.phone = MyUser::getBindPhone();
    state.part<demo::Orders>().secondsToPay = 3600;
  });
}

// The recorded handlers hold `this`, so they must leave the host before the fixture is gone.
PayTest::~PayTest() {
  setChannel(channel_);
  for (const auto& [owner, method] : recorded_) JavaHost::getInstance().remove(owner, method);
}

// False if the push does not bring the client to exactly this balance in time.
bool PayTest::startWith(int gold) {
  service([gold](demo::State& state) {
    state.gold = gold;
    demo::pushUser(state);
  });
  return waitFor([gold] { return MyUser::getGold() == gold; });
}

void PayTest::setChannel(const std::string& name) {
  Global::setVersionInfo(Global::getVersionCode(), Global::getVersionName(), name, Global::getBuildTime());
}

std::vector<int> PayTest::charged() {
  std::vector<int> prices;
  for (const auto& purchase : service([](demo::State& state) { return state.part<demo::Purse>().purchases; }))
    prices.push_back(purchase.gold + purchase.coin);
  return prices;
}

// The id must be one that the demo knows, as the result of findGame is dereferenced at once. A
// game that was never owned counts as expired too, since owns() is false for both.
ptc::get_gameinfo::response::game PayTest::gameRecord(int id) {
  const demo::Game& game = *demo::findGame(id);
  ptc::get_gameinfo::response::game record;
  record.set_game_id(id);
  record.set_game_name(game.name);
  record.set_vip_level(game.membership);
  record.set_expired(!owns(id));
  service([&](demo::State& state) { demo::describeOffers(game, state, record); });
  return record;
}

// Before the first order this is a default one.
demo::Order PayTest::lastOrder() {
  const auto orders = service([](demo::State& state) { return state.part<demo::Orders>().all; });
  return orders.empty() ? demo::Order() : orders.back();
}

void PayTest::payLastOrder() {
  // The capture reads the id before `service` is entered for the payment, so the two accesses
  // follow each other and don't nest.
  service([id = lastOrder().id](demo::State& state) { demo::pay(id, state); });
}

void PayTest::pushOrder(const std::string& order, int status) {
  service([&](demo::State& state) { state.push(5, sf(R"({"order_id":"%s","status":%d})", order, status)); });
}

// Gives -1 without a node or a match. "18.00 元" is passed over because of its other characters,
// while "4480" gives 4480.
int PayTest::amountIn(Node* node) {
  if (node)
    for (const Text* text : textsIn(node))
      if (const std::string& words = text->getString(); !words.empty() && std::ranges::all_of(words, ::isdigit))
        return std::stoi(words);
  return -1;
}

Widget* PayTest::textIn(Node* node, const std::string& words) {
  if (node)
    for (Text* text : textsIn(node))
      if (text->getString() == words) return text;
  return nullptr;
}

// Pictures of equal size can't be told apart, so `within` narrows the search where several buttons
// would fit.
Button* PayTest::pictureButton(const std::string& picture, Node* within) {
  const Size size = ImageView::create(picture)->getContentSize();
  return static_cast<Button*>(client.findIf([&](Node* node) {
    return dynamic_cast<Button*>(node) && node->getContentSize() == size && (!within || ContainChild(within, node));
  }));
}

// Only for methods that return nothing: "SSF" becomes "(Ljava/lang/String;Ljava/lang/String;F)V".
// The letters also decide which member of an argument is read, so they must match the real method.
void PayTest::record(const std::string& owner, const std::string& method, const std::string& types) {
  std::string signature = "(";
  for (const char type : types) signature += type == 'S' ? "Ljava/lang/String;" : std::string(1, type);
  recorded_.emplace_back(owner, method);
  JavaHost::getInstance().set(owner, method, signature + ")V", [this, types](const JavaHost::Call& call) {
    std::ostringstream line;
    line << call.method;
    for (size_t i = 0; i < types.size(); ++i) {
      if (types[i] == 'S') line << ' ' << call.text(i);
      if (types[i] == 'I') line << ' ' << call.arguments[i].i;
      if (types[i] == 'F') line << ' ' << call.arguments[i].f;
    }
    calls.push_back(line.str());
    return JavaHost::none();
  });
}
