#pragma once
#include <optional>

#include "game/track/parts/part_initialization_data.h"

namespace Ostrel::Nembra::RunnerMode {

// Replaces scenery that spans both sides of the road by pieces for one side, for themes that style the sides
// differently. A service, registered at start-up.
class LinkedOoBPartReplacementTable final : public DataAsset {
 public:
  struct Entry {
    Ref<PartTemplate> Left, Right;  // null: no replacement on that side
    std::vector<Ref<PartTemplate>> ReplaceableParts;  // pieces that span both sides

    static void Describe(TypeBuilder<Entry>& type);
  };
  struct TagToLaneCount {
    Ref<Tag> Tag;
    int LaneCount = 3;

    static void Describe(TypeBuilder<TagToLaneCount>& type);
  };

  static void Describe(TypeBuilder<LinkedOoBPartReplacementTable>& type);

  // The replacement at the outer edge of the gutter, empty if there is none. Logs an error for pieces without an entry.
  std::optional<PartInitializationData> GetLeftReplacementFor(const PartInitializationData& toReplace) const;
  std::optional<PartInitializationData> GetRightReplacementFor(const PartInitializationData& toReplace) const;

 private:
  const Entry* GetEntryFor(const PartTemplate& part) const;
  float HalfRoadWidth(const PartTemplate& part) const;

  // Lanes of the road beside pieces with a tag; without one there are three.
  std::vector<TagToLaneCount> LaneCountTags_;
  std::vector<Entry> Entries_;  // the first entry with the piece counts
};

}  // namespace Ostrel::Nembra::RunnerMode
