#pragma once
#include <deque>

#include "engine/objects/scene_object.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "game/names.h"

namespace Vantor::UI {

// Where a popup over the run appears: in the column, alone at the top, or somewhere by itself.
enum class PopupLocation { Piece, Board, Top, Special };
EnumNames<PopupLocation> NamesOf(PopupLocation);

// All short popups that a run may show, by name.
class BoardVFX final : public DataAsset {
 public:
  struct VFX {
    std::string Id;
    PopupLocation Location = PopupLocation::Board;
    Vec2 Position{0};  // of one by itself, canvas units
    int Hierarchy = 0;  // lower ones of a batch come first
    bool CanBeDuplicated = true;  // else it does not follow its like
    Ref<SceneObject> Template;  // with a VFXPrefab
    float Duration = 1;  // seconds
    static void Describe(TypeBuilder<VFX>& type);
  };
  static void Describe(TypeBuilder<BoardVFX>& type);
  const VFX* GetVfxById(std::string_view id) const;  // null when there is none

 private:
  std::vector<VFX> VfxList_;
};

// The popup itself. One that counts up comes to its value in steps.
class VFXPrefab final : public Component {
 public:
  static void Describe(TypeBuilder<VFXPrefab>& type);
  void Show(std::string value);

 private:
  Routine CountTo(int value);
  Ref<Label> Label_;
  bool IsProgressive_ = false;
  float TextAnimationLength_ = 1;  // seconds
  int AnimationSteps_ = 5;
};

// Shows popups in order, as the only children of its object. What is asked for within a moment comes as one batch, the
// most important first. A service while the run's screen is there.
class VFXController final : public Component {
 public:
  static void Describe(TypeBuilder<VFXController>& type);
  void OnEnable() override;
  void OnDisable() override;

  void PlayVFX(std::string_view vfxId, std::string value);

 private:
  struct NewVFX {
    const BoardVFX::VFX* Data;
    std::string Value;
  };
  using Lane = std::deque<NewVFX>;

  Routine NewSequence();
  Routine ShowBoardVFX();
  Routine ShowTopVFX();
  Routine SpawnBoardVFX(NewVFX popup);
  Routine SpawnAt(NewVFX popup, Vec2 position);
  RectTransform& InstantiateVFX(const NewVFX& popup, Vec2 position);
  Vec2 PlaceInColumn(std::size_t index) const;
  void UpdateVFXPositions();

  Ref<BoardVFX> VfxList_;
  float SequenceTimer_ = 0.2f;  // seconds that a batch stays open
  float VfxAppearDelay_ = 0.5f;  // seconds between two of the column
  // Canvas units above the middle of this object.
  float MaxHeightPositionTop_ = 160, MaxHeightPositionBoard_ = 0, Spacing_ = 96;

  std::vector<NewVFX> currentVfxSequence_;  // the batch that is being collected
  Lane board_, top_;
  std::vector<Ref<RectTransform>> vfxOnScreen_;  // of the column, from above
  RoutineHandle sequence_, boardLane_, topLane_;
  std::string lastIndependentVfxId_;
};

}  // namespace Vantor::UI
