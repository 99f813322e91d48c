#pragma once

#include "core/Base.h"

// What many screens do with nodes and pictures.

/// Calls the function for each child, with `recursive` for all below it: parents before their children. It may change
/// the tree.
void FindAllNodeWithNode(Node* node, const std::function<void(Node*)>& function, bool recursive);
/// The last one of this name in that order, or null.
Node* FindChild(Node* node, const std::string& name);
/// Somewhere below the node, which doesn't contain itself.
bool ContainChild(const Node* node, const Node* target);

/// A node's box on the screen.
struct NodeRange {
  float left, bottom, right, top, centerX, centerY;
};
NodeRange GetNodeRange(const Node* node);
Point GetLowLeftFromNode(const Node* node);

/// Draws a picture in grey from now on, also when it changes. Other nodes stay as they are.
void NodeToGray(Node* node);
/// Draws the node alone and gives the picture by the next frame; with `flip` upside down.
void Node2Image(Node* node, bool flip, std::function<void(RefPtr<Image>)> done);

/// The picture of a user's title: the animated one if there is one.
std::string GetUserTitleImage(const std::string& still, const std::string& animated);
