#pragma once
#include <cstdint>
#include <string>

#include "engine/objects/component.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

enum class HierarchyGroupFilterType : std::uint8_t { BeginsWith, EndsWith, Contains };

// Moves siblings whose names match below its own object, and can move them back.
class HierarchyGroup final : public Component {
 public:
  static void Describe(TypeBuilder<HierarchyGroup>& type);

  void GroupHierarchy();
  void UnsetChildren();
  static void GroupHierarchyBreadthFirst();  // for all groups in all scenes, from the top down

 private:
  bool Fits(const std::string& name) const;

  std::string FilterString_;
  bool IgnoreCase_ = false;
  HierarchyGroupFilterType HierarchyGroupFilterType_ = HierarchyGroupFilterType::BeginsWith;
};

}  // namespace Ostrel::Nembra::GameCore
