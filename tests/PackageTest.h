/*
 * Gives each test an app and a storage folder under the temporary directory, points the engine's
 * file roots at them and deletes both afterwards. The two reports add to one list, so a test can
 * check arrivals and failures in their order.
 */
#pragma once
#include <gtest/gtest.h>

#include <filesystem>

#include "core/load/FileItem.h"
#include "engine/base/Loop.h"

// A package and a storage of its own for each test, and a list of what was reported.
class PackageTest : public testing::Test {
protected:
    PackageTest()
    {
        std::filesystem::create_directories(folder / "app");
        std::filesystem::create_directories(folder / "storage");
        engine::files::setRoots(folder / "app", folder / "storage");
    }
    ~PackageTest() override { std::filesystem::remove_all(folder); }

    static void put(const std::string& name, std::span<const uint8_t> bytes, engine::Root root = engine::Root::app)
    {
        // A failed ASSERT leaves put alone; the test itself goes on.
        ASSERT_TRUE(engine::files::write({root, name}, bytes));
    }
    static void put(const std::string& name, std::string_view text, engine::Root root = engine::Root::app)
    {
        put(name, engine::asBytes(text), root);
    }
    // The default makes 40 steps of 0.033, about 1.3 seconds of loop time.
    static void turn(int times = 40)
    {
        while (times-- > 0) engine::Loop::instance().step(0.033);
    }

    FileItem::Report arrived = [this](FileItem& file) { seen.push_back(file.fileName); };
    FileItem::Report failed = [this](FileItem& file) { seen.push_back("no " + file.fileName); };

    // The process id keeps test programs that run side by side apart.
    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("package" + std::to_string(getpid()));
    std::vector<std::string> seen;
};
