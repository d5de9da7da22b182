#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A piece of authored text, read without showing the JSON library to anyone. What does not fit throws FormatError.
class DataNode {
 public:
  static constexpr int OfMessage = -1;  // a scope: nothing in it was noted by the engine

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
  DataNode At(std::size_t index) const;  // of a list
  DataNode Member(std::string_view name) const;  // throws NotFound
  bool Has(std::string_view name) const;
  std::vector<std::pair<std::string, DataNode>> Members() const;  // in the order of the text

  // Which tree "#Name" points into: a template used inside another keeps its own.
  int Scope() const { return scope_; }
  const std::string* File() const {
    return file_;
  }  // that says so, when it may be another than that of what is around it; else null

 private:
  const void* json_ = nullptr;
  int scope_ = 0;
  const std::string* file_ = nullptr;
};

// Builds such a text, member by member.
class DataWriter {
 public:
  explicit DataWriter(void* json, bool ofMessage = false) : json_(json), ofMessage_(ofMessage) {}
  bool OfMessage() const { return ofMessage_; }  // enumerations are numbers there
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
