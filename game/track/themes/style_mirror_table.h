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

// How a look of one side of the road comes to stand on the other.
struct StyleMirrorEntry final : IDataTableEntry {
  std::string Label;
  int ID = -1;
  LookOffsets LeftToRight;
  std::optional<LookOffsets> RightToLeft;  // without them, those from left to right

  static void Describe(TypeBuilder<StyleMirrorEntry>& type);
  int RowID() const override { return ID; }
  const LookOffsets& GetRightToLeftOffsets() const { return RightToLeft ? *RightToLeft : LeftToRight; }
};

class StyleMirrorTable final : public ListedDataTable<StyleMirrorEntry> {
 public:
  struct StyleMirrorValues {
    std::vector<Ref<Tag>> Tags;  // the style's, with the tag of the other side
    LookOffsets Offsets;
  };

  static void Describe(TypeBuilder<StyleMirrorTable>& type);
  // Throws without such a row, without the tags of both sides, and for a style without tags. A style of neither side
  // comes back as it is, with a complaint.
  StyleMirrorValues GetMirrorValuesFor(const Style& style, int entryID) const;

 private:
  Ref<Tag> LeftSideTag_, RightSideTag_;
};

}  // namespace Ostrel::Nembra::RunnerMode
