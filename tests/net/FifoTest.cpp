/*
 * Checks a byte queue of fixed size that wraps around at its buffer's end. A write takes what fits
 * and returns that number, a read gives what is there.
 */
#include "net/Fifo.h"

#include <gtest/gtest.h>

#include <string>

TEST(Fifo, TakesWhatFitsAndGivesItBackInOrder) {
  fifo* queue = fifo_alloc(8);
  char out[8];
  const auto read = [&](int length) { return std::string(out, fifo_read(queue, out, length)); };

  EXPECT_EQ(fifo_write(queue, "0123456789", 10), 8);  // up to the buffer's end
  EXPECT_EQ(fifo_write(queue, "x", 1), 0);
  EXPECT_EQ(read(3), "012");
  EXPECT_EQ(fifo_write(queue, "abcde", 5), 3);  // from its start
  // Five bytes left from the first write and three from the second.
  EXPECT_EQ(read(8), "34567abc");
  // Eleven bytes have passed through, so writing starts at index 3: five bytes up to the end, then
  // three from the start.
  EXPECT_EQ(fifo_write(queue, "ABCDEFGHIJ", 10), 8);  // in two pieces
  EXPECT_EQ(fifo_space(queue), 0);
  EXPECT_EQ(read(8), "ABCDEFGH");
  EXPECT_EQ(read(8), "");

  fifo_write(queue, "old", 3);
  fifo_drain(queue);
  EXPECT_EQ(fifo_size(queue), 0);
  EXPECT_EQ(fifo_space(queue), 8);
  fifo_write(queue, "new", 3);
  EXPECT_EQ(read(8), "new");
  fifo_free(queue);
}

TEST(Fifo, WithoutBufferIsEmpty) {
  EXPECT_EQ(fifo_alloc(0), nullptr);
  EXPECT_EQ(fifo_alloc(-1), nullptr);
  char byte = 0;
  EXPECT_EQ(fifo_write(nullptr, &byte, 1) + fifo_read(nullptr, &byte, 1) + fifo_size(nullptr) + fifo_space(nullptr), 0);
  fifo_drain(nullptr);
  fifo_free(nullptr);
}
