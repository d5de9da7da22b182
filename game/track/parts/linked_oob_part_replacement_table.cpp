/*
 * Finds the one-sided pieces that replace a piece spanning both sides of the road and works out
 * where they go. Both public getters look up the entry for the piece's template, then shift the
 * piece's position sideways by half the road width. That width depends on the lane count which the
 * template's tags select. The lookups only read the two tables.
 */
#include "game/track/parts/linked_oob_part_replacement_table.h"

#include <algorithm>

#include "engine/log/log.h"
#include "game/track/building/voxel_metrics.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

constexpr float OOBPartWidth = 24, GutterPartWidth = 1.5f;  // metres
constexpr int DefaultLaneCount = 3;

// The shift follows the fixed Right axis, whatever the rotation of the piece. PartSpecificInitData
// and the flags not named here stay at their defaults, so special settings of the old piece don't
// carry over.
PartInitializationData CreateReplacement(const PartInitializationData& toReplace, Ref<PartTemplate> part, float aside) {
  return {.Part = part,
          .Position = toReplace.Position + Right * aside,
          .Rotation = toReplace.Rotation,
          .IsOnLastRow = toReplace.IsOnLastRow,
          .IsOnPenultimateRow = toReplace.IsOnPenultimateRow};
}

}  // namespace

void LinkedOoBPartReplacementTable::Entry::Describe(TypeBuilder<Entry>& type) {
  type.Field("Left", &Entry::Left).Field("Right", &Entry::Right).Field("ReplaceableParts", &Entry::ReplaceableParts);
}

void LinkedOoBPartReplacementTable::TagToLaneCount::Describe(TypeBuilder<TagToLaneCount>& type) {
  type.Field("Tag", &TagToLaneCount::Tag).Field("LaneCount", &TagToLaneCount::LaneCount);
}

void LinkedOoBPartReplacementTable::Describe(TypeBuilder<LinkedOoBPartReplacementTable>& type) {
  type.Field("LaneCountTags", &LinkedOoBPartReplacementTable::LaneCountTags_)
      .Field("Entries", &LinkedOoBPartReplacementTable::Entries_);
}

const LinkedOoBPartReplacementTable::Entry* LinkedOoBPartReplacementTable::GetEntryFor(const PartTemplate& part) const {
  for (const Entry& entry : Entries_) {
    // Compares addresses, so another template with the same name or tags doesn't match.
    const auto isIt = [&](const Ref<PartTemplate>& replaceable) { return replaceable.Get() == &part; };
    if (std::ranges::any_of(entry.ReplaceableParts, isIt)) return &entry;
  }
  LogError(Name() + " does not contain an entry for " + part.Name() +
           ". Please add one, along with the left and right parts that replace it if necessary.");
  return nullptr;
}

float LinkedOoBPartReplacementTable::HalfRoadWidth(const PartTemplate& part) const {
  // The first row whose tag the template has decides, so row order matters for templates with
  // several of these tags. Rows with a null tag are skipped.
  const auto fits = std::ranges::find_if(LaneCountTags_, [&](const TagToLaneCount& lanes) {
    return lanes.Tag && part.TagCollection().TagBitfield().GetBit(lanes.Tag->SerialInteger());
  });
  const int lanes = fits != LaneCountTags_.end() ? fits->LaneCount : DefaultLaneCount;
  return static_cast<float>(lanes) * VoxelMetrics::LaneWidth / 2 + GutterPartWidth;
}

std::optional<PartInitializationData> LinkedOoBPartReplacementTable::GetLeftReplacementFor(
    const PartInitializationData& toReplace) const {
  const Entry* entry = GetEntryFor(*toReplace.Part);
  // An entry without Left is a valid way to say "nothing here" and, unlike a missing entry, logs
  // no error.
  if (!entry || !entry->Left) return {};
  // The left piece goes a further 24 m out: with 3 lanes the shifts are -(1.5 * LaneWidth + 25.5)
  // here and 1.5 * LaneWidth + 1.5 on the right.
  return CreateReplacement(toReplace, entry->Left, -(HalfRoadWidth(*toReplace.Part) + OOBPartWidth));
}

std::optional<PartInitializationData> LinkedOoBPartReplacementTable::GetRightReplacementFor(
    const PartInitializationData& toReplace) const {
  const Entry* entry = GetEntryFor(*toReplace.Part);
  if (!entry || !entry->Right) return {};
  return CreateReplacement(toReplace, entry->Right, HalfRoadWidth(*toReplace.Part));
}

}  // namespace Ostrel::Nembra::RunnerMode
