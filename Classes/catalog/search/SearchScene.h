#pragma once

#include "core/screen/NorvaScene.h"

class SearchResultList;
class SoftPad;
class TextInput;
struct SearchQuery;

/// Finds games by what is typed, on a keyboard or on the screen's keypad. There is one at most.
class SearchScene : public NorvaScene {
 public:
  bool init() override;
  void onEnter() override;
  void onExit() override;

  /// An action's parameters: a keyword, a range of levels or both. Nothing without either.
  void search(const std::string& json);

 private:
  void addColumn();
  void keyTyped(char key);
  void setKeyword(const std::string& keyword);
  /// The hot lists without one.
  void show(const std::optional<SearchQuery>& query);
  void applyKeyword();

  TextInput* field_ = nullptr;
  SoftPad* keypad_ = nullptr;
  SearchResultList* results_ = nullptr;
  Layout* hotLists_ = nullptr;
};

/// Makes the screen known to lower code, messages and web pages. Once, at start-up.
void registerSearch();
