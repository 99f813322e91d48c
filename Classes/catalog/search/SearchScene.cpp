/*
 * Turns typed text, hot words and action parameters into one optional query, and shows either the
 * hot lists or the results for it. Keypad keys and hot words arrive as events and pass through
 * setKeyword(), while typing in the field goes straight to applyKeyword(); both end in show().
 * Parameters from outside enter through search(), which can also carry a range of levels.
 * registerSearch() hooks all this to client actions and to the functions in screens, which share
 * openSearch().
 */
#include "catalog/search/SearchScene.h"

#include <algorithm>

#include "catalog/search/HotSearchNPlayList.h"
#include "catalog/search/SearchResultList.h"
#include "core/Analytics.h"
#include "core/NodeTools.h"
#include "core/entries/Catalog.h"
#include "core/events/Catalog.h"
#include "core/screen/GoAnyWhere.h"
#include "core/text/NorvaLanguage.h"
#include "input/keyboard/SoftPad.h"
#include "ui/controls/TextInput.h"
#include "ui/focus/FocusManager.h"
#include "ui/hints/JoystickTipsWidget.h"

bool SearchScene::init() {
  if (!NorvaScene::init()) return false;
  stackMode = reuse;
  addColumn();
  results_ = add(this, SearchResultList::create(), {560, 120});
  results_->setVisible(false);
  // Same corner as the results: the two lie on top of each other, and show() keeps exactly one of
  // them visible.
  hotLists_ = addLayout(this, {560, 120, {}, {1264, 840}});
  hotLists_->addChild(HotSearchNPlayList::create());
  addHintBar(this, {BUTTON_A, BUTTON_B, BUTTON_RIGHT_SHOULDER});
  setBackEnable(true);

  on(this, events::searchscene_input, [this](char key) { keyTyped(key); });
  on(this, events::searchscene_searchstring, [this](const std::string& word) {
    setKeyword(word);
    results_->setIsFromSearchHot(true);
  });
  NorvaAnalytics(28);
  return true;
}

void SearchScene::addColumn() {
  constexpr float height = Director::designSize.height;
  addPicture(this, "searchscene_leftbg.png", {0, 0, anchor::bottomLeft, {518, height}});
  addPicture(this, "searchscene_middleline.png", {518, 0, anchor::bottomLeft, {2, height}});
  // Centred on 277, 986 this spans 90 to 464 across and 953 to 1019 up, which is the rectangle of
  // the field below. Move both together.
  addPicture(this, "searchscene_text_bg.png", {277, 986, anchor::center, {374, 66}});
  field_ = add(this, TextInput::create("general_empty.png", "searchscene_text_select.png", PictureSource::frame),
               {90, 953, {}, {374, 66}});
  field_->setFontSize(36);
  field_->setTextArea({78, 0, 284, 66});  // behind the magnifying glass
  field_->setTextHorizontalAlignment(HorizontalAlignment::left);
  field_->setTextVerticalAlignment(VerticalAlignment::center);
  field_->setTextColor(Color::white);
  field_->setPlaceHolderColor({136, 142, 152, 255});
  // Other events of the field leave the query alone, so a search starts only when the text has
  // changed.
  field_->setEventListener([this](TextInput*, TextInput::Event event) {
    if (event == TextInput::Event::inserted || event == TextInput::Event::deleted) applyKeyword();
  });
  addText(this, tr("search_searchtip"), 32, {277, 896, anchor::bottom}, colors::grey);
  keypad_ = add(this, SoftPad::create(), {60, 294, {}, {418, 545}});
  // The keypad doesn't know the field. Its keys come back through the event that init() hands to
  // keyTyped().
  keypad_->setKeyEventType(events::searchscene_input);
  addButton(this, {"seachscene_category_normal.png", "seachscene_category_press.png", ""}, tr("search_category"),
            {280, 152}, [] { screens::openGameList(); });
}

void SearchScene::onEnter() {
  NorvaScene::onEnter();
  if (!keypad_->getDefaultItemIsHeight()) field_->setPlaceHolder(tr("search_textinput_hint"));
}

void SearchScene::onExit() {
  field_->closeKeyboard();
  NorvaScene::onExit();
}

// Keys are added to and taken from the end of the text. A backspace on an empty text changes
// nothing.
void SearchScene::keyTyped(char key) {
  std::string text = field_->getText();
  if (key != '\b') {
    text += key;
  } else {
    // In UTF-8 the bytes after the first of a character look like 10xxxxxx. A backspace drops
    // those and then the first byte: "é" is C3 A9, so the loop takes A9 and the line after it C3.
    // For a plain letter the loop does nothing.
    const auto continuesCharacter = [](char byte) { return (byte & 0xC0) == 0x80; };
    while (!text.empty() && continuesCharacter(text.back())) text.pop_back();
    if (!text.empty()) text.pop_back();
  }
  setKeyword(text);
}

void SearchScene::setKeyword(const std::string& keyword) {
  field_->setText(keyword);
  applyKeyword();
}

// Builds the query from the text alone, so an edit after a search by level drops the levels. An
// empty field brings back the hot lists.
void SearchScene::applyKeyword() {
  show(field_->getText().empty() ? std::nullopt : std::optional(SearchQuery{field_->getText()}));
}

// Returns without touching the screen when the parameters can't be read or hold nothing to search
// for. One level above 0 is enough: a start level of 10 with no keyword and no end level does
// search.
void SearchScene::search(const std::string& json) {
  ActionParams asked;
  if (!asked.from_json(json)) return;
  if (asked.get_keyword().empty() && asked.get_startlevel() <= 0 && asked.get_endlevel() <= 0) return;
  field_->setText(asked.get_keyword());
  // Not through applyKeyword(), which would lose the levels and take an empty keyword for no
  // search at all.
  show(SearchQuery{asked.get_keyword(), asked.get_startlevel(), asked.get_endlevel()});
}

// The focus moves before anything is hidden. After a click on a hot word it goes to the field;
// while the user types on the keypad it stays there, as the keypad is in neither container.
void SearchScene::show(const std::optional<SearchQuery>& query) {
  // It would be on something that no longer shows, also if another screen still covers this one.
  const auto goes = [this](const Widget* widget) {
    return ContainChild(hotLists_, widget) || ContainChild(results_, widget);
  };
  if (query && std::ranges::any_of(findFocusedBeside(field_), goes)) FocusManager::ChangeFocus(field_);
  hotLists_->setVisible(!query);
  results_->setVisible(query.has_value());
  if (query) results_->setSearchString(*query);
}

/// A search screen that is there already comes to the top. With nothing to search for it is as the user left it.
static void openSearch(const std::string& json) {
  // search() writes to the field that init() creates, so it needs a finished screen. It runs
  // before the push, and the screen comes up with its query already set.
  auto* screen = findScreen<SearchScene>();
  if (!screen) screen = make<SearchScene>();
  screen->search(json);
  Director::getInstance().pushScene(screen);
}

void registerSearch() {
  // The list is static and outlives every screen, so it is emptied here once for the new run.
  SearchResultList::_gamelistArray = nullptr;
  using Asked = ptc::get_messagelist::response::messagelist::message_entity::actionv2Params;
  // The message has a parameter type of its own. Going through JSON lets it share the path of
  // searchFor().
  clientActions().add<Asked>(
      {28, "search", {takes::text("keyword"), takes::number("startlevel"), takes::number("endlevel")}},
      [](const Asked& asked) { openSearch(asked.to_json(ptc::Unset::LeaveOut)); });
  screens::openSearch = [] { openSearch(""); };
  screens::searchFor = [](const std::string& keyword) {
    ActionParams asked;
    asked.set_keyword(keyword);
    openSearch(asked.to_json());
  };
}
