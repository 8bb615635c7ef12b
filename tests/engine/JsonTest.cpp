/*
 * Writes a value as JSON, reads the text back and writes it again, since equal texts show that
 * nothing was lost on the way.
 */
#include "engine/io/json.h"

#include <gtest/gtest.h>

#include "engine/base/numbers.h"

using namespace engine;

TEST(Json, ValuesAndBack)
{
    std::string text;
    // NaN becomes null, the stray byte FF becomes U+FFFD, and the number 7 becomes a text key
    // sorted before k.
    writeJson(text, Value::list({1, -2.5, NaN, true, nullptr, "a\"\\\n\xff中", Value::map({{"k", Value::list()}, {7, 1}})}));
    EXPECT_EQ(text, "[1,-2.5,null,true,null,\"a\\\"\\\\\\u000a\xEF\xBF\xBD中\",{\"7\":1,\"k\":[]}]");
    std::string again;
    writeJson(again, readJson(text));
    EXPECT_EQ(again, text);
    EXPECT_THROW(readJson("[1,]"), JsonError);
}
