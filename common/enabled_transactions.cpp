// What the terminal, the POS and the host allow, what kind of card lies before us, and whether the PIN is asked.
#include <algorithm>
#include <cctype>

#include "common/zarod.h"

constexpr auto kFlagsModoColeta = 22u;

// ---- flag strings: the character of a position, the first being 1

static char Flag(unsigned campo, int posicao, char quandoVazio = '0') {
  auto flags = LeCampo(campo);
  if (flags.empty()) return quandoVazio;
  auto i = std::size_t(std::max(posicao, 1)) - 1;  // some callers count the first one as 0
  return i < flags.size() ? flags[i] : '0';
}

bool TransacoesHabilitadas(int cartao, int pdv) {
  return Flag(KALVOR_TRANSACOES_HABILITADAS_CARTAO, cartao, cartao <= 22 ? '1' : '0') > '0' &&
         TransacoesHabilitadasDorsel(pdv);
}
bool TransacoesHabilitadasDorsel(int pdv) { return Flag(DORSEL_TRANSACOES_HABILITADAS, pdv, '1') > '0'; }
bool TransacoesHabilitadasFarmacia(int posicao) {
  return Flag(DORSEL_TRANSACOES_HABILITADAS_FARMACIA, posicao, '1') > '0';
}
bool TransacoesHabilitadasXFarmacia(int posicao) { return Flag(DORSEL_TRANSACOES_HABILITADAS_X, posicao, '1') > '0'; }
bool TrataServicoC_TransacoesHabilitadasTerminal(int posicao) {
  return NumeroDe(KALVOR_QTD_SERVICO_C) <= 0 || Flag(KALVOR_SERVICO_C, posicao) == '1';
}
bool CompreSaqueHabilitado(int posicao) { return Flag(KALVOR_TRANSACOES_HABILITADAS_CARTAO, posicao) == '2'; }
bool ColetaHabilitada(int posicao) { return Flag(KALVOR_MODO_COLETA, posicao) > '0'; }

// ---- settings and items of the reply

bool PermiteAlterarDados() {
  auto item = VerificaServico5String("PCNF:");
  return item.empty() ? IniFile("ClienteTrn.ini").Flag("Trivo", "PermissaoAlteracaoDadosConfiguradosServidor", true)
                      : item[0] == '1';
}
bool PermiteAlterarCodigoPre() { return VerificaServico5("CPRE:", '1'); }
bool VerificaNovaAtivacaoGiftAtivada() { return IniFile("ClienteTrn.ini").Flag("Gift", "NovaAtivacao"); }
bool VerificaSeAlteracaoCampoValorHabilitado() { return NumeroDe(DORSEL_ACEITA_PARTE_DO_VALOR) == 1; }

// ---- the card

std::string NumeroCartao() {  // in front of what else a track holds
  auto cartao = Trim(LeCampo(KALVOR_CARTAO));
  return cartao.substr(0, cartao.find_first_not_of("0123456789"));
}
static long long TipoCartao() { return NumeroDe(KALVOR_TIPO_CARTAO, 0); }
bool EhCartaoChipComContato() { return TipoCartao() >= 1 && TipoCartao() <= 4; }
bool CartaoProcessaChip() { return EhCartaoChipComContato() || TipoCartao() == 6; }
bool EhCartaoEMV() { return TipoCartao() == 3 || TipoCartao() == 6; }
bool VerificaSeCartaoLidoCHIP() { return TipoCartao() != 0 && TipoCartao() != 99; }
bool EhCartaoDigitado() { return NumeroDe(KALVOR_TIPO_OPERACAO_CARTAO) == 2; }

// ---- the PIN

void SetaCapturaSenha(bool captura) {
  auto modos = LeCampo(KALVOR_MODO_COLETA);
  if (modos.size() < kFlagsModoColeta) modos.resize(kFlagsModoColeta, '0');
  auto& senha = modos[KALVOR_MODO_COLETA_DADOS_SENHA - 1];
  if (!captura || senha <= '0') senha = captura ? '1' : '0';  // above "1" it also says how the PIN is asked
  Grava(KALVOR_MODO_COLETA, modos);
}

static std::optional<bool> SenhaPelasRegrasDoHost(const std::string& codigo) {
  for (auto& item : {CapturaRetornoQ031Ex(codigo, "CAPSENHA:"),
           std::string(VerificaServico5("XSENHA:", '1') ? "0" : ""), VerificaServico5String("CAPSENHA:")})
    if (item.starts_with('0') || item.starts_with('1')) return item[0] == '1';
  return {};
}
bool bVerificaTrnEspecificaCapturaSenhaDiferenteDefault(const std::string& codigo) {
  auto regra = SenhaPelasRegrasDoHost(codigo);
  if (regra) SetaCapturaSenha(*regra);  // the pinpad package goes by it
  bool captura = regra.value_or(ColetaHabilitada(KALVOR_MODO_COLETA_DADOS_SENHA));
  GravaAudit(0, Formata("Captura de senha da transacao %s: %d", {codigo, int(captura)}));
  return captura;
}

// Keys are injected into a pinpad at most three times a day without success.
bool VerificaIniInjecaoChaves(int operacao) {
  constexpr auto kSecao = "InjecaoChaves", kData = "DataUltimaTentativaInjecao",
                 kTentativas = "NumeroTentativasSemSucesso";
  IniFile ini("Cliente.ini");
  auto hoje = DateText(Today());
  auto tentativas = ini.Text(kSecao, kData) == hoje ? ini.Number(kSecao, kTentativas) : 0;
  if (operacao == 1) return tentativas < 3;
  if (operacao == 2) ini.EraseKey(kSecao, kData), ini.EraseKey(kSecao, kTentativas);
  if (operacao == 3) ini.Set(kSecao, kData, hoje), ini.Set(kSecao, kTentativas, std::to_string(tentativas + 1));
  return true;
}
