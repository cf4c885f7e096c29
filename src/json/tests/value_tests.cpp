/*
 * Checks that JSON text survives reading and writing, that errors name their place, that copies
 * share content while clones don't, and that members are found in large objects after removals.
 * ErrorOf turns an expected JsonError into its text, so that whole messages can be compared.
 */
#include "json/value.h"

#include <gtest/gtest.h>

using Vandrel::JsonError;
using Vandrel::JsonValue;

namespace {

// Exceptions of another type pass through and fail the test.
std::string ErrorOf(const std::function<void()>& f) {
    try {
        f();
    } catch (const JsonError& error) {
        return error.what();
    }
    return "no error";
}

TEST(JsonValue, WhatWasReadIsWrittenAlike) {
    const char* texts[] = {
        R"({"zeta":1,"alpha":[true,false,null],"beta":{"x":-0.5,"y":1.0}})",
        R"([9223372036854775807,-9223372036854775808,1e+300])",
        R"("a\"\\\n\u0001 ñ 🎈")",
        R"([])",
        R"({"":{}})",
    };
    for (const char* text : texts) {
        EXPECT_EQ(JsonValue::Parse(text).ToText(), text);
        // Indented text differs from the source, so it is read again and compared by content.
        EXPECT_EQ(JsonValue::Parse(JsonValue::Parse(text).ToIndented()), JsonValue::Parse(text));
    }
    EXPECT_EQ(JsonValue::Parse("18446744073709551615").AsReal(), 18446744073709551615.0);
    EXPECT_NO_THROW(JsonValue::Parse(JsonValue("broken \xff text").ToText()));
}

TEST(JsonValue, ErrorsNameThePlace) {
    // Two blanks, "b" in quotes, a colon and a blank take seven columns, so the question mark is
    // in the eighth.
    EXPECT_NE(ErrorOf([] { JsonValue::Parse("{\n  \"a\": 1,\n  \"b\": ?\n}"); }).find("line 3, column 8"), std::string::npos);
    // The last text fails because Parse, unlike ParseWithComments, takes no comments.
    for (std::string text : {"", "{", "[1,]", "{\"a\"}", "nul", "1 2", "\"\xff\"", "// no\n1"}) {
        EXPECT_NE(ErrorOf([&] { JsonValue::Parse(text); }), "no error") << text;
    }
    EXPECT_NE(ErrorOf([] { JsonValue::Parse(std::string(100000, '[')); }), "no error");
    EXPECT_EQ(JsonValue::ParseWithComments("// why\n{\"a\": /* b */ 1}").ToText(), "{\"a\":1}");

    const JsonValue read = JsonValue::ParseWithComments("{\n  \"n\": [\n    1,\n    2\n  ], // the last\n  \"t\": \"x\"}", "a/b.json");
    EXPECT_EQ(ErrorOf([&] { read.At("n").At(1).AsString(); }), "a/b.json:4: expected a text, found a whole number");
    EXPECT_EQ(ErrorOf([&] { read.Integer("t"); }), "a/b.json:6: \"t\": expected a whole number, found a text");
    // A missing member has no line, so that of its object is given.
    EXPECT_EQ(ErrorOf([&] { read.String("u"); }), "a/b.json:1: \"u\" is missing");
    EXPECT_TRUE(ErrorOf([] { JsonValue::ParseWithComments("[1,\n}", "a/b.json"); }).starts_with("a/b.json:2: no valid JSON"));

    auto value = JsonValue::Parse(R"({"n":1,"t":"x","none":null})");
    EXPECT_EQ(ErrorOf([&] { value.Integer("t"); }), "\"t\": expected a whole number, found a text");
    EXPECT_EQ(ErrorOf([&] { value.String("u"); }), "\"u\" is missing");
    EXPECT_EQ(value.Integer("none", 7), 7);
    EXPECT_EQ(value.Integer("u", 7), 7);
    EXPECT_NE(ErrorOf([&] { value.Integer("t", 7); }), "no error");
}

TEST(JsonValue, CopiesShareTheirContentAndClonesDoNot) {
    auto object = JsonValue::Object({{"list", JsonValue::Array()}});
    JsonValue same = object;
    JsonValue clone = object.Clone();
    same.Set("n", 1);
    // Also a handle: the item appended to it appears in object, but not in the clone.
    JsonValue list = object.At("list");
    list.Append("x");
    EXPECT_EQ(object.ToText(), R"({"list":["x"],"n":1})");
    EXPECT_EQ(clone.ToText(), R"({"list":[]})");
    EXPECT_TRUE(same.SameContent(object));
    EXPECT_FALSE(clone.SameContent(object));
}

TEST(JsonValue, ManyMembersAreFoundAfterRemovals) {
    auto object = JsonValue::Object();
    for (int i = 0; i < 100; ++i) object.Set("k" + std::to_string(i), i);
    EXPECT_TRUE(object.Remove("k10"));
    EXPECT_FALSE(object.Remove("k10"));
    // k99 has moved from place 99 to 98, which the index must know.
    object.Set("k99", "changed");
    EXPECT_EQ(object.Size(), 99u);
    EXPECT_EQ(object.Integer("k98"), 98);
    EXPECT_EQ(object.Members().back().value.AsString(), "changed");
    // Leaves ten members, few enough for the search to do without an index again.
    for (int i = 0; i < 90; ++i) object.Remove("k" + std::to_string(i));
    EXPECT_EQ(object.Integer("k95"), 95);
}

}  // namespace
