#include "engine/data/json_parser.h"

#include "engine/errors/errors.h"

namespace engine {

using Json = nlohmann::ordered_json;

// Before the parser sees it: what it makes of such a text takes the stack with it.
static void CheckDepth(std::string_view text) {
  int depth = 0;
  bool quoted = false;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const char c = text[i];
    if (quoted) {
      if (c == '\\') ++i;
      quoted = c != '"';
    } else if (c == '"') {
      quoted = true;
    } else if (c == '[' || c == '{') {
      if (++depth > DeepestJson) throw FormatError("the text nests too deep");
    } else if (c == ']' || c == '}') {
      --depth;
    }
  }
}

static Json Parse(std::string_view text, bool comments) {
  CheckDepth(text);
  try {
    return Json::parse(text, nullptr, true, comments);
  } catch (const Json::exception& error) {
    throw FormatError(error.what());
  }
}

// `look` sees every record and list, the outer ones first.
template <class Look>
static void Walk(Json& node, int depth, const Look& look) {
  if (!node.is_structured()) return;
  if (depth > DeepestJson) throw FormatError("the text nests too deep");
  look(node);
  for (Json& inner : node) Walk(inner, depth + 1, look);
}

Json ParseMessage(std::string_view text) {
  Json json = Parse(text, false);
  Walk(json, 1, [](const Json&) {});
  return json;
}

Json ParseAuthored(std::string_view text, const std::function<void(const std::string&)>& complain) {
  Json json = Parse(text, true);
  Walk(json, 1, [&](Json& node) {
    for (auto member = node.begin(); node.is_object() && member != node.end();) {
      if (!member.key().starts_with('$')) {
        ++member;
        continue;
      }
      complain("no name may begin with \"$\": " + member.key());
      member = node.erase(member);
    }
  });
  return json;
}

}  // namespace engine
