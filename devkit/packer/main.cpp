/*
 * Chooses by the arguments between printing the attribute table, unpacking one texture to PNG and
 * packing the content. It exits with 0 on success, 1 on a failure and 2 on wrong usage.
 */
#include <iostream>

#include "devkit/packer/attributes.h"
#include "devkit/packer/files.h"
#include "devkit/packer/pack.h"
#include "devkit/packer/picture.h"

int main(int count, char** arguments)
try {
    const std::string_view first = count > 1 ? arguments[1] : "";
    if (count == 2 && first == "attributes") {
        std::cout << attributeTable();
    } else if (count == 4 && first == "show") {
        writeWhole(arguments[3], png(readTexture(bytesOf(readText(arguments[2])))));
    } else if (count == 4) {
        pack({arguments[1], arguments[2]}, arguments[3]);
    } else {
        std::cerr << "packer CONTENT LAYOUTS OUT    compiles the content\n"
                     "packer show FILE.atf OUT.png  what a packed texture looks like\n"
                     "packer attributes             what layouts may say\n";
        return 2;
    }
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
