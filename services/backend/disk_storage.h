#pragma once
#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>

namespace services {

// A cache of the backend's answers by key, so that the game can start offline. It is one JSON file, written as soon as
// the values have not changed for a moment.
class CustomDiskStorage {
 public:
  explicit CustomDiskStorage(const std::string& fileName);  // without ".json"; the file lies in the data folder

  bool Delete(const std::string& key);  // false if the key is unknown; the file changes with the next save

  template <class T>
  T Read(const std::string& key) const {  // T() if the key is unknown
    const auto found = json_.find(key);
    if (found == json_.end() || found->get_ref<const std::string&>().empty()) return T();
    return Parse(found->get_ref<const std::string&>()).template get<T>();
  }
  template <class T>
  void Write(const std::string& key, const T& value) {  // a value that is null as JSON deletes the key
    const nlohmann::ordered_json json = value;
    if (json.is_null()) {
      Delete(key);
    } else {
      json_[key] = json.dump();
    }
    isDirty_ = true;
    elapsed_ = 0;
  }

  void RunPeriodicalSave(float deltaTime);  // call once a frame, with unscaled seconds
  void SaveToDisk();  // even if nothing has changed
  const std::filesystem::path& FilePath() const { return filePath_; }

 private:
  static nlohmann::ordered_json Parse(const std::string& text);

  std::filesystem::path filePath_;
  nlohmann::ordered_json json_ = nlohmann::ordered_json::object();  // by key; each value is a JSON document as text
  bool isDirty_ = false;
  float elapsed_ = 0;  // seconds since the last change, or since the last save that failed
};

}  // namespace services
