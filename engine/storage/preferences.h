#pragma once
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

// Small values that outlast the process, by name: the answers a player gave once, marks of what was shown.
class Preferences {
 public:
  Preferences();  // reads what the data folder holds
  ~Preferences();

  // The value stored under the name, or `otherwise` if there is none of this type.
  int GetInt(std::string_view name, int otherwise = 0);
  float GetFloat(std::string_view name, float otherwise = 0);
  std::string GetText(std::string_view name, std::string_view otherwise = {});
  bool Has(std::string_view name);

  void SetInt(std::string_view name, int value);
  void SetFloat(std::string_view name, float value);
  void SetText(std::string_view name, std::string_view value);
  void Delete(std::string_view name);
  void DeleteAll();

  // Writes what changed. Runs at the end of every frame: call it only before ending the process yourself. When the disk
  // refuses, a frame some seconds later tries again.
  void Save();

 private:
  using Value = std::variant<int, float, std::string>;
  void Exchange();
  void Read();
  void Write() const;
  void Set(std::string_view name, Value value);
  const Value* Find(std::string_view name);

  std::filesystem::path file_;
  std::map<std::string, Value, std::less<>> values_;
  std::set<std::string, std::less<>> changed_;  // names of changed and deleted values that are not in the file yet
  bool read_ = false;  // until the file was read, it may hold more than `values_`, and must not be replaced
  bool refused_ = false;  // the last write failed, which is logged once and not at every try
  double nextTry_ = 0;  // Time::Real() before which a refused write is not repeated
};
inline constinit Preferences* preferences = nullptr;

}  // namespace engine
