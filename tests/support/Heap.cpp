/*
 * Counts live heap memory by replacing the global new and delete: a header in front of each block
 * keeps its size, so that delete can subtract exactly what new added.
 */
#include "support/Heap.h"

#include <atomic>
#include <cstddef>
#include <cstdlib>
#include <new>

namespace {

std::atomic<int64_t> liveHeapBytes = 0;

}  // namespace

int64_t Heap::LiveBytes() {
    return liveHeapBytes;
}

#if !__has_feature(address_sanitizer)

// Stands before each block.
struct alignas(std::max_align_t) HeapBlockHeader {
    int64_t size;
};

// The standard library's other forms of new and delete call these.
void* operator new(size_t size) {
    auto* header = static_cast<HeapBlockHeader*>(std::malloc(sizeof(HeapBlockHeader) + size));
    if (!header) throw std::bad_alloc();
    header->size = static_cast<int64_t>(size);
    liveHeapBytes += header->size;
    // The header's size is a multiple of the strictest standard alignment, so the block after it
    // is aligned as well as malloc's own.
    return header + 1;
}

void operator delete(void* block) noexcept {
    if (!block) return;
    // Back to the address that malloc returned, the one free needs.
    HeapBlockHeader* header = static_cast<HeapBlockHeader*>(block) - 1;
    liveHeapBytes -= header->size;
    std::free(header);
}

#endif
