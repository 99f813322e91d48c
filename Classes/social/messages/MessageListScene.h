/*
 * Hosts the message list as a screen: it enables going back and adds one MessageListLayer.
 */
#pragma once

#include "core/screen/NorvaScene.h"
#include "social/messages/MessageListLayer.h"

/// The screen of the system messages.
class MessageListScene : public NorvaScene {
 public:
  bool init() override {
    if (!NorvaScene::init()) return false;
    setBackEnable(true);
    addChild(make<MessageListLayer>());
    return true;
  }
};
