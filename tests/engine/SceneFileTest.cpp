/*
 * Writes small scene files, loads them and steps their timelines with a simulated clock, checking
 * positions, visibility and calls of the last-frame callback. A loaded node moves only once it
 * hangs in the running scene, so each test first sets up a stage. A second test loads scenes by
 * plain name, then feeds malformed text to the loader.
 */
#include <gmock/gmock.h>

#include "engine/Screen.h"
#include "scene/Director.h"
#include "scene/Timeline.h"
#include "scene/VirtualScene.h"
#include "storage/Files.h"
#include "testing/Driver.h"

namespace engine {
namespace {

// The driver is declared first, so it exists before the scene is made and goes after the scene's
// reference is released.
struct Stage {
  Stage() {
    scene = make<NorvaVirtualScene>();
    Director::getInstance().runWithScene(scene.get());
    driver.run();
  }
  Driver driver;
  RefPtr<NorvaVirtualScene> scene;
};

TEST(SceneFile, playsFramesOnceAndForEver) {
  Stage stage;
  const std::string path = files::writablePath() + "scene.csb";
  // The position keys are out of order on purpose: x goes from 10 at frame 0 to 40 at frame 30.
  ASSERT_TRUE(files::write(path, R"({"size": [300, 200], "framesPerSecond": 60, "frames": 60, "nodes": [
      {"position": [10, 20], "children": [{"box": [4, 4], "color": "#ff0000"}],
       "keys": {"position": [[30, 40, 20], [0, 10, 20]], "visible": [[0, true], [20, false], [60, true]]}}]})"));
  const SceneFile file = SceneFile::load(path);
  ASSERT_TRUE(file.node);
  EXPECT_EQ(file.node->getContentSize(), (Size{300, 200}));
  stage.scene->addChild(file.node);
  Node* moving = file.node->getChildren().front().get();
  int ends = 0;
  file.timeline->setLastFrameCallback([&] { ++ends; });

  file.timeline->play(0, 60, false);
  // A quarter second is frame 15, halfway between the keys: 10 + 30 / 2 = 25.
  stage.driver.run(0.25);
  EXPECT_NEAR(moving->getPosition().x, 25, 0.1);
  EXPECT_TRUE(moving->isVisible());
  stage.driver.run(0.25);
  EXPECT_NEAR(moving->getPosition().x, 40, 0.1);
  EXPECT_FALSE(moving->isVisible());
  EXPECT_EQ(ends, 0);
  stage.driver.run(1);
  EXPECT_EQ(ends, 1);
  EXPECT_TRUE(moving->isVisible());
  EXPECT_FALSE(file.timeline->isPlaying());

  // Each pass lasts half a second, so 1.25 seconds end two more passes and stop at frame 15 again.
  file.timeline->play(0, 30, true);
  stage.driver.run(1.25);
  EXPECT_EQ(ends, 3);
  EXPECT_NEAR(moving->getPosition().x, 25, 0.1);

  // The callback may take the scene away.
  file.timeline->setLastFrameCallback([node = file.node] { node->removeFromParent(); });
  stage.driver.run(1);
  EXPECT_FALSE(stage.scene->getChildren().size());
}

TEST(SceneFile, thoseOfTheClientLoadAndOthersGiveNone) {
  Stage stage;
  for (const std::string name : {"NorvaWelcomeLayer", "LoadingLayer", "ChatMessageSendingLayer",
                                 "ChatMessageVoicePlayingLayer", "ChatMessageVoicePlaySelfLayer"}) {
    const SceneFile file = SceneFile::load(name + ".csb");
    ASSERT_TRUE(file.node) << name;
    EXPECT_GT(file.node->getContentSize().width, 0) << name;
    EXPECT_FALSE(file.node->getChildren().empty()) << name;
  }
  const std::string path = files::writablePath() + "scene.csb";
  for (const std::string& bad :
       {std::string(), std::string("[]"), std::string("{\"nodes\": [1]}"), std::string("{\"nodes\": [{\"keys\": 5}]}"),
        std::string("{\"frames\": 1e99}"), std::string("{\"size\": \"large\"}"), std::string(100000, '[')}) {
    ASSERT_TRUE(files::write(path, bad));
    EXPECT_FALSE(SceneFile::load(path).node) << bad.substr(0, 50);
  }
}

}  // namespace
}  // namespace engine
