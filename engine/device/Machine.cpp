#include "engine/device/Machine.h"

#include "engine/device/SystemFiles.h"

#include <fstream>
#include <malloc.h>
#include <thread>
#include <unistd.h>

Machine ReadMachine(const std::filesystem::path& root) {
    const std::filesystem::path board = root / "sys/class/dmi/id";
    const std::string vendor = ReadLine(board / "sys_vendor");
    const std::string product = ReadLine(board / "product_name");
    const std::string memory = ReadEntry(root / "proc/meminfo", "MemTotal"); // "16316412 kB"
    return {.model = vendor.empty() ? product : vendor + " " + product,
        .processor = ReadEntry(root / "proc/cpuinfo", "model name"),
        .system = ReadEntry(root / "etc/os-release", "PRETTY_NAME"),
        .processorCount = int(std::thread::hardware_concurrency()),
        .memoryMegabytes = std::atoll(memory.c_str()) / 1024};
}

MemoryUse ReadMemoryUse() {
    static constexpr float bytesPerMegabyte = 1 << 20;
    std::size_t totalPages = 0;
    std::size_t residentPages = 0;
    std::ifstream("/proc/self/statm") >> totalPages >> residentPages;
    const struct mallinfo2 heap = mallinfo2();
    const float counted = float(heap.uordblks + heap.hblkhd) / bytesPerMegabyte;
    const float resident = float(residentPages) * float(sysconf(_SC_PAGESIZE)) / bytesPerMegabyte;
    // Nothing is counted where another allocator has taken the place of malloc.
    return {.allocated = counted > 0 ? counted : resident, .resident = resident};
}
