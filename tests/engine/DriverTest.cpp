/*
 * Uses a screen through the driver as a person does, by tapping, typing, pressing keys and finding
 * widgets by their text. It checks that a search finds the widget on top and that running the
 * driver moves the engine's clock.
 */
#include "testing/Driver.h"

#include <gtest/gtest.h>

#include "base/Clock.h"
#include "event/EventDispatcher.h"
#include "event/KeyCodes.h"
#include "scene/Director.h"
#include "scene/VirtualScene.h"
#include "widget/Button.h"
#include "widget/TextField.h"

using namespace engine;

TEST(DriverTest, UsesAScreenAsAPersonWould) {
  Driver driver;
  auto* screen = make<NorvaVirtualScene>();
  Director::getInstance().runWithScene(screen);

  // Both buttons say "Send". The search must give the later one, which has the higher order of 1,
  // and this one only when the other is hidden.
  auto* covered = Button::create();
  covered->setTitleText("Send");
  screen->addChild(covered);
  auto* button = Button::create();
  button->setTitleText("Send");
  button->setPosition(800, 500);
  screen->addChild(button, 1);
  auto* field = TextField::create("Name", 30);
  field->setPosition(200, 200);
  field->setContentSize(300, 50);
  screen->addChild(field);
  std::string log;
  button->addClickEventListener([&](Widget*) { log += "sent " + field->getString(); });

  driver.tap(field);
  driver.type("Ann");
  driver.key(KEY_RETURN);
  ASSERT_EQ(driver.findByText("Ann"), field);
  ASSERT_EQ(driver.findByText("Send"), button);
  driver.tap(driver.findByText("Send"));
  EXPECT_EQ(log, "sent Ann");
  driver.click({800, 500}, 1);
  EXPECT_EQ(log, "sent Ann") << "only the left button is a finger";
  driver.click({800, 500});
  EXPECT_EQ(log, "sent Annsent Ann");
  button->setVisible(false);
  EXPECT_EQ(driver.findByText("Send"), covered);

  const int64_t start = Clock::milliseconds();
  driver.run(900);
  // 900 s are exactly 900000 ms; the frames in between may not add up to a rounding error.
  EXPECT_EQ(Clock::milliseconds() - start, 900000);
}
