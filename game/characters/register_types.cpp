/*
 * Registers this folder's data assets, skill types and popups under text names equal to their
 * class names, in the specialisation of RegisterFolder for the folder's path.
 */
#include "engine/data/register.h"
#include "game/characters/character_skill_popups.h"
#include "game/characters/characters_assets.h"
#include "game/characters/special_skill_prefab.h"

template <>
void engine::RegisterFolder<"game/characters">() {
  using namespace Vantor::Characters;
  using namespace Vantor::UI;
  Register<CharacterPreviewData>("CharacterPreviewData");
  Register<CharactersAssets>("CharactersAssets");
  Register<SkillLevel>("SkillLevel");
  Register<SpecialSkillPrefab>("SpecialSkillPrefab");
  Register<UICharacterSkillActivePopUp>("UICharacterSkillActivePopUp");
  Register<UICharacterSkillPopUp>("UICharacterSkillPopUp");
}
