#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/sprite.h"
#include "game/characters/extra_ability.h"
#include "services/backend/inventory_system.h"

namespace Vantor::Characters {

enum class Archetype { All_Arounder, Strong, Thief, Adventurer, Survivor };
EnumNames<Archetype> NamesOf(Archetype);

struct CharacterTraitData {
  explicit CharacterTraitData(ItemPtr trait);  // throws if the item is no trait

  ItemPtr Data;
  std::string TitleKey, DescriptionKey;
  std::string IconLocation;  // address of the sprite
  bool Disabled = false;
};

// The traits of one level. Both lists have one entry for each.
struct CharacterLevelTraits {
  void AddPower(int powerID, ItemPtr trait);

  std::vector<int> PowerIds;
  std::vector<CharacterTraitData> TraitItems;
};

// Body, icons and skills of one runner.
struct RunnerAssets {
  std::string ID;  // the same id as in the inventory; ignores letter case
  std::string Name;
  std::string GetDisplayName() const;  // for lists of runners in tools

  // Notes of authors, which the game does not read.
  bool IsEnabled = true, IsUnlockedInitValue = true;
  std::string CharacterDescription;
  Archetype RunnerArchetype = Archetype::All_Arounder;
  Ref<SceneObject> PawnTemplate;
  Ref<DataAsset> RunnerSettings;  // a RunnerUpgradesSettings

  Ref<SceneObject> BodyTemplate;  // prefab of the body, with a RunnerPawnBodyWrapper
  Ref<Sprite> ShardIcon, SmallIcon, BigIcon;
  Ref<Sprite> SmallIconSepia;  // for a runner who is not owned; without it his card draws SmallIcon in sepia
  std::vector<ExtraAbility> MilestoneAbilities;  // unlocked by levels
  ExtraAbility ActiveAbility;

  static void Describe(TypeBuilder<RunnerAssets>& type);

  // Traits and perk cards by level, as code adds them. For a level without any the getters log it and return null.
  void AddTraitForLevel(ItemPtr trait, int powerID, int level);
  void AddPerkForLevel(ItemPtr card, int level);
  const CharacterLevelTraits* GetPowersForLevel(int level) const;
  const std::vector<ItemPtr>* GetPerksForLevel(int level) const;
  void ClearPowers();  // perks, too

 private:
  std::map<int, CharacterLevelTraits> CharacterTraits_;
  std::map<int, std::vector<ItemPtr>> CharacterPerks_;
};

class CharactersAssets final : public DataAsset {
 public:
  static void Describe(TypeBuilder<CharactersAssets>& type);
  void CheckContent(const Reader& reader) const;

  const std::vector<RunnerAssets>& Runners() const { return Runners_; }
  const RunnerAssets& GetById(std::string_view id) const;  // for an unknown id: logs it and returns the first runner
  bool Contains(std::string_view id) const { return Find(id) != nullptr; }

 private:
  const RunnerAssets* Find(std::string_view id) const;

  std::vector<RunnerAssets> Runners_;
};

// Silhouettes of runners announced for later versions.
class CharacterPreviewData final : public DataAsset {
 public:
  struct CharacterPreview {
    Ref<Sprite> Silhouette;

    static void Describe(TypeBuilder<CharacterPreview>& type) {
      type.Field("Silhouette", &CharacterPreview::Silhouette);
    }
  };
  static void Describe(TypeBuilder<CharacterPreviewData>& type) {
    type.Field("Characters", &CharacterPreviewData::Characters);
  }
  std::vector<CharacterPreview> Characters;
};

}  // namespace Vantor::Characters
