/*
 * Builds three panels that try out video, sound effects and an embedded web page. In each,
 * controls are added to the panel and their callbacks keep raw pointers to sibling nodes. The
 * video panel is fed twice: player events go into a log line, while a scheduled task polls
 * position and length.
 */
#include "Page.h"

namespace {

void video(Layout* panel) {
  Text* state = addText(panel, "", 26, {30, 150, anchor::left});
  Text* events = addText(panel, "", 26, {30, 110, anchor::left}, colors::grey);
  VideoPlayer* player = add(panel, VideoPlayer::create(), {30, 180, anchor::bottomLeft, {1120, 630}});
  player->setFileName(files::fullPath("samples/film.mp4"));
  player->addEventListener([events](VideoPlayer*, VideoPlayer::Event event) {
    // The event value is the index, so the names must stay in the enum's order.
    static const char* const names[] = {"播放", "暂停", "停止", "播完"};
    // The new name goes in front, so the cut at 120 bytes drops the oldest ones.
    events->setString((names[static_cast<int>(event)] + std::string("　") + events->getString()).substr(0, 120));
  });
  // Added after the player so that it lies in front. 590 is the player's middle: 30 + 1120 / 2.
  addText(panel, "画在视频之上", 40, {590, 240, anchor::center}, colors::yellow);
  panel->schedule("state", [=](float) {
    state->setString("位置 " + std::to_string(player->getCurrentTime()) + " 毫秒，共 " +
                     std::to_string(player->getDuration()) + " 毫秒");
  });
  player->play();

  float x = 30;
  // Moves x on by reference: 30, 180, 330 and so on, 10 apart as each button is 140 wide. The
  // actions outlive this function, so they copy the player pointer.
  const auto button = [&](const char* title, std::function<void()> onClick) {
    addButton(panel, sampleButton, title, {x, 50, anchor::left, {140, 66}}, std::move(onClick));
    x += 150;
  };
  button("播放", [=] { player->play(); });
  button("暂停", [=] { player->pause(); });
  button("停止", [=] { player->stop(); });
  button("重来", [=] { player->restart(); });
  button("到八秒", [=] { player->seekTo(8000); });
  button("铺满", [=] { player->setKeepAspectRatio(false); });
  button("保持比例", [=] { player->setKeepAspectRatio(true); });
}

void sounds(Layout* panel) {
  const std::string bell = "samples/bell.wav";
  addButton(panel, sampleButton, "普通", {30, 160, anchor::left, {180, 66}}, [=] { sound::play(bell); });
  addButton(panel, sampleButton, "高音", {220, 160, anchor::left, {180, 66}}, [=] { sound::play(bell, false, 1.5f); });
  addButton(panel, sampleButton, "左边", {410, 160, anchor::left, {180, 66}}, [=] { sound::play(bell, false, 1, -1); });
  addButton(panel, sampleButton, "循环", {30, 70, anchor::left, {180, 66}},
            [=] { sound::play(bell, true, 1, 0, 0.3f); });
  // The looping sound's button keeps no handle, so this is the way to end it here.
  addButton(panel, sampleButton, "全部停止", {220, 70, anchor::left, {180, 66}}, [] { sound::stopAll(); });
}

void web(Layout* panel) {
  WebView* view = add(panel, WebView::create(), {30, 70, anchor::bottomLeft, {560, 300}});
  Text* state = addText(panel, "", 24, {30, 40, anchor::left}, colors::grey);
  // Both handlers are set before loadURL so that an early result is not missed.
  view->setOnDidFinishLoading([state](WebView*, const std::string&) { state->setString("已加载"); });
  view->setOnDidFailLoading([state](WebView*, const std::string&) { state->setString("无法在此显示网页"); });
  view->loadURL("https://example.com/help");
}

const Page page("media", "视频、声音、网页", [](Layout* page) {
  video(panel(page, "视频", {40, 120, 1180, 860}));
  sounds(panel(page, "声音", {1260, 700, 620, 280}));
  web(panel(page, "网页", {1260, 220, 620, 440}));
});

}  // namespace
