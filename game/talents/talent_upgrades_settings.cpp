#include "game/talents/talent_upgrades_settings.h"

#include <algorithm>

#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/text/texts.h"

namespace Vantor::TalentUpgrades {

void Talent::Describe(TypeBuilder<Talent>& type) {
  type.Field("TalentType", &Talent::TalentType).Field("DefaultIcon", &Talent::DefaultIcon).Field("Unit", &Talent::Unit);
}
std::string Talent::FindText(std::string_view what) const {
  std::string text = texts->Find(Format("Talent_{0}{1}", TalentType, what));
  // A missing key is recognised by these words in the answer. A real translation containing them
  // would count as missing too.
  return Contains(text, "no translation") ? std::string() : text;
}
std::string Talent::TextOr(std::string_view standIn, std::string_view what) const {
  const std::string text = FindText(what);
  return text.empty() ? std::string(standIn) : text;
}

void TalentUpgradesSettings::Describe(TypeBuilder<TalentUpgradesSettings>& type) {
  type.Field("TalentTable", &TalentUpgradesSettings::TalentTable_).Field("Talents", &TalentUpgradesSettings::Talents_);
}

// The first entry of a kind wins. A missing kind still gets its type, so its texts can be found
// even without an entry.
Talent TalentUpgradesSettings::Find(TalentUpdateType type) const {
  const auto found = std::ranges::find(Talents_, type, &Talent::TalentType);
  return found == Talents_.end() ? Talent{.TalentType = type} : *found;
}

void TalentUpgradesSettings::CheckContent(const Reader& reader) const {
  // Without a table there is nothing to go through, and the loop below would dereference null.
  if (!TalentTable_) return reader.Complain("needs a TalentTable");
  for (const auto& tier : TalentTable_->TalentTierList()) {
    for (const TalentUpgrade& talent : tier.TalentUpgradesList) {
      const Talent look = Find(talent.TalentType);
      // Find does not report a miss, so the absent icon shows it. An entry that merely lacks its
      // icon gets the same complaint, and its texts are not checked.
      if (!look.DefaultIcon) {
        reader.Complain(Format("{0} needs a look", talent.TalentType));
        continue;
      }
      for (const char* const text : {"", "_DESCRIPTION", "_Attribute"})
        if (look.FindText(text).empty())
          reader.Complain(Format("there is no text Talent_{0}{1}", talent.TalentType, text));
    }
  }
}

}  // namespace Vantor::TalentUpgrades
