/*
 * Checks where a name begins after its badges, when it is cut, and which membership two numbers
 * give. One row is shown repeatedly with different arguments, and the expected positions follow
 * from the widths of the painted icons.
 */
#include <gmock/gmock.h>

#include "ui/Build.h"
#include "ui/Stage.h"
#include "ui/player/NameRow.h"

namespace {

SpriteFrame* paint(int width, int height) {
  const std::vector<uint8_t> pixels(static_cast<size_t>(width) * height * 4, 255);
  return SpriteFrame::create(Texture::create(pixels.data(), width, height));
}

class NameRowTest : public testing::Test {
 protected:
  /// Where the name begins.
  float nameX(Membership membership, int faithLevel, const std::string& faithIcon) {
    row->show("Player", membership, faithLevel, faithIcon);
    const Text* name = row->getName();
    EXPECT_EQ(row->getContentSize().width, name->getPosition().x + name->getContentSize().width);
    return name->getPosition().x;
  }

  UiStage stage;
  NameRow* row = NameRow::create();
};

TEST_F(NameRowTest, IsAsWideAsWhatItShows) {
  SpriteFrameCache::getInstance().addFrame("vip_icon.png", paint(48, 32));
  FaithInfoMap["known"] = {40, 30};
  // Level 0 hides the badge even though its icon has a known size.
  EXPECT_EQ(nameX(Membership::none, 0, "known"), 0);
  // A badge takes its width and 8 more: 48 + 8 = 56 for the first kind, 40 + 8 = 48 for the
  // second, and 56 + 48 = 104 for both.
  EXPECT_EQ(nameX(Membership::vip, 0, ""), 56);
  EXPECT_EQ(nameX(Membership::none, 3, "known"), 48);
  EXPECT_EQ(nameX(Membership::vip, 3, "known"), 104);
  EXPECT_EQ(row->getName()->getTextColor(), colors::yellow);
}

TEST_F(NameRowTest, MakesRoomForABadgeThatArrivesLater) {
  EXPECT_EQ(nameX(Membership::none, 3, "unknown"), 0);
  for (const auto& child : row->getChildren())
    if (auto* badge = dynamic_cast<AnyImageView*>(child.get())) badge->setSpriteFrame(paint(32, 32));
  // The unknown icon took no room until its frame came; now it is 32 + 8 = 40.
  EXPECT_EQ(row->getName()->getPosition().x, 40);
}

TEST_F(NameRowTest, CutsALongName) {
  NameRow* narrow = NameRow::create(36, 200);
  narrow->show("A player with a very long name", Membership::none);
  EXPECT_TRUE(narrow->getName()->getLayout().cut);
  EXPECT_LE(narrow->getContentSize().width, 200);
}

TEST(MembershipTest, DecidesHowAPlayerShows) {
  EXPECT_EQ(membershipOf(0, 0), Membership::none);
  EXPECT_EQ(membershipOf(0, 1), Membership::none);
  // The same pair gives none outside the lobby.
  EXPECT_EQ(membershipInLobby(0, 1), Membership::svip);
  EXPECT_EQ(membershipOf(2, 0), Membership::vip);
  EXPECT_EQ(membershipOf(2, 1), Membership::svip);
}

}  // namespace
