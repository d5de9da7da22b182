#pragma once
#include <deque>

#include "engine/objects/scene_object.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "game/names.h"

namespace Vantor::UI {

// Position of a popup during the run: in the column, alone at the top, or at its own Position.
enum class PopupLocation { Piece, Board, Top, Special };
EnumNames<PopupLocation> NamesOf(PopupLocation);

// The short popups of a run, by id.
class BoardVFX final : public DataAsset {
 public:
  struct VFX {
    std::string Id;
    PopupLocation Location = PopupLocation::Board;
    Vec2 Position{0};  // for Special; canvas units
    int Hierarchy = 0;  // popups with lower values come first within a batch
    bool CanBeDuplicated = true;  // false: the popup is not shown twice in a row
    Ref<SceneObject> Template;  // carries a VFXPrefab
    float Duration = 1;  // seconds
    std::string SoundId;  // effect in the AudioTable that sounds with it; empty: none
    static void Describe(TypeBuilder<VFX>& type);
  };
  static void Describe(TypeBuilder<BoardVFX>& type);
  const VFX* GetVfxById(std::string_view id) const;  // null if no popup has this id

 private:
  std::vector<VFX> VfxList_;
};

// One short popup. Label shows its value. With IsProgressive, the labels of LabelArray count up to it.
class VFXPrefab final : public Component {
 public:
  static void Describe(TypeBuilder<VFXPrefab>& type);
  void Show(std::string value);

 private:
  Routine CountTo(int value);
  void SetValueForArray(const std::string& value);

  Ref<Label> Label_;
  std::vector<Ref<Label>> LabelArray_;
  bool IsProgressive_ = false;
  float TextAnimationLength_ = 1;  // seconds
  int AnimationSteps_ = 5;
};

// Shows short popups as children of its object. Popups that are requested within a moment form a batch, which is sorted
// by importance. A service while the run's screen is active.
class VFXController final : public Component {
 public:
  static void Describe(TypeBuilder<VFXController>& type);
  void OnEnable() override;
  void OnDisable() override;

  // `parent` only counts for popups outside of batches; null: they are children of this object, too.
  void PlayVFX(std::string_view vfxId, std::string value, SceneObject* parent = nullptr);

 private:
  struct NewVFX {
    const BoardVFX::VFX* Data;
    std::string Value;
    Ref<SceneObject> Parent{};
  };
  using Lane = std::deque<NewVFX>;

  Routine NewSequence();
  Routine ShowBoardVFX();
  Routine ShowTopVFX();
  Routine SpawnBoardVFX(NewVFX popup);
  Routine SpawnAt(NewVFX popup, Vec2 position);
  RectTransform& InstantiateVFX(const NewVFX& popup, Vec2 position);
  void PlaySFX(const std::string& soundId);
  Vec2 PlaceInColumn(std::size_t index) const;
  void UpdateVFXPositions();

  Ref<BoardVFX> VfxList_;
  float SequenceTimer_ = 0.2f;  // seconds for which a batch collects popups
  float VfxAppearDelay_ = 0.5f;  // seconds between two popups of the column
  // Canvas units above the middle of this object.
  float MaxHeightPositionTop_ = 8, MaxHeightPositionBoard_ = 6, Spacing_ = 2;

  std::vector<NewVFX> currentVfxSequence_;  // the batch that still collects popups
  Lane board_, top_;
  std::vector<Ref<RectTransform>> vfxOnScreen_;  // popups of the column, from top to bottom
  std::vector<Ref<SceneObject>> elsewhere_;  // popups with another parent
  RoutineHandle sequence_, boardLane_, topLane_;
  std::string lastIndependentVfxId_;
};

}  // namespace Vantor::UI
