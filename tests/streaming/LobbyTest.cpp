#include <gtest/gtest.h>
#include "streaming/Lobby.h"
TEST(Lobby, Unreachable) { DiriziDara::NlsConnect c; EXPECT_EQ(c.Start({}, nullptr, 100), DiriziDara::kUnreachable); }
