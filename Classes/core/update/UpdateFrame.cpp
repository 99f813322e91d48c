/*
 * Places the release notes as left-aligned text from the top of their box, and strips markup from
 * them.
 */
#include "core/update/UpdateFrame.h"

#include "core/text/Markup.h"
#include "ui/Build.h"

Text* addReleaseNotes(Layout* panel) {
  return addText(panel, "", 30, {572, 422, anchor::center, {920, 450}}, Color::white, HorizontalAlignment::left,
                 VerticalAlignment::top);
}

std::string plainReleaseNotes(std::string notes) {
  return withoutMarkup(std::move(notes), "");
}
