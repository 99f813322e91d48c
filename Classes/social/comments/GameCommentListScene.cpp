#include "social/comments/GameCommentListScene.h"

#include "core/Global.h"
#include "core/entries/Catalog.h"
#include "core/entries/Social.h"
#include "core/events/Social.h"
#include "core/text/NorvaLanguage.h"
#include "core/user/MyUser.h"
#include "protocol/WebProtocol8.h"
#include "social/comments/GameCommentListItem.h"
#include "ui/Build.h"
#include "ui/ServerRequest.h"
#include "ui/controls/ScreenFrame.h"
#include "ui/hints/JoystickTipsWidget.h"
#include "ui/list/PagedGrid.h"

constexpr int rowsPerPage = 20, gapId = -2;

bool GameCommentListScene::init() {
  if (!NorvaScene::init()) return false;
  setBackEnable(true);
  addScreenTitle(this, sf(tr("game_comment_list_scene_title"), gameName_));
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  const auto makeCard = [] {
    GameCommentListItem* card = GameCommentListItem::create();
    addText(card, "", 32, {0, 251, anchor::bottomLeft})->setName("section");
    return card;
  };
  // Each row has room for the name of a section above it.
  const GridShape shape{.view = {1776, 833},
                        .columns = 2,
                        .cell = {882, 305},
                        .item = {12, 6, anchor::bottomLeft},
                        .band = GridShape::Band{122, 184, 890, 900},
                        .bar = Point{1780, 416.5}};
  grid_ = add(this,
              PagedGrid::create(shape, {[this] { return static_cast<int>(comments_.size()); }, makeCard,
                                        [this](Widget* card, int index) { fill(card, index); }}),
              {78, 122});

  on(this, events::update_comment_list, [this](const ptc::CommentEntity& liked) {
    for (ptc::CommentEntity& comment : comments_) {
      if (comment.get_id() != liked.get_id()) continue;
      comment.set_is_laud(liked.get_is_laud());
      comment.set_laud_num(comment.get_laud_num() + (liked.get_is_laud() != 0 ? 1 : -1));
    }
    grid_->reload();
  });

  ptc::GetGameCommentList request;
  request.set_game_id(game_);
  askServer(this, {Global::WEB_M_GET_GAME_LIST, Global::WEB_A_GET_SELECT_COMMENT_LIST}, request,
            [this](const ptc::GetGameCommentList::response& reply) {
              comments_ = reply.get_comment().get_comment_list();
              if (comments_.size() % 2) comments_.emplace_back().set_id(gapId);
              selectedCount_ = static_cast<int>(comments_.size());
              grid_->setPages(rowsPerPage, [this](int page) { getCommentList(page); });
            });
  return true;
}

void GameCommentListScene::getCommentList(int page) {
  ptc::GetGameCommentList request;
  request.set_game_id(game_);
  request.set_row(rowsPerPage);
  request.set_page(page);
  askServer(
      this, {Global::WEB_M_GET_GAME_LIST, Global::WEB_A_GET_COMMENT_LIST}, request,
      [this, page](const ptc::GetGameCommentList::response& reply) {
        const auto& arrived = reply.get_comment().get_comment_list();
        comments_.insert(comments_.end(), arrived.begin(), arrived.end());
        grid_->pageArrived(arrived.size());
        if (page == 1) grid_->focusItem(0);
      },
      [this] { grid_->reload(); });
}

void GameCommentListScene::fill(Widget* cell, int index) {
  auto* card = static_cast<GameCommentListItem*>(cell);
  const ptc::CommentEntity& comment = comments_[index];
  card->setVisible(comment.get_id() != gapId);
  card->setData(comment);
  static_cast<Text*>(card->getChildByName("section"))
      ->setString(index == selectedCount_ ? tr("game_comment_new_lab")
                  : index == 0            ? tr("game_comment_select_lab")
                                          : "");
  card->addClickEventListener([this, comment](Widget*) {
    if (comment.get_account_id() == MyUser::getAccountID()) return screens::writeComment(comment, {}, game_);
    screens::showComment(comment, game_);
  });
}
