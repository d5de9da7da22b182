/*
 * A data asset type without fields or behaviour of its own.
 */
#pragma once
#include "engine/data/data_asset.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

class RemoteConfigurationData final : public DataAsset {};

}  // namespace Ostrel::Nembra::Utilities
