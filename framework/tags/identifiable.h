#pragma once
#include <string>

#include "engine/data/data_asset.h"
#include "engine/objects/component.h"
#include "engine/text/guid.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// A GUID that identifies an object regardless of its name and place: the same in every copy and on every machine.
class AssetIdentity {
 public:
  const Guid& Get() const;  // creates a random one if there was none
  std::int32_t Hash() const { return Get(), hash_; }
  void Generate() const;

  mutable std::string Text;  // 36 characters

 private:
  mutable Guid guid_;  // parsed at the first call of Get
  mutable std::int32_t hash_ = 0;
};

template <class Base>
class Identifiable : public Base {
 public:
  static void Describe(TypeBuilder<Identifiable>& type) { type.Field("AssetIdentifier", &Identifiable::identity_); }

  const engine::Guid& GetAssetIdentifier() const { return identity_.Get(); }
  const std::string& GetAssetIdentifierString() const { return identity_.Text; }
  std::int32_t AssetIdentifierHash() const { return identity_.Hash(); }
  void GenerateAssetIdentifier() { identity_.Generate(); }

 protected:
  AssetIdentity identity_;
};

// A data asset with an identity: the GUID of its file. Copies keep it.
class IdentifiableSO : public Identifiable<DataAsset> {
 public:
  void OnLoad() override {
    if (identity_.Text.empty()) identity_.Text = Guid();
  }
};

// A component of a template with an identity.
class IdentifiableGO : public Identifiable<Component> {};

}  // namespace Ostrel::Nembra::GameCore

template <>
struct engine::Value<Ostrel::Nembra::GameCore::AssetIdentity> : PlainValue<Ostrel::Nembra::GameCore::AssetIdentity> {
  using Identity = Ostrel::Nembra::GameCore::AssetIdentity;
  static void Read(Identity& to, const DataNode& data, const Reader& reader) {
    to.Text = data.Text();
    if (!to.Text.empty() && !Guid::Parse(to.Text)) reader.Complain("not a GUID: " + to.Text);
  }
  static void Write(const Identity& from, DataWriter& data) { data.SetText(from.Text); }
};
