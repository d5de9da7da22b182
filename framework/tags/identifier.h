#pragma once
#include <string>

#include "engine/data/data_asset.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// A name as an asset. Objects that refer to the same name belong together, such as a cinematic and its participants.
class Identifier final : public DataAsset {
 public:
  static void Describe(TypeBuilder<Identifier>& type);
  const std::string& IDValue() const { return IDValue_; }
  bool Equals(const Ref<Identifier>& other) const { return other && other->IDValue_ == IDValue_; }
  std::int32_t GetHashCode() const;
  std::string ToString() const { return Name() + ": " + IDValue_; }

 private:
  std::string IDValue_;
};

}  // namespace Ostrel::Nembra::GameCore
