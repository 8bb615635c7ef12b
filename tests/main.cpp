// test_FOLDER [FILE]: runs the tests of the folder, or those that stand in one file of it, as MailTest.cpp.
#include <gtest/gtest.h>

#include <cstdio>

namespace {

std::string filterFor(const std::string& file)
{
    std::string filter;
    const auto& all = *testing::UnitTest::GetInstance();
    for (int suite = 0; suite < all.total_test_suite_count(); ++suite) {
        for (int index = 0; index < all.GetTestSuite(suite)->total_test_count(); ++index) {
            const auto& test = *all.GetTestSuite(suite)->GetTestInfo(index);
            if (std::string_view(test.file()).ends_with("/" + file))
                filter += std::string(test.test_suite_name()) + "." + test.name() + ":";
        }
    }
    return filter;
}

}  // namespace

int main(int count, char** arguments)
{
    testing::InitGoogleTest(&count, arguments);
    if (count > 1) {
        const std::string filter = filterFor(arguments[1]);
        if (filter.empty()) {
            std::fprintf(stderr, "No test stands in %s.\n", arguments[1]);
            return 1;
        }
        GTEST_FLAG_SET(filter, filter);
    }
    return RUN_ALL_TESTS();
}
