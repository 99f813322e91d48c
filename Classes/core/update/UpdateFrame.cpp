#include "core/update/UpdateFrame.h"

#include <boost/algorithm/string/erase.hpp>
#include <boost/algorithm/string/replace.hpp>

#include "ui/Build.h"

Text* addReleaseNotes(Layout* panel) {
  return addText(panel, "", 30, {572, 422, anchor::center, {920, 450}}, Color::white, HorizontalAlignment::left,
                 VerticalAlignment::top);
}

std::string plainReleaseNotes(std::string notes) {
  for (const char* mark : {"<p>", "</p>", "<br>", "<br >", "<br/>", "<br />", "&nbsp;"}) boost::erase_all(notes, mark);
  for (const char* quote : {"&ldquo;", "&rdquo;"}) boost::replace_all(notes, quote, "\"");
  return notes;
}
