/*
 * Turns the id of a popup into an object that appears, sounds and is destroyed after its Duration.
 * Popups for the column or the top first collect in a batch, which is then sorted into two lanes
 * with a routine each; the others appear at once. Both ways end in InstantiateVFX, which places
 * the object and hands it its value. The removal runs in routines, so OnDisable has to clean up
 * whatever they leave behind.
 */
#include "game/run/hud/popups/vfx_controller.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "engine/tweens/tween.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/sound/audio_manager.h"

namespace Vantor::UI {

EnumNames<PopupLocation> NamesOf(PopupLocation) {
  using enum PopupLocation;
  static constexpr std::pair<std::string_view, PopupLocation> names[] = {
      {"Piece", Piece}, {"Board", Board}, {"Top", Top}, {"Special", Special}};
  return names;
}

void BoardVFX::VFX::Describe(TypeBuilder<VFX>& type) {
  type.Field("Id", &VFX::Id)
      .Field("Location", &VFX::Location)
      .Field("Position", &VFX::Position)
      .Field("Hierarchy", &VFX::Hierarchy)
      .Field("CanBeDuplicated", &VFX::CanBeDuplicated)
      .Field("Template", &VFX::Template)
      .Field("Duration", &VFX::Duration)
      .Field("SoundId", &VFX::SoundId);
}
void BoardVFX::Describe(TypeBuilder<BoardVFX>& type) { type.Field("VfxList", &BoardVFX::VfxList_); }
const BoardVFX::VFX* BoardVFX::GetVfxById(std::string_view id) const {
  // If two entries share an id, the first one counts. The result points into the list, and waiting
  // popups keep that pointer, so the list must not change while they exist.
  const auto found = std::ranges::find(VfxList_, id, &VFX::Id);
  return found == VfxList_.end() ? nullptr : &*found;
}

// ---- a popup ----

void VFXPrefab::Describe(TypeBuilder<VFXPrefab>& type) {
  type.Field("Label", &VFXPrefab::Label_)
      .Field("LabelArray", &VFXPrefab::LabelArray_)
      .Field("IsProgressive", &VFXPrefab::IsProgressive_)
      .Field("TextAnimationLength", &VFXPrefab::TextAnimationLength_)
      .Field("AnimationSteps", &VFXPrefab::AnimationSteps_);
}
void VFXPrefab::Show(std::string value) {
  // The number has to be read before the next line moves the text away. Text that is no number
  // only goes to Label_.
  if (const auto number = ParseNumber<int>(value); IsProgressive_ && number) StartRoutine(CountTo(*number));
  if (Label_ && !value.empty()) Label_->SetText(std::move(value));
}
void VFXPrefab::SetValueForArray(const std::string& value) {
  for (const Ref<Label>& label : LabelArray_) label->SetText(value);
}
Routine VFXPrefab::CountTo(int value) {  // counts from nine tenths of the value
  // For 1000 in 5 steps the step is 20: the labels show 920, 940, 960, 980 and 1000. For 37 the
  // step is cut to 0, so they stay at 33 until the last line of the routine sets the exact value.
  const int step = static_cast<int>(static_cast<float>(value) * 0.1f / static_cast<float>(AnimationSteps_));
  int shown = static_cast<int>(static_cast<float>(value) * 0.9f);
  for (int i = 0; i < AnimationSteps_; ++i) {
    SetValueForArray(std::to_string(shown += step));
    co_await Seconds(TextAnimationLength_ / static_cast<float>(AnimationSteps_));
  }
  SetValueForArray(std::to_string(value));
}

// ---- the controller ----

void VFXController::Describe(TypeBuilder<VFXController>& type) {
  type.Field("VfxList", &VFXController::VfxList_)
      .Field("SequenceTimer", &VFXController::SequenceTimer_)
      .Field("VfxAppearDelay", &VFXController::VfxAppearDelay_)
      .Field("MaxHeightPositionTop", &VFXController::MaxHeightPositionTop_)
      .Field("MaxHeightPositionBoard", &VFXController::MaxHeightPositionBoard_)
      .Field("Spacing", &VFXController::Spacing_);
}

void VFXController::OnEnable() {
  ServiceLocator& services = Services();
  // The first controller stays the service if a second one is enabled.
  if (!services.Contains<VFXController>()) services.Register(this);
}

// Disabling ends the routines that remove popups, so visible ones are destroyed here.
void VFXController::OnDisable() {
  // Without this comparison, a second controller would take the registered one out of service.
  if (ServiceLocator::Find<VFXController>() == this) Services().Unregister<VFXController>();
  StopAllRoutines();
  Owner().DestroyChildren();
  for (const Ref<SceneObject>& popup : std::exchange(elsewhere_, {}))
    if (popup) Destroy(popup.Get());
  // Popups that still wait are dropped too; otherwise they would turn up with the first batch
  // after the next OnEnable.
  vfxOnScreen_.clear();
  currentVfxSequence_.clear();
  board_.clear();
  top_.clear();
  lastIndependentVfxId_.clear();
}

void VFXController::PlayVFX(std::string_view vfxId, std::string value, SceneObject* parent) {
  const BoardVFX::VFX* const vfx = VfxList_->GetVfxById(vfxId);
  if (!vfx || !vfx->Template) return LogError("No popup is called " + std::string(vfxId), this);
  NewVFX popup{vfx, std::move(value)};
  if (vfx->Location == PopupLocation::Board || vfx->Location == PopupLocation::Top) {
    currentVfxSequence_.push_back(popup);
    // The first popup of a batch starts the timer, and later ones just join the list.
    if (!sequence_.Running()) StartRoutine(sequence_, NewSequence());
    return;
  }
  // Compares names of templates, not ids, so two ids with the same template count as the same
  // popup.
  if (!vfx->CanBeDuplicated && vfx->Template->Name() == lastIndependentVfxId_) return;
  lastIndependentVfxId_ = vfx->Template->Name();
  popup.Parent = parent;
  StartRoutine(SpawnAt(popup, vfx->Position));
}

Routine VFXController::NewSequence() {
  co_await Seconds(SequenceTimer_);
  // Takes the whole batch out, so that popups requested from now on start a new one.
  for (NewVFX& popup : std::exchange(currentVfxSequence_, {})) {
    Lane& lane = popup.Data->Location == PopupLocation::Top ? top_ : board_;
    const bool repeats = !lane.empty() && lane.front().Data->Template == popup.Data->Template;
    if (popup.Data->CanBeDuplicated || !repeats) lane.push_back(std::move(popup));
  }
  // Also sorts what still waits from earlier batches. Equal values keep their order: 2, 1, 2
  // becomes 1 and then both 2s as they were requested.
  for (Lane* lane : {&board_, &top_})
    std::ranges::stable_sort(*lane, {}, [](const NewVFX& popup) { return popup.Data->Hierarchy; });
  // A lane that still runs finds the new popups itself, since its loop checks the queue again
  // after each one. A second routine would show them too close together.
  if (!boardLane_.Running()) StartRoutine(boardLane_, ShowBoardVFX());
  if (!topLane_.Running()) StartRoutine(topLane_, ShowTopVFX());
}

Routine VFXController::ShowBoardVFX() {
  while (!board_.empty()) {
    const NewVFX next = board_.front();
    board_.pop_front();
    // Not awaited, so that several popups can stand in the column at once. The delay below also
    // follows the last one and thus keeps a later batch at a distance.
    StartRoutine(SpawnBoardVFX(next));
    co_await Seconds(VfxAppearDelay_);
  }
}
Routine VFXController::ShowTopVFX() {  // one popup at a time
  while (!top_.empty()) {
    const NewVFX next = top_.front();
    top_.pop_front();
    co_await SpawnAt(next, {0, MaxHeightPositionTop_});
  }
}

Vec2 VFXController::PlaceInColumn(std::size_t index) const {
  // With a height of 6 and a spacing of 2, the first three places are at 6, 4 and 2.
  return {0, MaxHeightPositionBoard_ - Spacing_ * static_cast<float>(index)};
}

// Takes the popup by value, because the routine outlives the variable of the loop that started it.
Routine VFXController::SpawnBoardVFX(NewVFX popup) {
  const Ref<RectTransform> shown = &InstantiateVFX(popup, PlaceInColumn(vfxOnScreen_.size()));
  // Alone in the column a popup appears at full size; next to others it grows from nothing.
  if (!vfxOnScreen_.empty()) {
    shown->Owner().SetLocalScale(Vec3(0));
    ScaleTo(shown->Owner(), Vec3(1), 0.75f);
  }
  vfxOnScreen_.push_back(shown);
  co_await Seconds(popup.Data->Duration);
  // Has to leave the list before the others get their new places: when the first of three ends,
  // those at 4 and 2 move to 6 and 4.
  std::erase(vfxOnScreen_, shown);
  if (shown) Destroy(&shown->Owner());
  UpdateVFXPositions();
}

void VFXController::UpdateVFXPositions() {
  for (std::size_t i = 0; i < vfxOnScreen_.size(); ++i) MoveTo(*vfxOnScreen_[i], PlaceInColumn(i), 0.5f);
}

Routine VFXController::SpawnAt(NewVFX popup, Vec2 position) {
  const Ref<RectTransform> shown = &InstantiateVFX(popup, position);
  co_await Seconds(popup.Data->Duration);
  // The object may already be gone, for example together with its parent.
  if (shown) Destroy(&shown->Owner());
  if (popup.Data->Location != PopupLocation::Top) lastIndependentVfxId_.clear();  // any end lets the next one in
}

RectTransform& VFXController::InstantiateVFX(const NewVFX& popup, Vec2 position) {
  SceneObject& object = Instantiate(*popup.Data->Template, popup.Parent ? popup.Parent.Get() : &Owner());
  if (popup.Parent) {
    // Popups that have ended leave null entries, which would otherwise pile up during a run.
    std::erase(elsewhere_, nullptr);
    elsewhere_.push_back(&object);
  }
  auto& place = PartOf<RectTransform>(object);
  place.SetAnchoredPosition(position);
  if (auto* const prefab = object.Find<VFXPrefab>()) prefab->Show(popup.Value);
  if (!popup.Data->SoundId.empty()) PlaySFX(popup.Data->SoundId);
  return place;
}

void VFXController::PlaySFX(const std::string& soundId) {
  auto* const audio = ServiceLocator::Find<AudioManager>();
  if (!audio) return;
  const AudioBox* const effect = audio->FindSoundByName(soundId, SoundType::Effects);
  if (!effect) return LogError("Sound not found: " + soundId, this);
  audio->PlaySFXOneShot(*effect, InstanceId());
}

}  // namespace Vantor::UI
