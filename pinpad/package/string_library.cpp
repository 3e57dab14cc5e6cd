#include "pinpad/package/string_library.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <stdexcept>

#include "common/zarod.h"

namespace funcoes_string {

static constexpr std::size_t kLimite = 250;  // of what is padded or kept while words are taken

static bool Digito(char c) { return c >= '0' && c <= '9'; }
static bool Maiuscula(char c) { return c >= 'A' && c <= 'Z'; }
static bool Letra(char c) { return Maiuscula(c) || (c >= 'a' && c <= 'z'); }

// Letter case of Windows-1252: the accented letters from À to Þ stand 32 places before their small ones.
static char Menor(char c) {
  auto u = static_cast<unsigned char>(c);
  return Maiuscula(c) || (u >= 0xC0 && u <= 0xDE && u != 0xD7) ? char(u + 32) : c;
}
static char Maior(char c) {
  auto u = static_cast<unsigned char>(c);
  return (c >= 'a' && c <= 'z') || (u >= 0xE0 && u <= 0xFE && u != 0xF7) ? char(u - 32) : c;
}
template <class F>
static string Cada(string t, F f) {
  std::transform(t.begin(), t.end(), t.begin(), f);
  return t;
}
template <class F>
static string Filtra(string t, F fica) {
  std::erase_if(t, [&](char c) { return !fica(c); });
  return t;
}

// ---- checksums, coding, escaping

std::uint32_t CRC32(const string& t) {
  std::uint32_t crc = 0xFFFFFFFF;
  for (unsigned char c : t) {
    crc ^= c;
    for (int bit = 0; bit < 8; ++bit) crc = crc >> 1 ^ (crc & 1 ? 0xEDB88320 : 0);
  }
  return ~crc;
}

static string Hexa(char c, const char* digitos = "0123456789ABCDEF") {
  auto u = static_cast<unsigned char>(c);
  return {digitos[u >> 4], digitos[u & 15]};
}
static bool DeHexa(const char* par, char& c) {
  unsigned valor = 0;
  auto lido = std::from_chars(par, par + 2, valor, 16);
  c = char(valor);
  return lido.ptr == par + 2;
}

string URLEncode(const string& t) {
  string url;
  for (char c : t) {
    bool fica = Letra(c) || Digito(c) || c == '*' || c == '-' || c == '.' || c == '_';
    url += fica ? string(1, c) : c == ' ' ? "+" : "%" + Hexa(c);
  }
  return url;
}
string URLDecode(const string& t) {
  string texto;
  for (std::size_t i = 0; i < t.size(); ++i) {
    char c = t[i] == '+' ? ' ' : t[i];
    if (c == '%') {
      if (i + 2 >= t.size() || !DeHexa(&t[i + 1], c)) throw std::invalid_argument("no two digits behind %");
      i += 2;
    }
    texto += c;
  }
  return texto;
}

void ParseURL(const string& url, string& protocolo, string& usuario, string& senha, string& host, string& porta,
    string& caminho) {
  for (auto* parte : {&protocolo, &usuario, &senha, &host, &porta, &caminho}) parte->clear();
  string resto = url, minusculo = Cada(url, Menor);
  if (auto p = url.find("://"); p != url.npos) {
    protocolo = url.substr(0, p);
    resto = url.substr(p + 3);
  } else if (url.starts_with("/")) {
    protocolo = "http";
    if (!url.starts_with("//")) {
      caminho = url;
      return;
    }
  } else if (minusculo.starts_with("http:")) {
    protocolo = "http";
    resto = url.substr(5);
    if (!resto.starts_with("//")) {
      caminho = resto;
      return;
    }
  } else if (minusculo.starts_with("mailto:")) {
    protocolo = "mailto";
    resto = url.substr(7);
  }
  auto barra = std::min(resto.find('/'), resto.size());
  caminho = resto.substr(barra);
  resto.resize(barra);
  if (auto arroba = resto.rfind('@'); arroba != resto.npos) {
    auto conta = resto.substr(0, arroba);
    resto.erase(0, arroba + 1);
    auto doisPontos = std::min(conta.find(':'), conta.size());
    usuario = conta.substr(0, doisPontos);
    if (doisPontos < conta.size()) senha = conta.substr(doisPontos + 1);
  }
  auto doisPontos = std::min(resto.rfind(':'), resto.size());
  host = resto.substr(0, doisPontos);
  if (doisPontos < resto.size()) porta = resto.substr(doisPontos + 1);
}

string StrToRTF(const string& t) {
  string rtf;
  for (char c : t) {
    if (c < 32 || c > 126)
      rtf += "\\'" + Hexa(c, "0123456789abcdef");
    else
      rtf += (c == '\\' || c == '{' || c == '}' ? "\\" : "") + string(1, c);
  }
  return rtf;
}
string StringToRTF(string* saida, const string& t) { return saida ? *saida = StrToRTF(t) : ""; }

string StringToHexa(const string& t) {
  string hexa;
  StringToHexaAppend(hexa, t);
  return hexa;
}
void StringToHexaAppend(string& saida, const string& t) {
  for (char c : t) saida += Hexa(c);
}
string HexaToString(const string& t) {
  string texto(t.size() / 2, '\0');
  for (std::size_t i = 0; i < texto.size(); ++i)
    if (!DeHexa(&t[2 * i], texto[i])) return "@ERRO@";
  return texto;
}
string ColorToStr(std::uint32_t cor) {
  return StringToHexa({char(cor), char(cor >> 8), char(cor >> 16), char(cor >> 24)});
}
std::uint32_t StrToColor(const string& t) {
  auto bytes = HexaToString((t + "00000000").substr(0, 8));
  if (bytes == "@ERRO@") return 0;
  std::uint32_t cor = 0;
  for (int i = 3; i >= 0; --i) cor = cor << 8 | static_cast<unsigned char>(bytes[std::size_t(i)]);
  return cor;
}

// ---- searching and cutting

static int Posicao(std::size_t achado) { return achado == string::npos ? 0 : int(achado) + 1; }

int PosBM(const string& padrao, const string& t) { return Posicao(t.find(padrao)); }
int PosBMApartir(int de, int ate, const string& padrao, const string& t) {
  int achado = Posicao(t.find(padrao, std::size_t(std::max(de, 1) - 1)));
  return achado <= std::min(ate, int(t.size()) - int(padrao.size())) + 1 ? achado : 0;
}
int StrPosRight(const string& padrao, const string& t) { return padrao.empty() ? 0 : Posicao(t.rfind(padrao)); }
string StrAtLeft(const string& t, const string& padrao) { return StrLeft(t, PosBM(padrao, t) - 1); }
string StrAtRight(const string& t, const string& padrao) {
  int achado = PosBM(padrao, t);
  return achado ? StrAPartir(t, achado + int(padrao.size())) : "";
}
string StrEntreChar(const string& t, char primeiro, char ultimo) {
  auto de = t.find(primeiro), ate = t.find(ultimo);
  return de == t.npos || ate == t.npos || ate < de + 1 ? "" : t.substr(de + 1, ate - de - 1);
}
string StrEntreCharN(const string& t, char primeiro, char ultimo, int inicio) {
  return StrEntreChar(StrAPartir(t, inicio), primeiro, ultimo);
}
string SubStr(const string& t, int de, int ate) { return StrLeft(StrAPartir(t, de), ate - std::max(de, 1)); }
string StrLeft(const string& t, int n) { return t.substr(0, std::size_t(std::max(n, 0))); }
string StrRight(const string& t, int n) { return t.substr(t.size() - std::min(t.size(), std::size_t(std::max(n, 0)))); }
string StrAPartir(const string& t, int posicao) {
  return t.substr(std::min(t.size(), std::size_t(std::max(posicao, 1) - 1)));
}
string StrReplace(const string& t, const string& velho, const string& novo) {
  if (velho.empty()) return t;
  string texto = t;
  for (auto p = texto.find(velho); p != t.npos; p = texto.find(velho, p + novo.size()))
    texto.replace(p, velho.size(), novo);
  return texto;
}
string StrSubstitui(const string& novo, const string& velho, const string& t) { return StrReplace(t, velho, novo); }
string StrSubstituiPrimeira(const string& novo, const string& velho, const string& t) {
  int achado = PosBM(velho, t);
  return achado ? StrStuff(t, achado, int(velho.size()), novo) : t;
}
string StrStuff(const string& t, int posicao, int quantos, const string& novo) {
  if (posicao < 1 || quantos < 0 || int(t.size()) < posicao + quantos - 1) return t;
  return StrLeft(t, posicao - 1) + novo + StrAPartir(t, posicao + quantos);
}

static string ParseVar(string& t, const string& chave, const string& separador, bool maiusculas, bool tira) {
  auto em = maiusculas ? t : UpperCase(t), procurada = maiusculas ? chave : UpperCase(chave);
  auto marca = maiusculas ? separador : UpperCase(separador);
  std::size_t de = 0, valor = chave.size();
  if (!em.starts_with(procurada)) {
    de = em.find(marca + procurada);
    if (de == em.npos) return "";
    valor = de + marca.size() + chave.size();
  }
  auto ate = separador.empty() ? t.size() : std::min(em.find(marca, valor), t.size());
  auto achado = t.substr(valor, ate - valor);
  if (tira) t.erase(de, ate - de);
  return achado;
}
string StrParseVar(const string& t, const string& chave, const string& separador) {
  auto copia = t;
  return ParseVar(copia, chave, separador, false, false);
}
string StrParseVarI(const string& t, const string& chave, const string& separador) {
  auto copia = t;
  return ParseVar(copia, chave, separador, true, false);
}
string StrStripParseVar(string& t, const string& chave, const string& separador) {
  return ParseVar(t, chave, separador, false, true);
}
string StrStripParseVarI(string& t, const string& chave, const string& separador) {
  return ParseVar(t, chave, separador, true, true);
}

string GetToken(string& t) {
  auto letra = [](char c) { return Letra(c) || c == '%' || static_cast<unsigned char>(c) >= 0xC0; };
  auto comeca = std::find_if(t.begin(), t.end(), [&](char c) { return letra(c) || Digito(c); });
  bool palavra = comeca != t.end() && letra(*comeca);
  auto acaba = std::find_if(comeca, t.end(), [&](char c) { return !(Digito(c) || c == '%' || (palavra && letra(c))); });
  string achada(comeca, acaba);
  t = Trim(string(acaba, t.end()).substr(0, kLimite));
  return achada;
}
string GetLastToken(string& t) {
  auto texto = Trim(t);
  auto branco = texto.rfind(' ');
  t = branco == texto.npos ? "" : Trim(texto.substr(0, branco));
  return branco == texto.npos ? texto : texto.substr(branco + 1);
}

// ---- filtering, padding, letter case

string StrSoNumero(const string& t) { return Filtra(t, Digito); }
string StrSoAlpha(const string& t) { return Filtra(t, Letra); }
string StrSoAlphaNumero(const string& t) {
  return Filtra(t, [](char c) { return Letra(c) || Digito(c); });
}
string StrSoMenores(char limite, const string& t) {
  return Filtra(t, [&](char c) { return static_cast<unsigned char>(c) < static_cast<unsigned char>(limite); });
}
string SoLetra(const string& t) {
  string letras;
  for (char c : t)
    if ((Letra(c) || static_cast<unsigned char>(c) >= 0xC0 || c == ' ') && !letras.ends_with(c)) letras += c;
  return Trim(letras);
}
string StrSemAcento(const string& t) {
  static const string com = FromUtf8("ÀÁÂÃÅÇÈÉÊÌÍÎÑÒÓÔÕÙÚÛÜàáâãåçèéêìíîñòóôõùúûü");
  static const string sem = "AAAAACEEEIIINOOOOUUUUaaaaaceeeiiinoooouuuu";
  return Cada(t, [](char c) {
    auto p = com.find(c);
    return p == com.npos ? c : sem[p];
  });
}
string StrReverse(const string& t) { return {t.rbegin(), t.rend()}; }
string StrNormaliza(const string& t) { return StrReplace(t, "\\", "\\\\"); }
string StrClearNP(const string& t, int& inicio, int& quantos) {
  constexpr unsigned char kQuebra = 11, kParagrafo = 182, kBranco = 183, kTabulacao = 187;
  const int de = inicio, ate = inicio + quantos;
  string texto;
  for (int posicao = 1; posicao <= int(t.size()); ++posicao) {
    auto c = static_cast<unsigned char>(t[std::size_t(posicao - 1)]);
    if (c == kParagrafo) {
      if (posicao <= de)
        --inicio;
      else if (posicao <= ate)
        --quantos;
      continue;
    }
    texto += c == kQuebra ? '\r' : c == kBranco ? ' ' : c == kTabulacao ? '\t' : char(c);
  }
  return texto;
}
string StrReplicate(const string& t, int n) {
  string texto;
  for (; n > 0 && texto.size() + t.size() < kLimite && !t.empty(); --n) texto += t;
  return texto;
}
string StrSpace(int n) { return StrReplicate(" ", n); }
string StrComplete(const string& t, int n) { return StrLeft(t, n) + StrSpace(n - int(t.size())); }
string StrAlinha(const string& t, int n) { return StrRight(StrPadl(Trim(t), n, ' '), n); }
string StrZero(long long numero, int n) { return StrRight(StrZeroEsquerda(std::to_string(numero), n), n); }
string StrZeroEsquerda(const string& t, int n) { return StrPadl(t, n, '0'); }
string StrPadl(const string& t, int n, char c) { return string(std::size_t(std::max(0, n - int(t.size()))), c) + t; }
string StrPadr(const string& t, int n, char c) { return t + string(std::size_t(std::max(0, n - int(t.size()))), c); }
string StrWordMM(const string& t) {
  auto palavra = Cada(t, Menor);
  if (!palavra.empty()) palavra[0] = Maior(palavra[0]);
  return palavra;
}
string MM(const string& t) {
  constexpr std::array romanos{"ii", "iv", "vi", "ix", "xi", "xv", "iii", "vii", "xii", "viii", "xiii"};
  constexpr std::array particulas{
      "dos", "das", "nos", "nas", "com", "de", "do", "da", "no", "na", "em", "ou", "a", "e", "o"};
  constexpr std::string_view kSeparadores = "\t\n\r #()*,-./:;<=>[\\]_|";
  auto nome = Cada(t, Menor);
  for (std::size_t de = 0; de < nome.size();) {
    auto ate = std::min(nome.find_first_of(kSeparadores, de), nome.size());
    bool antesDeBranco = ate == nome.size() || nome[ate] == ' ';
    auto palavra = std::string_view(nome).substr(de, ate - de);
    auto em = [&](auto& lista) { return antesDeBranco && std::ranges::find(lista, palavra) != lista.end(); };
    if (de > 0 && em(romanos))
      std::transform(nome.begin() + long(de), nome.begin() + long(ate), nome.begin() + long(de), Maior);
    else if (ate > de && (de == 0 || !em(particulas)))
      nome[de] = Maior(nome[de]);
    de = ate + 1;
  }
  return nome;
}
string QuotedString(const string& t, char aspas) {
  return aspas + StrReplace(t, string(1, aspas), string(2, aspas)) + aspas;
}
string ExtractQuotedString(const string& t, char aspas) {
  if (!t.starts_with(aspas)) return t;
  string texto;
  for (std::size_t i = 1; i < t.size(); ++i) {
    if (t[i] == aspas && (++i >= t.size() || t[i] != aspas)) break;
    texto += t[i];
  }
  return texto;
}

// ---- tests and conversions

template <class N>
static bool Le(const string& t, N& numero) {
  auto* fim = t.data() + t.size();
  auto lido = std::from_chars(t.data() + (t.starts_with('+') ? 1 : 0), fim, numero);
  return lido.ec == std::errc() && lido.ptr == fim;
}
bool StrEmpty(const string& t) { return Trim(t).empty(); }
bool StrIsNumber(const string& t) { return !t.empty() && std::all_of(t.begin(), t.end(), Digito); }
bool Eh_Inteiro(const string& t) {
  int numero;
  return Le(Trim(t), numero);
}
bool Eh_Float(const string& t) {
  double numero;
  return Le(Trim(t), numero);
}
bool Eh_Data(const string& t) { return ParseDate(t).has_value(); }
bool Eh_Marketing(const string& t) { return std::any_of(t.begin() + !t.empty(), t.end(), Maiuscula); }
int StrToIntZero(const string& t) {
  int numero = 0;
  return Le(Trim(t), numero) ? numero : 0;
}
string IntToStrSignal(int n) { return (n > 0 ? "+" : "") + std::to_string(n); }
double StrToDouble(const string& t) {
  auto texto = Trim(t);
  if (auto p = texto.find_last_of(",."); p != texto.npos && texto.find(texto[p]) == p) {
    char casas = texto[p];
    std::erase(texto, casas == ',' ? '.' : ',');
    std::replace(texto.begin(), texto.end(), casas, '.');
  }
  double valor = 0;
  return Le(texto, valor) ? valor : 0;
}
string DoubleToStr(double valor, int casas, char separador) {
  char digitos[400];
  int n = std::snprintf(digitos, sizeof digitos, "%.*f", std::min(casas < 0 ? 2 : casas, 18), std::abs(valor));
  string texto(digitos, std::size_t(n));
  for (auto p = std::min(texto.find('.'), texto.size()); p > 3; p -= 3) texto.insert(p - 3, ",");
  if (valor < 0) texto.insert(0, "-");
  if (separador == ',') texto = Cada(texto, [](char c) { return c == ',' ? '.' : c == '.' ? ',' : c; });
  return texto;
}
DataHora MyStrToDateTime(const string& t) {
  auto texto = StrAtRight(t, " ");
  auto data = ParseDate(StrLeft(texto, 10));
  auto hora = Trim(StrAPartir(texto, 11));
  if (!data || (!hora.empty() && HoraNaTela(hora).empty())) return {};
  return std::chrono::local_days(*data) + std::chrono::seconds(TempoStr(hora));
}
string StrTempo(int segundos) {
  if (segundos <= 0) return "";
  auto horas = segundos / 3600;
  return (horas ? std::to_string(horas) + ":" : "") + StrZero(segundos / 60 % 60, 2) + ":" + StrZero(segundos % 60, 2);
}
int TempoStr(const string& t) {
  auto texto = Trim(t);
  int segundos = StrToIntZero(StrRight(texto, 2)), minutos = 0, horas = 0;
  if (texto.size() > 3) {
    texto.resize(texto.size() - 3);
    minutos = StrToIntZero(StrRight(texto, 2));
  }
  if (texto.size() > 3) horas = StrToIntZero(texto.substr(0, texto.size() - 3));
  return horas * 3600 + minutos * 60 + segundos;
}

struct Romano {
  int valor;
  const char* letras;
};
constexpr Romano romanos[] = {{1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"}, {90, "XC"}, {50, "L"},
    {40, "XL"}, {10, "X"}, {9, "IX"}, {5, "V"}, {4, "IV"}, {1, "I"}};
int RomanToInt(const string& t) {
  auto texto = UpperCase(t);
  bool negativo = texto.starts_with('-');
  int soma = 0, anterior = 0;
  for (auto c = texto.rbegin(); c != texto.rend() - negativo; ++c) {
    auto letra = std::ranges::find_if(romanos, [&](auto& r) { return r.letras == string(1, *c); });
    if (letra == std::end(romanos)) return 0;
    soma += letra->valor < anterior ? -letra->valor : letra->valor;
    anterior = letra->valor;
  }
  return negativo ? -soma : soma;
}
string IntToRoman(int n) {
  string texto;
  for (auto& r : romanos)
    for (; n >= r.valor; n -= r.valor) texto += r.letras;
  return texto;
}

// ---- names and streets

string SexoPeloNome(const string& nome) {
  // Those whose ending would say the other
  constexpr std::array<std::string_view, 10> homens{
      "ALCIDE", "ALI", "ARISTIDE", "BATISTA", "ELI", "JUCA", "LUCA", "NICOLA", "RENE", "ZECA"};
  constexpr std::array<std::string_view, 59> mulheres{"ABIGAIL", "AGNES", "ALICE", "AMARILIS", "ARACY", "BEATRIS",
      "CARMEM", "CARMEN", "CLARICE", "CONSUELO", "DAISY", "DEBORAH", "DORIS", "DULCE", "EDITH", "ELIS", "ESTER",
      "ESTHER", "GERTRUDES", "GLADYS", "GRACE", "HELEN", "INES", "INGRID", "IRACI", "IRIS", "ISABEL", "ISIS", "IVONE",
      "JENIFER", "JENNIFER", "JUDITH", "KELLY", "LAIS", "LILIAN", "LIZ", "LOURDES", "LUCI", "LUCY", "MABEL",
      "MARGARETH", "MERCEDES", "MIRIAM", "MIRIAN", "NANCI", "NANCY", "NOEMI", "RAQUEL", "RUTE", "RUTH", "SIMONE",
      "SOLANGE", "SUELY", "TAIS", "THAIS", "VIVIAN", "YASMIN", "YVONE", "ZENAIDES"};
  static_assert(std::ranges::is_sorted(homens) && std::ranges::is_sorted(mulheres));
  constexpr std::array finais{
      "A", "ETE", "BETH", "NICE", "TRIZ", "IDE", "LE", "LI", "REN", "ISE", "MARI", "MEIRE", "NE"};
  auto primeiro = UpperCase(nome.substr(0, nome.find(' ')));
  if (std::ranges::binary_search(homens, primeiro)) return "M";
  if (std::ranges::binary_search(mulheres, primeiro)) return "F";
  bool mulher = std::ranges::any_of(finais, [&](auto final) { return primeiro.ends_with(final); });
  return mulher && !primeiro.ends_with("ONE") ? "F" : "M";
}
string PrimeiroNome(const string& nome) {
  auto letras = SoLetra(nome);
  return UpperCase(letras.substr(0, letras.find(' ')));
}
string Sobrenome(const string& nome) {
  constexpr std::string_view kSufixos = "JR JUNIOR PRIMEIRO SEGUNDO TERCEIRO SOBRINHO FILHO NETO";
  auto letras = SoLetra(nome), ultimo = GetLastToken(letras);
  return kSufixos.find(ultimo) != kSufixos.npos && !letras.empty() ? GetLastToken(letras) : ultimo;
}
string RuaStringDeBusca(const string& t) {
  string busca = t.starts_with(' ') ? "%" : "", resto = t;
  for (auto palavra = GetToken(resto); !palavra.empty(); palavra = GetToken(resto)) busca += palavra + "%";
  return busca;
}

// ---- dates in a text

static string Formatada(const string& marca, DataHora data) {
  using namespace std::chrono;
  constexpr std::array meses{"janeiro", "fevereiro", "março", "abril", "maio", "junho", "julho", "agosto", "setembro",
      "outubro", "novembro", "dezembro"};
  constexpr std::array dias{"domingo", "segunda", "terça", "quarta", "quinta", "sexta", "sábado"};
  auto dia = floor<days>(data);
  year_month_day d(dia);
  hh_mm_ss hora(data - dia);
  auto dois = [](auto n) { return StrZero(static_cast<long long>(n), 2); };
  auto mes = FromUtf8(meses[unsigned(d.month()) - 1]), semana = FromUtf8(dias[weekday(dia).c_encoding()]);
  if (marca == "ampm" || marca == "ap")
    return string(hora.hours().count() < 12 ? "am" : "pm").substr(0, marca.size() / 2);
  if (marca == "d") return std::to_string(unsigned(d.day()));
  if (marca == "dd") return dois(unsigned(d.day()));
  if (marca == "m") return std::to_string(unsigned(d.month()));
  if (marca == "mm") return dois(unsigned(d.month()));
  if (marca == "mmm") return mes.substr(0, 3);
  if (marca == "mmmm") return mes;
  if (marca == "yy") return dois(int(d.year()) % 100);
  if (marca == "yyyy") return std::to_string(int(d.year()));
  if (marca == "dddd") return semana;
  if (marca == "ddddd") return semana + (weekday(dia) == Saturday || weekday(dia) == Sunday ? "" : "-feira");
  if (marca == "hh") return dois(hora.hours().count());
  if (marca == "nn") return dois(hora.minutes().count());
  return dois(hora.seconds().count());
}
static bool Desloca(DataHora& data, const string& deslocamento) {  // "+3", "-10", ".2": the next Monday
  using namespace std::chrono;
  if (deslocamento.empty()) return true;
  int n = StrIsNumber(deslocamento.substr(1)) ? StrToIntZero(deslocamento.substr(1)) : -1;
  if (deslocamento[0] == '+' && n >= 0 && n <= 9) return data += days(n), true;
  if (deslocamento[0] == '-' && n >= 1 && n <= 10) return data -= days(n), true;
  if (deslocamento[0] != '.' || n < 1 || n > 7) return false;
  data += weekday(unsigned(n - 1)) - weekday(floor<days>(data));
  return true;
}
string StrSubstituiData(const string& t, DataHora data) {
  constexpr std::array marcas{
      "ampm", "ap", "d", "dd", "m", "mm", "mmm", "mmmm", "yy", "yyyy", "dddd", "ddddd", "hh", "nn", "ss"};
  string texto;
  for (std::size_t i = 0; i < t.size();) {
    auto fim = t[i] == '<' ? t.find("/>", i) : t.npos;
    auto escrita = fim == t.npos ? "" : t.substr(i + 1, fim - i - 1);
    auto nome = escrita.substr(0, escrita.find_first_of("+-."));
    auto marca = Cada(nome, Menor);
    auto dia = data;
    bool maiusculas = nome == Cada(nome, Maior), inicial = nome == StrWordMM(nome);
    bool vale = std::ranges::find(marcas, marca) != marcas.end() && (nome == marca || maiusculas || inicial) &&
                Desloca(dia, escrita.substr(nome.size()));
    if (!vale) {
      texto += t[i++];
      continue;
    }
    auto valor = Formatada(marca, dia);
    texto += nome == marca ? valor : maiusculas ? Cada(valor, Maior) : StrWordMM(valor);
    i = fim + 2;
  }
  return texto;
}

}  // namespace funcoes_string
