#pragma once
#include "game/ads/video_network.h"

// Reports about videos to analytics and live operations.
namespace Vantor::Ads {

void SendStatistic(std::string name, bool isTrue);  // a private statistic of the player
void LogConsent(bool didConsent);  // called when the player answers the question for consent
void LogStart(const VideoNetwork& network, bool mayShow);
void LogImpression(const VideoNetwork& network, const AdInfo& ad, std::string interaction);
void LogRevenue(const VideoNetwork& network, const AdInfo& ad, std::string interaction);

}  // namespace Vantor::Ads
