#pragma once
#include "engine/animation/animator.h"
#include "engine/audio/sound_source.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/particle_system.h"
#include "game/rewards/rewarded_item_ui.h"
#include "game/rewards/rewards_processor.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::Rewards {

// The screen on which rewards are unwrapped. Once the claim is answered, the chest or egg opens. Then each reward is
// shown alone, the last one first, and finally all together. The player presses on after each.
class UI_ViewRewardsPopup final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UI_ViewRewardsPopup>& type);

  void Prepare(const RewardsProcessor::Parcel& parcel);  // called before the screen is visible
  // Closes when the player continues. True: the currencies then fly to their counters. False: the claim failed or was
  // empty, or the player left before the answer.
  Task<bool> Unwrap(Task<GrantedReward> claim);

  void OnCreate() override;

 private:
  struct Thing {
    std::string Id;
    std::int64_t Amount;
    RewardDisplayData Shown;
  };
  std::vector<Thing> ThingsIn(const GrantedReward& reward) const;  // currencies, then items

  Task<> CloseIfNothingComes(Task<GrantedReward> claim);
  Task<bool> WaitFor(Task<GrantedReward> claim);
  void OpenChest();
  Task<> Hatch();
  Task<> Reveal(std::vector<Thing> things);
  RewardedItemUI& Add(const Thing& thing, const SceneObject& look, SceneObject& place);
  void ShowTooltip(const RewardDisplayData& reward, const RewardedItemUI& element);
  void Tick();  // each tick sounds at a slightly higher pitch than the last
  void ShowButton(std::string_view text);
  void GoOn() { goesOn_ = true; }
  void OnBackPressed() override;

  Ref<SceneObject> ChestContainer_, EggContainer_;
  Ref<SceneObject> Chest_, Lid_;  // the lid turns around its hinge
  std::vector<Ref<MeshRenderer>> Wood_, Metal_;  // parts of the chest that are tinted in the chest's colours
  Ref<SceneObject> Rays_;  // light rays behind the unopened chest or egg
  Ref<ParticleSystem> Burst_, Shell_;  // stars, and pieces of the egg's shell
  Ref<SceneObject> Crack_;  // template of the crack around an egg
  Ref<Label> Hint_;  // that the claim takes long, later the parcel's note
  Ref<SceneObject> SingleElementContainer_, ElementsHorizontalLayoutGroup_, ElementsGridLayoutGroup_;
  Ref<SceneObject> RewardedTemplate_, RewardedSmallTemplate_;
  Ref<Button> AcceptButton_;
  Ref<UI::UI_Tooltip> Tooltip_;
  Ref<SoundSource> Ticks_;
  Ref<SoundClip> ChestSound_, EggSound_;  // sounds of opening
  Ref<Animator> Animator_;  // gets the trigger "Show" when a chest or egg is unwrapped; may be null
  Event<> OnPopupOpened_;

  RewardsProcessor::Parcel parcel_;
  Ref<SceneObject> egg_;
  bool goesOn_ = false;  // set when the player presses on
  std::vector<std::pair<Thing, Ref<RewardedItemUI>>> shown_;  // rewards that are seen now
};

}  // namespace Vantor::Rewards
