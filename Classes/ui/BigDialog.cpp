/*
 * Sets the measures of a large panel dialog, 1150 by 785.
 */
#include "ui/BigDialog.h"

BigDialog::BigDialog(Node* parent)
    : PanelDialog(parent, {.size = {1150, 785}, .titleY = 685, .message = {75, 190, 1000, 450}, .buttonsY = 30}) {}
