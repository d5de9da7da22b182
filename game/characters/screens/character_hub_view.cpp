/*
 * Runs the page of the current runner: facts, price of the next level, skills, gear, perk cards
 * and pet. FillData draws the page from one copy of the runner, among other times when it is shown
 * and when the backend's data is loaded anew. Buying a level goes from OnUpgradePressed through
 * the panel of what was earned to PlayUpgradeFeedback, which updates the numbers step by step and
 * ends with FillData. For a runner the player does not own, the page tells how to win him, and
 * Invite buys and chooses him.
 */
#include "game/characters/screens/character_hub_view.h"

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/math/share.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/tweens/tween.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/purse/buy.h"
#include "game/account/purse/price_on_button.h"
#include "game/account/records/number_on_record.h"
#include "game/ads/applovin_initializer.h"
#include "game/analytics/companion_events.h"
#include "game/animator_tables.h"
#include "game/characters/characters_system.h"
#include "game/characters/special_skill_prefab.h"
#include "game/game_events.h"
#include "game/gear/gear_helper.h"
#include "game/gear/screens/ui_view_gear.h"
#include "game/hub/intro_camera_controller.h"
#include "game/perks/perk_ui_cache.h"
#include "game/perks/perks_meta_manager.h"
#include "game/rewards/rewards_catalog.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/spawning/menu_actor_positions.h"
#include "game/shop/shop_service.h"
#include "game/ui/framework/screen_fitting.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/look_ready.h"
#include "game/ui/widgets/pressed_by_enter.h"
#include "game/ui/widgets/things_to_press.h"
#include "services/backend/nakama_system.h"
#include "services/backend/store_system.h"

namespace Vantor::Characters {

using GearSystem::GearHelper;
using UI::ViewId;

void UI_ViewCharacterHub::Describe(TypeBuilder<UI_ViewCharacterHub>& type) {
  using View = UI_ViewCharacterHub;
  type.Base<UIView>()
      .Field("CharacterInfoWidget", &View::CharacterInfoWidget_)
      .Field("SelectButton", &View::SelectButton_)
      .Field("SelectCallToAction", &View::SelectCallToAction_)
      .Field("PerkCardsButton", &View::PerkCardsButton_)
      .Field("PerkCardsAmount", &View::PerkCardsAmount_)
      .Field("PerkCardsView", &View::PerkCardsView_)
      .Field("RunnerParts", &View::RunnerParts_)
      .Field("Tooltip", &View::Tooltip_)
      .Field("CharactersAssets", &View::CharactersAssets_)
      .Field("Skills", &View::Skills_)
      .Field("SkillTemplate", &View::SkillTemplate_)
      .Field("Carried", &View::Carried_)
      .Field("GearSlotWidgets", &View::GearSlotWidgets_)
      .Field("PetCard", &View::PetCard_)
      .Field("CallToAction", &View::CallToAction_)
      .Field("NextUpgradeButton", &View::NextUpgradeButton_)
      .Field("NextUpgradePreview", &View::NextUpgradePreview_)
      .Field("NextUpgradeText", &View::NextUpgradeText_)
      .Field("NextUpgradeDescription", &View::NextUpgradeDescription_)
      .Field("Shards", &View::Shards_)
      .Field("ShardsValue", &View::ShardsValue_)
      .Field("ShardsImage", &View::ShardsImage_)
      .Field("ShardsBarFill", &View::ShardsBarFill_)
      .Field("UpgradeButton", &View::UpgradeButton_)
      .Field("SheenEffect", &View::SheenEffect_)
      .Field("LoadingParticles", &View::LoadingParticles_)
      .Field("EarnedTraitPanel", &View::EarnedTraitPanel_)
      .Field("FlyingReward", &View::FlyingReward_)
      .Field("ExplosionParticles", &View::ExplosionParticles_)
      .Field("HomeButton", &View::HomeButton_)
      .Field("StoryText", &View::StoryText_)
      .Field("InviteButton", &View::InviteButton_)
      .Field("UpgradeLockedContainer", &View::UpgradeLockedContainer_)
      .Field("LockedText", &View::LockedText_)
      .Field("OnUpgradeStarted", &View::OnUpgradeStarted_)
      .Field("OnGearChanged", &View::OnGearChanged_)
      .Operation("GoBack", &View::GoBack);
}

static VNTPlayerData& Player() { return *VNTPlayerData::Instance(); }
// Returns a copy with the level of this moment, so code that awaits must decide whether it wants
// the old copy or a fresh one. Without a current runner it is a default instance. The runner may
// be one the player does not own.
static CharacterInstance Runner() { return Player().GetCurrentRunnerInfo().value_or(CharacterInstance()); }

void UI_ViewCharacterHub::OnCreate() {
  UIView::OnCreate();
  const auto opens = [this](Button& button, ViewId view) {
    button.Clicked.Add(this, [this, view] { Manager().LoadView(view); });
  };
  opens(*SelectButton_, ViewId::CharacterSelection);
  opens(*NextUpgradeButton_, ViewId::RunnerProgressionPopup);
  HomeButton_->Clicked.Add(this, [this] { Manager().GoHome(); });
  opens(PartOf<Button>(PetCard_->Owner()), ViewId::Pets);
  PartOf<Button>(CharacterInfoWidget_->Hearts()).Clicked.Add(this, &UI_ViewCharacterHub::ExplainHearts);
  PartOf<Button>(*CharacterInfoWidget_->ScoreMultiplier().Parent()).Clicked.Add(this, [this] {
    Explain(CharacterInfoWidget_->ScoreMultiplier(), texts->Find("Runner_ScoreText"));
  });
  PerkCardsButton_->Clicked.Add(this, &UI_ViewCharacterHub::ShowPerkCards);
  UpgradeButton_->Clicked.Add(this, &UI_ViewCharacterHub::OnUpgradePressed);
  InviteButton_->Clicked.Add(this, &UI_ViewCharacterHub::Invite);
  for (std::size_t slot = 0; slot < GearSlotWidgets_.size(); ++slot) {
    // slot is copied, so each button opens the place it had in the list when it was connected.
    PartOf<Button>(GearSlotWidgets_[slot]->Owner()).Clicked.Add(this, [this, slot] {
      OpenGearSlot(static_cast<int>(slot));
    });
  }
  // Another game of the player may have raised the runner's level, which then has another price.
  Services().Resolve<NakamaSystem>().LoadedAnew.Add(this, &UI_ViewCharacterHub::FillData);
  Services().Resolve<InventorySystem>().Observe(this, &UI_ViewCharacterHub::OnInventoryChanged);
}

// The perk cards that the next run may offer.
static Perks::PerksDeck Deck() {
  const auto pet = Player().Backpack().GetEquippedPet();
  Perks::PerksMetaManager::Instance().UpdateAvailablePerks();  // the player may have won some since the last run
  return Perks::PerksMetaManager::Instance().CreateRuntimeDeck(pet ? pet->Item() : nullptr);
}

// ---- 3D figure ----

// A jump hides the runner behind the interface for a moment, so he only jumps after a new level or an invitation.
static void SpinFigure(bool celebrates) {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner || !runner->BodyWrapper()) return;
  if (celebrates) runner->AnimatorWrapper().SetTriggerParameter(CHAR_RunnerPawn_Base::Parameters().Celebration);
  // A full turn of 360 degrees in 0.8 seconds, so the figure ends facing as it did before.
  TurnBy(runner->BodyWrapper()->Owner(), {0, 360, 0}, 0.8f).SetEase(Ease::OutCubic);
}

// Runs again when the player comes back from another page, where he may have changed runner, gear or pet.
void UI_ViewCharacterHub::HandleShowStarted() {
  UIView::HandleShowStarted();
  Services().Resolve<IntroCameraController>().SwitchToCharacterCamera();
  if (const auto* const run = IRunnerGameLifetime::ActiveInstance()) {
    run->MenuActorPositions()->OnViewCharacterScreen();
    if (RunnerPawnExtension* const runner = run->ActivePawn()) runner->GoIntoUIIdle();
  }
  FillData();
  // exchange stores the present id and returns the one shown last: from "a" to "b" it compares "a"
  // with "b", and shown_ is "b" from then on.
  const bool isOther = std::exchange(shown_, Player().CurrentRunnerId()) != Player().CurrentRunnerId();
  const std::string gear = GearHelper::GetAllEquippedGearIdsString(Runner());
  // Brought up to date even when the runner is another one. Otherwise the next showing would take
  // his gear for a change.
  const bool hasOtherGear = std::exchange(gear_, gear) != gear;
  if (isOther) {
    SpinFigure(false);
  } else if (hasOtherGear) {
    OnGearChanged_();
  }
}

void UI_ViewCharacterHub::HandleHideCompleted() {
  UIView::HandleHideCompleted();
  if (Destroyed()) return;  // the game is quitting
  // The flag is reset as it is read, so several upgrades during one visit lead to one call, and
  // the next visit starts without it.
  if (std::exchange(HasPerformedUpgrade_, false))
    Services().Resolve<Ads::ApplovinInitializer>().ShowInterstitial("AdPlacement_PostLevelUp");
}

void UI_ViewCharacterHub::OnDestroy() {
  UIView::OnDestroy();
  // Player() would dereference this null, so the instance is asked for directly. Clearing the id
  // ends the preview together with the page.
  if (auto* const player = VNTPlayerData::Instance()) player->SetPreviewedRunnerId("");  // null if the game is quitting
}

// ---- contents ----

void UI_ViewCharacterHub::FillData() {
  const CharacterInstance runner = Runner();
  const bool isOwn = runner.IsUnlocked();
  CharacterInfoWidget_->Setup(runner);
  SelectCallToAction_->SetActive(Player().CanAffordLevelOfAnyBut(runner.ID()));
  Carried_->SetActive(isOwn);
  PerkCardsButton_->Owner().Parent()->SetActive(isOwn);
  PartOf<UI::PlaceBesideScene>(*SelectButton_->Owner().Parent()).SetIsAlone(!isOwn);
  FillWayToRunner(runner);
  FillNextUpgrade(runner);
  FillSkills(runner);
  if (!isOwn) return;
  FillPerkCards();
  FillGearSlots(runner);
  FillPet();
}

void UI_ViewCharacterHub::FillPerkCards() {
  // One deck serves both calls, so the number shown matches the cards that were loaded.
  const Perks::PerksDeck deck = Deck();
  Perks::PerkUICache::Instance().LoadAll(deck);
  PerkCardsAmount_->SetText(std::to_string(deck.PerksInDeck().size()));
}

// Chests, the start of the game or the pet that comes along may have brought the same card.
static bool IsInDeck(const std::string& perk) {
  const auto& owned = Services().Resolve<InventorySystem>().Items();
  const auto pet = Player().Backpack().GetEquippedPet();
  return std::ranges::count(owned, perk, &IInventoryItem::Id) > 0 ||
         (pet && std::ranges::count(pet->GetPerkNames(false), perk) > 0);
}

// What the next level brings besides the name of its first perk or trait.
static std::string WordsOnNextLevel(const CharacterInstance& runner, const std::vector<LevelGain>& gains) {
  // Needs at least one gain and a next level in the catalogue, as both are dereferenced;
  // FillNextUpgrade checks this before it calls.
  std::string words = gains.front().Description;
  if (const ItemPtr& perk = gains.front().Perk)
    words = Format(texts->Find(IsInDeck(perk->Id()) ? "Runner_SecondCard" : "Runner_PerkCard"), words);
  // Starts at 1 because the title of the first gain stands in the headline. Further gains add
  // their titles, so one called "Extra Heart" adds " Extra Heart.".
  for (std::size_t i = 1; i < gains.size(); ++i) words += " " + gains[i].Title + ".";
  // May be null when the present level has no entry; then gear places are not mentioned. A step
  // from 1 to 2 places adds the words, 2 to 2 does not.
  const CharacterLevel* const now = runner.Config().AtLevel(runner.Level());
  const CharacterLevel& next = *runner.Config().AtLevel(runner.Level() + 1);
  return now && next.GearSlots > now->GearSlots ? words + " " + texts->Find("Runner_GearPlace") + "." : words;
}

void UI_ViewCharacterHub::FillNextUpgrade(const CharacterInstance& runner) {
  // OnUpdate compares this with the device in use and fills these parts again after a change.
  device_ = input->LastDevice();
  const CharacterConfig& config = runner.Config();
  const int next = runner.Level() + 1;
  // At level 5 of 5, next is 6 and canGrow is false. A runner who is not owned cannot grow either,
  // whatever his level.
  const bool isOwn = runner.IsUnlocked(), canGrow = isOwn && next <= runner.MaxLevel();
  const bool takesShards = canGrow && runner.GetUpgradeCostShards() > 0;
  HomeButton_->Owner().SetActive(isOwn && (EnterLeadsHome() || !Player().CanAffordLevelOf(runner)));
  Shards_->SetActive(takesShards);
  ShardsBarFill_->Owner().Parent()->SetActive(takesShards);
  UpgradeButton_->Owner().SetActive(canGrow);
  NextUpgradePreview_->Owner().SetActive(canGrow);
  if (!canGrow) {
    NextUpgradeText_->SetText(texts->Find(isOwn ? "Misc_MaxLevel" : "Runner_Levels"));
    return NextUpgradeDescription_->SetText("");
  }
  const std::vector<LevelGain> gains = GainsOf(config, next);
  if (!gains.empty()) {
    // OnUpgradePressed switches the picture off after a purchase, so it is switched on again here.
    NextUpgradePreview_->SetEnabled(true);
    Perks::PerkUICache::Instance().ShowOn(*NextUpgradePreview_, gains.front().Icon);
    NextUpgradeText_->SetText(Format(texts->Find("Runner_NextLevel"), next, gains.front().Title));
    NextUpgradeDescription_->SetText(WordsOnNextLevel(runner, gains));
  }
  ShowPrice(*UpgradeButton_, runner.GetUpgradeCost()) ? SheenEffect_->ShowAnimation() : SheenEffect_->StopAnimation();
  // Has to follow ShowPrice, which makes the button golden if the price can be paid.
  if (EnterLeadsHome()) UI::LookGolden(*UpgradeButton_, false);
  const std::string shards = config.ShardCurrency.value_or("");
  const int held = Player().Wallet().GetCurrencyAmount(shards), needed = runner.GetUpgradeCostShards();
  const std::string share = Format("{0}/{1}", held, needed);
  // With 30 of 50 shards the text is "30/50" in colour; with 50 of 50 it is plain, as nothing is
  // lacking.
  ShardsValue_->SetText(held < needed ? "<color=#ff8a7a>" + share + "</color>" : share);
  if (const CurrencySO* const look = Player().Wallet().FindCurrencyData(shards)) ShardsImage_->SetSprite(look->icon);
  ShardsBarFill_->SetFillAmount(ShareOf(held, needed));
}

void UI_ViewCharacterHub::FillWayToRunner(const CharacterInstance& runner) {
  const WayToRunner way = runner.IsUnlocked() ? WayToRunner() : FindWayTo(runner.ID());
  const auto look = Rewards::RewardsCatalog::Instance().Get(runner.ID());
  StoryText_->SetText(runner.IsUnlocked() ? Format(texts->Find("Runner_RunsNow"), look.Name) : look.Description);
  InviteButton_->Owner().SetActive(way.Ware);
  UpgradeLockedContainer_->SetActive(!runner.IsUnlocked());
  // A level, if there is one, goes before a ware: with level 12 the text names 12, even if the
  // runner is also for sale and the button above is shown. With neither, he is announced as coming
  // soon.
  LockedText_->SetText(way.Level ? Replace(texts->Find("Misc_UnlockAtLevel"), "<value1>", std::to_string(way.Level))
                                 : texts->Find(way.Ware ? "Runner_ForSale" : "Misc_ComingSoon"));
  if (way.Ware) ShowPrice(*InviteButton_, way.Ware->Cost);
  // Keys begin at what tells how to win the runner. On "Runners", a second Enter would lead back to the list.
  PartOf<UI::PressedByEnter>(InviteButton_->Owner()).SetEnabled(true);
  PartOf<UI::PressedByEnter>(NextUpgradeButton_->Owner()).SetEnabled(!runner.IsUnlocked() && !way.Ware);
}

void UI_ViewCharacterHub::FillSkills(const CharacterInstance& runner) {
  // FillSkills runs with every FillData, so without this the buttons of earlier calls would pile
  // up.
  Skills_->DestroyChildren();
  // GetById returns the first runner for an unknown id, which would show somebody else's skills
  // here.
  if (!CharactersAssets_->Contains(runner.ID())) return;
  const auto add = [&](const ExtraAbility& ability, bool isActiveSkill) {
    auto& button = PartOf<UI::SpecialSkillPrefab>(Instantiate(*SkillTemplate_, Skills_.Get()));
    button.Setup(ability, runner, ability.GetUnlockLevel(), isActiveSkill);
  };
  const RunnerAssets& assets = CharactersAssets_->GetById(runner.ID());
  // An active skill without a name counts as not filled in and gets no button. Milestone skills
  // show if they are marked for it.
  if (!assets.ActiveAbility.Name.empty()) add(assets.ActiveAbility, true);
  for (const ExtraAbility& ability : assets.MilestoneAbilities) {
    if (ability.DisplayAsMilestone) add(ability, false);
  }
}

void UI_ViewCharacterHub::FillGearSlots(const CharacterInstance& runner) {
  const int slots = GearHelper::GetNumGearSlots(runner);
  for (int slot = 0; slot < static_cast<int>(GearSlotWidgets_.size()); ++slot) {
    UI::Card& card = *GearSlotWidgets_[slot];
    card.Owner().SetActive(slot < slots);
    // Goes on instead of stopping, since the remaining widgets must be hidden too. With 4 widgets
    // and 2 places, 0 and 1 are filled, 2 and 3 hidden.
    if (slot >= slots) continue;
    UI::ShowGear(card, GearHelper::GetEquippedGear(runner, slot));
  }
}

// A new runner gets his gear, with its perk cards, a moment after he was chosen. The card of a new level is counted
// when its picture lands.
void UI_ViewCharacterHub::OnInventoryChanged(InventorySystem&) {
  const CharacterInstance runner = Runner();
  FillGearSlots(runner);
  // OnUpgradePressed disables the button while it works, so a disabled button means that a new
  // card may be on its way, and PlayUpgradeFeedback will count it.
  if (runner.IsUnlocked() && UpgradeButton_->Interactable()) FillPerkCards();
}

void UI_ViewCharacterHub::FillPet() {
  PetCard_->Owner().SetActive(
      AccountLevel::AccountLevelService::IsUnlocked(AccountLevel::FeatureUnlockKey::Unlocks_Pets));
  if (const auto pet = Player().Backpack().GetEquippedPet()) {
    PetCard_->Show(pet->Data().AlternativeIcon(), pet->Rarity(), pet->DisplayName());
  } else {
    PetCard_->Show(assets->Find<Sprite>("icons/paw"), {}, texts->Find("Pets_Title"));
  }
  CallToAction_->SetActive(NewPets.Get() > 0);
}

// Enter presses the button while the player can pay for it, else the one that leads back. Returns whether he can pay.
bool UI_ViewCharacterHub::ShowPrice(const Button& button, const Amounts& price) {
  const bool isAffordable = Player().Wallet().MissingFor(price).empty();
  SetPrice(button, price);
  UI::LookGolden(button, isAffordable);
  return isAffordable;
}

// ---- actions ----

void UI_ViewCharacterHub::OnBackPressed() {
  // One press closes one layer: first the panel of the earned trait, then the perk cards, and the
  // page itself when neither is open.
  if (EarnedTraitPanel_->Owner().ActiveItself()) return EarnedTraitPanel_->Close();
  if (PerkCardsView_->Owner().ActiveItself()) return PerkCardsView_->Close();
  UIView::OnBackPressed();
}

void UI_ViewCharacterHub::GoBack() { Manager().SwitchToPage(ViewId::CharacterSelection); }

void UI_ViewCharacterHub::OpenGearSlot(int slot) {
  Manager().Load<UI::UI_ViewGear>(ViewId::GearMenu,
                                  [slot](UI::UI_ViewGear& gear) { gear.SetInitialSelectedGear(slot); });
}

void UI_ViewCharacterHub::ExplainHearts() {
  const CharacterInstance runner = Runner();
  const auto heartsAt = [&runner](int level) { return RunnerFacts(runner.Config(), level).Hearts; };
  // Looks for the next level with more hearts. With 3, 3 and 4 hearts at levels 2, 3 and 4, a
  // runner of level 2 passes 3 and stops at 4. If there is none, next ends above MaxLevel and the
  // sentence is left out.
  int next = runner.Level() + 1;
  while (next <= runner.MaxLevel() && heartsAt(next) <= heartsAt(runner.Level())) ++next;
  std::string words = texts->Find("Runner_HeartsText");
  if (next <= runner.MaxLevel()) words += " " + Format(texts->Find("Runner_NextHeart"), next);
  Explain(CharacterInfoWidget_->Hearts(), words);
}

// The words stand below all facts of the runner.
void UI_ViewCharacterHub::Explain(const SceneObject& fact, const std::string& words) {
  const Vec2 place(PartOf<engine::RectTransform>(fact).WorldCentre());
  // The last argument is the distance from the fact down to the lower edge of the widget: with the
  // centre at 900 and the edge at 700, it is 200.
  Tooltip_->Show(place, "", words, nullptr, place.y - UI::PlaceOf(CharacterInfoWidget_->Owner()).Min.y);
}

void UI_ViewCharacterHub::ShowPerkCards() {
  RunnerParts_->SetActive(false);
  // The callback brings the runner's parts back; if the cards closed without calling it, those
  // parts would stay hidden.
  PerkCardsView_->ShowPerksInCharacterHub(Deck().PerksInDeck(), [this] { RunnerParts_->SetActive(true); });
}

static void LogNewLevel(const CharacterInstance& before) {
  Analytics::InventoryProgressionEvent event;
  // Expects the runner as he was before the purchase: a copy with level 4 is logged as a step from
  // 4 to 5.
  event.ItemId = before.ID();
  event.LevelBefore = before.Level();
  event.LevelAfter = before.Level() + 1;
  event.UpgradeCost = before.GetUpgradeCostCoins();
  event.PlayerLevel = Player().PlayerLevel;
  event.LogEvent();
}

void UI_ViewCharacterHub::OnUpdate() {
  UIView::OnUpdate();
  // FillNextUpgrade also stores the new device, so one change of device leads to one refill.
  if (HasFocus() && device_ && device_ != input->LastDevice()) FillNextUpgrade(Runner());
}

void UI_ViewCharacterHub::ShowCurrencyMissingMessage(const Amounts& missing) {
  // Needs at least one missing amount. With two, the text gets both numbers; with one, front and
  // back are the same entry, and the second number repeats the first.
  const char* const key = missing.size() > 1                 ? "Misc_NotEnoughCoinsAndShards"
                          : missing.front().first == "coins" ? "Misc_NotEnoughCoins"
                                                             : "Misc_NotEnoughShards";
  Tooltip_->Show(Vec2(UpgradeButton_->Owner().Position()), "",
                 Format(texts->Find(key), missing.front().second, missing.back().second));
}

// The button cannot be pressed until it shows the price of the next level.
Task<> UI_ViewCharacterHub::OnUpgradePressed() {
  // This copy keeps the level from before the purchase. The log and the gains below count on that
  // when they add 1.
  const CharacterInstance runner = Runner();
  const Amounts price = runner.GetUpgradeCost(), missing = Player().Wallet().MissingFor(price);
  if (!missing.empty()) co_return ShowCurrencyMissingMessage(missing);
  // Comes before the first wait, so a second tap cannot start another purchase while this one
  // runs.
  UpgradeButton_->SetInteractable(false);
  LoadingParticles_->SetActive(true);
  const auto raise = [&](const std::string& request) {
    OnUpgradeStarted_();
    return Player().LevelUpCharacter(runner.ID(), request);
  };
  const auto isRaised = co_await Buy(
      *UpgradeButton_, price, raise,
      {runner.ID(), Analytics::EconomyTransactionSource::CharacterLevelUp, "", MetaGameEvents::CharacterUpgraded});
  LoadingParticles_->SetActive(false);
  // An empty result and false both mean that the level was not raised; then the button is simply
  // enabled again.
  if (isRaised.value_or(false)) {
    HasPerformedUpgrade_ = true;
    SheenEffect_->StopAnimation();  // until it is known whether the player can pay for the next level, too
    LogNewLevel(runner);
    NextUpgradePreview_->SetEnabled(false);
    const std::vector<LevelGain> gains = GainsOf(runner.Config(), runner.Level() + 1);
    if (!gains.empty()) co_await EarnedTraitPanel_->Show(gains.front());
    // Not awaited, so the button comes back after 0.4 seconds, not after the flight and the pauses
    // of the feedback.
    PlayUpgradeFeedback(!gains.empty() && gains.front().Perk);
    co_await Seconds(0.4);  // a second tap on "Continue" would press the button, which stands in its place
    FillNextUpgrade(Runner());
  }
  UpgradeButton_->SetInteractable(true);
}

// The number that the level has changed is written when the picture of the new perk or trait lands there, then the
// level, and the rest of the page at the end.
Task<> UI_ViewCharacterHub::PlayUpgradeFeedback(bool hasPerk) {
  const CharacterInstance runner = Runner();
  // Here Runner() already has the new level, so the facts before it are those of one level less.
  const RunnerFacts before(runner.Config(), runner.Level() - 1), now(runner.Config(), runner.Level());
  SpinFigure(true);
  CharacterInfoWidget& info = *CharacterInfoWidget_;
  // One flight at most. If a level raises hearts from 3 to 4 and also the multiplier, the picture
  // flies to the heart, and FillData writes the multiplier at the end.
  if (hasPerk) {
    co_await FlyTo(&PerkCardsAmount_->Owner());
    FillPerkCards();
  } else if (now.Hearts > before.Hearts) {
    co_await FlyTo(&info.HighestHeart(runner));
    info.SetupRunnerHearts(runner);
  } else if (now.ScoreMultiplier > before.ScoreMultiplier) {
    co_await FlyTo(&info.ScoreMultiplier());
    info.SetupScoreMultiplier(runner);
  }
  co_await Seconds(0.5);
  PunchTarget(info.Level());
  info.SetupLevelText(runner);
  co_await Seconds(0.2);
  FillData();
}

// Lets the picture of the panel fly to what it has changed.
Task<> UI_ViewCharacterHub::FlyTo(Ref<SceneObject> target) {
  const Image& earned = EarnedTraitPanel_->EarnedTraitImage();
  // A separate copy flies, so the panel's own picture stays in its place.
  Image& picture = Instantiate(*FlyingReward_, &Owner());
  picture.SetSprite(earned.Sprite());
  picture.Owner().SetPosition(earned.Owner().Position());
  co_await MoveTo(picture.Owner(), target->Position(), 0.4f).SetEase(Ease::InCubic);
  Destroy(&picture.Owner());
  PunchTarget(*target);
}

void UI_ViewCharacterHub::PunchTarget(SceneObject& target) {
  // The level is punched 0.5 seconds after the first target, so the particles are off by then. If
  // this lasted longer, the first call's end would cut off the second burst.
  constexpr float Lasts = 0.45f;  // seconds; ends before the next stars begin
  PunchScale(target, Vec3(2), 0.3f, 2).SetUnscaled();
  ExplosionParticles_->SetPosition({Vec2(target.Position()), ExplosionParticles_->Position().z});
  ExplosionParticles_->SetActive(true);
  StartSequence(this).AppendInterval(Lasts).AppendCall([this] { ExplosionParticles_->SetActive(false); });
}

// The new runner is chosen at once.
Task<> UI_ViewCharacterHub::Invite() {
  // Kept for the time after the purchase, so the runner who was bought is the one chosen, even if
  // the page shows another by then.
  const std::string id = Runner().ID();
  const services::Ware* const ware = FindWayTo(id).Ware;
  if (!ware) co_return;
  auto& shop = Services().Resolve<Shop::ShopService>().Purchaser();
  // A purchase that does not go through leaves the page and the chosen runner as they are.
  if (!co_await shop.PurchaseBy(InviteButton_, {.WareId = ware->Id})) co_return;
  Player().ChooseRunner(id);
  FillData();
  co_await Until([this] { return HasFocus(); });  // the popup that unwraps the runner has closed
  SpinFigure(true);
}

}  // namespace Vantor::Characters
