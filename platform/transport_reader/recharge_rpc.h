// The library that drives a reader of transport cards. It is loaded by name. 0 is success; balances are cents.
#pragma once

#include <cstddef>
#include <cstdint>

inline constexpr std::size_t kCardDataSize = 513;  // of `data` and `reply`, with the closing zero byte

extern "C" {
std::uint8_t initApplication(const char* configuration, int zero);
std::uint8_t getVersionInfo(char* text, int size);  // 1: a simulated environment
std::uint8_t hasCard(std::uint32_t* card);
std::uint8_t readCardSPTrans(std::uint32_t* card, std::uint32_t* balance, std::uint32_t* common, char* data);
std::uint8_t writeCardSPTrans(std::uint32_t* card, const char* hexadecimal, char* reply, std::uint32_t* common,
    std::uint32_t* balance, std::uint32_t* other);
void closeApplication();
}
