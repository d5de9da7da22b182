/*
 * Prepares styles after loading, draws looks from them and lists them by tags. OnLoad expands the
 * mirrored decorations, and Select then draws from the resulting weighted lists. Indexing lists a
 * style, or its variants in its place, and fetches offsets from the style mirror table, which the
 * service locator has to provide by then. The reader at the end builds styles that are written
 * directly into the data and takes them through the same loading steps.
 */
#include "game/track/themes/style.h"

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/rendering/mesh_renderer.h"
#include "framework/objects/service_locator.h"
#include "framework/values/data_tables_collection.h"
#include "game/track/building/voxel_tile.h"
#include "game/track/themes/style_mirror_table.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<Style::LookOffset> NamesOf(Style::LookOffset) {
  using enum Style::LookOffset;
  static constexpr std::pair<std::string_view, Style::LookOffset> names[] = {
      {"None", None}, {"Offset", Offset}, {"Mirror", Mirror}};
  return names;
}

void LODSettings::Describe(TypeBuilder<LODSettings>& type) {
  type.Field("LodFadeMode", &LODSettings::LODFadeMode)
      .Field("ScreenRelativeTransitionHeight", &LODSettings::ScreenRelativeTransitionHeight)
      .Field("FadeTransitionWidth", &LODSettings::FadeTransitionWidth)
      .Field("AnimateCrossFading", &LODSettings::AnimateCrossFading);
}

void Style::Decoration::Describe(TypeBuilder<Decoration>& type) {
  type.Base<WeightedListElement>().Field("DecoObject", &Decoration::DecoObject).Field("Mirrors", &Decoration::Mirrors);
}

void Style::StyledObjectWeightedListElement::Describe(TypeBuilder<StyledObjectWeightedListElement>& type) {
  type.Base<WeightedListElement>()
      .Field("StyledObject", &StyledObjectWeightedListElement::StyledObject)
      .Field("LODRepresentation", &StyledObjectWeightedListElement::LODRepresentation)
      .Field("DecoObjects", &StyledObjectWeightedListElement::DecoObjects);
}

void Style::Describe(TypeBuilder<Style>& type) {
  type.Base<LODSettings>()
      .Field("Tags", &Style::TagCollection_)
      .Field("StyledObjects", &Style::StyledObjects_)
      .Field("Variants", &Style::Variants_)
      .Field("LookOffset", &Style::LookOffset_)
      .Field("LookPositionOffset", &Style::LookPositionOffset)
      .Field("LookRotationOffset", &Style::LookRotationOffset)
      .Field("LookScaleMultiplier", &Style::LookScaleMultiplier)
      .Field("StyleMirrorEntryID", &Style::StyleMirrorEntryID_);
}

void Style::CheckContent(const Reader& reader) const {
  // Looks may be missing if there are variants, because then only the variants are indexed.
  if (Variants_.empty() && StyledObjects_.Count() == 0) reader.Complain("a style needs looks or variants");
  // The row number is -1 unless the data sets it, so a forgotten row is reported here and not
  // first at indexing, when the table is searched for it.
  if (LookOffset_ != LookOffset::None && StyleMirrorEntryID_ < 0) {
    reader.Complain("a look with an offset needs its row of the style mirror table");
  }
  for (const auto& styled : StyledObjects_) {
    if (!styled.StyledObject) reader.Complain("One or more styled objects are missing an object reference");
    if (styled.Weight <= 0) reader.Complain("One or more styled objects has an invalid weight (<= 0)");
    for (const Decoration& decoration : styled.DecoObjects) {
      if (!decoration.DecoObject) reader.Complain("One or more deco objects are missing an object reference");
      if (decoration.Weight <= 0) reader.Complain("One or more deco objects has an invalid weight (<= 0)");
    }
  }
  for (const Ref<Style>& variant : Variants_) {
    if (!variant) reader.Complain("One or more variants are missing a style");
  }
}

void Style::OnLoad() {
  // A name that is already set stays; the tags only fill in for a missing one, so they have to be
  // read before this runs.
  if (Name().empty()) SetName(TagCollection_.Names());
  // A mirrored decoration becomes two entries that share its weight, so that one random number decides.
  WeightedList<StyledObjectWeightedListElement> all;
  for (StyledObjectWeightedListElement styled : StyledObjects_) {
    WeightedList<Decoration> decorations;
    for (Decoration one : styled.DecoObjects) {
      // Without a mesh renderer there is nothing to mirror, and the decoration stays one entry
      // with its full weight. One without an object also passes through, so that CheckContent can
      // still find it.
      auto* model = one.Mirrors && one.DecoObject ? one.DecoObject->Find<MeshRenderer>() : nullptr;
      // With the flag cleared, another OnLoad doesn't split the entry again.
      one.Mirrors = false;
      if (model) {
        // Halved before the twin is copied, so both carry the same share: weight 4 becomes 2 and
        // 2, and the decoration's total chance against its neighbours stays the same.
        one.Weight /= 2;
        Decoration twin = one;
        twin.DecoObject = &TemplateOf(*model->Mesh, {.Mirrored = true});
        decorations.Add(twin);
      }
      decorations.Add(one);
    }
    styled.DecoObjects = std::move(decorations);
    all.Add(std::move(styled));
  }
  StyledObjects_ = std::move(all);
}

// Draws the look first and then a decoration from that look's own list. The result is empty if
// there is no look to draw or the drawn one has no object; in both cases no second number is
// taken.
Style::StyleSelection Style::Select(IRandomNumberGenerator& rng) const {
  const StyledObjectWeightedListElement* drawn = StyledObjects_.Get(rng);
  if (!drawn) {
    LogWarning("Style : " + Name() +
               " has a null possible styled object, you can ignore this message if the style is for a divider.");
    return {};
  }
  if (!drawn->StyledObject) {
    LogError("Style : " + Name() + " has a null styled object");
    return {};
  }
  // A look without decorations doesn't touch the generator again, so how far the random sequence
  // advances depends on the look that was drawn.
  const Decoration* decoration = drawn->DecoObjects.Count() > 0 ? drawn->DecoObjects.Get(rng) : nullptr;
  // Only the LODSettings part of this style is copied into the selection, next to the template of
  // the simple look.
  return {drawn->StyledObject,
          decoration ? Ref<SceneObject>(decoration->DecoObject) : nullptr,
          {*this, drawn->LODRepresentation}};
}

// Compares with the neutral values: no shift, no turn and scale 1. Indexing can overwrite the
// three fields, so the answer may differ before and after it.
bool Style::HasLookOffset() const {
  return !Approximately(LookPositionOffset, Vec3(0)) || !Approximately(LookRotationOffset, NoRotation) ||
         !Approximately(LookScaleMultiplier, Vec3(1));
}

void Style::AddStyleLooksAndDecoObjectsTo(LookTemplates& set) const {
  const auto add = [&](const LookTemplate& look) {
    if (!look) return;
    set.insert(look);
    if (const auto* tile = look->Find<VoxelTile>()) tile->GetSubobjects(set);
  };
  for (const auto& styled : StyledObjects_) {
    // Null goes into the set as a mark for a missing look. The helper skips null, so a decoration
    // without an object leaves no such mark.
    if (!styled.StyledObject) set.insert(nullptr);
    add(styled.StyledObject);
    for (const Decoration& decoration : styled.DecoObjects) add(decoration.DecoObject);
  }
}

void Style::GetAllPossibleStyledObjects(LookTemplates& set) const {
  if (!HasVariants()) return AddStyleLooksAndDecoObjectsTo(set);
  // Goes one level deep, like the indexing below: looks of this style itself and variants of its
  // variants are not collected.
  for (const Ref<Style>& variant : Variants_) {
    if (variant) variant->AddStyleLooksAndDecoObjectsTo(set);
  }
}

// ---- tags ----

void Style::AddStylesToCollectionByTagsHash(std::vector<std::pair<Ref<Style>, GameCore::TagBitfield>>& styles) {
  if (!HasVariants()) return IndexUnder({}, styles);
  // This style isn't listed itself. If it has tag A and its variants have B and C, the list gets
  // one variant under A and B and the other under A and C.
  for (const Ref<Style>& variant : Variants_) {
    if (variant) variant->IndexUnder(GetTagBitfield(), styles);
  }
}

// Overwrites the placement instead of adding to it, so indexing a style repeatedly doesn't pile up
// offsets.
static void PlaceLooks(Style& style, const LookOffsets& offsets) {
  style.LookPositionOffset = offsets.Position;
  style.LookRotationOffset = offsets.Rotation;
  style.LookScaleMultiplier = offsets.ScaleMultiplier;
}

void Style::IndexUnder(const GameCore::TagBitfield& parentTags,
                       std::vector<std::pair<Ref<Style>, GameCore::TagBitfield>>& styles) {
  // The entry refers to this very object, so offsets placed after it was listed still count.
  styles.emplace_back(this, GameCore::TagBitfield::Merge(parentTags, GetTagBitfield()));
  // Only the offsets are used here. The exchanged tags in the same result matter just for mirrored
  // copies, as this style stays on its side.
  if (LookOffset_ == LookOffset::Offset) PlaceLooks(*this, GetOffsetValuesFor(*this).Offsets);
  if (LookOffset_ != LookOffset::Mirror) return;
  if (!mirrored_) mirrored_ = CreateMirroredCopy();  // kept, because built pieces may use it at the next indexing
  // The parent's tags are merged in unchanged, so the tag of the side belongs on the variant and
  // not on its parent. The copy is listed directly, without a call of IndexUnder, and so makes no
  // further copy.
  styles.emplace_back(mirrored_.get(), GameCore::TagBitfield::Merge(parentTags, mirrored_->GetTagBitfield()));
}

Owned<Style> Style::CreateMirroredCopy() const {
  Owned<Style> copy = Copy(*this);
  // The copy still has the original's tags and row at this point, and the table needs both to find
  // the opposite side.
  const StyleMirrorValues values = GetOffsetValuesFor(*copy);
  copy->TagCollection_ = TagCollectionAsset(values.Tags);
  PlaceLooks(*copy, values.Offsets);
  return copy;
}

StyleMirrorValues Style::GetOffsetValuesFor(const Style& style) {
  const auto* tables = ServiceLocator::Find<DataTablesCollection>();
  if (!tables) throw InvalidOperation("DataTablesCollection failed to load from the Service Locator");
  const auto* table = tables->GetTable<StyleMirrorTable>();
  if (!table) {
    throw InvalidOperation("DataTablesCollection " + tables->Name() +
                           " does not contain a StyleMirrorTable. Please add one before attempting to use mirrored "
                           "styles");
  }
  return table->GetMirrorValuesFor(style, style.StyleMirrorEntryID_);
}

}  // namespace Ostrel::Nembra::RunnerMode

void engine::Value<Ostrel::Nembra::RunnerMode::StyleEntry>::Read(Entry& to, const DataNode& data,
                                                                 const Reader& reader) {
  using Ostrel::Nembra::RunnerMode::Style;
  // Drops what an earlier read left, including a style that this entry kept alive.
  to = {};
  // Anything but a record is read as a plain reference, and the entry then owns nothing.
  if (!data.IsRecord()) {
    Value<Ref<Style>>::Read(to, data, reader);
    return;
  }
  // A record without a type becomes a plain Style. An unknown type, one that can't be created or
  // one that isn't a style leaves the pointer null and ends in the complaint below.
  const TypeInfo* type = data.Has("type") ? FindType(data.Member("type").Text()) : &TypeOf<Style>();
  Owned<DataAsset> made =
      type && type->Create ? MakeAsset(*type, data.Has("name") ? data.Member("name").Text() : "") : nullptr;
  auto* style = dynamic_cast<Style*>(made.get());
  if (!style) return reader.Complain("no such class of styles: " + data.Member("type").Text());
  ReadFields(*type, type->Self(*style), data, reader);
  // Has to follow the reading of the fields, since it works on the tags and decorations, and
  // precede the check, which then sees the expanded lists.
  style->OnLoad();
  if (type->Check) type->Check(*style, reader);
  // Ownership moves from made to the shared pointer, so copies of the entry share one style and it
  // lives until the last of them is gone. The base reference is then pointed at it.
  to.written_ = std::shared_ptr<Style>(static_cast<Style*>(made.release()), RetireAndDelete());
  static_cast<Ref<Style>&>(to) = to.written_.get();
}

void engine::Value<Ostrel::Nembra::RunnerMode::StyleEntry>::Write(const Entry& from, DataWriter& data) {
  Value<Ref<Ostrel::Nembra::RunnerMode::Style>>::Write(from, data);
}
