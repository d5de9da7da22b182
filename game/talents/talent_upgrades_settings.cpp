#include "game/talents/talent_upgrades_settings.h"

#include <algorithm>

#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/text/texts.h"

namespace Vantor::TalentUpgrades {

void Talent::Describe(TypeBuilder<Talent>& type) {
  type.Field("TalentType", &Talent::TalentType).Field("DefaultIcon", &Talent::DefaultIcon).Field("Unit", &Talent::Unit);
}
std::string Talent::TextOf(std::string_view what) const {
  return texts->Find(Format("Talent_{0}{1}", TalentType, what));
}
std::string Talent::ValueText(int value) const { return Format("+{0}{1}", value, Unit); }

void TalentUpgradesSettings::Describe(TypeBuilder<TalentUpgradesSettings>& type) {
  type.Field("TalentTable", &TalentUpgradesSettings::TalentTable_).Field("Talents", &TalentUpgradesSettings::Talents_);
}

const Talent& TalentUpgradesSettings::Find(TalentUpdateType type) const {
  static const Talent plain;
  const auto found = std::ranges::find(Talents_, type, &Talent::TalentType);
  return found == Talents_.end() ? plain : *found;
}

void TalentUpgradesSettings::CheckContent(const Reader& reader) const {
  if (!TalentTable_) return reader.Complain("needs a TalentTable");
  for (const auto& tier : TalentTable_->TalentTierList()) {
    for (const TalentUpgrade& talent : tier.TalentUpgradesList) {
      const Talent& look = Find(talent.TalentType);
      if (!look.DefaultIcon) {
        reader.Complain(Format("{0} needs a look", talent.TalentType));
        continue;
      }
      for (const std::string& text : {look.DefaultName(), look.DefaultDescription(), look.DefaultAttribute()})
        if (Contains(text, "no translation")) reader.Complain(text);
    }
  }
}

}  // namespace Vantor::TalentUpgrades
