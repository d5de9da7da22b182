/*
 * Works out what a style needs to serve the other side of the road: its tags with the side
 * exchanged, and the offsets from a row of the table. The side tag that the style carries decides
 * which direction of the row applies. Missing rows or tags throw, while a style that belongs to
 * neither side is logged and keeps its place.
 */
#include "game/track/themes/style_mirror_table.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {

void LookOffsets::Describe(TypeBuilder<LookOffsets>& type) {
  type.Field("Position", &LookOffsets::Position)
      .Field("Rotation", &LookOffsets::Rotation)
      .Field("ScaleMultiplier", &LookOffsets::ScaleMultiplier);
}

void StyleMirrorEntry::Describe(TypeBuilder<StyleMirrorEntry>& type) {
  type.Field("Label", &StyleMirrorEntry::Label)
      .Field("ID", &StyleMirrorEntry::ID)
      .Field("Tags", &StyleMirrorEntry::Tags)
      .Field("LeftToRight", &StyleMirrorEntry::LeftToRight)
      .Field("RightToLeft", &StyleMirrorEntry::RightToLeft);
}

void StyleMirrorTable::Describe(TypeBuilder<StyleMirrorTable>& type) {
  type.Base<ListedDataTable<StyleMirrorEntry>>()
      .Field("LeftSideTag", &StyleMirrorTable::LeftSideTag_)
      .Field("RightSideTag", &StyleMirrorTable::RightSideTag_);
}

StyleMirrorEntry& StyleMirrorTable::GenerateAndAddEntryWithUniqueID() {
  StyleMirrorEntry& entry = ListedDataTable::GenerateAndAddEntryWithUniqueID();
  // The base class assigns the id, so the label can only be made now; id 4 gives "LOOK Offset
  // (4)".
  entry.Label = Format("LOOK Offset ({0})", entry.ID);
  // This half turn serves both directions as long as RightToLeft is empty.
  entry.LeftToRight.Rotation = AngleAxis(180, Up);
  return entry;
}

bool StyleMirrorTable::StyleHasLeftOrRightSideTag(const Style& style) const {
  return std::ranges::any_of(style.AllTags(),
                             [this](const Ref<Tag>& tag) { return tag == LeftSideTag_ || tag == RightSideTag_; });
}

StyleMirrorValues StyleMirrorTable::GetMirrorValuesFor(const Style& style, int entryID) const {
  const StyleMirrorEntry* entry = GetEntryByID(entryID);
  if (!entry) {
    throw InvalidArgument("Failed to get mirrored values for " + style.Name() + ". " +
                          Format("{0} is not a valid ID in the {1} : {2}", entryID, "StyleMirrorTable", Name()));
  }
  // Both tags are required whichever side the style is on, because one is searched for and the
  // other takes its place.
  if (!LeftSideTag_) throw InvalidOperation("_LeftSideTag is null");
  if (!RightSideTag_) throw InvalidOperation("_RightSideTag is null");
  if (style.AllTags().empty()) {
    throw InvalidArgument(style.Name() + " does not have any tags to be used for StyleMirrorTable.");
  }
  // The exchange works on a copy, so the style keeps its own tags.
  TagCollectionAsset tags(style.AllTags());
  const auto exchange = [&](const Ref<Tag>& from, const Ref<Tag>& to) {
    if (std::ranges::count(tags.Tags(), from) == 0) return false;
    tags.RemoveTag(from);
    tags.AddTag(to);
    return true;
  };
  // Returning at once matters: the second exchange would turn the new right tag back into the left
  // one. A style with the left tag and a tag X gets the right tag, X and the LeftToRight offsets.
  // One that has both side tags counts as left.
  if (exchange(LeftSideTag_, RightSideTag_)) return {tags.Tags(), entry->LeftToRight};
  if (exchange(RightSideTag_, LeftSideTag_)) return {tags.Tags(), entry->GetRightToLeftOffsets()};
  // Neither exchange changed anything, so the tags still equal the style's own and one listing
  // serves for both in the message.
  std::string all;
  for (std::size_t i = 0; i < tags.Tags().size(); ++i) {
    if (const Ref<Tag>& tag = tags.Tags()[i]) {
      all += Format(" ({0}/{1}) tag.name=={2} SerialInteger=={3}", i, tags.Tags().size(), tag->Name(),
                    tag->SerialInteger());
    }
  }
  LogError(Format(
      "style.name=={0}. style.AllTags:{1} mirrorTags:{1}. _LeftSideTag.name=={2} _LeftSideTag.SerialInteger=={3}. "
      "_RightSideTag.name=={4} _RightSideTag.SerialInteger=={5}. entry.Label=={6} entryID=={7}. {0} does "
      "not have an expected left side or right sided tag.",
      style.Name(), all, LeftSideTag_->Name(), LeftSideTag_->SerialInteger(), RightSideTag_->Name(),
      RightSideTag_->SerialInteger(), entry->Label, entryID));
  return {tags.Tags(), {}};
}

}  // namespace Ostrel::Nembra::RunnerMode
