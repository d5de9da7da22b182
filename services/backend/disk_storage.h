#pragma once
#include <filesystem>
#include <nlohmann/json.hpp>
#include <string>

namespace services {

// Copies of what the backend has said, by key, for the next start without it. One file, written when nothing has
// changed for a moment.
class CustomDiskStorage {
 public:
  explicit CustomDiskStorage(const std::string& fileName);  // without its ending, in the data folder

  bool Delete(const std::string& key);  // false when there is none; the file learns of it with its next writing

  template <class T>
  T Read(const std::string& key) const {  // T() when there is none
    const auto found = json_.find(key);
    if (found == json_.end() || found->get_ref<const std::string&>().empty()) return T();
    return Parse(found->get_ref<const std::string&>()).template get<T>();
  }
  template <class T>
  void Write(const std::string& key, const T& value) {  // null deletes
    const nlohmann::ordered_json json = value;
    if (json.is_null()) {
      Delete(key);
    } else {
      json_[key] = json.dump();
    }
    isDirty_ = true;
    elapsed_ = 0;
  }

  void RunPeriodicalSave(float deltaTime);  // once a frame, in unscaled seconds
  void SaveToDisk();  // also when nothing has changed
  const std::filesystem::path& FilePath() const { return filePath_; }

 private:
  static nlohmann::ordered_json Parse(const std::string& text);

  std::filesystem::path filePath_;
  nlohmann::ordered_json json_ = nlohmann::ordered_json::object();  // of texts: each is a JSON document of its own
  bool isDirty_ = false;
  float elapsed_ = 0;  // seconds since the last change, or since the disk has refused
};

}  // namespace services
