/*
 * Moves records to and from JSON text through a parsed tree, while the caller's `read` or `write`
 * converts the fields.
 */
#include "engine/data/json_text.h"

#include "engine/data/json_parser.h"
#include "engine/errors/errors.h"

namespace engine {

using Json = nlohmann::ordered_json;

// Nulls in lists stay, as positions would shift: {"a": null, "b": [null, 1]} becomes {"b": [null,
// 1]}.
static void DropNulls(Json& node) {
  if (node.is_object()) {
    for (auto member = node.begin(); member != node.end();) {
      member = member->is_null() ? node.erase(member) : std::next(member);
    }
  }
  if (node.is_structured()) {
    for (Json& inner : node) DropNulls(inner);
  }
}

void ParseJson(std::string_view text, void (*read)(void* to, const DataNode& data, const Reader& reader), void* to) {
  const Json json = ParseMessage(text);
  if (json.is_null()) return;
  std::vector<std::string> complaints;
  Reader reader(complaints, "JSON");
  reader.OfMessage = true;
  read(to, DataNode(&json, DataNode::OfMessage), reader);
  // Thrown only after `read` has run, so `to` may already be partly changed.
  if (!complaints.empty()) throw FormatError(complaints.front());
}

std::string WriteJson(void (*write)(const void* from, DataWriter& data), const void* from) {
  Json json;
  DataWriter data(&json, true);
  write(from, data);
  DropNulls(json);
  // Invalid UTF-8 is replaced, where dump would throw by default.
  return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

}  // namespace engine
