#pragma once

// What the screens and dialogs of the cards look alike in.

#include "ui/Build.h"

class Dialog;
class NorvaScene;

/// Ground, title, hints and the way back.
void addNinjaFrame(NorvaScene* screen, const std::string& title);

/// The large panel that most of the dialogs are.
Layout* addNinjaPanel(Dialog* dialog, const std::string& title);
constexpr float ninjaPanelMiddle = 574.5;

ListView* addSidewaysList(Node* parent, const Place& place);

/// Calls the function whenever the widget gets the focus by keys, with its box on the screen. A finger that has landed
/// on it keeps it where it is.
void whenFocused(Widget* widget, std::function<void(const Rect&)> function);

/// "Was", and the price that doesn't hold any more; as large as the two.
Layout* addFormerPrice(Node* parent, int gold, const Place& place);
