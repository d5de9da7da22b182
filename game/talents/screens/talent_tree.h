#pragma once
#include "engine/animation/animation_player.h"
#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/account/purse/price_tag.h"
#include "game/talents/talent_upgrades_settings.h"
#include "game/ui/framework/page_with_ways.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::TalentUpgrades {

enum class TalentState { Locked, Open, Acquired };

// One talent in the tree.
class TalentWidgetBase final : public Component {
 public:
  static void Describe(TypeBuilder<TalentWidgetBase>& type);
  void Init(const Talent& look, const TalentUpgrade& talent, TalentState state);
  void ShowPrice(const Amounts& price);  // darkens a talent that the player cannot pay
  void OpenByEnter();
  Button& BtnOpen() const { return *BtnOpen_; }

 private:
  Ref<Image> imgBackground_, ImgIcon_;
  Ref<Sprite> talentBackgroundNormal_, talentBackgroundOpen_, talentBackgroundSpecial_;
  Ref<Label> TxtValue_, TxtAttribute_, TxtName_;
  Ref<PriceTag> Price_;  // hidden until ShowPrice is called
  Ref<Button> BtnOpen_;
  Ref<SceneObject> Locked_, Acquired_;
  Ref<AnimationPlayer> Animator_;  // plays "highlight" for a talent that can be learnt, "acquired" for a learnt one
};

enum class TierState { Locked, New /* with the player's latest level */, Current, Completed };

// The talents of one account level.
class TalentTierWidget final : public Component {
 public:
  static void Describe(TypeBuilder<TalentTierWidget>& type);
  void Init(int level, TierState state);
  SceneObject& TalentsContainer() const { return *TalentsContainer_; }

 private:
  Ref<Label> TxtLevel_;
  Ref<Image> LevelMark_;
  Ref<Sprite> LevelNormal_, LevelCurrent_, LevelComplete_;
  Ref<SceneObject> TalentsContainer_;
  Ref<SceneObject> BarGold_, GlowNew_, TagNew_;
};

// All talents, with the highest level at the top. A touch opens the popup that explains and sells a talent.
class TalentTreeController final : public UI::UIView, public UI::PageWithWays {
 public:
  static void Describe(TypeBuilder<TalentTreeController>& type);
  void CloseMenu();

 private:
  void HandleShowStarted() override;
  void UpdateTalents(const std::vector<int>& learnt);
  void GenerateTalents();
  void ScrollToNext();
  TalentWidgetBase& AddTalent(TalentTierWidget& tier, const TalentUpgrade& talent, bool isOpen);

  Ref<TalentUpgradesSettings> TalentSettings_;
  Ref<SceneObject> TierContainer_;
  Ref<TalentTierWidget> TierTemplate_;
  Ref<TalentWidgetBase> TalentTemplate_;
  Ref<TalentWidgetBase> next_;  // the lowest talent left to learn; null if there is none
  int proposed_ = 0;  // id of the talent that Enter opens; 0: none
};

// Explains one talent, and sells it.
class TalentPopUp final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<TalentPopUp>& type);
  void OnCreate() override;
  void UpdateTalentInfo(const TalentUpgradesSettings& settings, const TalentUpgrade& talent);

  Event<> OnTalentAcquired;  // raised before the purchase
  Event<const TalentUpgrade&> OnTalentChange;  // the popup shows this talent now

 private:
  void WriteCost();
  Task<> BuyTalent();

  Ref<Label> TxtTitle_, TxtDescription_, TxtAttributes_, TxtCost_, TxtClose_;
  Ref<Image> ImgIcon_;
  Ref<SceneObject> Locked_;
  Ref<Label> LockedText_;
  Ref<Button> BtnBuy_;
  Ref<TalentWidgetBase> TalentWidgetIcon_;  // the talent as the tree shows it
  TalentUpgrade talent_;
  Talent look_;
};

}  // namespace Vantor::TalentUpgrades
