/*
 * Holds the texts of one language and fills in their placeholders. setLanguage loads the table, tr
 * and array_tr look keys up in the single instance, and formatText does the work for sf. There is
 * no lock, so creating the instance and loading must be over before other threads read.
 */
#include "core/text/NorvaLanguage.h"

#include <cstdarg>
#include <cstdio>
#include <memory>

#include "core/text/ResourceXml.h"

namespace {
std::unique_ptr<NorvaLanguage> instance;
}

NorvaLanguage* NorvaLanguage::getInstance() {
  if (!instance) instance = std::make_unique<NorvaLanguage>();
  return instance.get();
}

void NorvaLanguage::Destroy() {
  instance.reset();
}

void NorvaLanguage::setLanguage(const std::string& language) {
  // Emptied before reading, so that no text of the former language remains if the new table can't
  // be read.
  texts_.clear();
  lists_.clear();
  const auto resources = readResourceXml("strings/" + language + "/strings.xml");
  if (!resources) return;
  for (const auto& [element, content] : *resources) {
    const std::string key = content.get("<xmlattr>.name", "");
    if (element == "string") {
      texts_[key] = content.data();
    } else if (element == "string-array") {
      auto& list = lists_[key];
      // If a name occurs twice, the later list replaces the earlier one.
      list.clear();
      // The attributes are a child, too: the empty text at the beginning, which callers count on.
      for (const auto& [item, text] : content)
        if (item != "<xmlcomment>") list.push_back(text.data());
    }
  }
}

std::string NorvaLanguage::getString(const std::string& key) const {
  const auto text = texts_.find(key);
  return text == texts_.end() ? key : text->second;
}

std::vector<std::string> NorvaLanguage::getStringArray(const std::string& key) const {
  const auto list = lists_.find(key);
  return list == lists_.end() ? std::vector<std::string>() : list->second;
}

// Threads may outlive the table at shutdown.
std::string tr(const std::string& key) {
  // Doesn't create the instance: before getInstance and after Destroy the key itself comes back.
  return instance ? instance->getString(key) : key;
}
std::vector<std::string> array_tr(const std::string& key) {
  return instance ? instance->getStringArray(key) : std::vector<std::string>();
}

std::string formatText(const char* format, ...) {
  va_list arguments, again;
  va_start(arguments, format);
  // The measuring pass uses up its argument list, so the writing pass needs a copy.
  va_copy(again, arguments);
  const int length = std::vsnprintf(nullptr, 0, format, arguments);
  std::string text(length > 0 ? length : 0, '\0');
  // The extra byte is for the terminating zero, which the string keeps behind its characters.
  if (length > 0) std::vsnprintf(text.data(), text.size() + 1, format, again);
  va_end(again);
  va_end(arguments);
  return text;
}

std::string failedWith(const std::string& key, int code, const std::string& words) {
  constexpr std::string_view colon = "：";
  std::string text = sf(tr(key), code, words);
  // The colon is a full-width character of three bytes in UTF-8, so the cut goes by its size.
  if (words.empty() && text.ends_with(colon)) text.resize(text.size() - colon.size());
  return text;
}
