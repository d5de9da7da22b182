/*
 * Registers the types for perks on the road under fixed names.
 */
#include "engine/data/register.h"
#include "game/perks/on_the_road/enable_ui_collider.h"
#include "game/perks/on_the_road/perk_choice_jump.h"
#include "game/perks/on_the_road/perk_library_asset.h"
#include "game/perks/on_the_road/perk_randomizer.h"

template <>
void engine::RegisterFolder<"game/perks/on_the_road">() {
  using namespace Vantor::PerkChoice;
  // The name is a string of its own, so renaming a class doesn't change it. Nested types such as
  // PerksIDsWithSettings have no entry here; the fields of their owners lead to them.
  Register<CheckRunnerState>("CheckRunnerState");
  Register<PerkChoiceExtension>("PerkChoiceExtension");
  Register<PerkChoiceJumpPad>("PerkChoiceJumpPad");
  Register<PerkLibraryAsset>("PerkLibraryAsset");
  Register<PerkPositionRandomizer>("PerkPositionRandomizer");
  Register<PerkRandomizer>("PerkRandomizer");
  Register<Vantor::UI::EnableUICollider>("EnableUICollider");
  Register<Vantor::UI::UIPreviewPerkChoice>("UIPreviewPerkChoice");
}
