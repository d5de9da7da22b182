#include "game/perks/perks_meta_manager.h"
namespace Vantor::Perks {
std::vector<PerkWrapper> PerksMetaManager::GetCharacterPerks() { return {}; }
}
