// packer CONTENT LAYOUTS OUT: compiles the content (see pack.h).
// packer show FILE.atf OUT.png: what a packed texture looks like.
#include <fstream>
#include <iostream>
#include <iterator>

#include "devkit/packer/pack.h"
#include "devkit/packer/picture.h"

int main(int count, char** arguments)
{
    if (count != 4) return std::cerr << "usage: packer CONTENT LAYOUTS OUT\n       packer show FILE.atf OUT.png\n", 2;
    try {
        if (std::string_view(arguments[1]) != "show") return pack({arguments[1], arguments[2]}, arguments[3]), 0;
        std::ifstream file(arguments[2], std::ios::binary);
        Bytes bytes{std::istreambuf_iterator<char>(file), {}}, picture = png(readTexture(bytes));
        std::ofstream(arguments[3], std::ios::binary)
            .write(reinterpret_cast<const char*>(picture.data()), std::streamsize(picture.size()));
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
