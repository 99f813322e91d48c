/*
 * Gives a view the serial's cp_img along with a default picture.
 */
#pragma once

#include "saves/SaveRules.h"
#include "ui/picture/AnyImageView.h"

inline void showSerialPicture(AnyImageView* view, const Serial& serial) {
  view->reuse("serial_default_bk.png", serial.get_cp_img());
}
