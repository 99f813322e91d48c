#pragma once

#include "protocol/WebProtocol2.h"
#include "ui/picture/AnyImageView.h"

class NumberBadge;

/// The base of the home page's tiles: its place, what stands there until the picture comes, the frame and the growth
/// under focus, the marks for what is new. The service says where a tile lies and what it does.
///
/// The reflection of a tile on the lower edge is a tile, too, made from the same record.
class HomepageTabItem : public AnyImageView {
 public:
  using Item = ptc::homepage_content::response::content::tabpage::module::item;
  using Kind = std::function<HomepageTabItem*(const Item&, bool isReflection)>;

  /// A tile of the kind that the item's function asks for. Null for an item without a size.
  static HomepageTabItem* create(const Item& item, bool isReflection);
  /// What has no kind of its own shows a picture and opens what has its number. For start-up.
  static void addKind(int function, Kind kind);

  HomepageTabItem(const Item& item, bool isReflection) : AnyImageView(false), item(item), isReflection(isReflection) {}
  bool init() override;

  const Item& getItem() const { return item; }

  void SetReddotVisible(bool visible);
  void SetReddotNumber(int number);
  void SetNewFlagVisible(bool visible);
  virtual bool GetNewFlagVisible() const;
  /// Whether the tab gets a dot for this tile.
  virtual bool GetReddotValid() const;

  /// Tells the service of a click.
  void ReportClick() const;
  /// The reflection grows with the tile.
  void setAssociatedItem(HomepageTabItem* reflection) { associatedItem = reflection; }

  void onEnter() override;
  void visit(Canvas& canvas, const Transform& parent, uint32_t flags) override;
  void onPressStateChangedToNormal() override;
  void onPressStateChangedToPressed() override;

 protected:
  /// Builds what the kind shows. The marks and the frame come later, and lie above it.
  virtual void onInit() = 0;
  /// In place of the stand-in, once it has come.
  void showRemotePicture(const std::string& url);
  void showPlaceholder(bool show) { placeholder->setVisible(show); }
  /// Null for a tile that has none.
  HomepageTabItem* getReflection() const { return associatedItem; }

  const Item item;
  const bool isReflection;

 private:
  void addPlaceholder();
  void addFrame();
  void addMarks();
  void addShade();
  /// At the end of a page's row the keys lead to the next tab.
  void leaveAtPageEdge();
  bool leave(bool left);
  void grow(float by);
  void raise(int zOrder);

  Node* placeholder = nullptr;
  Node* focusFrame = nullptr;
  Node* redPoint = nullptr;
  NumberBadge* badge = nullptr;
  Node* newFlag = nullptr;
  Sprite* shadeSprite = nullptr;
  HomepageTabItem* associatedItem = nullptr;
};
