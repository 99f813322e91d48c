/*
 * Offers ready phrases in a list and lets the user add some. A chosen phrase leaves as an event
 * that carries its text; the first row opens the editor instead. The editor writes to the profile
 * and then emits an event to open the list again, which reads the profile anew when it is built.
 */
#include "social/chat/CommonLanguageDialog.h"

#include "core/events/Social.h"
#include "core/text/NorvaLanguage.h"
#include "core/text/Texts.h"
#include "core/user/UserProfile.h"
#include "social/MenuRow.h"
#include "ui/Build.h"
#include "ui/controls/TextInput.h"
#include "ui/focus/FocusManager.h"

namespace {

/// The newest first.
std::vector<std::string> ownPhrases() {
  std::vector<std::string> phrases;
  splitString(UserProfile::getCustomCommonSentence(), ",", phrases);
  return phrases;
}

void keepPhrase(std::string text) {
  std::vector<std::string> older = ownPhrases();
  // Four older ones and the new one make five: with A to E stored, adding F leaves F, A, B, C, D.
  // The minimum keeps a shorter list from being padded with empty phrases.
  older.resize(std::min<size_t>(older.size(), 4));
  for (const std::string& phrase : older) text += "," + phrase;
  UserProfile::setCustomCommonSentence(text);
}

constexpr Size rowSize{1006, 77};

class CommonLanguageItem : public MenuRow {
 public:
  explicit CommonLanguageItem(std::string phrase) : MenuRow(std::move(phrase), rowSize) {}

 private:
  // Sends the title as it is shown, so one of the service's phrases goes out translated, not as
  // its key.
  void chosen() const override { emit(events::COMMON_LANGUAGE_SEND_MSG, title_); }
};

class EditorRow : public MenuRow {
 public:
  EditorRow() : MenuRow(tr("chat_custom_common_sentence"), rowSize) {}

 private:
  void chosen() const override { CustomCommonSentenceDialog::create()->show(); }
};

}  // namespace

bool CommonLanguageDialog::init() {
  if (!BigDialogMessage::init()) return false;
  setName("CommonLanguageDialog");
  setTitle(tr("chat_send_common"));
  ListView* list = add(getContainer(), ListView::create(), {574.5, 128, anchor::bottom, {1006, 517}});
  const auto addPhrase = [list](const std::string& phrase) { add(list, make<CommonLanguageItem>(phrase), {}); };
  FocusManager::ChangeFocus(add(list, make<EditorRow>(), {}));
  addLayout(list, {0, 0, {}, {1006, 10}});
  for (const std::string& phrase : ownPhrases()) addPhrase(phrase);
  for (const std::string& phrase : common_) addPhrase(tr(phrase));
  return true;
}

bool CustomCommonSentenceDialog::init() {
  if (!BigDialogMessage::init()) return false;
  setTitle(tr("chat_custom_common_sentence"));
  TextInput* input = addInput(getContainer(), "", {574.5, 459, anchor::bottom, {812.5, 75}}, {.maxLength = 12});
  FocusManager::ChangeFocus(input);
  setButton(tr("common_cancel"));
  setButton(tr("userprofile_revise_remarks_save"), [this, input] {
    // An empty input changes nothing in the profile, but still closes the editor and emits the
    // event. Cancel has no handler of its own here.
    if (!input->getText().empty()) keepPhrase(input->getText());
    dismiss();
    emit(events::OPEN_SEND_COMMON_SENTENCE);
  });
  return true;
}
