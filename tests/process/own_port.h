// A port of 127.0.0.1 for a test that names it before somebody listens there, or that goes away and comes back.
#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdint>

// Below those that the system gives out by itself: one of them could be another test's in the meantime. Each process
// begins to look at a place of its own.
inline int OwnPort() {
  constexpr int kFirst = 10000, kPorts = 22000;
  for (int port = kFirst + getpid() % kPorts;; port = port + 1 < kFirst + kPorts ? port + 1 : kFirst) {
    int probe = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0), yes = 1;
    setsockopt(probe, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    sockaddr_in address{AF_INET, htons(std::uint16_t(port)), {htonl(INADDR_LOOPBACK)}, {}};
    bool isFree = bind(probe, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0;
    close(probe);
    if (isFree) return port;
  }
}
