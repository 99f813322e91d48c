/*
 * Puts the title, the list of comments and the key hints on one screen.
 */
#include "social/comments/GameCommentListScene.h"

#include "core/text/NorvaLanguage.h"
#include "social/comments/GameCommentListGridView.h"
#include "ui/Build.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/hints/JoystickTipsWidget.h"

bool GameCommentListScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addScreenTitle(this, sf(tr("game_comment_list_scene_title"), gameName_));
  // Loading starts after add, because the list's requests and load state hang on its parent.
  add(this, make<GameCommentListGridView>(game_), {78, 122, anchor::bottomLeft})->getCommentSelectionList();
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  return true;
}
