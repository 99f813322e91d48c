/*
 * Fills a list with popular search words and popular games, each from a request of its own. init()
 * sets up the titles and an empty box for the words, so a late answer still lands above the games,
 * which are appended at the end. A chosen word goes out as an event; a chosen game is reported and
 * opened.
 */
#include "catalog/search/HotSearchNPlayList.h"

#include "catalog/detail/info/GameMarkDialog.h"
#include "catalog/games/Games.h"
#include "catalog/search/GameSearch.h"
#include "core/events/Catalog.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "tasks/GameListItemLayout.h"
#include "ui/Build.h"
#include "ui/ServerRequest.h"

static constexpr float width = 1264;

bool HotSearchNPlayList::init() {
  if (!ListView::init()) return false;
  setContentSize(width, 840);
  setAlignment(Alignment::start);
  setScrollBarEnabled(false);
  const auto addSpace = [this](float height) { return addLayout(this, {0, 0, {}, {width, height}}); };
  addText(this, tr("search_hotsearch_title"), 32, {});
  words_ = addSpace(0);
  addLayout(addSpace(70), {0, 35, {}, {width, 2}})->setBackgroundColor({255, 255, 255, 38});
  addText(this, tr("search_hotplay_title"), 32, {});
  return true;
}

void HotSearchNPlayList::onEnter() {
  ListView::onEnter();
  const auto takeWords = [this](const ptc::hotsearch::response& reply) {
    if (!reply.get_tags().get_auto_tags().empty()) loadHotSearch(reply.get_tags());
  };
  const auto takeGames = [this](const ptc::hotplay::response& reply) {
    loadHotPlay(reply.get_games());
    // Or what is told of missing words would lie over them.
    if (hasGames_) serverRequest::pageArrived(getParent(), serverRequest::nameOf<ptc::hotsearch>());
  };
  // Entering again asks only for what is still missing, so games that are already shown aren't
  // appended twice.
  if (words_->getChildren().empty()) loadPage(getParent(), ptc::hotsearch(), takeWords);
  if (!hasGames_) loadPage(getParent(), ptc::hotplay(), takeGames);
}

void HotSearchNPlayList::loadHotSearch(const ptc::hotsearch::response::Tags& tags) {
  constexpr float height = 128, overlap = 32, fontSize = 26;
  float x = 0;
  int rows = 1;
  // False when two rows are full.
  const auto addWord = [&](const std::string& word, OnClick onClick) {
    const std::string title = CutStringWithEnd(word, 30);
    // Neighbours overlap by 32: a title 100 wide makes a button of 220 and moves x on by 188. The
    // smallest button, 180, moves it by 148, so eight of them fit into a row of 1264.
    const float wide = std::max(GetTextDisplayLength(title, fontSize), 60.f) + 120;
    if (x + wide - overlap >= width) {
      if (rows == 2) return false;
      x = 0, rows = 2;
    }
    addButton(words_, {"seachscene_hotsearch_normal.png", "seachscene_hotsearch_press.png", "", fontSize}, title,
              {x - 26, -height * static_cast<float>(rows), anchor::bottomLeft, {wide, height}}, std::move(onClick))
        ->setCapInsets({60, 26, 62, 76});
    x += wide - overlap;
    return true;
  };

  const std::vector<std::string>& words = tags.get_auto_tags();
  // The click may come when the reply is long gone, so it carries a copy of the words.
  if (!tags.get_all_tags().empty()) addWord(tr("search_all_tag_lab"), [this, words] { showAllWords(words); });
  for (const std::string& word : words)
    if (!word.empty() && !addWord(word, [word] { emit(events::searchscene_searchstring, word); })) break;

  // The number of rows is known only now, so the buttons were placed below 0 and are raised by the
  // full height: with two rows of 128, -128 becomes 128 and -256 becomes 0.
  words_->setContentSize(width, height * static_cast<float>(rows));
  for (const auto& button : words_->getChildren())
    button->setPositionY(button->getPosition().y + words_->getContentSize().height);
  // The box has grown from height 0, so the items below it must move.
  layOutItems();
}

void HotSearchNPlayList::showAllWords(const std::vector<std::string>& words) {
  GameMarkDialog* list = GameMarkDialog::create(words);
  list->setClickCallback([list](const std::string& word) {
    // dismiss() may let go of the dialog that holds this callback; the reference keeps it until
    // the word has been sent.
    const RefPtr<Dialog> kept(list);
    list->dismiss();
    if (!word.empty()) emit(events::searchscene_searchstring, word);
  });
  list->ownedBy(this)->show();
}

void HotSearchNPlayList::loadHotPlay(const std::vector<ptc::gameentity>& games) {
  constexpr size_t columns = 3;
  constexpr Size cell{GameListItemLayout::size.width + 13, GameListItemLayout::size.height + 13};
  hasGames_ = !games.empty();
  Node* row = nullptr;
  for (size_t i = 0; i < games.size(); ++i) {
    // Game 0 opens the first row, so row is set before its first use. Game 4 goes into the second
    // row at column 1.
    if (i % columns == 0) row = addLayout(this, {0, 0, {}, {width, cell.height}});
    auto* item = add(row, GameListItemLayout::create(), {cell.width * static_cast<float>(i % columns), 0});
    item->setData(games[i]);
    item->addClickEventListener([id = games[i].get_game_id(), category = games[i].get_category()](Widget*) {
      reportHotSearch(id, std::nullopt);
      openGame(id, category, "SearchToGamedetailScene");
    });
  }
}
