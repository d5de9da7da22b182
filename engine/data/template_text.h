#pragma once
#include <map>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "engine/data/assets.h"

namespace engine {

// Builds the complete text of one template from the template that it extends, those used inside it, and the overrides.
// Included by sources only.
//
// "#Name" refers to an object in the tree of the file that says it. Each file's tree therefore gets a number, its
// scope: "$root" marks the object at the top of a scope, "$in" an object or component that another scope has added
// below. "$file" names the file that an object, a component or a value comes from, and "$name" what that file calls the
// top of its tree: complaints name both.
class TemplateText {
 public:
  using Json = nlohmann::ordered_json;

  TemplateText(Assets& assets, std::vector<std::string>& complaints) : assets_(assets), complaints_(complaints) {}
  Json Root(const std::string& reference);  // throws when the file is missing or broken
  int Scopes() const { return lastScope_ + 1; }

 private:
  struct Expanded {
    Json Root;
    std::string Name;  // name of the object at the top
    std::map<std::string, std::string> Exposed;  // short names that a user of the template may set, with their paths
    std::string Slot;  // path of the object that gets the children of its users
  };
  Expanded Expand(const std::string& reference, int scope);
  Expanded ExpandFile(const std::string& address, const Json& text, int scope);
  void AddRoot(Expanded& to, Json own, const std::string& address, int scope);
  void ExpandObject(Json& object, const std::string& file, int scope);
  void ExpandCopy(Json& child, const std::string& file, int scope);
  void Complain(const std::string& file, const std::string& what) { Reader(complaints_, file).Complain(what); }
  // Null when there is no such object, which is complained about.
  Json* ObjectAt(Json& root, std::string_view path, const std::string& file, const std::string& purpose);
  void Override(Json& root, const std::string& path, const Json& value, const std::string& file);

  Assets& assets_;
  std::vector<std::string>& complaints_;
  std::vector<std::string> open_;  // files being expanded, to detect cycles
  int lastScope_ = 0;
};

}  // namespace engine
