// Text routines for whoever prints, searches or sorts what customers are called and where they live. Texts are
// Windows-1252; positions count from 1, and 0 means "not found". No routine keeps anything.
#pragma once

#include <chrono>
#include <cstdint>
#include <string>

namespace funcoes_string {

using std::string;
using DataHora = std::chrono::local_seconds;

// ---- checksums, coding, escaping
std::uint32_t CRC32(const string& t);
string URLEncode(const string&t), URLDecode(const string&t);  // the second throws on "%" without two digits
void ParseURL(
    const string& url, string& protocolo, string& usuario, string& senha, string& host, string& porta, string& caminho);
string StrToRTF(const string& t);
string StringToRTF(string* saida, const string& t);                 // into `saida`, in place of what it held
string StringToHexa(const string&t), HexaToString(const string&t);  // "@ERRO@" for what is not hexadecimal
void StringToHexaAppend(string& saida, const string& t);
string ColorToStr(std::uint32_t cor);  // lowest byte first
std::uint32_t StrToColor(const string& t);

// ---- searching and cutting
int PosBM(const string& padrao, const string& t);
int PosBMApartir(int de, int ate, const string& padrao, const string& t);  // matches that start there
int StrPosRight(const string& padrao, const string& t);
string StrAtLeft(const string&t, const string&padrao), StrAtRight(const string&t, const string&padrao);
string StrEntreChar(const string& t, char primeiro, char ultimo);
string StrEntreCharN(const string& t, char primeiro, char ultimo, int inicio);
string SubStr(const string& t, int de, int ate);  // without the character at `ate`
string StrLeft(const string&t, int n), StrRight(const string&t, int n), StrAPartir(const string&t, int posicao);
string StrReplace(const string& t, const string& velho, const string& novo);
string StrSubstitui(const string& novo, const string& velho, const string& t);
string StrSubstituiPrimeira(const string& novo, const string& velho, const string& t);
string StrStuff(const string& t, int posicao, int quantos, const string& novo);
// The value behind a key in "key=value;key=value"; with I, letter case counts; Strip takes both out of the text.
string StrParseVar(const string& t, const string& chave, const string& separador);
string StrParseVarI(const string& t, const string& chave, const string& separador);
string StrStripParseVar(string& t, const string& chave, const string& separador);
string StrStripParseVarI(string& t, const string& chave, const string& separador);
string GetToken(string&t), GetLastToken(string&t);

// ---- filtering, padding, letter case
string StrSoNumero(const string&t), StrSoAlpha(const string&t), StrSoAlphaNumero(const string&t);
string StrSoMenores(char limite, const string& t);
string SoLetra(const string&t), StrSemAcento(const string&t), StrReverse(const string&t);
string StrNormaliza(const string& t);                           // every "\" twice
string StrClearNP(const string& t, int& inicio, int& quantos);  // without the marks of an editor's view
string StrReplicate(const string&t, int n), StrSpace(int n);    // at most 249 characters
string StrComplete(const string&t, int n), StrAlinha(const string&t, int n);
string StrZero(long long numero, int n), StrZeroEsquerda(const string&t, int n);
string StrPadl(const string&t, int n, char c), StrPadr(const string&t, int n, char c);
string StrWordMM(const string&t), MM(const string&t);  // a word, a name in proper case
string QuotedString(const string&t, char aspas), ExtractQuotedString(const string&t, char aspas);

// ---- tests and conversions
bool StrEmpty(const string&t), StrIsNumber(const string&t);
bool Eh_Inteiro(const string&t), Eh_Float(const string&t), Eh_Data(const string&t), Eh_Marketing(const string&t);
int StrToIntZero(const string& t);
string IntToStrSignal(int n);
double StrToDouble(const string& t);                          // "1.234,56" and "1,234.56" alike
string DoubleToStr(double valor, int casas, char separador);  // ',': as "1.234,56", otherwise "1,234.56"
DataHora MyStrToDateTime(const string& t);                    // of "x dd/mm/yyyy hh:mm:ss"; time 0 when it is none
string StrTempo(int segundos);                                // "1:02:05"
int TempoStr(const string& t);
int RomanToInt(const string& t);
string IntToRoman(int n);
string SexoPeloNome(const string& nome);  // "M" or "F"
string PrimeiroNome(const string&nome), Sobrenome(const string&nome);
string RuaStringDeBusca(const string& t);
string StrSubstituiData(const string& t, DataHora data);  // "<dd/>", "<mm+3/>", "<Dddd.2/>"

}  // namespace funcoes_string
