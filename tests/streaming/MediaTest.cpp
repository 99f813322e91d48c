/*
 * Feeds the decoders with material that the ffmpeg program makes on the spot, cut into single
 * frames, and compares pictures and sound with what was asked for. The player is checked through a
 * file that SDL writes in place of a speaker, by counting samples of known values. The last test
 * pins down what the hardware side answers on a desktop. It needs ffmpeg on the path, with the
 * encoders named in the arguments.
 */
#include <gmock/gmock.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <stdexcept>
#include <string_view>
#include <thread>

#include "streaming/AndroidKit.h"
#include "streaming/ffmpeg/FFMpegDecoders.h"

using namespace DiriziDara;
using testing::ElementsAre;

namespace {

using Frame = std::vector<uint8_t>;

// A file that does not exist yet gives an empty frame, which the player's test relies on while it
// waits for sound.
Frame readFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

/// Has ffmpeg encode and cuts the result before each occurrence of the mark.
std::vector<Frame> encode(const std::string& arguments, std::string_view mark) {
  // The process number keeps test programs that run side by side apart. The name has no extension,
  // so the arguments must name the format with -f.
  const std::string path = testing::TempDir() + "streaming_material" + std::to_string(getpid());
  if (std::system(("ffmpeg -v error -y " + arguments + " " + path).c_str()) != 0)
    throw std::runtime_error("ffmpeg failed");
  const Frame all = readFile(path);
  std::filesystem::remove(path);
  std::vector<Frame> frames;
  for (auto from = all.begin(); from != all.end();) {
    // The search begins one byte on, or it would find the mark that `from` already stands on. With
    // marks at 0 and 100 in 150 bytes the frames are 0 to 99 and 100 to 149. The cast matters for
    // marks from 0x80 up, since a signed char would never equal the byte.
    const auto to = std::search(from + 1, all.end(), mark.begin(), mark.end(),
                                [](uint8_t a, char b) { return a == static_cast<uint8_t>(b); });
    frames.emplace_back(from, to);
    from = to;
  }
  return frames;
}

template <class Decoder, class In, class Out>
int decode(Decoder& decoder, const Frame& frame, Out& out) {
  // An exact copy on the heap, so that reading beyond its end is found.
  const Frame copy(frame);
  const In in{copy.data(), static_cast<int>(copy.size())};
  // The copy ends with this call, so `out` can be read afterwards only if the decoder keeps its
  // output in memory of its own.
  return decoder.Decode(&in, &out);
}

struct Format {
  const char* name;
  const char* arguments;
  std::string_view mark;  // the delimiter that begins each frame
  std::unique_ptr<I_VideoDecoder> (*create)(int& code);
};

using namespace std::string_view_literals;

// The filter puts a delimiter before each picture, and zerolatency keeps the encoder from holding
// pictures back, so one frame in gives one picture out. The marks need the sv suffix: as plain C
// strings they would end at their first zero byte.
const Format kFormats[] = {
    {"H264", "-c:v libx264 -tune zerolatency -bsf:v h264_metadata=aud=insert -f h264", "\0\0\0\1\x09"sv,
     [](int& code) -> std::unique_ptr<I_VideoDecoder> { return std::make_unique<FFMpegH264Decoder>(2, 0, code); }},
    {"Hevc", "-c:v libx265 -tune zerolatency -x265-params log-level=none -bsf:v hevc_metadata=aud=insert -f hevc",
     "\0\0\0\1\x46"sv,
     [](int& code) -> std::unique_ptr<I_VideoDecoder> { return std::make_unique<FFMpegHevcDecoder>(2, 0, code); }},
};

class VideoDecoderTest : public testing::TestWithParam<Format> {};

TEST_P(VideoDecoderTest, DecodesEachFrameAndReportsDamageOnce) {
  // With -g 10 a new group begins at frame 10, so decoding can resume there after the damage
  // without frames 5 to 9.
  const auto frames = encode("-f lavfi -i color=0xE04010:size=322x180:rate=30 -frames:v 20 -g 10 -pix_fmt yuv420p " +
                                 std::string(GetParam().arguments),
                             GetParam().mark);
  ASSERT_EQ(frames.size(), 20u);

  int code = -1;
  const auto decoder = GetParam().create(code);
  ASSERT_EQ(code, 0);
  std::vector<bool> reports;
  decoder->SetErrorCallback([&](int code) { reports.push_back(code != 0); });

  const auto expectPicture = [&](const Frame& frame) {
    Video_DATA_OUT picture;
    // The extra parentheses keep the macro from splitting its arguments at the comma between the
    // template arguments.
    EXPECT_EQ((decode<I_VideoDecoder, Video_DATA_IN>(*decoder, frame, picture)), 0);
    ASSERT_TRUE(picture.data) << "a picture comes with its own frame";
    // Four bytes a pixel and no padding: 322 * 4 = 1288, which is no multiple of 16, so rows
    // padded to that would be noticed.
    EXPECT_EQ(picture.lineSize, 322 * 4);
    EXPECT_EQ(picture.height, 180);
    // The last pixel, at 1288 * 180 - 4 = 231836, is right only if the whole picture was filled.
    // Encoding loses a little, hence the tolerance of 6 for each colour.
    const uint8_t* last = picture.data + 322 * 4 * 180 - 4;
    EXPECT_NEAR(last[0], 0xE0, 6);
    EXPECT_NEAR(last[1], 0x40, 6);
    EXPECT_NEAR(last[2], 0x10, 6);
    EXPECT_EQ(last[3], 255);
  };
  for (int i = 0; i < 5; ++i) expectPicture(frames[i]);
  Video_DATA_OUT picture;
  for (const Frame& damaged : {Frame(1000, 0x55), Frame(), Frame(4, 0)})
    EXPECT_NE((decode<I_VideoDecoder, Video_DATA_IN>(*decoder, damaged, picture)), 0);
  // Five good frames reported nothing, and three bad inputs in a row made a single report. The
  // next good frame adds the one `false` expected below.
  EXPECT_THAT(reports, ElementsAre(true));
  for (int i = 10; i < 20; ++i) expectPicture(frames[i]);
  EXPECT_THAT(reports, ElementsAre(true, false));
}

INSTANTIATE_TEST_SUITE_P(Formats, VideoDecoderTest, testing::ValuesIn(kFormats),
                         [](const auto& info) { return info.param.name; });

TEST(AudioDecoder, DecodesSound) {
  // The mark goes with these arguments: an ADTS header holds the sample rate and the channels, so
  // changing either here changes its bytes.
  const auto frames =
      encode("-f lavfi -i sine=440:sample_rate=48000:duration=1 -ac 2 -c:a aac -f adts", "\xFF\xF1\x4C\x80"sv);
  int code = -1;
  FFMpegAACDecoder decoder(0, code);
  ASSERT_EQ(code, 0);
  int bytes = 0, loudest = 0;
  for (const Frame& frame : frames) {
    Audio_DATA_OUT sound;
    EXPECT_EQ((decode<I_AudioDecoder, Audio_DATA_IN>(decoder, frame, sound)), 0);
    // A frame may be accepted without giving sound yet.
    if (!sound.data) continue;
    EXPECT_EQ(sound.sampleRate, 48000);
    EXPECT_EQ(sound.channels, 2);
    bytes += sound.size;
    for (int i = 0; i < sound.size / 2; ++i)
      loudest = std::max<int>(loudest, reinterpret_cast<const int16_t*>(sound.data)[i]);
  }
  // One second is 48000 * 4 = 192000 bytes. The encoder works in blocks of 1024 samples, so up to
  // three blocks more or less are allowed.
  EXPECT_NEAR(bytes, 48000 * 4, 3 * 1024 * 4);
  EXPECT_GT(loudest, 1000);
  Audio_DATA_OUT sound;
  EXPECT_NE((decode<I_AudioDecoder, Audio_DATA_IN>(decoder, Frame(500, 0x55), sound)), 0);
}

TEST(OpenSLPlayer, PlaysUnlessSuspended) {
  const std::string path = testing::TempDir() + "streaming_speaker" + std::to_string(getpid());
  const auto waitUntil = [](const auto& condition) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);  // the file grows all the time
    while (!condition() && std::chrono::steady_clock::now() < end)
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
  };
  const auto played = [&](int16_t sample) {
    const Frame file = readFile(path);
    // Halving the size drops an odd byte at the end, in case the file is read in the middle of a
    // write.
    const auto* samples = reinterpret_cast<const int16_t*>(file.data());
    return std::count(samples, samples + file.size() / 2, sample);
  };
  // Has to be set before the player is made, because SDL reads it when it chooses its driver.
  setenv("SDL_AUDIODRIVER", "disk", 1);
  setenv("SDL_DISKAUDIOFILE", path.c_str(), 1);
  std::vector<int16_t> loud(4800, 1234), silenced(4800, 4321);
  {
    int code = -1;
    AndroidKit::OpenSLPlayer player(12, code);
    ASSERT_EQ(code, 0);
    Audio_DATA_OUT sound{reinterpret_cast<const uint8_t*>(loud.data()), 9600, 48000, 2};
    player.PlayAudio(&sound);
    // The first sound must be written out in full before the player is suspended, or the count
    // could not reach 9600 later. Its 9600 bytes are 4800 samples of two bytes.
    waitUntil([&] { return played(1234) == 4800; });
    player.SuspendPlayAudio();
    sound.data = reinterpret_cast<const uint8_t*>(silenced.data());
    // Given while suspended, so it must be dropped and not kept for later: 4321 may not turn up
    // even after the player resumes.
    player.PlayAudio(&sound);
    player.ResumePlayAudio();
    sound.data = reinterpret_cast<const uint8_t*>(loud.data());
    player.PlayAudio(&sound);
    waitUntil([&] { return played(1234) == 9600; });
  }
  EXPECT_EQ(played(1234), 9600);
  EXPECT_EQ(played(4321), 0);
  std::filesystem::remove(path);
}

TEST(AndroidKit, ADesktopHasNoHardwareDecoder) {
  EXPECT_EQ(AndroidKit::VideoDecodeAdaptive(0), kDecodeSoftware);
  EXPECT_EQ(AndroidKit::VideoDecodeAdaptive(1), kDecodeNone);
  EXPECT_THROW(AndroidKit::MediaCodecDecoder(nullptr, 320, 180), std::runtime_error);
  // Starts at 0, so a positive value below can only come from the constructor, which reports
  // failure here and does not throw.
  int code = 0;
  AndroidKit::HwDecoder(nullptr, 320, 180, kDecodeHardware, code);
  EXPECT_GT(code, 0);
}

}  // namespace
