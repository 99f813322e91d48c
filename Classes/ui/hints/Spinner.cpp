/*
 * Builds the shade animation and hangs a centred caption 50 points below its lower edge.
 */
#include "ui/hints/Spinner.h"

#include "ui/Build.h"
#include "ui/hints/ProcessWidget.h"

Spinner makeSpinner(const std::string& text) {
  ProcessWidget* widget = ProcessWidget::create(ProcessWidget::PROCESS_SHADE);
  return {widget, addText(widget, text, 36, {widget->getContentSize().width / 2, -50, anchor::center})};
}
