#pragma once
#include <string>

// Where this build's things lie. Only paths.cpp is compiled with them, so that all else is the same in every checkout.
namespace paths {

std::string content();  // the packed sample content
std::string packer();   // the program
std::string world();    // what the development server starts with

}  // namespace paths
