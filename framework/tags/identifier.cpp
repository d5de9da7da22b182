#include "framework/tags/identifier.h"

#include "engine/text/text_hash.h"

namespace Ostrel::Nembra::GameCore {

void Identifier::Describe(TypeBuilder<Identifier>& type) {
  type.Field("IDValue", &Identifier::IDValue_);  // compared exactly, including letter case
}

std::int32_t Identifier::GetHashCode() const { return TextHash(IDValue_); }

}  // namespace Ostrel::Nembra::GameCore
