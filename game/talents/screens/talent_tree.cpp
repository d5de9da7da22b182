/*
 * Builds the talent tree from the settings' table and the player's data, and sells single talents
 * in a popup. Showing the tree picks the talent for Enter, creates a row for each tier and scrolls
 * to the lowest talent left to learn. A click on a talent asks the scene's TalentPopupOpener for
 * the popup, which UpdateTalentInfo fills and BuyTalent serves. The player's event about acquired
 * talents leads back to the tree, which is then rebuilt as a whole. Tree and popup derive their
 * states through the same StateOf, so they judge a talent alike.
 */
#include "game/talents/screens/talent_tree.h"

#include <algorithm>
#include <ranges>

#include "engine/log/log.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/purse/buy.h"
#include "game/account/purse/price_on_button.h"
#include "game/analytics/economy_events.h"
#include "game/talents/talent_popup_opener.h"
#include "game/ui/widgets/pressed_by_enter.h"

namespace Vantor::TalentUpgrades {

using TierTalents = TalentTreeTable::TierTalents;

// Instance may be null, and this dereferences it unchecked. HandleShowStarted tests it before
// anything else in the tree asks for the player.
static VNTPlayerData& Player() { return *VNTPlayerData::Instance(); }
// A price has one entry, in coins; StoneCost does not enter it.
static Amounts PriceOf(const TalentUpgrade& talent) { return {{Player().Wallet().CoinsCurrencyID, talent.CoinCost}}; }

// ---- TalentWidgetBase ----

void TalentWidgetBase::Describe(TypeBuilder<TalentWidgetBase>& type) {
  type.Field("imgBackground", &TalentWidgetBase::imgBackground_)
      .Field("talentBackgroundNormal", &TalentWidgetBase::talentBackgroundNormal_)
      .Field("talentBackgroundOpen", &TalentWidgetBase::talentBackgroundOpen_)
      .Field("talentBackgroundSpecial", &TalentWidgetBase::talentBackgroundSpecial_)
      .Field("ImgIcon", &TalentWidgetBase::ImgIcon_)
      .Field("TxtValue", &TalentWidgetBase::TxtValue_)
      .Field("TxtAttribute", &TalentWidgetBase::TxtAttribute_)
      .Field("TxtName", &TalentWidgetBase::TxtName_)
      .Field("BtnOpen", &TalentWidgetBase::BtnOpen_)
      .Field("Locked", &TalentWidgetBase::Locked_)
      .Field("Acquired", &TalentWidgetBase::Acquired_)
      .Field("Price", &TalentWidgetBase::Price_)
      .Field("Animator", &TalentWidgetBase::Animator_);
}
// Sets everything except the price, which needs a call of ShowPrice afterwards. A value of 5 with
// the unit "%" is written as "+5%".
void TalentWidgetBase::Init(const Talent& look, const TalentUpgrade& talent, TalentState state) {
  ImgIcon_->SetSprite(look.DefaultIcon);
  TxtValue_->SetText(Format("+{0}{1}", talent.Value, look.Unit));
  TxtAttribute_->SetText(look.DefaultAttribute());
  TxtName_->SetText(look.DefaultName());
  // IsSpecial is asked first, so a special talent keeps its own background in all three states.
  // Only ShowPrice can still replace it.
  imgBackground_->SetSprite(talent.IsSpecial             ? talentBackgroundSpecial_
                            : state == TalentState::Open ? talentBackgroundOpen_
                                                         : talentBackgroundNormal_);
  Locked_->SetActive(state == TalentState::Locked);
  Acquired_->SetActive(state == TalentState::Acquired);
  // A locked talent starts no animation.
  if (state != TalentState::Locked) Animator_->Play(state == TalentState::Open ? "highlight" : "acquired");
}

// Has to follow Init, which would overwrite the darker background again. Too few coins darken a
// special talent as well.
void TalentWidgetBase::ShowPrice(const Amounts& price) {
  Price_->Show(price);
  if (!Player().Wallet().MissingFor(price).empty()) imgBackground_->SetSprite(talentBackgroundNormal_);
}

// Nothing here switches the key off again: the tree drops the old widget and makes a new one when
// it is rebuilt.
void TalentWidgetBase::OpenByEnter() { PartOf<UI::PressedByEnter>(BtnOpen_->Owner()).SetEnabled(true); }

// ---- TalentTierWidget ----

void TalentTierWidget::Describe(TypeBuilder<TalentTierWidget>& type) {
  type.Field("TxtLevel", &TalentTierWidget::TxtLevel_)
      .Field("LevelMark", &TalentTierWidget::LevelMark_)
      .Field("LevelNormal", &TalentTierWidget::LevelNormal_)
      .Field("LevelCurrent", &TalentTierWidget::LevelCurrent_)
      .Field("LevelComplete", &TalentTierWidget::LevelComplete_)
      .Field("TalentsContainer", &TalentTierWidget::TalentsContainer_)
      .Field("BarGold", &TalentTierWidget::BarGold_)
      .Field("GlowNew", &TalentTierWidget::GlowNew_)
      .Field("TagNew", &TalentTierWidget::TagNew_);
}
// Locked and New share the normal level mark; the glow and the tag tell them apart. The gold bar
// belongs to Current and Completed.
void TalentTierWidget::Init(int level, TierState state) {
  TxtLevel_->SetText(std::to_string(level));
  LevelMark_->SetSprite(state == TierState::Completed ? LevelComplete_
                        : state == TierState::Current ? LevelCurrent_
                                                      : LevelNormal_);
  BarGold_->SetActive(state == TierState::Current || state == TierState::Completed);
  GlowNew_->SetActive(state == TierState::New);
  TagNew_->SetActive(state == TierState::New);
}

// ---- TalentTreeController ----

void TalentTreeController::Describe(TypeBuilder<TalentTreeController>& type) {
  type.Base<UIView>()
      .Field("TalentSettings", &TalentTreeController::TalentSettings_)
      .Field("TierContainer", &TalentTreeController::TierContainer_)
      .Field("TierTemplate", &TalentTreeController::TierTemplate_)
      .Field("TalentTemplate", &TalentTreeController::TalentTemplate_)
      .Operation("CloseMenu", &TalentTreeController::CloseMenu);
}

// Listeners of BackButtonClicked take the place of Close, so with a listener the view itself does
// not close here.
void TalentTreeController::CloseMenu() { BackButtonClicked.Empty() ? Close() : BackButtonClicked(); }

// Without a player, as when a tool shows only this screen, the tree keeps its authored samples.
void TalentTreeController::HandleShowStarted() {
  UIView::HandleShowStarted();
  if (!VNTPlayerData::Instance())
    return LogError("Error: Player Data is unset, Talent List checks will fail to validate.", this);
  auto& changes = Player().OnAcquiredTalentsIdsListChange;
  // The view can be shown more than once. Without this test each showing would add a further
  // subscription, and one change would rebuild the tree several times.
  if (!changes.Has(this, &TalentTreeController::UpdateTalents)) changes.Add(this, &TalentTreeController::UpdateTalents);
  const TalentUpgrade* const proposed = Player().FindTalentToLearn();
  // Has to be set before GenerateTalents, because AddTalent compares each id with it. Zero can
  // mean "none" since GetNextListId gives out ids from 1.
  proposed_ = proposed ? proposed->Id : 0;
  GenerateTalents();
  // With every talent learnt there is no target, and the list stays where it is.
  if (next_) ScrollToNext();
}

// The first talents are at the bottom, but a list opens at its top.
void TalentTreeController::ScrollToNext() {
  // Needs next_ and the finished rows, so it runs after GenerateTalents. It turns the talent's
  // distance from the content's top into a scroll position, where 1 is the top and 0 the bottom.
  auto& scroll = *TierContainer_->FindInParents<engine::ScrollView>();
  scroll.Owner().FindInParents<engine::Canvas>()->Refresh();  // rows made in this frame have no places yet
  const engine::RectTransform& content = *scroll.Content();
  const float window = content.Parent()->Height(), hidden = content.Height() - window;
  // Distance from the content's upper edge down to the middle of the talent, in the content's own
  // units.
  const float above =
      content.Rect().Max.y - content.LocalPoint(Vec2(PartOf<engine::RectTransform>(next_->Owner()).WorldCentre())).y;
  // Puts the talent in the middle of the window. With a content of 3000 and a window of 1000, 2000
  // are hidden; a talent 1500 below the top gives 1 - (1500 - 500) / 2000 = 0.5. The clamp serves
  // talents near either end, which cannot be centred. If all rows fit, nothing is hidden and the
  // division is skipped.
  if (hidden > 0) scroll.SetVerticalPosition(std::clamp(1 - (above - window / 2) / hidden, 0.f, 1.f));
}

// The ids passed in are not read, as the rebuild asks the player about each talent. It does not
// scroll, unlike the first showing.
void TalentTreeController::UpdateTalents(const std::vector<int>&) {
  proposed_ = 0;  // Enter learns one talent at each visit: pressed again and again it would spend all coins
  GenerateTalents();
}

// The order of the tests matters. A closed tier is Locked even if all its talents are learnt, and
// a fully learnt one is Completed even at the player's own level. At level 5, an open and partly
// learnt tier 5 is New, while tier 3 in the same condition is Current. An open tier without
// talents counts as Completed, since all_of is true for an empty list.
static TierState StateOf(const TierTalents& tier) {
  const auto isLearnt = [](const TalentUpgrade& talent) { return Player().HasTalent(talent.Id); };
  if (!Player().IsTierOpen(tier)) return TierState::Locked;
  if (std::ranges::all_of(tier.TalentUpgradesList, isLearnt)) return TierState::Completed;
  return tier.Level == Player().PlayerLevel ? TierState::New : TierState::Current;
}

static TalentState StateOf(const TalentUpgrade& talent, bool isOpen) {
  // Asked before isOpen, so a learnt talent shows as acquired even in a closed tier.
  if (Player().HasTalent(talent.Id)) return TalentState::Acquired;
  return isOpen ? TalentState::Open : TalentState::Locked;
}

// Discards all rows and makes them anew, so pointers to earlier widgets must not be kept; next_ is
// cleared for that reason.
void TalentTreeController::GenerateTalents() {
  TierContainer_->DestroyChildren();
  next_ = nullptr;
  // The table's last tier becomes the top row. The table has to be in rising order of levels for
  // the highest to stand there, as nothing is sorted here.
  for (const TierTalents& tier : TalentSettings_->TalentTable().TalentTierList() | std::views::reverse) {
    TalentTierWidget& row = Instantiate(*TierTemplate_, TierContainer_.Get());
    const TierState state = StateOf(tier);
    row.Init(tier.Level, state);
    // Children that come with the row's template would otherwise stand among the real talents.
    row.TalentsContainer().DestroyChildren();
    TalentWidgetBase* left = nullptr;  // the first one of the tier that is left to learn
    for (const TalentUpgrade& talent : tier.TalentUpgradesList) {
      TalentWidgetBase& widget = AddTalent(row, talent, state != TierState::Locked);
      if (!left && !Player().HasTalent(talent.Id)) left = &widget;
    }
    // Each later, lower tier overwrites the result, so the lowest one wins. If tier 1 is learnt
    // and tiers 2 and 3 are not, next_ is first set in tier 3 and then in tier 2. Locked tiers
    // count too.
    if (left) next_ = left;
  }
}

TalentWidgetBase& TalentTreeController::AddTalent(TalentTierWidget& tier, const TalentUpgrade& talent, bool isOpen) {
  TalentWidgetBase& widget = Instantiate(*TalentTemplate_, &tier.TalentsContainer());
  const TalentState state = StateOf(talent, isOpen);
  widget.Init(TalentSettings_->Find(talent.TalentType), talent, state);
  // Locked and acquired talents show no price. Init has to run first because both set the
  // background.
  if (state == TalentState::Open) widget.ShowPrice(PriceOf(talent));
  if (talent.Id == proposed_) widget.OpenByEnter();
  widget.Owner().SetName(Format("{0}", talent.TalentType));
  // The talent is captured by value, since the click comes long after the loop that passed the
  // reference.
  widget.BtnOpen().Clicked.Add(this, [this, talent] {
    // The inner function carries its own settings and talent and does not use the tree. An opener
    // must exist in the scene, as the result of FindAny is dereferenced at once.
    scenes->FindAny<TalentPopupOpener>()->ToTalentPopup([settings = TalentSettings_, talent](UI::UIView* popup) {
      // A null popup is skipped, but one of another class makes the reference cast throw
      // std::bad_cast.
      if (popup) dynamic_cast<TalentPopUp&>(*popup).UpdateTalentInfo(*settings, talent);
    });
  });
  return widget;
}

// ---- TalentPopUp ----

void TalentPopUp::Describe(TypeBuilder<TalentPopUp>& type) {
  type.Base<UIView>()
      .Field("TxtTitle", &TalentPopUp::TxtTitle_)
      .Field("TxtDescription", &TalentPopUp::TxtDescription_)
      .Field("TxtAttributes", &TalentPopUp::TxtAttributes_)
      .Field("TxtCost", &TalentPopUp::TxtCost_)
      .Field("ImgIcon", &TalentPopUp::ImgIcon_)
      .Field("Locked", &TalentPopUp::Locked_)
      .Field("LockedText", &TalentPopUp::LockedText_)
      .Field("BtnBuy", &TalentPopUp::BtnBuy_)
      .Field("TxtClose", &TalentPopUp::TxtClose_)
      .Field("TalentWidgetIcon", &TalentPopUp::TalentWidgetIcon_)
      .Field("OnTalentAcquired", &TalentPopUp::OnTalentAcquired)
      .Field("OnTalentChange", &TalentPopUp::OnTalentChange);
}

void TalentPopUp::OnCreate() {
  UIView::OnCreate();
  // One subscription is enough for all talents, because BuyTalent reads talent_ at the moment of
  // the click.
  BtnBuy_->Clicked.Add(this, &TalentPopUp::BuyTalent);
}

// Copies talent and look into the popup, where WriteCost and BuyTalent read them later.
void TalentPopUp::UpdateTalentInfo(const TalentUpgradesSettings& settings, const TalentUpgrade& talent) {
  talent_ = talent;
  look_ = settings.Find(talent.TalentType);
  // Listeners run before the labels are written, so they must take the talent from the argument
  // and not from the popup's texts.
  OnTalentChange(talent);
  TxtTitle_->SetText(look_.DefaultName());
  TxtDescription_->SetText(look_.DefaultDescription());
  TxtAttributes_->SetText(Format("{0}  + {1}{2}", look_.DefaultAttribute(), talent.Value, look_.Unit));
  ImgIcon_->SetSprite(look_.DefaultIcon);
  // The talent must come from this table: GetTierOf gives null for an unknown id.
  const TierTalents& tier = *settings.TalentTable().GetTierOf(talent.Id);
  const bool isOpen = Player().IsTierOpen(tier);
  TalentWidgetIcon_->Init(look_, talent, StateOf(talent, isOpen));
  Locked_->SetActive(!isOpen);
  // A tier can be closed although the level is high enough; the second text is for that case.
  LockedText_->SetText(Player().PlayerLevel < tier.Level
                           ? Replace(texts->Find("Misc_UnlockAtLevel"), "<value1>", std::to_string(tier.Level))
                           : texts->Find("Talents_BelowFirst"));
  // Coins play no part here, so the button also stays visible when they are too few.
  const bool canBeLearnt = isOpen && !Player().HasTalent(talent.Id);
  BtnBuy_->Owner().SetActive(canBeLearnt);
  SetPrice(*BtnBuy_, PriceOf(talent));
  Player().Wallet().Changed.Add(this, &TalentPopUp::WriteCost);
  // The event reports only later changes, so the first text is written directly.
  WriteCost();
  TxtClose_->SetText(texts->Find(canBeLearnt ? "Misc_Later" : "Misc_Back"));
}

// The price is red while the coins are too few.
void TalentPopUp::WriteCost() {
  const bool isEnough = Player().Wallet().MissingFor(PriceOf(talent_)).empty();
  TxtCost_->SetText(Format(isEnough ? "{0:N0}" : "<color=#FF0000>{0:N0}</color>", talent_.CoinCost));
}

Task<> TalentPopUp::BuyTalent() {
  if (Player().HasTalent(talent_.Id)) co_return Close();  // another game of the player has learnt it meanwhile
  const Amounts price = PriceOf(talent_);
  // This only leaves a note in the log. The purchase still goes on to Buy, whose result decides.
  if (!Player().Wallet().MissingFor(price).empty()) Log("_________ INSUFFICIENT CURRENCY ");
  // Captures by reference, which holds because the lambda lives in the coroutine's frame until Buy
  // has finished.
  const auto learn = [&](const std::string& request) {
    // Listeners are called before LearnTalent, so they cannot count on the talent being learnt
    // yet.
    OnTalentAcquired();
    return Player().LearnTalent(talent_.Id, request);
  };
  const auto isLearnt = co_await Buy(*BtnBuy_, price, learn,
                                     {std::to_string(talent_.Id), Analytics::EconomyTransactionSource::AcquiredTalent,
                                      Format("Talent id {0}", talent_.Id)});
  // No result and a result of false are treated alike: the popup stays open and no spending is
  // reported.
  if (!isLearnt.value_or(false)) co_return;
  TalentWidgetIcon_->Init(look_, talent_, TalentState::Acquired);
  // The popup also reports what it sold, under a source of its own.
  const VNTWallet& purse = Player().Wallet();
  Analytics::CurrencySpendEvent(purse.CoinsCurrencyID, talent_.CoinCost, purse.Coins(),
                                Analytics::EconomyTransactionSource::TalentPurchase, TxtTitle_->Text(),
                                "Talent Purchase")
      .LogEvent();
  Close();
}

}  // namespace Vantor::TalentUpgrades
