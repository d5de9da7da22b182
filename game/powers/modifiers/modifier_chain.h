#pragma once
#include <memory>
#include <vector>

#include "engine/data/describe.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// How a modifier changes a number. Modifiers apply in the order of this enum, not in that of activation.
enum class AttributeModifier {
  Constant,  // adds the value
  PercentBase,  // adds value * base value, so 0.25 adds a quarter
  PercentTotalModified  // multiplies the result of all modifiers before it
};
EnumNames<AttributeModifier> NamesOf(AttributeModifier);

// A base value and the modifiers that powers applied to it.
class ModifierChain {
 public:
  explicit ModifierChain(float baseValue) : baseValue_(baseValue) {}

  int Link(AttributeModifier modifier, float value);  // returns the link's id; ids are never reused
  void Unlink(int linkId);  // also removes the modifiers stacked on this link
  // UpdateLink stacks a modifier onto the value of a link; DecrementLink removes the latest one.
  void UpdateLink(int linkId, AttributeModifier modifier, float value);
  void DecrementLink(int linkId);
  float Evaluate() const;

 private:
  struct ModifierLink {
    int ID;
    AttributeModifier Modifier;
    std::unique_ptr<ModifierChain> Value;
    std::vector<int> Stacked;  // ids of the stacked links in Value
  };
  ModifierLink& Find(int linkId, const char* purpose);

  float baseValue_;
  int nextLinkId_ = 0;
  std::vector<ModifierLink> links_;  // sorted by kind, then by age
};

}  // namespace Ostrel::Nembra::RunnerMode
