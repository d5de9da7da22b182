/*
 * Collects the pieces beside a stretch from the layouts that it offers for the theme's motifs.
 * With one motif for both sides, a single layout is drawn and used whole. With two, JoinSides
 * takes the left pieces of one layout and the right pieces of the other, and settles what happens
 * to linked pieces, which span both sides. The left layout is drawn first, and the order matters
 * because both draws use the same generator.
 */
#include "game/track/building/beside_the_road.h"

#include <algorithm>

#include "engine/log/log.h"
#include "framework/objects/service_locator.h"
#include "game/track/blueprints/track_blueprint_template.h"
#include "game/track/parts/linked_oob_part_replacement_table.h"
#include "game/track/themes/segment_theme.h"
#include "game/track/themes/tag_glossary.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using Pieces = std::vector<PartInitializationData>;

// Returns a reference instead of a copy, so the empty list is static and outlives the call.
// Without a layout for the motif, no random number is taken.
const Pieces& ChooseLayout(const TrackBlueprintTemplate& stretch, const Ref<Tag>& motif, IRandomNumberGenerator& rng) {
  static const Pieces none;
  std::vector<const GutterOOBStyleInfo*> layouts;
  stretch.GetAllGutterOOBStylesForMotif(motif, layouts);
  return layouts.empty() ? none : layouts[rng.ValueFrom0To(static_cast<int>(layouts.size()))]->Parts;
}

Pieces JoinSides(const Pieces& left, const Pieces& right) {
  const TagGlossary& glossary = TagGlossary::GetRuntimeInstance();
  const auto& replacements = Services().Resolve<LinkedOoBPartReplacementTable>();
  Pieces joined;
  // Takes an optional so that a replacement that does not exist adds nothing.
  const auto add = [&](std::optional<PartInitializationData> piece) {
    if (piece) joined.push_back(*std::move(piece));
  };
  Pieces linked;  // pieces of the left layout that span both sides
  for (const PartInitializationData& piece : left) {
    const TagBitfield& tags = piece.Part->TagCollection().TagBitfield();
    if (glossary.ContainsLeftPartTag(tags)) {
      add(piece);
    } else if (glossary.ContainsLinkedPartTag(tags)) {
      // Linked pieces wait until the right layout is known. Pieces with neither a left nor a
      // linked tag are left out.
      linked.push_back(piece);
    }
  }
  for (const PartInitializationData& piece : right) {
    const TagBitfield& tags = piece.Part->TagCollection().TagBitfield();
    if (glossary.ContainsRightPartTag(tags)) {
      add(piece);
      continue;
    }
    if (!glossary.ContainsLinkedPartTag(tags)) continue;
    const auto same = std::ranges::find_if(
        linked, [&](const auto& other) { return other.Part == piece.Part && other.Position == piece.Position; });
    if (same != linked.end()) {
      add(piece);
      // Each match uses up one linked piece, and what remains is found only in the left layout. If
      // the left has A and B and the right has A and C, then A is added once, C gets its right
      // replacement and B its left one.
      linked.erase(same);
    } else {
      add(replacements.GetRightReplacementFor(piece));
    }
  }
  for (const PartInitializationData& piece : linked) add(replacements.GetLeftReplacementFor(piece));
  return joined;
}

}  // namespace

Pieces BesideTheRoad(const TrackBlueprintTemplate& stretch, const SegmentTheme& theme, IRandomNumberGenerator& rng) {
  const Ref<Tag> left = theme.SupportedGutterOOBMotif(), right = theme.RightSideGutterOOBMotif();
  if (!left) {
    LogWarning(theme.Name() +
               " does not have a support gutter/oob motif set. The gutter/oob layout will use a default layout of the "
               "segment.");
  }
  const Pieces& first = ChooseLayout(stretch, left, rng);
  // Two missing motifs are equal as well, so they also give one whole layout.
  return left == right ? first : JoinSides(first, ChooseLayout(stretch, right, rng));
}

}  // namespace Ostrel::Nembra::RunnerMode
