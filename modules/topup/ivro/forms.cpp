// What all screens of the module share: their audit, queries, the way out, and the summary of the sale.
#include "modules/topup/ivro/ivro.h"

namespace ivro {

// The name is set before the base call, so the audit line below already carries that of the flow's
// own screen.
void TFrmMod::FormCreate() {
  if (!nome.empty()) Name = nome;
  modelo::TFrmMod::FormCreate();
  GravaAudit(0, "CriaExecutaForm - FormAtual : " + modulo.formAtual + " / FormProx : " + Name);
}
void TFrmMod::FormActivate() { GravaAudit(0, "FormActivate - Form: " + Name); }

// Both 0 and 1 count as an answer; any other result leaves at once, so the fields keep the refusal
// for the caller to pass on. After a success PresetaRecusa puts a refusal back, and interfaceMista
// is read anew, so the latest query decides it.
bool TFrmMod::Consulta(const TDescritorTransacao& consulta) {
  HelperExchange soConsulta(HelperExchange::kAsked);
  pDescritorTrn = consulta;
  int resultado = VerificaAutorizaTransacao();
  if (resultado != 0 && resultado != 1) return false;
  PresetaRecusa();
  modulo.interfaceMista = VerificaServico5String("VRSTRVN:") == "205";
  return true;
}
bool TFrmMod::PerguntaDoHost() { return RealizaPerguntasCamposLPergEx(modulo.TITULO_APLICACAO) == 0 || Encerra(); }

bool TFrmMod::DesfazEEncerra(bool limpaUpsell) {
  EnviaNaoConfirmacaoRecarga(limpaUpsell);
  return Encerra();
}
// The refusal has to be in the fields before DesfazEEncerra, which undoes the top-up first and
// then ends the request with what they hold.
void TFrmTrn_Mod::btRetornaClick() {
  Habilita(false);
  PresetaRecusa();
  DesfazEEncerra();
}

// ---- summaries

std::vector<std::string> Cabecalho(const std::string& titulo, int rotulo, int largura) {
  std::vector<std::string> linhas{titulo, ""};
  if (auto nome = Trim(LeCampo(DORSEL_NOME_OPERADORA)); !nome.empty()) linhas.push_back(Msg(rotulo) + " " + nome);
  for (auto& linha : linhas) linha = CentralizaMensagem(linha, largura);
  return linhas;
}
void TFrmCapIvroMod::IniciaCamposForm() {
  TFrmCap_Mod::IniciaCamposForm();
  MemoResumoCartao.Lines = Cabecalho(Msg(977), 607, 41);
}

static std::string TelefoneNoResumo() {
  auto numero = Trim(LeCampo(DORSEL_TELEFONE)), subconta = Trim(LeCampo(KALVOR_SUBCONTA));
  if (numero.empty()) return "";
  // Nine digits split after the fifth, others after the fourth: 987654321 gives 98765-4321 and
  // 98765432 gives 9876-5432. The inner min keeps the position within a shorter number, where
  // insert would throw.
  numero.insert(std::min<std::size_t>(numero.size() == 9 ? 5 : 4, numero.size()), "-");
  return "(" + LeCampo(DORSEL_DDD) + ")" + numero + (subconta.empty() ? "" : "   " + Msg(1430) + " " + subconta);
}

void ExibeMensagemMemo(Memo& memo, const std::string& titulo, int rotulo, int subtitulo, int largura) {
  constexpr int kUpsell = 2544, kEmDinheiro = 359, kEmCheque = 333;
  auto& modulo = Estado<TIvroMain>();
  auto& v = modulo.escolhido;
  auto escreve = [&](const std::string& texto) { memo.Lines.push_back(CentralizaMensagem(texto, largura)); };
  // A line whose value is empty is dropped whole, label included, so the calls below need not test
  // their fields first.
  auto linha = [&](const std::string& nome, const std::string& dado, const std::string& resto = {}) {
    if (!dado.empty()) escreve(nome + " " + dado + resto);
  };
  // The up-sell subtitle stays out of the title; it only picks 2545 over 546 as the label of the
  // amount.
  bool semSubtitulo = subtitulo == 0 || subtitulo == kUpsell;
  memo.Lines = Cabecalho(semSubtitulo ? titulo : titulo + " - " + Msg(subtitulo), rotulo, largura);
  linha(Msg(610), TelefoneNoResumo());
  linha(Msg(subtitulo == kUpsell ? 2545 : 546), EmReais(LeCampo(DORSEL_VALOR_TOTAL)),
      modulo.emCache ? "" : "   " + Msg(609) + " " + Dollar(v.v_bonus));
  linha(Msg(modulo.emCache ? 2146 : 1426), v.sPeriodoValidade, " " + Msg(1435));
  linha(Msg(1427), v.sBonusSms);
  linha(Msg(1428), v.sBonusPontos);
  // A bonus given as an amount wins over one given as a percentage; with neither, linha drops the
  // line.
  if (modulo.emCache || !v.sPorcentagemBonusRecarga.empty())
    linha(v.sDescricaoBonus.empty() ? Msg(609) : Formata(Msg(2131), {v.sDescricaoBonus}),
        v.sValorBonusRecarga.empty() ? v.sPorcentagemBonusRecarga : v.sValorBonusRecarga);
  linha(Msg(2132), v.sPeriodoValidadeBonus, " " + Msg(1435));
  linha(Msg(1425), EmReais(v.sCustoRecarga));
  if (!v.sMsgInfoRecarga.empty()) escreve(v.sMsgInfoRecarga);
  if (!modulo.ConsultaValor.mensagem.empty()) escreve(""), escreve(modulo.ConsultaValor.mensagem);
  if (subtitulo == kEmDinheiro || subtitulo == kEmCheque)
    for (auto& texto : {std::string(), Msg(978), Msg(subtitulo == kEmDinheiro ? 979 : 980)}) escreve(texto);
}

}  // namespace ivro
