#pragma once
#include <regex>
#include <string>

// What the values of an attribute look like, and what they name.
struct Values {
    enum Naming { nothing, texture, digits, texts, font, layout };

    Values(const char* told, const char* pattern, Naming names = nothing) : told(told), pattern(pattern), names(names) {}

    std::string told;  // to people
    std::regex pattern;
    Naming names;
};

const Values* valuesOf(std::string_view kind, std::string_view attribute);  // null when the kind has no such attribute
std::string attributesOf(std::string_view kind);
std::string attributeTable();  // as it stands in docs/layouts.md
