#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "framework/tags/tag.h"

namespace Ostrel::Nembra::GameCore {

// A set of tags with one bit for each serial number. It is fast, since every track node and every collision is tested.
class TagBitfield {
 public:
  static constexpr int Size = 256;

  TagBitfield() = default;
  explicit TagBitfield(const std::vector<Ref<Tag>>& tags) { ReinitializeData(tags); }

  bool GetBit(int which) const { return words_[which / 32] >> which % 32 & 1; }
  void SetBit(int which, bool value);
  void ReinitializeData(const std::vector<Ref<Tag>>& segmentTags);

  // Whether all tags of `other` are in this set.
  bool MatchesAll(const TagBitfield& other) const { return Merge(*this, other) == *this; }
  bool MatchesAny(const TagBitfield& other) const {
    std::uint32_t shared = 0;
    for (int i = 0; i < Words; ++i) shared |= words_[i] & other.words_[i];
    return shared != 0;
  }
  static TagBitfield Merge(const TagBitfield& a, const TagBitfield& b) {
    TagBitfield both;
    for (int i = 0; i < Words; ++i) both.words_[i] = a.words_[i] | b.words_[i];
    return both;
  }
  friend bool operator==(const TagBitfield& a, const TagBitfield& b) { return a.words_ == b.words_; }
  std::int32_t GetHashCode() const;  // the same in every run, since criteria are sorted by it

  bool SegmentTagsHasNull = false;  // a tag was null in the list that the set was made from
  bool DataIsValid = false;  // for owners that rebuild it only when needed

 private:
  static constexpr int Words = Size / 32;
  std::array<std::uint32_t, Words> words_{};
};

// Sets of up to 64 flags in one number.
namespace BitfieldHelper {
constexpr std::int64_t Merge(std::int64_t bitfield, std::int64_t other) { return bitfield | other; }
constexpr bool GetBit(std::int64_t bitfield, int which) {
  return static_cast<std::uint64_t>(bitfield) >> (which & 63) & 1;
}
constexpr bool GetAny(std::int64_t bitfield, std::int64_t mask) { return (bitfield & mask) != 0; }
constexpr bool GetAll(std::int64_t bitfield, std::int64_t test) { return (bitfield | test) == bitfield; }
constexpr void SetBit(std::int64_t& bitfield, int which, bool value) {
  const auto bit = static_cast<std::int64_t>(std::uint64_t{1} << (which & 63));
  bitfield = value ? bitfield | bit : bitfield & ~bit;
}
template <class Bits>
constexpr void SetBits(std::int64_t& bitfield, const Bits& whichBits) {  // sets these bits and clears all others
  bitfield = 0;
  for (const int which : whichBits) SetBit(bitfield, which, true);
}
}  // namespace BitfieldHelper

}  // namespace Ostrel::Nembra::GameCore

template <>
struct std::hash<Ostrel::Nembra::GameCore::TagBitfield> {
  std::size_t operator()(const Ostrel::Nembra::GameCore::TagBitfield& tags) const {
    return static_cast<std::uint32_t>(tags.GetHashCode());
  }
};
