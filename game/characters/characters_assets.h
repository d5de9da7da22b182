#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/sprite.h"
#include "game/characters/extra_ability.h"

namespace Vantor::Characters {

// Body, icons and skills of one runner.
struct RunnerAssets {
  std::string ID;  // the same id as in the inventory; ignores letter case
  std::string Name;
  Ref<SceneObject> BodyTemplate;  // prefab of the body, with a RunnerPawnBodyWrapper
  Ref<Sprite> ShardIcon, SmallIcon, BigIcon;
  Ref<Sprite> SmallIconSepia;  // for a runner who is not owned; without it his card draws SmallIcon in sepia
  std::vector<ExtraAbility> MilestoneAbilities;  // unlocked by levels
  ExtraAbility ActiveAbility;

  static void Describe(TypeBuilder<RunnerAssets>& type);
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
