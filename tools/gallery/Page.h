#pragma once

#include "ui/Build.h"

/// A page of the gallery. A file in pages/ that holds one is all it takes:
///
///   const Page page("buttons", "按钮", [](Layout* page) {
///     addButton(panel(page, "普通", {40, 40, 600, 400}), ...);
///   });
class Page {
 public:
  using Fill = std::function<void(Layout* page)>;

  /// Pages are sorted by name, which is also the name of the page's picture. `fill` gets an empty box as large as the
  /// screen; the uppermost 80 points belong to the gallery's own title.
  Page(std::string name, std::string title, Fill fill);

  static const std::vector<const Page*>& all();

  const std::string name, title;
  const Fill fill;
};

/// A part of a page with a heading. Its children lie inside it.
Layout* panel(Layout* page, const std::string& heading, const Rect& box);

/// Lets a view have the focus; direction keys and a gamepad's d-pad then scroll it to its ends before the focus moves
/// on.
void scrollWithKeys(ScrollView* view);

/// The address of a sample, or of one of the demo's pictures ("avatars/1.png"), on a web server of the gallery's own.
std::string urlOf(const std::string& file);
/// One of the demo's covers for any number.
std::string coverUrl(size_t number);

inline const ButtonLook sampleButton{"sample_button.png", "sample_button_pressed.png", "sample_button_disabled.png",
                                     28};
