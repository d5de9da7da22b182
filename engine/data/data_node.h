#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A value in JSON text, for callers that must not see the JSON library. A getter throws FormatError when the value is
// of another kind.
class DataNode {
 public:
  // The scope of text from services and stored files, where names that begin with "$" have no special meaning.
  static constexpr int OfMessage = -1;

  DataNode() = default;
  DataNode(const void* json, int scope = 0);

  bool IsNull() const;
  bool IsFlag() const;
  bool IsNumber() const;
  bool IsText() const;
  bool IsList() const;
  bool IsRecord() const;

  bool Flag() const;
  double Number() const;
  std::int64_t Integer() const;
  std::string Text() const;

  std::size_t Size() const;
  DataNode At(std::size_t index) const;  // throws OutOfRange beyond the end of the list
  DataNode Member(std::string_view name) const;  // throws NotFound
  bool Has(std::string_view name) const;
  std::vector<std::pair<std::string, DataNode>> Members() const;  // in the order of the text

  // Number of the tree that "#Name" refers to: a template used inside another has its own.
  int Scope() const { return scope_; }
  // The file that the value comes from, when that may be another than the file of the text around it; else null.
  const std::string* File() const { return file_; }

 private:
  const void* json_ = nullptr;
  int scope_ = 0;
  const std::string* file_ = nullptr;
};

// Writes JSON text, member by member.
class DataWriter {
 public:
  explicit DataWriter(void* json, bool ofMessage = false) : json_(json), ofMessage_(ofMessage) {}
  bool OfMessage() const { return ofMessage_; }  // true for services and stored files, where enumerations are numbers
  void SetNull();
  void SetFlag(bool value);
  void SetNumber(float value);
  void SetNumber(double value);
  void SetInteger(std::int64_t value);
  void SetText(std::string_view value);
  void SetList();
  void SetRecord();
  DataWriter Append();
  DataWriter Member(std::string_view name);

 private:
  void* json_;
  bool ofMessage_;
};

}  // namespace engine
