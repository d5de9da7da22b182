#pragma once
#include <memory>
#include <vector>

#include "engine/data/describe.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// What a modifier's value does to a number. They work in this order, whichever power came first.
enum class AttributeModifier {
  Constant,  // is added
  PercentBase,  // so many times the base value is added: 0.25 is a quarter
  PercentTotalModified  // multiplies all that came before
};
EnumNames<AttributeModifier> NamesOf(AttributeModifier);

// A number with what powers make of it.
class ModifierChain {
 public:
  explicit ModifierChain(float baseValue) : baseValue_(baseValue) {}

  int Link(AttributeModifier modifier, float value);  // gives its id, which is never used again
  void Unlink(int linkId);  // with all that was stacked onto it
  // Stacks a modifier onto the value of another, and takes the latest of them off again.
  void UpdateLink(int linkId, AttributeModifier modifier, float value);
  void DecrementLink(int linkId);
  float Evaluate() const;

 private:
  struct ModifierLink {
    int ID;
    AttributeModifier Modifier;
    std::unique_ptr<ModifierChain> Value;
    std::vector<int> Stacked;  // ids in the value's own chain
  };
  ModifierLink& Find(int linkId, const char* purpose);

  float baseValue_;
  int nextLinkId_ = 0;
  std::vector<ModifierLink> links_;  // by kind, then in the order they came
};

}  // namespace Ostrel::Nembra::RunnerMode
