#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/sprite.h"
#include "game/characters/extra_ability.h"

namespace Vantor::Characters {

// What one sees of a runner.
struct RunnerAssets {
  std::string ID;  // as the account has it, in any letter case
  std::string Name;
  Ref<SceneObject> BodyTemplate;  // what runs, with a RunnerPawnBodyWrapper
  Ref<Sprite> ShardIcon, SmallIcon, BigIcon;
  Ref<Sprite> SmallIconSepia;  // of one that nobody owns; without it the small one is drawn in sepia
  std::vector<ExtraAbility> MilestoneAbilities;  // that come with levels
  ExtraAbility ActiveAbility;

  static void Describe(TypeBuilder<RunnerAssets>& type);
};

class CharactersAssets final : public DataAsset {
 public:
  static void Describe(TypeBuilder<CharactersAssets>& type);
  void CheckContent(const Reader& reader) const;

  const std::vector<RunnerAssets>& Runners() const { return Runners_; }
  const RunnerAssets& GetById(std::string_view id) const;  // the first one for an id that nobody has, which is logged
  bool Contains(std::string_view id) const { return Find(id) != nullptr; }

 private:
  const RunnerAssets* Find(std::string_view id) const;

  std::vector<RunnerAssets> Runners_;
};

// Runners that are still to come, as outlines.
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
