// Counts what the test program takes from the heap.
#include <cstdlib>
#include <new>

int allocations = 0;

void* operator new(size_t size)
{
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
// Where gcc puts free() in the place of these alone, it warns that new's memory is not free's.
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }
