/*
 * Checks the JSON parser and writer: what sloppy text is accepted, what is refused with an
 * exception, and how values look when written again.
 */
#include "framework/json/mini_json.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/errors/errors.h"

namespace Ostrel::Nembra::Utilities {
namespace {

TEST(MiniJson, ReadsLenientlyAndWritesCompactly) {
  // A repeated key keeps its first place but takes the last value, and list items that look like
  // numbers but cannot be read become 0.
  const struct {
    const char *Read, *Written;
  } cases[] = {
      {R"({"b":1,"a":2,"b":3})", R"({"b":3,"a":2})"},
      {" [1 2,,3,] tail", "[1,2,3]"},
      {"12.0", "12"},
      {"1E3", "1000"},
      {"18446744073709551615", "18446744073709551615"},
      {"[99999999999999999999, 12abc, -Infinity]", "[0,0,0]"},
      {"[NaN]", "null"},
      {"{key: 1}", "null"},
      {"'single'", "null"},
      {"[1, 2 ", "null"},
      {"[:, 1]", "[null,1]"},
      {R"("a\qb\/\u00e9\ud83d\ude00é)", R"("ab/\u00e9\ud83d\ude00\u00e9")"},
      {R"(["\"\\\n", true, null, {}])", R"(["\"\\\n",true,null,{}])"},
      {" ", "null"},
  };
  for (const auto& c : cases) EXPECT_EQ(Json::Serialize(Json::Deserialize(c.Read)), c.Written) << c.Read;
  // Both are written as "12", so the types have to be checked apart.
  EXPECT_TRUE(Json::Deserialize("12").As<std::int64_t>());
  EXPECT_TRUE(Json::Deserialize("12.0").As<double>());
}

TEST(MiniJson, WritesEachKindOfNumber) {
  EXPECT_EQ(toJson(JsonList{0.1f, 0.1, 1e-5f, -7, 'c', NAN}), R"([0.1,0.1,1E-05,-7,"c",NaN])");
}

TEST(MiniJson, BrokenTextIsAnErrorAndNeverACrash) {
  // The million brackets must end in an error before the nesting exhausts the stack.
  for (const std::string& text : {std::string(), std::string("[1,2"), std::string("{\"a\":"), std::string("\"\\u12"),
                                  std::string("\"\\uwxyz\""), std::string(1'000'000, '['), std::string("[:")}) {
    EXPECT_THROW(Json::Deserialize(text), FormatError) << text.substr(0, 10);
  }
  // The text is valid JSON, but a list and not a dictionary.
  EXPECT_THROW(dictionaryFromJson("[]"), InvalidCast);
  EXPECT_EQ(dictionaryFromJson("null"), std::nullopt);
}

TEST(MiniJson, LaysOutLines) {
  EXPECT_EQ(Json::Serialize(JsonDictionary{{"a", 1}, {"b", JsonList{true}}}, true),
            "{\n  \"a\": 1,\n  \"b\": [\n    true\n  ]\n\n}\n");
  // Commas and escaped quotes inside a string must not break the line.
  EXPECT_EQ(JsonHelper::FormatJsonForSave(R"({"a b": "c, \" d", "e": [1]})"),
            "{\n  \"a b\":\"c, \\\" d\",\n  \"e\":[\n    1\n  ]\n}\n");
}

}  // namespace
}  // namespace Ostrel::Nembra::Utilities
