/*
 * Fills in the functions of screens that open the video pages, so that callers need not know the
 * scene classes. Single videos are wrapped as lists of one, since the player's scene takes a
 * PlayList in each case. The video centre can also be reached by a numbered client action.
 */
#include "video/Register.h"

#include "core/NumberedActions.h"
#include "core/screen/GoAnyWhere.h"
#include "ui/dialog/LeaveVR.h"
#include "video/centre/GameShortVideoScene.h"
#include "video/centre/GameVideoListScene.h"
#include "video/own/MyShortVideoScene.h"
#include "video/player/PlayGameShortVideoScene.h"

void registerVideo() {
  screens::openVideoCenter = [](const std::string& category) { openScreen<GameVideoListScene>(category); };
  screens::openMyShortVideos = [] { openScreen<MyShortVideoScene>(); };
  screens::openVideoList = [](ShortVideos videos, const std::string& title) {
    openScreen<GameShortVideoScene>(std::move(videos), title);
  };
  screens::playShortVideos = [](ShortVideos videos, int index) {
    openScreen<PlayGameShortVideoScene>(PlayList(std::move(videos), index, SVT_SHORT));
  };
  screens::playShortVideo = [](const ptc::GameShortVideoEntity& video, int type) {
    // Type 1 plays as SVT_COMPETE, and any other number as SVT_SHORT.
    openScreen<PlayGameShortVideoScene>(
        PlayList(std::make_shared<ShortVideos::element_type>(1, video), 0, type == 1 ? SVT_COMPETE : SVT_SHORT));
  };
  screens::playArenaVideos = [](const auto& videos, int index, const std::string& game, VideoEntrance entrance) {
    openScreen<PlayGameShortVideoScene>(PlayList(videos, index, game, entrance));
  };
  screens::playArenaVideo = [](const ptc::ArenaVideoListItemEntity& video) {
    // Goes through the function set just above, with the game's name taken from the video itself.
    screens::playArenaVideos({video}, 0, video.get_game_name(), VE_ARENA);
  };

  clientActions().add<ActionParams>(
      {38, "video centre", {takes::text("video_sub").optional()}}, [](const ActionParams& centre) {
        // The category is copied into the function, so that it can still be used after the
        // action's parameters are gone.
        CheckVRQuitMessageDialog([category = centre.get_video_sub()] { screens::openVideoCenter(category); });
      });
}
