/*
 * Scans the text for bracket depth, hands it to the nlohmann parser with its exceptions turned
 * into FormatError, and for authored text then strips reserved names from the finished tree.
 */
#include "engine/data/json_parser.h"

#include <algorithm>

#include "engine/errors/errors.h"

namespace engine {

using Json = nlohmann::ordered_json;

// Runs before the parser: copying deeply nested text would overflow the stack.
static void CheckDepth(std::string_view text) {
  int depth = 0;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const auto skipTo = [&](std::string_view end) { i = std::min(text.find(end, i + 1), text.size()); };
    switch (text[i]) {
      case '"':
        while (++i < text.size() && text[i] != '"') i += text[i] == '\\';
        break;
      case '/':
        if (text.substr(i, 2) == "//") skipTo("\n");
        if (text.substr(i, 2) == "/*") skipTo("*/");
        break;
      case '[':
      case '{':
        // At a limit of 256, the 257th open bracket throws.
        if (++depth > DeepestJson) throw FormatError("the text nests too deep");
        break;
      case ']':
      // May fall below zero on a stray bracket, which the parser then rejects.
      case '}': --depth; break;
      default: break;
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
static void Walk(Json& node, const Look& look) {
  if (!node.is_structured()) return;
  look(node);
  // Comes after `look`, so members it erased are not walked.
  for (Json& inner : node) Walk(inner, look);
}

Json ParseMessage(std::string_view text) { return Parse(text, false); }

Json ParseAuthored(std::string_view text, const std::function<void(const std::string&)>& complain) {
  Json json = Parse(text, true);
  Walk(json, [&](Json& node) {
    for (auto member = node.begin(); node.is_object() && member != node.end();) {
      if (!member.key().starts_with('$')) {
        ++member;
        continue;
      }
      // Needs the key, so it precedes the erase, which returns the following member.
      complain("no name may begin with \"$\": " + member.key());
      member = node.erase(member);
    }
  });
  return json;
}

}  // namespace engine
