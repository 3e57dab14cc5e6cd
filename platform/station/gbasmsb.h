// The library with which the popular-pharmacy programme identifies a checkout. It is loaded by its file name.
#pragma once

inline constexpr auto kGbasmsbArquivo = "gbasmsb_library.dll";

// The date is dd/mm/yyyy. The text that comes back stays the library's; null: it has none.
extern "C" const char* PegaSolicitacao(
    const char* cnpj, const char* cpf, const char* crm, const char* uf, const char* dataReceita);
