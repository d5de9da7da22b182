#pragma once

namespace Vantor::Enemies {

struct StatsHolder {};  // a record for figures of guards; it has none yet

}  // namespace Vantor::Enemies
