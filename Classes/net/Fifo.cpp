/*
 * A ring buffer over one block of memory: a copy that crosses the end of the block is done in two
 * pieces. The two positions are equal both when the queue is full and when it is empty, so used
 * alone tells which.
 */
#include "net/Fifo.h"

#include <algorithm>
#include <cstring>
#include <new>

fifo* fifo_alloc(int size) {
  if (size <= 0) return nullptr;
  char* buffer = new (std::nothrow) char[size];
  fifo* queue = buffer ? new (std::nothrow) fifo{buffer, size, buffer, buffer, 0} : nullptr;
  // Either allocation may fail; if only the second does, the buffer has no owner yet and is freed
  // here.
  if (!queue) delete[] buffer;
  return queue;
}

void fifo_free(fifo* queue) {
  if (queue) delete[] queue->buffer;
  delete queue;
}

int fifo_write(fifo* queue, const void* source, int length) {
  if (!queue || !source || length <= 0) return 0;
  length = std::min(length, fifo_space(queue));
  // With a size of 8, writePosition at 6 and 5 bytes to write, 2 go to the end and 3 to the start,
  // which leaves writePosition at 3. Standing at the very end gives a tail of 0.
  const int tail = std::min(length, static_cast<int>(queue->buffer + queue->size - queue->writePosition));
  std::memcpy(queue->writePosition, source, tail);
  queue->writePosition += tail;
  if (tail < length) {
    std::memcpy(queue->buffer, static_cast<const char*>(source) + tail, length - tail);
    queue->writePosition = queue->buffer + length - tail;
  }
  queue->used += length;
  return length;
}

int fifo_read(fifo* queue, void* destination, int length) {
  if (!queue || !destination || length <= 0) return 0;
  length = std::min(length, queue->used);
  const int tail = std::min(length, static_cast<int>(queue->buffer + queue->size - queue->readPosition));
  std::memcpy(destination, queue->readPosition, tail);
  queue->readPosition += tail;
  if (tail < length) {
    std::memcpy(static_cast<char*>(destination) + tail, queue->buffer, length - tail);
    queue->readPosition = queue->buffer + length - tail;
  }
  queue->used -= length;
  return length;
}

int fifo_size(const fifo* queue) {
  return queue ? queue->used : 0;
}

int fifo_space(const fifo* queue) {
  return queue ? queue->size - queue->used : 0;
}

void fifo_drain(fifo* queue) {
  if (!queue) return;
  queue->readPosition = queue->writePosition = queue->buffer;
  queue->used = 0;
}
