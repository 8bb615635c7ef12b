// fuzz_replay NAME FOLDER: runs every file of the folder through the function of NAME.cpp, as a test.
#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <vector>

// The build gives each source's function a name of its own, and lists them in FUZZERS.
#define FUZZER(name) extern "C" int fuzz_##name(const uint8_t* data, size_t size);
FUZZERS
#undef FUZZER

int main(int count, char** arguments)
{
#define FUZZER(name) {#name, fuzz_##name},
    const std::map<std::string, int (*)(const uint8_t*, size_t)> fuzzers = {FUZZERS};
    if (count != 3 || !fuzzers.contains(arguments[1])) {
        std::fprintf(stderr, "usage: fuzz_replay NAME FOLDER\n");
        return 2;
    }
    int files = 0;
    for (const auto& entry : std::filesystem::directory_iterator(arguments[2])) {
        std::ifstream file(entry.path(), std::ios::binary);
        std::vector<char> bytes{std::istreambuf_iterator<char>(file), {}};
        fuzzers.at(arguments[1])(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size());
        ++files;
    }
    std::printf("%d files replayed\n", files);
    return files > 0 ? 0 : 1;
}
