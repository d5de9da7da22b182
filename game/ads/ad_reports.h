#pragma once
#include "game/ads/video_network.h"

// Reports about videos to analytics and live operations.
namespace Vantor::Ads {

void TellStatistic(std::string name, bool isTrue);  // a private statistic of the player
void TellConsent(bool didConsent);  // called when the player answers the question for consent
void TellStart(const VideoNetwork& network, bool mayShow);
void TellImpression(const VideoNetwork& network, const AdInfo& ad, std::string interaction);
void TellRevenue(const VideoNetwork& network, const AdInfo& ad, std::string interaction);

}  // namespace Vantor::Ads
