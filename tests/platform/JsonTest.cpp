#include <gtest/gtest.h>

#include <string>

#include "platform/base/Json.h"

namespace {
TEST(Json, KeepsTheOrderOfFieldsAndTypesOfNumbers) {
    const std::string text = R"({"z":3,"a":3.0,"list":[true,null,-1,"Größe \"x\"\n"],"big":9223372036854775807})";
    Json json = Json::Parse(text);
    EXPECT_EQ(json.Serialize(), text);
    EXPECT_TRUE(json["z"].IsInteger());
    EXPECT_TRUE(json["a"].IsFloat());
    // Set returns the stored value, here "new". The second Set turns that value into an object.
    json.Set("z", "new").Set("in", Json::List{1, 2.5});
    EXPECT_EQ(json["z"].Serialize(), R"({"in":[1,2.5]})");
    EXPECT_EQ(json.Fields().front().first, "z");
}

TEST(Json, LoopsOverTemporariesAreSafe) {
    // Long strings are allocated separately, so AddressSanitizer would notice if they were freed too early.
    const std::string text =
        R"({"list": ["a string of more than fifteen characters", "another one, even longer"]})";
    std::string letters;
    for (auto& item : Json::Parse(text)["list"].Items()) letters += item.Text().front();
    for (auto& [key, list] : Json::Parse(text).Fields()) letters += key + list[1].Text().back();
    EXPECT_EQ(letters, "aalistr");  // "a" and "a", then "list" and the "r" of "longer"
}

TEST(Json, ConvertsValuesOrReturnsTheFallback) {
    Json json = Json::Parse(R"({"number":"12","decimal":"2.5","word":"x","whole":7,"huge":1e300,"list":[1],
                               "no number":"nan","endless":"inf"})");
    EXPECT_EQ(json["number"].Int(), 12);
    EXPECT_EQ(json["decimal"].Int(), 2);
    EXPECT_EQ(json["decimal"].Number(), 2.5);
    EXPECT_EQ(json["word"].Int(5), 5);
    EXPECT_EQ(json["huge"].Int(5), 5);
    EXPECT_EQ(json["no number"].Number(5), 5);
    EXPECT_EQ(json["endless"].Number(5), 5);
    EXPECT_EQ(json["whole"].Text(), "7");
    EXPECT_EQ(json["missing"]["deeper"][3].Text("other"), "other");
    EXPECT_EQ(json["list"][1].Int(4), 4);
    EXPECT_EQ(json["list"]["key"].Bool(true), true);
    for (const char* broken : {"", "<html>", "{\"a\":1", "{\"a\":1} x", "\xff"})
        EXPECT_TRUE(Json::Parse(broken).IsNull());
    // Nesting this deep could overflow the call stack.
    EXPECT_TRUE(Json::Parse(std::string(200'000, '[') + std::string(200'000, ']')).IsNull());
}
}
