// The records of a reply: whatever they say, the result of the header stands, and an unreadable reply changes nothing.
#include <cstdlib>

#include "hostlink/fields.h"
#include "hostlink/reply_fields.h"

using namespace hostlink;

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  static FieldStore fields;
  fields.NewRequest();
  fields.ClearReply();
  fields.Write(DORSEL_STATUS_TRANSACAO, 0, "255");
  fields.Write(DORSEL_FINALIZACAO, 0, "reference");

  Message reply;
  reply.header.result = size % 2 == 0 ? "00" : "51";
  reply.body.assign(reinterpret_cast<const char*>(data), size);
  bool opening = size % 5 == 0;
  bool good = opening ? ReadOpening(reply, fields) : ReadReply(reply, fields);
  if (fields.Text(DORSEL_STATUS_TRANSACAO) != (good && !opening ? reply.header.result : "255")) std::abort();
  if (fields.Text(DORSEL_FINALIZACAO) != "reference") std::abort();
  return 0;
}
