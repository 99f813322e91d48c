#pragma once

#include "ui/Build.h"

class Dialog;

// What dialogs look alike in: a panel with a title bar, and a row of wide buttons at its foot.

/// The children of a panel by tag.
enum PanelTag { PANEL_BACKGROUND = 0, PANEL_TITLE = 1, PANEL_MESSAGE = 2 };

constexpr float titleBarHeight = 77;

/// A panel alone.
Layout* makePanel(Size size);
/// Across the panel's whole width, its lower edge at this height; gives the title.
Text* addTitleBar(Layout* panel, const std::string& title, float y, float fontSize = 36);
Text* addTitleBar(Layout* panel, const std::string& title, const Place& place, float fontSize = 36);

/// Gives the dialog a panel as its content, over a shade, and lets a gamepad's B close it. The title bar lies 103 below
/// the panel's top unless it is told where; without a title there is none.
Layout* addFrame(Dialog* dialog, Size size, const std::string& title = "", float titleY = 0);
/// The large panel whose title bar doesn't reach its sides.
Layout* addInsetFrame(Dialog* dialog, const std::string& title);

/// As wide as its text needs.
template <class B = Button>
B* makeDialogButton(const std::string& text, OnClick onClick);
Size dialogButtonSize(const std::string& text);
/// Puts the button at the row's end. It gets the focus if it wants it and none of the row has it.
void addToRow(Node* parent, std::vector<Button*>& row, Button* button, bool takeFocus);
/// Spreads the buttons over the width with even gaps, the outer ones included.
void placeInRow(const std::vector<Button*>& buttons, float width, float y);

template <class B>
B* makeDialogButton(const std::string& text, OnClick onClick) {
  return addButton<B>(nullptr, plainButton, text, {0, 0, anchor::bottomLeft, dialogButtonSize(text)},
                      std::move(onClick));
}
