// layoutgen SOURCES OUT [SHARED]: writes a header for each layout file below SOURCES, which may use those of SHARED. A header
// that would not change is left alone, so that nothing compiles again.
#include <fstream>
#include <iostream>
#include <set>
#include <sstream>

#include "devkit/packer/layouts.h"

int main(int count, char** arguments)
{
    if (count < 3 || count > 4) {
        std::cerr << "usage: layoutgen SOURCES OUT [SHARED]\n";
        return 2;
    }
    try {
        Layouts layouts(arguments[1], count == 4 ? arguments[3] : "");
        std::set<std::string> files;
        for (const auto& layout : layouts.all()) files.insert(layout.file);
        for (const std::string& file : files) {
            auto path = std::filesystem::path(arguments[2]) / std::filesystem::path(file).stem().concat(".h");
            std::string header = layoutHeader(layouts, file);
            std::stringstream old;
            old << std::ifstream(path).rdbuf();
            if (old.str() != header) std::ofstream(path) << header;
        }
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
