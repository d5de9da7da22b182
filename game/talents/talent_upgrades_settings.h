#pragma once
#include "engine/ui/sprite.h"
#include "game/talents/talent_tree_table.h"

namespace Vantor::TalentUpgrades {

// Icon and texts of a kind of talent. The localization keys are made from the name of the kind.
struct Talent {
  TalentUpdateType TalentType = TalentUpdateType::Attack_Attack;
  Ref<Sprite> DefaultIcon;
  std::string Unit;  // follows a value, including the space between them

  static void Describe(TypeBuilder<Talent>& type);
  std::string DefaultName() const { return TextOf(""); }
  std::string DefaultDescription() const { return TextOf("_DESCRIPTION"); }
  std::string DefaultAttribute() const { return TextOf("_Attribute"); }  // name of the improved attribute
  std::string ValueText(int value) const;  // "+3%"

 private:
  std::string TextOf(std::string_view what) const;
};

class TalentUpgradesSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<TalentUpgradesSettings>& type);
  void CheckContent(const Reader& reader) const;

  const TalentTreeTable& TalentTable() const { return *TalentTable_; }
  const Talent& Find(TalentUpdateType type) const;  // a default one if the kind is missing

 private:
  Ref<TalentTreeTable> TalentTable_;
  std::vector<Talent> Talents_;
};

}  // namespace Vantor::TalentUpgrades
