/*
 * Two guides that give PictureGuide their two pictures and a setter of UserProfile. SaveScene
 * shows the first one depending on the getter that goes with its setter.
 */
#pragma once

#include "core/user/UserProfile.h"
#include "ui/dialog/PictureGuide.h"

struct FirestEnterSaveDialog : PictureGuide {
  FirestEnterSaveDialog()
      : PictureGuide({"image/firest_enter_save_1.png", "image/firest_enter_save_2.png"},
                     UserProfile::setFirestEnterSaveDialog) {}
};

struct FirestBuySaveDialog : PictureGuide {
  FirestBuySaveDialog()
      : PictureGuide({"image/firest_enter_savemarket_tips1.jpg", "image/firest_enter_savemarket_tips2.jpg"},
                     UserProfile::setFirestEnterSaveMarketSceneDialog) {}
};
