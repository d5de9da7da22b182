#pragma once
#include <optional>

#include "framework/values/data_table.h"
#include "game/track/themes/style.h"

namespace Ostrel::Nembra::RunnerMode {

struct LookOffsets {
  Vec3 Position{0};  // metres
  Quat Rotation = NoRotation;
  Vec3 ScaleMultiplier{1};

  static void Describe(TypeBuilder<LookOffsets>& type);
};

// The offsets that move a look from one side of the road to the other.
struct StyleMirrorEntry final : IDataTableEntry {
  std::string Label;
  int ID = -1;
  std::vector<Ref<Tag>> Tags;  // tags of the styles that the row is made for; only a note for authors
  LookOffsets LeftToRight;
  std::optional<LookOffsets> RightToLeft;  // empty: same as LeftToRight

  static void Describe(TypeBuilder<StyleMirrorEntry>& type);
  int RowID() const override { return ID; }
  const LookOffsets& GetRightToLeftOffsets() const { return RightToLeft ? *RightToLeft : LeftToRight; }
};

struct StyleMirrorValues {
  std::vector<Ref<Tag>> Tags;  // the style's tags, with the tag of its side replaced by the other side's
  LookOffsets Offsets;
};

class StyleMirrorTable final : public ListedDataTable<StyleMirrorEntry> {
 public:
  static void Describe(TypeBuilder<StyleMirrorTable>& type);
  const Ref<Tag>& LeftSideTag() const { return LeftSideTag_; }
  const Ref<Tag>& RightSideTag() const { return RightSideTag_; }
  bool StyleHasLeftOrRightSideTag(const Style& style) const;
  // The new row turns looks by 180 degrees. Its id is one above the highest, in an empty table 0.
  StyleMirrorEntry& GenerateAndAddEntryWithUniqueID() override;
  // Throws if the row or the tags of both sides are missing, or if the style has no tags. A style without the tag of a
  // side gets its own tags and no offsets, and an error is logged.
  StyleMirrorValues GetMirrorValuesFor(const Style& style, int entryID) const;

 private:
  Ref<Tag> LeftSideTag_, RightSideTag_;
};

}  // namespace Ostrel::Nembra::RunnerMode
