/*
 * Stores the serial numbers of tags as bits in an array of 32-bit words, which can be refilled
 * from a list of tags.
 */
#include "framework/tags/tag_bitfield.h"

#include "engine/errors/errors.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

void TagBitfield::SetBit(int which, bool value) {
  // Number 70 is bit 6 of word 2, the same split that GetBit uses.
  const std::uint32_t bit = 1u << which % 32;
  std::uint32_t& word = words_[which / 32];
  word = value ? word | bit : word & ~bit;
}

void TagBitfield::ReinitializeData(const std::vector<Ref<Tag>>& segmentTags) {
  words_ = {};
  SegmentTagsHasNull = false;
  for (const Ref<Tag>& tag : segmentTags) {
    if (!tag) {
      // Null entries set no bit, so this flag is their only trace.
      SegmentTagsHasNull = true;
      continue;
    }
    const int serial = tag->SerialInteger();
    if (serial >= Size) {
      throw OutOfRange(Format("Increase _SEGMENT_TAG_BITFIELD_ALLOC. SerialInteger {0} > {1}", serial, Size));
    }
    if (serial < 0) throw OutOfRange("Tag.SerialInteger was not assigned somehow.");
    SetBit(serial, true);
  }
}

std::int32_t TagBitfield::GetHashCode() const {
  std::uint32_t hash = Words;
  for (const std::uint32_t word : words_) hash = hash * 314159 + word;
  return static_cast<std::int32_t>(hash);
}

}  // namespace Ostrel::Nembra::GameCore
