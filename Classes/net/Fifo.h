#pragma once

/// A queue of bytes with a fixed capacity. It has no lock.
struct fifo {
  char* buffer;
  int size;
  char* readPosition;  // both may stand at the buffer's end, which is its start
  char* writePosition;
  int used;
};

/// Null without a positive size or the memory for it.
fifo* fifo_alloc(int size);
void fifo_free(fifo* queue);

// A queue that is null is empty and has no room.

/// Both give the number of bytes moved: as many as there is room for, or as there are.
int fifo_write(fifo* queue, const void* source, int length);
int fifo_read(fifo* queue, void* destination, int length);
int fifo_size(const fifo* queue);
int fifo_space(const fifo* queue);
void fifo_drain(fifo* queue);
