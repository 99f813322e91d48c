/*
 * Plays a test video from the temporary directory through the device's decoder and judges the
 * device by the frames it loses. startTest() picks the codec and starts a DecodeTest, which works
 * on its own thread; this scene only polls it, once a second for the figures and in update() for
 * the end. A pass leads on to the speed test, a failure to a dialog, and both then remove this
 * scene.
 */
#include "settings/diagnostics/FluxerTestScene.h"

#include "core/Analytics.h"
#include "core/Global.h"
#include "core/entries/Lobby.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/user/MyUser.h"
#include "core/user/UserProfile.h"
#include "lobby/speed/DownLoadVideoTestFileDialog.h"
#include "lobby/speed/SpeedTestPanels.h"
#include "ui/dialog/DialogMessage.h"
#include "ui/hints/ProcessWidget.h"

bool FluxerTestScene::init() {
  if (!NorvaScene::init()) return false;
  setBackGroudPic(false);
  setBackEnable(true);
  // Leaving takes two confirmations: askToEnd() calls itself with 2, 1 and then 0, which ends the
  // test.
  setOnBackFunc([this] { askToEnd(2); });
  NorvaAnalytics(35);
  // Comes before the widgets so that the video lies beneath them, and before the timers because
  // they use test_.
  startTest();

  constexpr Color red{255, 0, 0, 255};
  addNineSlice(this, "diaphaneity_90.png", {0, 0, anchor::bottomLeft, {1920, 180}});
  addText(this, tr("fluxer_test_step_2"), 32, {960, 140, anchor::top});
  bar_ =
      add(this, ProcessWidget::create(ProcessWidget::PROCESS_STRIP_HORIZONTAL), {960, 60, anchor::center, {890, 32}});
  statistics_ = addText(this, "", 36, {1900, 66, anchor::bottomRight}, red);
  rate_ = addText(this, "", 36, {1900, 20, anchor::bottomRight}, red);
  schedule(
      "second", [this](float) { StatisticsFps(); }, 1);
  scheduleUpdate();
  return true;
}

void FluxerTestScene::startTest() {
  hevc_ = Global::IsSupportHevc() && UserProfile::GetDeviceSupportHevc();
  expectedFrames_ = hevc_ ? MyUser::getH265FrameCount() : MyUser::getH264FrameCount();
  int code = 0;
  audio_ = CreateAudio(code);
  const auto [decoder, renderer] =
      CreateVideo(hevc_ ? DiriziDara::kDecodeMediaCodecHevc : DiriziDara::kDecodeMediaCodec, 1600, 900, 2, code);
  // Only a renderer that is also a node is shown; 1600 by 900 scaled by 1.2 fills 1920 by 1080.
  if (auto* picture = dynamic_cast<Node*>(renderer.get()))
    add(this, picture, {0, 0, anchor::bottomLeft})->setScale(1.2f);
  const auto pathOf = [](const std::string& url) {
    return GetTempDirtory() + DownLoadVideoTestFileDialog::getFileName(url);
  };
  test_.emplace(pathOf(hevc_ ? MyUser::getH265Idx() : MyUser::getH264Idx()),
                pathOf(hevc_ ? MyUser::getH265File() : MyUser::getH264File()), decoder, renderer);
}

// Decoded frames and slowest time are set back to 0 at each reading, so they cover about one
// second; lost frames add up over the whole test.
void FluxerTestScene::StatisticsFps() {
  rate_->setString(sf(hevc_ ? "H265 FPS:%d" : "H264 FPS:%d", test_->decoded.exchange(0)));
  statistics_->setString(
      sf(" DecodeTime:%d   LostFream:%d", test_->slowestMilliseconds.exchange(0), test_->lost.load()));
  if (expectedFrames_ > 0) bar_->setPercent(std::min(1.f, static_cast<float>(test_->read) / expectedFrames_));
}

void FluxerTestScene::update(float) {
  // Read once, so that the checks below all judge the same value.
  const DecodeTest::Outcome outcome = test_->outcome;
  if (outcome == DecodeTest::running) return;
  unscheduleAll();
  // An index that cannot be opened gives no result, while a damaged file counts as a failure. With
  // 6000 frames expected, 60 lost ones still pass and 61 do not.
  if (outcome != DecodeTest::noIndex)
    showResult(outcome == DecodeTest::complete && !DecodeTest::isTooWeak(test_->lost, expectedFrames_));
}

void FluxerTestScene::showResult(bool passed) {
  const auto leave = [this] { Director::getInstance().removeScene(this); };
  if (passed) {
    screens::showFluxerSpeedTest();
    return leave();
  }
  Dialog* result =
      showSpeedResult(SpeedTestDialogFailure::create(), tr("fluxer_test_result"), tr("fluxer_test_device_is_low"));
  addAnswer(result->ownedBy(this), tr("common_sure"), {550, 140}, leave, true);
}

void FluxerTestScene::askToEnd(int questions) {
  if (questions == 0) {
    unscheduleAll();
    return Director::getInstance().removeScene(this);
  }
  askUser(this, tr("fluxer_test_exit_tips"),
          {{tr("common_cancel")}, {tr("flux_end_test_lab"), [=, this] { askToEnd(questions - 1); }}});
}
