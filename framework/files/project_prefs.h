/*
 * Holds one dictionary for each kind of value and turns all of them into one JSON text and back.
 * The getters share the private Get, which falls back to the caller's default. Changes stay in
 * memory: the owner has to take the text from GetJson and store it, and to pass it to
 * OverwriteJson later.
 */
#pragma once
#include <string>

#include "engine/data/json_text.h"
#include "framework/collections/serializable_dictionary.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Named values that are stored together as one JSON text. A name may have a text, a flag, a float and an integer at
// once.
class ProjectPrefs {
 public:
  // Data knows the dictionaries by these names, so a renamed one would no longer find the values
  // stored under its old name.
  static void Describe(TypeBuilder<ProjectPrefs>& type) {
    type.Field("Strings", &ProjectPrefs::Strings_).Field("Bools", &ProjectPrefs::Bools_);
    type.Field("Floats", &ProjectPrefs::Floats_).Field("Ints", &ProjectPrefs::Ints_);
  }

  std::string GetString(const std::string& key, std::string defaultString) const {
    return Get(Strings_, key, defaultString);
  }
  bool GetBool(const std::string& key, bool defaultBool) const { return Get(Bools_, key, defaultBool); }
  float GetFloat(const std::string& key, float defaultFloat) const { return Get(Floats_, key, defaultFloat); }
  int GetInt(const std::string& key, int defaultInt) const { return Get(Ints_, key, defaultInt); }
  bool ContainsString(const std::string& key) const { return Strings_.Contains(key); }
  bool ContainsBool(const std::string& key) const { return Bools_.Contains(key); }
  bool ContainsFloat(const std::string& key) const { return Floats_.Contains(key); }
  bool ContainsInt(const std::string& key) const { return Ints_.Contains(key); }
  void SetString(const std::string& key, std::string value) { Strings_[key] = std::move(value); }
  void SetBool(const std::string& key, bool value) { Bools_[key] = value; }
  void SetFloat(const std::string& key, float value) { Floats_[key] = value; }
  void SetInt(const std::string& key, int value) { Ints_[key] = value; }
  // Removes the name from the texts alone: an integer of the same name stays, and ContainsInt
  // still finds it.
  bool RemoveStringKey(const std::string& key) { return Strings_.Remove(key); }
  bool RemoveBoolKey(const std::string& key) { return Bools_.Remove(key); }
  bool RemoveFloatKey(const std::string& key) { return Floats_.Remove(key); }
  bool RemoveIntKey(const std::string& key) { return Ints_.Remove(key); }
  // Assigning a fresh object empties every dictionary, and would include one that is added later.
  void DeleteAllKeys() { *this = {}; }

  std::string GetJson() const { return ToJson(*this); }
  void OverwriteJson(std::string_view json) { OverwriteFromJson(json, *this); }

 private:
  // A stored false, 0 or empty text counts as a value: after SetInt("lives", 0), GetInt("lives",
  // 3) gives 0. Reading a missing name does not add it. The result is a copy, because `otherwise`
  // may refer to a parameter that ends with the calling getter.
  template <class T>
  static T Get(const SerializableDictionary<std::string, T>& values, const std::string& key, const T& otherwise) {
    const T* value = values.Find(key);
    return value ? *value : otherwise;
  }

  SerializableDictionary<std::string, std::string> Strings_;
  SerializableDictionary<std::string, bool> Bools_;
  SerializableDictionary<std::string, float> Floats_;
  SerializableDictionary<std::string, int> Ints_;
};

}  // namespace Ostrel::Nembra::GameCore
