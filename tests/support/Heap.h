#pragma once

#include <cstdint>

namespace Heap {

// The bytes that all threads have taken with operator new and not given back. Unlike the allocator's own figures, it is
// exact: those include the freed blocks that each thread keeps at hand. Always 0 under the address sanitizer, which
// needs the operators for itself.
int64_t LiveBytes();

}  // namespace Heap
