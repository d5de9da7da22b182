#pragma once
#include <memory>

#include "game/pets/shots/projectile_table_scriptable.h"

namespace Vantor::Pets {

// Chooses the row of the projectile table by which a pet shoots in this run.
class PetProjectilesSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<PetProjectilesSettings>& type);

  void UpdateCurrentProjectile();
  void SetCurrentCompanionProjectile(int newID);  // the row `newID` becomes the CurrentProjectile
  void SaveAsNew();  // adds TesttProjectile to the table

  Ref<ProjectileTableScriptable> ProjectileTable;
  bool Test = false;  // true: all pets shoot by TesttProjectile, so that it can be tried before it is in the table
  int ID = 0;  // row in the table
  Projectile TesttProjectile;
  std::shared_ptr<const Projectile> CurrentProjectile;  // null if the table has no such row
};

}  // namespace Vantor::Pets
