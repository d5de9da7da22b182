/*
 * Reads and writes nlohmann JSON through untyped pointers. A DataNode looks at one value, and At,
 * Member and Members make nodes for the values inside it that inherit its scope; a DataWriter
 * changes one value in place, and Append and Member give writers for the parts. Neither owns the
 * JSON, so the tree must outlive them and stay unmoved while they are in use.
 */
#include "engine/data/data_node.h"

#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/errors/errors.h"

namespace engine {

using Json = nlohmann::ordered_json;

// A null pointer, as in a default DataNode, reads as JSON null: IsNull is true and the getters
// throw.
static const Json& Of(const void* json) {
  static const Json nothing;
  return json ? *static_cast<const Json*>(json) : nothing;
}
static Json& Of(void* json) { return *static_cast<Json*>(json); }

[[noreturn]] static void ThrowKind(const char* wanted, const Json& json) {
  // With `replace`, bytes that are not valid UTF-8 do not make dump throw, which would hide the
  // real fault.
  std::string text = json.dump(-1, ' ', false, Json::error_handler_t::replace);
  // 37 characters and three dots make 40.
  if (text.size() > 40) text = text.substr(0, 37) + "...";
  throw FormatError(std::string("expected ") + wanted + ", found " + text);
}

// TemplateText wraps a value that a file puts into a template together with the file's name, and with its scope when
// the value has references. The wrapping comes off here.
DataNode::DataNode(const void* json, int scope) : json_(json), scope_(scope) {
  const Json& node = Of(json);
  // In a message, "$file" and "$value" are ordinary members, so nothing is unwrapped.
  if (scope == OfMessage || !node.is_object()) return;
  if (const auto file = node.find("$file"); file != node.end()) file_ = file->get_ptr<const std::string*>();
  const auto value = node.find("$value");
  if (value == node.end()) return;
  json_ = &*value;
  // `node` still refers to the wrapper, where "$scope" stands; without one, the scope passed in
  // remains.
  scope_ = node.value("$scope", scope);
}

bool DataNode::IsNull() const { return Of(json_).is_null(); }
bool DataNode::IsFlag() const { return Of(json_).is_boolean(); }
bool DataNode::IsNumber() const { return Of(json_).is_number(); }
bool DataNode::IsText() const { return Of(json_).is_string(); }
bool DataNode::IsList() const { return Of(json_).is_array(); }
bool DataNode::IsRecord() const { return Of(json_).is_object(); }

bool DataNode::Flag() const {
  if (!IsFlag()) ThrowKind("true or false", Of(json_));
  return Of(json_).get<bool>();
}
double DataNode::Number() const {
  if (!IsNumber()) ThrowKind("a number", Of(json_));
  return Of(json_).get<double>();
}
std::int64_t DataNode::Integer() const {
  const Json& node = Of(json_);
  // Taken directly, since going through double would round large integers.
  if (node.is_number_integer()) return node.get<std::int64_t>();
  const double number = Number();
  // Accepts 3.0 but not 2.5. The limit lies just below 2^53, about 9.007e15, up to which a double
  // holds each whole number exactly.
  if (std::floor(number) != number || std::abs(number) > 9e15) ThrowKind("a whole number", node);
  return static_cast<std::int64_t>(number);
}
std::string DataNode::Text() const {
  if (!IsText()) ThrowKind("a text", Of(json_));
  return Of(json_).get<std::string>();
}

std::size_t DataNode::Size() const {
  if (!IsList()) ThrowKind("a list", Of(json_));
  return Of(json_).size();
}
DataNode DataNode::At(std::size_t index) const {
  if (index >= Size()) throw OutOfRange("The list has no element " + std::to_string(index) + ".", "index");
  return {&Of(json_)[index], scope_};
}
DataNode DataNode::Member(std::string_view name) const {
  const Json& node = Of(json_);
  // A value that is no record counts as one without the member, so the error is NotFound and not
  // FormatError.
  const auto found = node.is_object() ? node.find(name) : node.end();
  if (found == node.end()) throw NotFound("member \"" + std::string(name) + "\" is missing");
  return {&*found, scope_};
}
bool DataNode::Has(std::string_view name) const { return Of(json_).is_object() && Of(json_).contains(name); }

// Names that begin with "$" are included, so callers must skip them where they matter.
std::vector<std::pair<std::string, DataNode>> DataNode::Members() const {
  if (!IsRecord()) ThrowKind("a record", Of(json_));
  std::vector<std::pair<std::string, DataNode>> members;
  members.reserve(Of(json_).size());
  for (const auto& item : Of(json_).items()) members.emplace_back(item.key(), DataNode(&item.value(), scope_));
  return members;
}

void DataWriter::SetNull() { Of(json_) = nullptr; }
void DataWriter::SetFlag(bool value) { Of(json_) = value; }
void DataWriter::SetNumber(double value) { Of(json_) = value; }
void DataWriter::SetNumber(float value) {  // 0.1f is written 0.1
  char text[32];
  // to_chars gives the shortest text that reads back as the same float, and parsing that as a
  // double drops the digits that plain widening would show, as in 0.10000000149011612.
  const auto end = std::to_chars(text, text + sizeof text, value).ptr;
  double wide = value;
  // Infinity and NaN keep the widened value, for which the library writes null.
  if (std::isfinite(value)) std::from_chars(text, end, wide);
  Of(json_) = wide;
}
void DataWriter::SetInteger(std::int64_t value) { Of(json_) = value; }
void DataWriter::SetText(std::string_view value) { Of(json_) = value; }
void DataWriter::SetList() { Of(json_) = Json::array(); }
void DataWriter::SetRecord() { Of(json_) = Json::object(); }
// Turns a null value into a list first. Another Append may move the elements, so finish with one
// entry's writer before adding the next.
DataWriter DataWriter::Append() {
  Of(json_).push_back(nullptr);
  return DataWriter(&Of(json_).back(), ofMessage_);
}
// Turns a null value into a record and adds the member if it is new. Adding one may move the
// others, so writers for earlier members must not be used afterwards.
DataWriter DataWriter::Member(std::string_view name) { return DataWriter(&Of(json_)[std::string(name)], ofMessage_); }

}  // namespace engine
