#pragma once

// Rows of assets/services/powers.json that code starts or looks for. Behind each id stands the row's name.
namespace Ostrel::Nembra::RunnerMode::PowerIds {

inline constexpr int Magnet = 5;  // Power_Pickup_Magnet
inline constexpr int Bridges = 13;  // Power_Pickup_Bridges, which wakes the sleeping bridges
inline constexpr int CoinBag = 14;  // Power_Pickup_CoinBag
inline constexpr int CoinChest = 16;  // Power_Pickup_Chest
inline constexpr int FloatPerk = 24;  // Power_Perk_Float, which does nothing by itself
inline constexpr int LongMagnet = 33;  // Power_Long_Magnet
inline constexpr int Floating = 57;  // SubPower_Float, active while a runner with that perk is in the air
inline constexpr int LongGap = 73;  // Power_Long_Gap
inline constexpr int LongBridges = 74;  // Power_Long_Bridges

}  // namespace Ostrel::Nembra::RunnerMode::PowerIds
