// The TCP connection to the bridge server. Whatever fails on it closes it.
#pragma once

#include <string>

#include "pinpad/helpers/bytes.h"

namespace sarvel {

class Connection {
 public:
  bool Open(const std::string& host, int port);  // an open one stays as it is
  void Close();
  bool IsOpen() const { return socket_ >= 0; }

  // 0, kTimeOut or kFailed
  int Send(std::string_view bytes);
  int Receive(std::size_t size, pinpad::Bytes& bytes);

 private:
  template <class Move>
  int Transfer(std::size_t size, short event, Move move);
  int socket_ = -1;
};

}  // namespace sarvel
