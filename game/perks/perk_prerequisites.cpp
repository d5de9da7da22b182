/*
 * Decides from a perk's text whether the player's gear, pet and runner allow it. AllChecksPass
 * searches for one keyword after another and stops at the first condition that fails. A missing
 * keyword sets no condition. Registered checks run last, on the whole text.
 */
#include "game/perks/perk_prerequisites.h"

#include <algorithm>
#include <vector>

#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/gear/gear_helper.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/spawning/i_chosen_runner.h"

namespace Vantor::Perks {

static VNTPlayerData* Player() { return VNTPlayerData::Instance(); }

// Compares the family's ID, not the item's, so any item of the family counts. Without a player or
// a current runner, nothing is equipped.
bool (*PerkPrerequisites::IsGearEquipped)(int gearID) = [](int gearID) {
  const auto runner = Player() ? Player()->GetCurrentRunnerInfo() : std::nullopt;
  return runner && std::ranges::any_of(GearSystem::GearHelper::GetAllEquippedGear(*runner), [=](const ItemPtr& gear) {
           const auto* const family = Player()->Backpack().GearFamilies().FindByItemId(gear->Id());
           return family && family->ID == gearID;
         });
};
bool (*PerkPrerequisites::HasAnyPet)() = [] {
  if (const auto* const run = IRunnerGameLifetime::ActiveInstance()) return run->ActivePet() != nullptr;
  return Player() && Player()->Backpack().GetEquippedPet();
};

// Created on first use, so that checks can be registered even while other static objects are being
// initialised.
static std::vector<PerkPrerequisites::Check>& RegisteredChecks() {
  static std::vector<PerkPrerequisites::Check> checks;
  return checks;
}

void PerkPrerequisites::RegisterPerkPrerequisiteParser(Check check) {
  if (!std::ranges::count(RegisteredChecks(), check)) RegisteredChecks().push_back(check);
}

// "HasAnyPetPrerequisite(false)" gives "false". Without a bracket directly after the keyword, or
// without a closing one, the result is an empty string, which still means that the keyword is
// there.
std::optional<std::string> PerkPrerequisites::ParametersOf(std::string_view keyword, std::string_view text) {
  // Written as a sum because text.size() - keyword.size() would wrap around for a text shorter
  // than the keyword.
  for (std::size_t at = 0; at + keyword.size() <= text.size(); ++at) {
    if (!StartsWithIgnoringCase(text.substr(at), keyword)) continue;
    const std::string_view rest = text.substr(at + keyword.size());
    const std::size_t end = rest.find(')');
    return std::string(rest.starts_with('(') && end != rest.npos ? rest.substr(1, end - 1) : "");
  }
  return std::nullopt;
}

static bool IsEquipped(const std::string& gearID) {
  const auto id = ParseNumber<int>(Trim(gearID));
  // Text that isn't a number counts as not equipped, which keeps the perk out.
  return id && PerkPrerequisites::IsGearEquipped(*id);
}

static bool IsRunner(const std::string& id) {
  const auto* const chosen = ServiceLocator::Find<IChosenRunner>();
  return chosen && chosen->Id() == id;
}

bool PerkPrerequisites::AllChecksPass(std::string_view text) {
  const auto gear = ParametersOf("EquippedGearPrerequisite", text);
  if (gear && std::ranges::none_of(Split(*gear, ","), IsEquipped)) return false;
  const auto pet = ParametersOf("EquippedPetPrerequisite", text);
  if (pet && !IsEquipped(*pet)) return false;
  if (const auto wanted = ParametersOf("HasAnyPetPrerequisite", text)) {
    // With "(false)" the right side is true, so having a pet fails the check. Without brackets it
    // is false, so having no pet fails.
    if (HasAnyPet() == EqualsIgnoringCase(Trim(*wanted), "false")) return false;
  }
  const auto runner = ParametersOf("RunnerCharacterEqualsPrerequisite", text);
  if (runner && !IsRunner(*runner)) return false;
  return std::ranges::all_of(RegisteredChecks(), [=](Check check) { return check(text); });
}

}  // namespace Vantor::Perks
