/*
 * Calls what the client asks of Android and checks how the desktop answers. The tests log in, make
 * their calls and then run the client, because answers come as events or as text on the screen.
 */
#include "desktop/DesktopJava.h"

#include "Android/Advertisements.h"
#include "Android/Apps.h"
#include "Android/Device.h"
#include "Android/Packages.h"
#include "Android/Toast.h"
#include "core/events/Catalog.h"
#include "core/events/Core.h"
#include "core/events/Tasks.h"
#include "support/Heard.h"
#include "support/WholeClientTest.h"

namespace {

using DesktopJavaTest = WholeClientTest;

TEST_F(DesktopJavaTest, AnswersLaterAndWithNoAdverts) {
  ASSERT_TRUE(loggedIn());
  int lists = 0, videos = 0;
  Lifetime lifetime;
  on(lifetime, events::infolist_update, [&] { ++lists; });
  on(lifetime, events::no_video_ad, [&] { ++videos; });
  const Heard spots(events::ad_show);
  GetInfoListAd(), GetVideoAd(), ShowSpotAd();
  // Nothing has run since the three calls, so a count above 0 would mean that a listener was
  // called from inside a request.
  EXPECT_EQ(lists + videos + spots.count, 0) << "the client may hold a lock while it asks";
  client.run(0.1f);
  EXPECT_EQ(lists, 1);
  EXPECT_EQ(videos, 1);
  EXPECT_THAT(spots.values, testing::ElementsAre(0));
  EXPECT_TRUE(shows("桌面版没有广告"));
}

TEST_F(DesktopJavaTest, WhatOnlyTheAppHasSaysThatItIsMissing) {
  ASSERT_TRUE(loggedIn());
  const std::function<void()> presses[] = {[] { OpenNorvaTaobao(); }, [] { ShowYouMiAd(); },
                                           [] { installLocationApk("client.apk"); }};
  for (const auto& press : presses) {
    press();
    client.run(0.1f);
    EXPECT_TRUE(shows("桌面版没有这项功能"));
    // Outlasts the notice, so the next press has to bring its own and can't pass on this one's
    // text.
    client.run(4);
    EXPECT_FALSE(shows("桌面版没有这项功能"));
  }
}

TEST_F(DesktopJavaTest, TheDeviceKeepsItsNamesAndShowsOneToastAtATime) {
  ASSERT_TRUE(loggedIn());
  const std::string id = CreateDeviceID();
  EXPECT_EQ(id.size(), 32u);
  EXPECT_EQ(CreateDeviceID(), id);
  EXPECT_NE(CreateNewDeviceID(), id);
  PopToast("保存成功");
  // Follows with no frame between, so it must replace the first toast and not queue behind it.
  PopToast("保存失败");
  client.run(1);
  EXPECT_TRUE(shows("保存失败"));
  EXPECT_FALSE(shows("保存成功"));
}

}  // namespace
