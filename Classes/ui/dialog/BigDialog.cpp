#include "ui/dialog/BigDialog.h"

BigDialog::BigDialog(Node* parent) : PanelDialog(parent, {.size = {1150, 785}, .titleY = 685, .buttonsY = 30}) {}
