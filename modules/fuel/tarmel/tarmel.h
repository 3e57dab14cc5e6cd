// The rules of fleet cards: what a card's chip says may be bought, by whom and for which vehicle. Functions on texts,
// without any state; the library lies beside the program and is loaded by name.
//
// `card` is the chip data in hexadecimal digits, bare or as entry 7 behind "DPCHIP:". All lists are name lists:
// `name=value` parted by ",", records parted by "<#>"; names match in any letter case, values may stand in quotes.
#pragma once

#include <cstddef>

namespace tarmel {
inline constexpr std::size_t kOutputSize = 16384;  // what an output needs, unless its function asks for less
enum Result : int {
  kNoList = -1,
  kOtherFleet = -1,  // of a driver's card
  kExpired = -2,
  kNotFound = -3,
  kNoRoom = -4,  // the text is too long for an output, which is left empty
  kMissingArgument = -1001,
  kWrongPlate = -1002,
  kWrongReading = -1003,
};
}  // namespace tarmel

#pragma GCC visibility push(default)
extern "C" {

// ---- an item of a list's first record
int TarmelObtem(const char* list, const char* name, char* out);
int TarmelObtemNumerico(const char* list, const char* name);  // 0 when it is missing
int TarmelObtemNumericoDef(const char* list, const char* name, int otherwise);

// ---- the card
int TarmelObtemValorTransacao(const char* card);                  // cents; 0 when they cannot be read
int TarmelObtemATC(const char* card);                             // its transaction counter; 0 without one
int TarmelObtemQtdMaxProdutos(const char* card, int creditLine);  // 0: the card lacks this line
int TarmelObtemListaMercadorias(const char* card, char* out);     // "101,108"
int TarmelObtemListaLinhasCredito(const char* card, char* out);

// ---- the capture flags: what the card wants to know at the pump, and what it says to the goods
// `products` are the shop's (nSeq, q, vu, vt, d, r), `hostProducts` the host's (id, idHost, dHost, nSeq).
int TarmelObtemFlagsCaptura(const char* card, const char* amount, const char* products, const char* hostProducts,
    int creditLine, int priceDecimals, int quantityDecimals, char* out);
// `parameters`: lc, vu.exp, q.exp, vt.exp, CtrlMerc.Alg, vrs
int TarmelObtemFlagsCapturaEx(const char* card, const char* amount, const char* products, const char* hostProducts,
    const char* parameters, char* out);

// ---- what was captured, against those flags. 0: accepted
int TarmelValidaPlaca(const char* flags, const char* plate);  // only its digits count
int TarmelValidaAutonomia(const char* flags, const char* reading);
int TarmelValidaAutonomiaSimples(const char*, const char*);
// -1 quantity, -2 too many goods, -3 and -7 their sum is not the amount, -4 amount, -6 tank, -8 and -9 an item's total
int TarmelValidaMercadorias(const char* flags);
int TarmelValidaCartaoCIU(const char* flags, const char* track, char* code);     // 13 bytes for the driver's code
int TarmelMontaTrilhaVirtual(const char* flags, const char* code, char* track);  // 38 bytes
int TarmelFormataDadosEMV(char* out, const char* flags, const char* captured);   // objects for the chip, hexadecimal
}
#pragma GCC visibility pop
