#pragma once
#include "engine/audio/sound_source.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/particle_system.h"
#include "game/rewards/rewarded_item_ui.h"
#include "game/rewards/rewards_processor.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::Rewards {

// Where gifts are unwrapped. A chest or an egg waits for a tap; then each thing has its moment, and in the end all are
// there together. Another tap hurries, one more shows all at once.
class UI_ViewRewardsPopup final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UI_ViewRewardsPopup>& type);

  void Prepare(const RewardsProcessor::Gift& gift);  // before it is seen
  // Closes when the player goes on. True: what he got flies to the purses. False: the claim has failed, or he went
  // before it was answered.
  Task<bool> Unwrap(Task<GrantedReward> claim);

  void OnCreate() override;

 private:
  struct Thing {
    std::string Id;
    std::int64_t Amount;
    RewardDisplayData Shown;
  };
  std::vector<Thing> InOrder(const GrantedReward& reward) const;

  Task<bool> WaitFor(Task<GrantedReward> claim);
  Task<> OpenWrapping();
  Task<> ShowOne(Thing thing);
  Task<> ShowAll(std::vector<Thing> things);
  RewardedItemUI& Add(const Thing& thing, const SceneObject& look, SceneObject& place);
  void ShowTooltip(const RewardDisplayData& reward, const SceneObject& element);
  void Tick();  // each a little higher
  void Say(std::string_view hint);
  void ShowButton(std::string_view text);
  Task<> AwaitGoingOn(std::string button);
  Task<> Wait(float seconds);
  float Speed() const { return taps_ > 1 || hurries_ ? 3 : 1; }
  bool SkipsToAll() const { return taps_ > 2; }
  void Tap();
  void GoOn() { goesOn_ = true; }
  void OnBackPressed() override;

  Ref<SceneObject> ChestContainer_, EggContainer_;
  Ref<SceneObject> Chest_, Lid_;  // the lid turns about its hinge
  std::vector<Ref<MeshRenderer>> Wood_, Metal_;  // of the chest, in the colours of whichever was bought
  Ref<SceneObject> Rays_;  // behind what is not open yet
  Ref<ParticleSystem> Burst_;
  Ref<Label> Hint_;
  Ref<SceneObject> SingleElementContainer_, ElementsHorizontalLayoutGroup_, ElementsGridLayoutGroup_;
  Ref<SceneObject> RewardedTemplate_, RewardedSmallTemplate_;
  Ref<Button> AcceptButton_;
  Ref<UI::UI_Tooltip> Tooltip_;
  Ref<SoundSource> Ticks_;
  Ref<SoundClip> ChestSound_, EggSound_;  // of their opening
  Event<> OnPopupOpened_;

  RewardsProcessor::Gift gift_;
  Ref<SceneObject> egg_;
  int taps_ = 0;  // the first opens
  bool hurries_ = false;  // one runner's shards come right after those of another
  bool goesOn_ = false;
  std::vector<std::pair<Thing, Ref<RewardedItemUI>>> shown_;  // in the end
};

}  // namespace Vantor::Rewards
