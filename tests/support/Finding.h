#pragma once

#include "core/Base.h"
#include "testing/Driver.h"

/// The first one on show that passes the test.
template <class T, class Test>
T* findWhere(const Driver& client, Test test) {
  return static_cast<T*>(
      client.findIf([&](Node* node) { return dynamic_cast<T*>(node) && test(*static_cast<T*>(node)); }));
}

/// For a button without a title.
inline Button* buttonAt(const Driver& client, Point point) {
  return findWhere<Button>(client, [&](Button& button) {
    return Rect(0, 0, button.getContentSize().width, button.getContentSize().height)
        .contains(button.convertToNodeSpace(point));
  });
}
