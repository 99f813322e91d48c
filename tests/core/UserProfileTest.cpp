/*
 * Sets user settings and reads them back through UserProfile, which sits on a key-value store, and
 * checks where the two differ: defaults, values overridden by a mode, values that depend on the
 * device or the account. Other tests listen with Heard to the events that a setter sends, and to
 * the thread they arrive on. Several tests change global state such as Utils::ISPHONE or the
 * account ID and set it back by hand at their end.
 */
#include "core/user/UserProfile.h"

#include <gmock/gmock.h>

#include <thread>

#include "ClientTest.h"
#include "core/Global.h"
#include "core/Utils.h"
#include "core/events/Core.h"
#include "core/events/Stream.h"
#include "core/user/MyUser.h"
#include "java/JavaHost.h"
#include "support/Heard.h"

using testing::ElementsAre;

using UserProfileTest = ClientTest;

TEST_F(UserProfileTest, AFreshInstallReadsTheDefaults) {
  EXPECT_EQ(UserProfile::getLoginToken(), "");
  EXPECT_EQ(UserProfile::getSelectServer(), -1);
  EXPECT_EQ(UserProfile::getDisplaySize(), UserProfile::DISPLAY_576P);
  EXPECT_EQ(UserProfile::GetFluxerDisplaySize(7), UserProfile::DISPLAY_900P);
  EXPECT_EQ(UserProfile::getDecoderType(), UserProfile::DECODER_AUTOMATIC);
  EXPECT_EQ(UserProfile::getDirectGSBitrate(), 8000);
  EXPECT_TRUE(UserProfile::isFirestEnterSaveDialog());
  EXPECT_TRUE(UserProfile::isNoSelectedNinja());
  EXPECT_EQ(UserProfile::GetClientStartCount(), 1);
  Global::_FluxerDefaultFps = 60;
  EXPECT_EQ(UserProfile::GetFluxerFps(7), 60);
  Global::_FluxerDefaultFps = 45;
}

TEST_F(UserProfileTest, WhatASetterStoresIsThereForTheNextStart) {
  UserProfile::SetFluxerVideoQuality(12, UserProfile::QUALITY_HIGH);
  UserProfile::setPreVersionName("1.2");
  UserProfile::setBFMOn(true);
  KeyValueStore::getInstance().flush();  // as the end does
  // A second store that reads the same file takes the place of the next start, so only what flush
  // has written can be found in it.
  const KeyValueStore nextRun(files::writablePath() + "settings.json");
  EXPECT_EQ(nextRun.getInt("Userprofile_CustomFluxVideoQuality_12"), UserProfile::QUALITY_HIGH);
  EXPECT_EQ(nextRun.getString("UserPreFile_CustomPreVersionName"), "1.2");
  EXPECT_TRUE(nextRun.getBool("UserProfile_OptionBFMSwitch"));
}

TEST_F(UserProfileTest, OptionsAnnounceTheirKeysOnTheMainThread) {
  Heard heard(events::UserProfile_EventCuscomName);
  UserProfile::setVideoQuality(UserProfile::QUALITY_LOW);
  UserProfile::setRightJoystickTip(true);
  UserProfile::setScreenAutoOrientation(false);
  // Two keys for three setters: the joystick tip, set in between, is not announced by this event.
  EXPECT_THAT(heard.values, ElementsAre(UserProfile::OptionVideoQuality, UserProfile::AutoScreenOrientation));

  std::thread([] { UserProfile::setLoginToken("secret"); }).join();
  // Set on another thread, the token is stored there but its event waits for the main thread, so
  // the count stays at 2 until runPosted.
  EXPECT_EQ(heard.values.size(), 2u);
  runPosted();
  EXPECT_EQ(heard.values.back(), UserProfile::AccountLoginToken);
  UserProfile::setLoginToken("");
}

TEST_F(UserProfileTest, VRDisplayChangesWhatOtherSettingsRead) {
  UserProfile::setDecoderType(UserProfile::DECODER_HARDWARE);
  UserProfile::SetFluxerDecoderType(3, UserProfile::DECODER_HEVC);
  UserProfile::setVRMode(UserProfile::VR_ON);
  EXPECT_TRUE(Director::getInstance().getVROn());
  // VR overrides the decoder when it is read, not in the store. That is why both choices are back
  // below once VR is off.
  EXPECT_EQ(UserProfile::getDecoderType(), UserProfile::DECODER_SOFTWARE);
  EXPECT_EQ(UserProfile::GetFluxerDecoderType(3), UserProfile::DECODER_SOFTWARE);
  EXPECT_FALSE(UserProfile::IsShowSoftGamePad());

  UserProfile::setVRMode(UserProfile::VR_OFF);
  EXPECT_FALSE(Director::getInstance().getVROn());
  EXPECT_EQ(UserProfile::getDecoderType(), UserProfile::DECODER_HARDWARE);
  EXPECT_EQ(UserProfile::GetFluxerDecoderType(3), UserProfile::DECODER_HEVC);
  EXPECT_TRUE(UserProfile::IsShowSoftGamePad());
}

TEST_F(UserProfileTest, ValuesThatAreReadOtherwiseThanStored) {
  UserProfile::setDisplaySize(UserProfile::DISPLAY_OF_DEVICE);
  UserProfile::SetFluxerDisplaySize(5, UserProfile::DISPLAY_OF_DEVICE);
  EXPECT_EQ(UserProfile::getDisplaySize(), UserProfile::DISPLAY_576P);
  Utils::ISPHONE = true;
  // The stored value is still DISPLAY_OF_DEVICE. It is resolved at each reading, so changing the
  // device flag alone turns 576P into 480P.
  EXPECT_EQ(UserProfile::getDisplaySize(), UserProfile::DISPLAY_480P);
  EXPECT_EQ(UserProfile::GetFluxerDisplaySize(5), UserProfile::DISPLAY_480P);
  Utils::ISPHONE = false;

  UserProfile::SetFluxerOpen(5, true);
  EXPECT_FALSE(UserProfile::GetFluxerIsOpen(5)) << "the game has no premium level";
  UserProfile::SetFluxerLevel(5, 1);
  EXPECT_TRUE(UserProfile::GetFluxerIsOpen(5));

  UserProfile::SetVideoSaveTime(7);
  EXPECT_EQ(UserProfile::GetVideoSaveTime(), UserProfile::SAVE_VIDEO_LONG);

  UserProfile::setDirectGSEnable(true);
  UserProfile::setDirectGSIP("10.0.0.1");
  UserProfile::setDirectGSOPToken("op");
  // The switch, an address and a token aren't enough. The getter answers true only once the port
  // is set too.
  EXPECT_FALSE(UserProfile::getDirectGSEnable());
  UserProfile::setDirectGSTCPPort(9000);
  EXPECT_TRUE(UserProfile::getDirectGSEnable());

  UserProfile::setGameRoomChatLocal({"x", "y", "z"});
  // A shorter list overwrites only the first places: "a" and "b" replace "x" and "y", while "z"
  // stays in the third.
  UserProfile::setGameRoomChatLocal({"a", "b"});
  EXPECT_THAT(UserProfile::getGameRoomChatLocal(), ElementsAre("a", "b", "z"));

  UserProfile::SetLimitStepCount(5);
  EXPECT_EQ(UserProfile::GetLimitStepCount(), 100) << "nobody is logged in";
  // The 5 was set with nobody logged in and shows up neither then nor for account 77, which reads
  // 1.
  MyUser::setAccountID(77);
  EXPECT_EQ(UserProfile::GetLimitStepCount(), 1);
  MyUser::setAccountID(-1);
}

TEST_F(UserProfileTest, ATestBitrateReachesTheRunningGame) {
  Heard bitrates(events::GAME_STANDARD_CHANGE_BITRATE);
  Heard quality(events::GAMESCENE_STANDARD_VIDEO_QUALITY);
  UserProfile::setHackTestBitrate(5000);
  EXPECT_EQ(quality.count, 0);
  UserProfile::setHackTestBitrate(0);
  // Each call sends one of the two events: 5000 goes out as a bitrate, while 0 asks for the
  // standard quality instead and adds no bitrate.
  EXPECT_THAT(bitrates.values, ElementsAre(5000));
  EXPECT_EQ(quality.count, 1);
}
