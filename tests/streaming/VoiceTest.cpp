/*
 * Plays through rooms and recorded messages on a LocalEngine whose results come out only in
 * Poll(). The clock stands still and moves by advance() alone, so lengths are exact and nothing
 * has to sleep. Strict mocks make any call that was not expected a failure.
 */
#include <gmock/gmock.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "base/Clock.h"
#include "voice/LocalEngine.h"

using namespace gcloud_voice;
using engine::Clock;
using testing::_;
using testing::Ne;
using testing::SaveArg;

namespace {

struct Target : IGCloudVoiceNotify {
  MOCK_METHOD(void, OnJoinRoom, (int, const std::string&, int), (override));
  MOCK_METHOD(void, OnUploadFile, (int, const std::string&, const std::string&), (override));
  MOCK_METHOD(void, OnDownloadFile, (int, const std::string&, const std::string&), (override));
  MOCK_METHOD(void, OnSpeechToText, (int, const std::string&, const std::string&), (override));
  MOCK_METHOD(void, OnPlayRecordedFile, (int, const std::string&), (override));
};

class VoiceTest : public testing::Test {
 protected:
  VoiceTest() {
    std::filesystem::create_directories(folder);
    // Stopped for the whole program, which is why the destructor resumes it.
    Clock::stop();
    voice.SetNotify(&target);
  }
  ~VoiceTest() override {
    Clock::resume();
    std::filesystem::remove_all(folder);
  }

  const std::string folder = testing::TempDir() + "voice" + std::to_string(getpid()) + "/";
  testing::StrictMock<Target> target;
  LocalEngine voice;
};

TEST_F(VoiceTest, ARoomIsJoinedAtTheNextPollAndOnlyItsLastTargetHears) {
  EXPECT_NE(voice.OpenMic(), 0);
  ASSERT_EQ(voice.JoinTeamRoom("7", 5000), 0);
  testing::StrictMock<Target> later;
  // The target changes between the request and its result. The first one is strict, too, so a call
  // to it would fail the test.
  voice.SetNotify(&later);
  EXPECT_CALL(later, OnJoinRoom(kRoomJoined, "7", _));
  voice.Poll();
  EXPECT_EQ(voice.OpenMic(), 0);
  EXPECT_NE(voice.StartRecording(folder + "a"), 0) << "not in this mode";
  EXPECT_EQ(voice.QuitRoom("7", 5000), 0);
  EXPECT_FALSE(voice.status().mic);
}

TEST_F(VoiceTest, AMessageIsRecordedUploadedFetchedAndPlayedForItsLength) {
  voice.SetMode(kMessages);
  ASSERT_EQ(voice.StartRecording(folder + "said"), 0);
  Clock::advance(2000);
  ASSERT_EQ(voice.StopRecording(), 0);
  ASSERT_EQ(voice.UploadRecordedFile(folder + "said", 60000), 0);
  std::string id;
  // The id is known only once Poll() reports the upload; SaveArg<2> keeps the third argument for
  // the download below.
  EXPECT_CALL(target, OnUploadFile(kUploaded, folder + "said", _)).WillOnce(SaveArg<2>(&id));
  voice.Poll();

  voice.DownloadRecordedFile(id, folder + "heard", 60000);
  EXPECT_CALL(target, OnDownloadFile(kDownloaded, folder + "heard", id));
  voice.Poll();
  ASSERT_EQ(voice.PlayRecordedFile(folder + "heard"), 0);
  // The recording lasted 2000. At 1900 nothing may be reported, and the strict target would
  // object; the 100 that follow complete the length.
  Clock::advance(1900);
  voice.Poll();
  Clock::advance(100);
  EXPECT_CALL(target, OnPlayRecordedFile(_, folder + "heard"));
  voice.Poll();
}

TEST_F(VoiceTest, WhatIsNotThereOrNoSpeechFails) {
  std::ofstream(folder + "text") << std::string(100, 'x');
  EXPECT_NE(voice.PlayRecordedFile(folder + "text"), 0);
  EXPECT_NE(voice.UploadRecordedFile(folder + "none", 60000), 0);

  const std::string id = voice.publish(Speech(100), "hello");
  voice.DownloadRecordedFile("unknown", folder + "a", 60000);
  voice.SpeechToText("unknown", 600000, 0);
  voice.SpeechToText(id, 600000, 0);
  // These can be set after the requests because nothing is reported before Poll(). The unknown id
  // must fail in both calls, while the published one brings its text.
  EXPECT_CALL(target, OnDownloadFile(Ne(kDownloaded), _, _));
  EXPECT_CALL(target, OnSpeechToText(Ne(kTranscribed), "unknown", _));
  EXPECT_CALL(target, OnSpeechToText(kTranscribed, id, "hello"));
  voice.Poll();
}

}  // namespace
