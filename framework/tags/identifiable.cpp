/*
 * Resolves an identity lazily: the first read parses Text or, if that is empty, creates a random
 * GUID, and keeps the value and its hash together for later reads.
 */
#include "framework/tags/identifiable.h"

#include "engine/errors/errors.h"

namespace Ostrel::Nembra::GameCore {

const Guid& AssetIdentity::Get() const {
  if (!guid_.IsEmpty()) return guid_;
  if (Text.empty()) {
    Generate();
    return guid_;
  }
  const auto parsed = Guid::Parse(Text);
  if (!parsed) throw FormatError("\"" + Text + "\" is no GUID.");
  guid_ = *parsed;
  hash_ = guid_.Hash();
  return guid_;
}

void AssetIdentity::Generate() const {
  guid_ = Guid::Random();
  hash_ = guid_.Hash();
  Text = guid_.ToString();
}

}  // namespace Ostrel::Nembra::GameCore
