/*
 * Shows the controller's widgets on one panel, each at a fixed place: hidden ones as a picture
 * that can be tapped, the others as a dotted outline. A tap turns the picture into the outline and
 * has the editor restore the widget; when nothing is hidden any more, the dialog closes. The state
 * is read from the editor once, in init(), and after that each view is updated by its own tap.
 */
#include "input/editor/HiddenWidgetControlDialog.h"

#include "core/text/NorvaLanguage.h"
#include "input/editor/ControllerEditor.h"
#include "ui/dialog/DialogFrame.h"

namespace {

constexpr Size shoulder{153, 80}, wide{207, 85}, small{105, 105}, large{298, 298};

// The name is the key the editor knows the widget by. Centers are in the panel's coordinates and
// mirror each other around x = 575, half of its width of 1150: lt at 155 and rt at 995.
constexpr struct HiddenButton {
  const char *name, *outline, *picture;
  Size size;
  Point center;
} board[] = {
    {"lt", "vgc/dotted_button_lt.png", "vgc/button_lt_normal.png", shoulder, {155, 602}},
    {"rt", "vgc/dotted_button_rt.png", "vgc/button_rt_normal.png", shoulder, {995, 602}},
    {"start", "vgc/dotted_button_start.png", "vgc/button_start_normal.png", wide, {435, 602}},
    {"select", "vgc/dotted_button_back.png", "vgc/button_select_normal.png", wide, {715, 602}},
    {"lb", "vgc/dotted_button_lb.png", "vgc/button_lb_normal.png", shoulder, {155, 468}},
    {"rb", "vgc/dotted_button_rb.png", "vgc/button_rb_normal.png", shoulder, {995, 468}},
    {"a", "vgc/dotted_button_a.png", "vgc/button_a_normal.png", small, {323, 468}},
    {"b", "vgc/dotted_button_b.png", "vgc/button_b_normal.png", small, {491, 468}},
    {"x", "vgc/dotted_button_x.png", "vgc/button_x_normal.png", small, {659, 468}},
    {"y", "vgc/dotted_button_y.png", "vgc/button_y_normal.png", small, {827, 468}},
    {"l", "vgc/dotted_button_joystick.png", "vgc/button_l_joystick_normal.png", large, {193, 259}},
    {"rs", "vgc/dotted_button_rs.png", "vgc/button_rs_normal.png", small, {957, 259}},
    {"r", "vgc/dotted_button_r_joystick.png", "vgc/button_r_joystick_normal.png", large, {957, 259}},
    {"direction", "vgc/dotted_button_dpad.png", "vgc/button_dpad_normal.png", large, {575, 259}},
};

}  // namespace

bool HiddenWidgetControlDialog::init() {
  if (!Dialog::init()) return false;
  Layout* panel = addFrame(this, {1150, 785}, tr("virtual_controller_restore_button"));
  addText(panel, tr("virtual_controller_tip"), 30, {575, 81});
  // "r" and "rs" share the center {957, 259}, so one of them has to be left out: in touch mode the
  // stick, otherwise the button.
  const std::string_view swappedOut = editor_.controller().settings().isTouchMode ? "r" : "rs";
  for (const HiddenButton& button : board) {
    if (button.name == swappedOut) continue;
    const bool hidden = editor_.findHidden(button.name);
    ImageView* view = addPicture(panel, hidden ? button.picture : button.outline,
                                 {button.center.x, button.center.y, {}, button.size});
    view->setName(button.name);
    view->setTouchEnabled(hidden);
    // Holding the entry by reference is fine, because board is static and outlives the dialog.
    view->addClickEventListener([this, &button, view](Widget*) {
      view->loadTexture(button.outline);
      editor_.restore(button.name);
      // Asked after restore(), so that the last widget taken back closes the board.
      if (!editor_.hasHidden()) dismiss();
    });
  }
  return true;
}
