#pragma once
#include "game/ads/video_network.h"

// What others hear of videos.
namespace Vantor::Ads {

void TellStatistic(std::string name, bool isTrue);  // a private one of the player
void TellConsent(bool didConsent);  // an answer that the player has given
void TellStart(const VideoNetwork& network, bool mayShow);
void TellImpression(const VideoNetwork& network, const AdInfo& ad, std::string interaction);
void TellRevenue(const VideoNetwork& network, const AdInfo& ad, std::string interaction);

}  // namespace Vantor::Ads
