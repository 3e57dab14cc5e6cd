// The library that knows the cards of a shop's own programme. Each function ends with its answer as up to three decimal
// digits: "0" accepted, "1" library unusable, "2" card not accepted, "3" to "5" wrong keys or tables.
#pragma once

inline constexpr int kGusdrelTrilha = 39, kGusdrelDados = 257, kGusdrelTrabalho = 80, kGusdrelResultado = 32,
                     kGusdrelResposta = 3;

extern "C" {
// All areas are the caller's. The data of the POS may be changed; the track is filled up with blanks.
void QZValidaPreparaCartaoProprietario(char* dados, char* resultado, char* trilha, char* trabalho, char* resposta);
void QZObtemCartaoProprietario(char* trilha, char* dados, char* resultado, char* trabalho, char* resposta);
}
