#pragma once
#include <optional>

#include "game/track/parts/part_initialization_data.h"

namespace Ostrel::Nembra::RunnerMode {

// Some scenery is one piece for both sides of the road. Where a theme dresses the sides apart, pieces for one side take
// its place. A service, registered at start-up.
class LinkedOoBPartReplacementTable final : public DataAsset {
 public:
  struct Entry {
    Ref<PartTemplate> Left, Right;  // null: nothing stands there
    std::vector<Ref<PartTemplate>> ReplaceableParts;  // that both of them can stand for

    static void Describe(TypeBuilder<Entry>& type);
  };
  struct TagToLaneCount {
    Ref<Tag> Tag;
    int LaneCount = 3;

    static void Describe(TypeBuilder<TagToLaneCount>& type);
  };

  static void Describe(TypeBuilder<LinkedOoBPartReplacementTable>& type);

  // At the outer edge of the gutter. Nothing without an entry, which is logged.
  std::optional<PartInitializationData> GetLeftReplacementFor(const PartInitializationData& toReplace) const;
  std::optional<PartInitializationData> GetRightReplacementFor(const PartInitializationData& toReplace) const;

 private:
  const Entry* GetEntryFor(const PartTemplate& part) const;
  float HalfRoadWidth(const PartTemplate& part) const;

  std::vector<TagToLaneCount> LaneCountTags_;  // by the tags of a piece; three lanes without any
  std::vector<Entry> Entries_;  // the first one that has the piece counts
};

}  // namespace Ostrel::Nembra::RunnerMode
