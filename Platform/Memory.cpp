#include "Platform/Memory.h"

#include <unistd.h>

double Platform::MemorySize()
{
    return double(sysconf(_SC_PHYS_PAGES)) * double(sysconf(_SC_PAGESIZE));
}
