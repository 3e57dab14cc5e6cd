#include "pinpad/package/card_fields.h"

namespace pinpad {

void GravaSegredo(unsigned id, std::string_view valor) {
  int code = KalvorGravaCampo(std::uint16_t(id), 0, valor.data(), std::uint16_t(valor.size()));
  if (code < 0) throw FieldError(id, code, true);
}

void EsqueceSenha() {
  state.Passo = PassoDoChip::kNenhum;
  state.JaColetouSenha = false;
  Grava({{KALVOR_BLOCO_SENHA, ""}, {KALVOR_KSN_SENHA, ""}});
}

void LimpaDadosCartao() {
  auto lido = LeCampo(KALVOR_CARTAO_LIDO);
  for (auto id : {KALVOR_TRILHA_2, KALVOR_TRILHA_1, KALVOR_DATA_VENCIMENTO_CARTAO, KALVOR_TRILHAS_CRIPTOGRAFADAS,
           KALVOR_DADOS_EMV, KALVOR_IDENTIFICACAO_POSITIVA})
    Grava(id, "");
  if (lido != "1" && lido != "2") Grava(KALVOR_SERVICO_6, "");
  bool mantemNumero = lido == "1" && EhCartaoDigitado();
  if (!mantemNumero) Grava(KALVOR_CARTAO, "");
  Grava(KALVOR_INDICADOR_FALLBACK, "0");
}

void GravaTrilhas(const PPOutput& trilha1, const PPOutput& trilha2, const PPOutput& trilha3) {
  auto um = Trimmed(Text(trilha1), " "), dois = Trimmed(Text(trilha2), " "), tres = Trimmed(Text(trilha3), " ");
  Grava(KALVOR_TIPO_OPERACAO_CARTAO, "1");
  Secret imagem;
  imagem.reserve(dois.size() + 1 + um.size());  // or growing would leave a copy behind
  imagem += dois;
  if (!um.empty()) {
    imagem += '\x04';
    imagem += um;
    GravaSegredo(KALVOR_TRILHA_1, um);
  }
  GravaSegredo(KALVOR_TRILHA_2, dois);
  GravaSegredo(KALVOR_CARTAO, imagem);
  if (!tres.empty()) GravaSegredo(KALVOR_DADOS_LEITORA_3, tres);
}

void GravaRegistroChip(std::string_view registro) {
  constexpr auto kSemContato = "50";
  Grava(KALVOR_MODO_ENTRADA_CARTAO, "");
  if (registro.empty()) return;
  std::string r(registro);
  auto codigo = Trecho(r, 33, 35), tipo = Trecho(r, 36, 37);
  Grava(KALVOR_DADOS_CHIP_CODIGO, Trim(codigo).empty() ? "" : codigo);
  if (tipo == kSemContato) {
    Grava(KALVOR_MODO_ENTRADA_CARTAO, tipo);
    tipo = "00";
  }
  Grava({{KALVOR_DADOS_CHIP_APLICACAO, Trim(Trecho(r, 1, 32))}, {KALVOR_TIPO_CARTAO, tipo},
      {KALVOR_DADOS_CHIP_INDICADOR, Trecho(r, 38, 38)}});
}

void GravaCartaoDigitado() {
  Grava({{KALVOR_TIPO_OPERACAO_CARTAO, "2"}, {KALVOR_TIPO_CARTAO, "99"}});
  // Of a card that was read and refused before
  for (auto id :
      {KALVOR_DADOS_CHIP_APLICACAO, KALVOR_DADOS_CHIP_CODIGO, KALVOR_DADOS_CHIP_INDICADOR, KALVOR_MODO_ENTRADA_CARTAO})
    Grava(id, "");
}

Secret FormataPanCartao(std::string_view trilha) { return Secret(trilha.substr(0, trilha.find('='))); }

bool TamanhoCartao::Aceita(std::size_t n) const {
  constexpr std::size_t kMenor = 6;
  return n <= std::size_t(maximo) && n >= (aceitaMenor ? kMenor : std::size_t(MIN_TAM_CARTAO));
}
TamanhoCartao LeTamanhoCartao() {
  IniFile ini("ClienteTrn.ini");
  bool menor = ini.Flag("RedeEspecial", "ModuloCartaoTamMinInferior") && NumeroDe(DORSEL_REDE_DESTINO) > 0;
  int maximo = menor ? int(ini.Number("RedeEspecial", "TamanhoMaximoCartao", MAX_TAM_CARTAO)) : MAX_TAM_CARTAO;
  return {menor, std::max(maximo, MAX_TAM_CARTAO)};
}

}  // namespace pinpad
