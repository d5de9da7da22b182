/*
 * Fills the panel that describes one cell: its title, its tasks, the way ahead, the explored share
 * and the reward. Show takes everything from the board and the cell's progress, and the functions
 * above it choose the texts. Nothing is remembered between calls, so Show has to be called again
 * after the cell or its progress has changed.
 */
#include "game/map/screens/cell_facts.h"

#include <algorithm>
#include <cmath>

#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/ui/text/texts.h"
#include "game/map/objective_texts.h"
#include "game/rewards/rewards_catalog.h"

namespace Vantor::ExplorationScoutMode {

void CellFacts::Describe(TypeBuilder<CellFacts>& type) {
  type.Field("CellTitle", &CellFacts::CellTitle)
      .Field("ProgressText", &CellFacts::ProgressText)
      .Field("ThenText", &CellFacts::ThenText)
      .Field("ExploredText", &CellFacts::ExploredText)
      .Field("ProgressBar", &CellFacts::ProgressBar)
      .Field("Reward", &CellFacts::Reward);
}

static std::string TextOf(const LandmarkObjectives& objective, const GameBoardCell& cell) {
  return TaskText(objective, CellCompletionCriteria::Counted(objective, cell.Progress));
}

// The name of a reward that consists of one thing; empty for any other.
static std::string NameOf(const services::AvailableRewards* reward) {
  // Several fixed things, or an entry in Sets or OneOf, leave no single name to show. The size is
  // tested before front() is used; null gives an empty name, too.
  return reward && reward->Always.size() == 1 && reward->Sets.empty() && reward->OneOf.empty()
             ? Rewards::RewardsCatalog::Instance().Get(reward->Always.front().first).Name
             : "";
}

// Tells the way to the next landmark. On a landmark itself, or with none ahead, it can only name
// the reward, and is empty if that has no name.
static std::string TextOfWay(const GameBoard& board, const GameBoardSelection& place, const GameBoardCell& cell,
                             const std::string& reward) {
  const auto landmark = board.FindLandmarkAfter(place);
  if (!landmark || cell.HasLandmark) return reward.empty() ? "" : Format(texts->Find("Map_HoldsGift"), reward);
  std::string ahead = texts->Find(board.GetCellForSelection(landmark->Place).CellTitle);
  // A cell with a treasure holds the reward itself, so the reward is not credited to the landmark
  // ahead.
  if (!cell.HasTreasure && !reward.empty()) ahead = Format(texts->Find("Map_AndItsGift"), ahead, reward);
  // Rounded up, so 0.2 m still reads as 1 m; only a distance of 0 takes the text without a number.
  const float metres = std::ceil(landmark->Metres);
  return metres > 0 ? Format(texts->Find("Map_MetresTo"), Format("{0:N0}", metres), ahead)
                    : Format(texts->Find("Map_LeadsTo"), ahead);
}

// The first objective speaks for the whole cell. The cell needs at least one, as front() of an
// empty list is undefined.
static bool HasToBeOneRun(const GameBoardCell& cell) {
  return cell.CompletionCriteria.Objectives().front().CompleteInOneRun;
}

// Landmarks and the goal name the kinds of their objectives. Kinds without a line of their own show the percentage.
static std::string TextOfExplored(const GameBoardCell& cell, float done) {
  using enum LandmarkObjectives::ObjectiveEnum;
  const std::vector<LandmarkObjectives>& all = cell.CompletionCriteria.Objectives();
  const auto asks = [&](auto kind) { return std::ranges::count(all, kind, &LandmarkObjectives::ObjectiveEnums) > 0; };
  const char* key = "Map_Explored";
  if (cell.HasLandmark || cell.IsGrandVorhold) {
    // Later lines overrule earlier ones, so their order matters. With all three kinds, the key
    // becomes Map_MetresAndCoins, then Map_MetresAndGuards, and at last Map_MetresCoinsAndGuards.
    if (asks(Meters) && asks(Coins)) key = "Map_MetresAndCoins";
    if (asks(Meters) && asks(Enemies)) key = "Map_MetresAndGuards";
    if (asks(Coins) && asks(Enemies)) key = asks(Meters) ? "Map_MetresCoinsAndGuards" : "Map_CoinsAndGuards";
    if (HasToBeOneRun(cell) && cell.IsCompleted()) key = "Map_Done";
  }
  // The share becomes a whole percentage, with halves going to the even number: 0.125 gives 12.5
  // and shows 12.
  return Format(texts->Find(key), RoundHalfToEven(done * 100));
}

void CellFacts::Show(const GameBoard& board, const GameBoardSelection& place,
                     const services::AvailableRewards* reward) const {
  const GameBoardCell& cell = board.GetCellForSelection(place);
  // A cell with the region's general title has no name of its own and is called a stretch.
  const std::string title = cell.CellTitle == board.config.RegionCellTitle ? "Map_Stretch" : cell.CellTitle;
  CellTitle->SetText(texts->Find(cell.IsGrandVorhold ? "Map_GrandVorhold" : title));
  const std::vector<LandmarkObjectives> left = cell.CompletionCriteria.Left(cell.Progress);
  ProgressText->SetText(left.empty() ? texts->Find("Map_Done") : TextOf(left.front(), cell));
  // A second open objective takes precedence over the way ahead, as the line has room for one of
  // them.
  ThenText->SetText(left.size() > 1 ? Format(texts->Find("Map_Then"), TextOf(left[1], cell))
                                    : TextOfWay(board, place, cell, NameOf(reward)));
  ThenText->Owner().SetActive(!ThenText->Text().empty());
  const float done = cell.CompletionCriteria.GetCompletionPercentage(cell.Progress);
  ProgressBar->SetFillAmount(HasToBeOneRun(cell) && !cell.IsCompleted() ? 0 : done);  // each run begins anew
  // Gets the real share, even where the bar above was set to 0. This text is optional.
  if (ExploredText) ExploredText->SetText(TextOfExplored(cell, done));
  // Beside the bar of a plain stretch, the landmark's reward would look like the stretch's own.
  const bool isHere = reward && cell.HasTreasure;
  Reward->Owner().SetActive(isHere);
  // isHere also guarantees that reward is not null.
  if (isHere) Reward->Setup(*reward);
}

}  // namespace Vantor::ExplorationScoutMode
