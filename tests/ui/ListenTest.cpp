#include "ui/Listen.h"

#include <gmock/gmock.h>

#include "ui/Stage.h"

using testing::ElementsAre;

namespace {

TEST(ListenTest, HearsWhatItAsksForWhileOnStage) {
  UiStage stage;
  std::vector<std::string> heard;
  RefPtr<Node> node = Node::create();
  stage.screen->addChild(node.get());
  on(node.get(), "plain", [&] { heard.push_back("plain"); });
  on(node.get(), "text", [&](const std::string& text) { heard.push_back(text); });
  on(node.get(), "number", [&](CustomEvent& event) { heard.push_back(std::to_string(event.number())); });
  on<I_NlsNotify::kPush>(node.get(), [&](const DiriziDara::NlsNotify& push) { heard.push_back(push.json); });
  on<I_GsNotify::kOnline>(node.get(), [&] { heard.push_back("online"); });

  const auto tellAll = [] {
    dispatchCustomEvent("plain");
    dispatchCustomEvent("text", std::string("text"));
    dispatchCustomNumber("number", 7);
    const DiriziDara::NlsNotify push{6, "{}"};
    dispatchCustomEvent(Messages<I_NlsNotify::MSG_DATA_TYPE>::event, NLSEventData::create(I_NlsNotify::kPush, &push));
    dispatchCustomEvent(Messages<I_NlsNotify::MSG_DATA_TYPE>::event, NLSEventData::create(I_NlsNotify::kChat, &push));
    dispatchCustomEvent(Messages<I_GsNotify::MSG_DATA_TYPE>::event, GSEventData::create(I_GsNotify::kOnline, nullptr));
  };
  tellAll();
  EXPECT_THAT(heard, ElementsAre("plain", "text", "7", "{}", "online"));

  node->removeFromParent();
  tellAll();
  EXPECT_EQ(heard.size(), 5u);
}

}  // namespace
