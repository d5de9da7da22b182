#pragma once
#include "engine/audio/sound_source.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/particle_system.h"
#include "game/rewards/rewarded_item_ui.h"
#include "game/rewards/rewards_processor.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::Rewards {

// The screen on which rewards are unwrapped. A chest or an egg opens after a tap; then each reward is shown by itself,
// and finally all together. A second tap speeds this up, a third one skips to the end. The chest of a new level opens
// by itself and shows all together at once, except that a new pet or runner comes alone before.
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
  std::vector<Thing> InOrder(const GrantedReward& reward) const;

  Task<> CloseIfNothingComes(Task<GrantedReward> claim);
  Task<bool> WaitFor(Task<GrantedReward> claim);
  Task<> OpenWrapping();
  Task<> Hatch();
  Task<> ShowOne(Thing thing);
  Task<> ShowAll(std::vector<Thing> things);
  RewardedItemUI& Add(const Thing& thing, const SceneObject& look, SceneObject& place);
  void ShowTooltip(const RewardDisplayData& reward, const RewardedItemUI& element);
  void Tick();  // each tick sounds at a slightly higher pitch than the last
  void ShowHint(std::string_view hint);
  void ShowButton(std::string_view text);
  Task<> AwaitGoingOn(std::string button);
  Task<> Wait(float seconds);
  float Speed() const { return taps_ > 1 || hurries_ ? 3 : 1; }
  bool SkipsToAll() const { return taps_ > (IsOfNewLevel() ? 1 : 2); }
  bool IsOfNewLevel() const { return parcel_.Source == Analytics::EconomyTransactionSource::AccountLevel; }
  void Tap();
  void GoOn() { goesOn_ = true; }
  void OnBackPressed() override;

  Ref<SceneObject> ChestContainer_, EggContainer_;
  Ref<SceneObject> Chest_, Lid_;  // the lid turns around its hinge
  std::vector<Ref<MeshRenderer>> Wood_, Metal_;  // parts of the chest that are tinted in the chest's colours
  Ref<SceneObject> Rays_;  // light rays behind the unopened chest or egg
  Ref<ParticleSystem> Burst_, Shell_;  // stars, and pieces of the egg's shell
  Ref<SceneObject> Crack_;  // template of the crack around an egg
  Ref<Label> Hint_;
  Ref<SceneObject> SingleElementContainer_, ElementsHorizontalLayoutGroup_, ElementsGridLayoutGroup_;
  Ref<SceneObject> RewardedTemplate_, RewardedSmallTemplate_;
  Ref<Button> AcceptButton_;
  Ref<UI::UI_Tooltip> Tooltip_;
  Ref<SoundSource> Ticks_;
  Ref<SoundClip> ChestSound_, EggSound_;  // sounds of opening
  Event<> OnPopupOpened_;

  RewardsProcessor::Parcel parcel_;
  Ref<SceneObject> egg_;
  int taps_ = 0;  // the first tap opens the chest
  bool hurries_ = false;  // speeds up the shards of several runners, which are shown one after another
  bool goesOn_ = false;
  std::vector<std::pair<Thing, Ref<RewardedItemUI>>> shown_;  // rewards in the final list
};

}  // namespace Vantor::Rewards
