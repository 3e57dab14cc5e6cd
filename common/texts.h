// Amounts, widths and parts of a text.
#pragma once

#include <string>
#include <vector>

std::string RemoveFormato(const std::string& t);  // without , - . / : \ and blanks around
long long Numero(const std::string& t, long long senao);
bool VerificaSeStringNumerica(const std::string& t);

std::string Dollar(const std::string& centavos);   // "12,34"; "0,00" for an empty text
std::string EmReais(const std::string& centavos);  // the same, but an empty text stays empty
std::string DollarCasasDec(const std::string& digitos, int casas);

std::string PreencherZerosEsquerda(const std::string& t, int n);
std::string PreencherBrancosDireita(const std::string& t, int n);
std::string JustificaDireita(const std::string& t, int n);
std::string CentralizaMensagem(const std::string& t, int n);
std::string Padr(const std::string& t, int n);
std::string RightString(const std::string& t, int n);
std::string Replicate(char c, int n);

// Parts of a text. Use these in place of substr, which throws when a host record is shorter than it should be.
std::string Trecho(const std::string& t, std::size_t de, std::size_t ate);  // characters de to ate, counted from 1
std::vector<std::string> Separa(const std::string& t, std::string_view separador);  // "a;b;" gives a and b
std::string CopiaSubStringDelimitador(
    const std::string& t, const std::string& inicio, const std::string& fim, bool comInicio = false);
struct Registro {  // a host record of fixed columns, read from left to right: TProduto p{r(13), r(1), r(3)};
  std::string dados;
  std::size_t posicao = 0;
  std::string operator()(std::size_t tamanho);  // the next column without its blanks; "" beyond the end
  bool Acabou() const { return posicao >= dados.size(); }
};

std::string ConvBinarioZonado(const std::string& bytes);
std::string ConvZonadoBinario(const std::string& hex);
std::string ConvHexaBinarioStr(const std::string& hex);
