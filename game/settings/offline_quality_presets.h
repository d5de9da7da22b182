#pragma once
#include <string_view>

#include "game/names.h"

namespace Vantor {

// Quality level and frame rate of mobile graphics chips, for those that the live flag does not name. The first fitting
// line counts.
inline constexpr std::string_view OfflineQualityPresets = R"(Apple A10 Fusion GPU / PowerVR,3,60
Apple A10X Fusion GPU / PowerVR,3,60
Apple A11 Bionic GPU,3,60
Apple A12 Bionic GPU,3,60
Apple A12X Bionic GPU,3,60
Apple A12Z Bionic GPU,3,60
Apple A13 Bionic GPU,3,60
Apple A14 Bionic GPU,3,60
Apple A15 GPU 4-Core,3,60
Apple A15 GPU 5-Core,3,60
Apple A16 GPU 5-Core,3,60
Apple A17 Pro GPU,3,60
Apple A9 / PowerVR GT7600,3,60
Apple A9X / PowerVR Series 7XT,3,60
Apple M1 7-Core GPU,3,60
Apple M1 8-Core GPU,3,60
Apple M2 10-Core GPU,3,60
Apple M2 8-Core GPU,3,60
ARM Immortalis-G715 MP11,3,60
ARM Mali-200,1,30
ARM Mali-400 MP,1,30
ARM Mali-400 MP2,1,30
ARM Mali-400 MP4,1,30
ARM Mali-450 MP4,1,30
ARM Mali-G51 MP4,1,30
ARM Mali-G52 MP1,1,30
ARM Mali-G52 MP2,1,30
ARM Mali-G52 MP6,1,30
ARM Mali-G57 MP1,1,30
ARM Mali-G57 MP2,1,30
ARM Mali-G57 MP3,1,30
ARM Mali-G57 MP4,1,30
ARM Mali-G57 MP5,1,30
ARM Mali-G57 MP6,1,30
ARM Mali-G610 MP6,1,30
ARM Mali-G68 MP2,1,30
ARM Mali-G68 MP4,1,30
ARM Mali-G68 MP5,1,30
ARM Mali-G71 MP2,1,30
ARM Mali-G71 MP20,1,30
ARM Mali-G71 MP8,1,30
ARM Mali-G710 MP10,1,30
ARM Mali-G710 MP7,1,30
ARM Mali-G72 MP12,1,30
ARM Mali-G72 MP18,1,30
ARM Mali-G72 MP3,1,30
ARM Mali-G76 MP10,1,30
ARM Mali-G76 MP12,1,30
ARM Mali-G76 MP16,1,30
ARM Mali-G76 MP4,1,30
ARM Mali-G77 MP11,1,30
ARM Mali-G77 MP9,1,30
ARM Mali-G78 MP14,1,30
ARM Mali-G78 MP20,1,30
ARM Mali-G78 MP22,1,30
ARM Mali-G78 MP24,1,30
ARM Mali-T604 MP4,3,30
ARM Mali-T624,3,30
ARM Mali-T628 MP4,3,30
ARM Mali-T628 MP6,3,30
ARM Mali-T720,3,30
ARM Mali-T720 MP2,3,30
ARM Mali-T720 MP4,3,30
ARM Mali-T760 MP2,3,30
ARM Mali-T760 MP4,3,30
ARM Mali-T760 MP6,3,30
ARM Mali-T760 MP8,3,30
ARM Mali-T830 MP1,3,30
ARM Mali-T830 MP2,3,30
ARM Mali-T830 MP3,3,30
ARM Mali-T860 MP2,3,30
ARM Mali-T880 MP12,3,30
ARM Mali-T880 MP2,3,30
ARM Mali-T880 MP4,3,30
Broadcom VideoCore-IV,3,60
IMG BXM-8-256,3,60
Intel HD Graphics (Bay Trail),3,60
Intel HD Graphics (Cherry Trail),3,60
NVIDIA GeForce Tegra 4,3,60
NVIDIA GeForce ULP (Tegra 2),3,60
NVIDIA GeForce ULP (Tegra 3),3,60
NVIDIA Tegra K1 Kepler GPU,3,60
NVIDIA Tegra X1 Maxwell GPU,3,60
PowerVR G6200,1,30
PowerVR G6400,1,30
PowerVR G6430,1,30
PowerVR GE8100,1,30
PowerVR GE8300,1,30
PowerVR GE8320,1,30
PowerVR GE8322 / IMG8322,1,30
PowerVR GM9446,1,30
PowerVR GX6250,1,30
PowerVR GX6450,1,30
PowerVR GXA6850,1,30
PowerVR SGX530,1,30
PowerVR SGX531,1,30
PowerVR SGX535,1,30
PowerVR SGX540,1,30
PowerVR SGX543MP2,1,30
PowerVR SGX543MP3,1,30
PowerVR SGX543MP4,1,30
PowerVR SGX544,1,30
PowerVR SGX544MP2,1,30
PowerVR SGX545,1,30
PowerVR SGX554MP4,1,30
Qualcomm Adreno 200,1,30
Qualcomm Adreno 203,1,30
Qualcomm Adreno 205,1,30
Qualcomm Adreno 220,1,30
Qualcomm Adreno 225,1,30
Qualcomm Adreno 302,1,30
Qualcomm Adreno 304,1,30
Qualcomm Adreno 305,1,30
Qualcomm Adreno 306,1,30
Qualcomm Adreno 308,1,30
Qualcomm Adreno 320,1,30
Qualcomm Adreno 330,1,30
Qualcomm Adreno 405,1,30
Qualcomm Adreno 418,1,30
Qualcomm Adreno 420,1,30
Qualcomm Adreno 430,1,30
Qualcomm Adreno 504,1,30
Qualcomm Adreno 505,1,30
Qualcomm Adreno 506,1,30
Qualcomm Adreno 508,1,30
Qualcomm Adreno 509,1,30
Qualcomm Adreno 510,1,30
Qualcomm Adreno 512,1,30
Qualcomm Adreno 530,1,30
Qualcomm Adreno 540,1,30
Qualcomm Adreno 610,1,30
Qualcomm Adreno 612,1,30
Qualcomm Adreno 616,1,30
Qualcomm Adreno 618,1,30
Qualcomm Adreno 619,1,30
Qualcomm Adreno 619L,1,30
Qualcomm Adreno 620,1,30
Qualcomm Adreno 630,1,30
Qualcomm Adreno 640,1,30
Qualcomm Adreno 642,1,30
Qualcomm Adreno 642L,1,30
Qualcomm Adreno 644,1,30
Qualcomm Adreno 650,1,30
Qualcomm Adreno 660,1,30
Qualcomm Adreno 725,1,30
Qualcomm Adreno 730,1,30
Qualcomm Adreno 740,1,30
Samsung Xclipse 920,1,60
Vivante GC1000+ Dual-Core,1,60
Vivante GC4000,1,60
Vivante GC7000UL,1,60
Vivante GC800,1,60)";

}  // namespace Vantor
