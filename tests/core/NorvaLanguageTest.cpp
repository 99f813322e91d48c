/*
 * Checks the table of texts, which setLanguage() reads from a resource file and tr() and
 * array_tr() answer from, and the formatting by sf().
 */
#include "core/text/NorvaLanguage.h"

#include <gmock/gmock.h>

#include "ClientTest.h"

using testing::ElementsAre;
using NorvaLanguageTest = ClientTest;

TEST_F(NorvaLanguageTest, ReadsATable) {
  addResource("strings/xx/strings.xml", R"(<?xml version="1.0" encoding="utf-8"?>
<resources>
  <!-- a comment -->
  <string name="twice">x</string>
  <string name="twice">y</string>
  <string name="kept"> a &lt; b\n </string>
  <string-array name="list"><item>p</item><!-- between --><item>q</item></string-array>
  <plurals name="ignored"><item>r</item></plurals>
</resources>)");
  NorvaLanguage::getInstance()->setLanguage("xx");
  // The later of two equal names wins. Entities are decoded, but a backslash with n stays two
  // characters. Arrays begin with an empty element, so their items count from 1.
  EXPECT_EQ(tr("twice"), "y");
  EXPECT_EQ(tr("kept"), " a < b\\n ");
  EXPECT_EQ(tr("missing"), "missing");
  EXPECT_THAT(array_tr("list"), ElementsAre("", "p", "q"));
  EXPECT_THAT(array_tr("missing"), ElementsAre());

  addResource("strings/xx/strings.xml", "<resources><string");
  // A broken file and an absent one both drop the former texts, and tr() then gives the key.
  for (const char* unreadable : {"xx", "none"}) {
    NorvaLanguage::getInstance()->setLanguage(unreadable);
    EXPECT_EQ(tr("twice"), "twice");
  }
  NorvaLanguage::Destroy();
}

TEST_F(NorvaLanguageTest, FormatsTextsOfAnyLength) {
  EXPECT_EQ(sf("%s(%d)", std::string("error"), 5), "error(5)");
  const std::string name(5000, 'n');
  EXPECT_EQ(sf("<%s>", name), "<" + name + ">");
}
