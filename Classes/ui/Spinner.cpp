#include "ui/Spinner.h"

#include "ui/Build.h"

Spinner makeSpinner(const std::string& text) {
  Layout* widget = addLayout(nullptr, {0, 0, {}, {300, 220}});
  if (const SceneFile animation = SceneFile::load("LoadingLayer.csb"); animation.node) {
    widget->addChild(animation.node);
    animation.timeline->playAll(true);
  }
  return {widget, addText(widget, text, 36, {150, -50, anchor::center})};
}
