#pragma once
#include "engine/ui/sprite.h"
#include "game/talents/talent_tree_table.h"

namespace Vantor::TalentUpgrades {

// Icon and texts of a kind of talent. The localization keys are made from the name of the kind.
struct Talent {
  TalentUpdateType TalentType = TalentUpdateType::Attack_Attack;
  Ref<Sprite> DefaultIcon;
  std::string Unit;  // stands behind the talent's value

  static void Describe(TypeBuilder<Talent>& type);
  // Without a translation, the name of the kind stands in for the name and the attribute.
  std::string DefaultName() const { return TextOr(NameOfEnum(TalentType), ""); }
  std::string DefaultDescription() const { return TextOr("DEFAULT DESCRIPTION", "_DESCRIPTION"); }
  std::string DefaultAttribute() const { return TextOr(NameOfEnum(TalentType), "_Attribute"); }  // what it improves
  std::string FindText(std::string_view what) const;  // what: "", "_DESCRIPTION" or "_Attribute"; empty if missing

 private:
  std::string TextOr(std::string_view standIn, std::string_view what) const;
};

class TalentUpgradesSettings final : public DataAsset {
 public:
  static void Describe(TypeBuilder<TalentUpgradesSettings>& type);
  void CheckContent(const Reader& reader) const;

  const TalentTreeTable& TalentTable() const { return *TalentTable_; }
  Talent Find(TalentUpdateType type) const;  // one without an icon if the kind is missing

 private:
  Ref<TalentTreeTable> TalentTable_;
  std::vector<Talent> Talents_;
};

}  // namespace Vantor::TalentUpgrades
