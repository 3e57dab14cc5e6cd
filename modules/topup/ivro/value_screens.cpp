// The value of the top-up: one out of the host's list, or typed within a range.
#include "modules/topup/ivro/ivro.h"

namespace ivro {
namespace {

// The reply of the top-up consultation has fixed columns. Nothing: it is cut, and half an amount would be another one.
std::optional<TConsultaValores> OrganizaDadosRecarga() {
  TConsultaValores consulta;
  Registro r{LeCampo(KALVOR_REGISTROS_SERVICO), 1};
  consulta.subconta = Trecho(r.dados, 2, 2)[0];
  ++r.posicao;
  ValorRecarga faixa{.faixa = true, .minimo = r(12), .maximo = r(12)};
  if (Numero(faixa.minimo, 0) != 0 || Numero(faixa.maximo, 0) != 0) consulta.faixas.push_back(faixa);
  auto quantos = Numero(r(2), -1);
  for (int i = 0; i < quantos; ++i) consulta.fixos.push_back({.valor = r(12)});
  if (!r.Acabou() && r(1) == "S")
    for (auto& fixo : consulta.fixos) fixo.bonus = r(12);
  if (quantos < 0 || r.posicao > r.dados.size()) return {};
  std::erase_if(consulta.fixos, [](auto& fixo) { return !VerificaSeStringNumerica(fixo.valor); });
  return consulta;
}

DescricaoValor Descreve(const ValorRecarga& v, const TIvroMain& modulo) {
  DescricaoValor d;
  d.sChaveVlRecarga = v.chave;
  if (!v.faixa) d.v_bonus = v.bonus;
  if (!modulo.bConsultaValoresHabilitado || (v.faixa && !modulo.emCache)) return d;
  d.sCustoRecarga = v.custo;
  d.sPeriodoValidade = v.validade;
  d.sMsgInfoRecarga = v.mensagem;
  d.sValorBonusRecarga = EmReais(v.bonus);
  d.sPorcentagemBonusRecarga = v.BonusEmPorcentagem();
  d.sPeriodoValidadeBonus = v.validadeBonus;
  if (v.faixa) {
    d.sDescricaoBonus = modulo.ConsultaValor.ObtemDescricaoBonus(v.tipoBonus);
  } else {
    d.sBonusSms = v.bonusSms;
    d.sBonusPontos = v.bonusPontos;
  }
  return d;
}

struct TFrmValor : TFrmCapIvroMod {
  void ChamaProximoFormulario() {
    if (&fluxo == &kCelular)
      FrmTelDV_Cap(this);
    else if (&fluxo != &kOutrosProdutos || PerguntaDoHost())
      FrmRecargaSR_Trn(this);
  }
};

struct TFrmValVar_Cap : TFrmValor {
  ValorVariavel edValor{pnCaptura, modulo.faixa.minimo, modulo.faixa.maximo};

  TFrmValVar_Cap() {
    nome = Formata("FrmValVar%s_Cap", {fluxo.nome});
    lbTitulo.Caption = Msg(982);
  }
  void IniciaCamposForm() override {
    TFrmValor::IniciaCamposForm();
    if (&fluxo == &kCelular) ExibeMensagemMemo(MemoResumoCartao, Msg(977), 607, 0, 41);
  }
  void Estrada() override {
    Rastro rastro("btConfirmaClick - FrmValVar_Cap");
    if (ValidaCamposForm() && GravaCamposKalvor()) ChamaProximoFormulario();
  }
};

struct TFrmSelVal_Cap : TFrmValor {
  ListaValores cb_Valores{pnCaptura, modulo.Valores()};

  TFrmSelVal_Cap() {
    nome = Formata("FrmSelVal%s_Cap", {fluxo.nome});
    lbTitulo.Caption = Msg(986);
    if (modulo.bConsultaValoresHabilitado)
      cb_Valores.OnChange = &TFrmSelVal_Cap::cb_ValoresChange;
    else
      cb_Valores.nomeFaixa = Msg(988);
  }
  void IniciaCamposForm() override {
    if (!modulo.bConsultaValoresHabilitado) {
      auto consulta = OrganizaDadosRecarga();
      if (!consulta) return void(Encerra(989));
      modulo.ConsultaRecarga = *consulta;
    }
    TFrmValor::IniciaCamposForm();
    TelaInicial();
    if (cb_Valores.Items.empty()) Encerra(993);
  }
  void TelaInicial() { MemoResumoCartao.Lines = Cabecalho(modulo.Titulo(fluxo.resumo), fluxo.rotulo, 47); }
  void cb_ValoresChange() {
    if (!cb_Valores.Chosen()) return;
    TelaInicial();
    TextosValores online{.validade = Msg(1426), .bonus = Msg(1424), .resumidos = true};
    for (auto& linha : modulo.ConsultaValor.Detalhes(cb_Valores.Escolhido(), modulo.emCache ? TextosValores{} : online))
      MemoResumoCartao.Lines.push_back(linha);
  }

  void Estrada() override {
    Rastro rastro("btConfirmaClick - FrmSelVar_Cap");
    if (!ValidaCamposForm()) return;
    auto& valor = cb_Valores.Escolhido();
    modulo.escolhido = Descreve(valor, modulo);  // all of it: an earlier choice may have promised a bonus
    if (valor.faixa) {
      modulo.faixa = valor;
      Limpa({DORSEL_VALOR_TOTAL});
      return void(Abre<TFrmValVar_Cap>(this));
    }
    Grava(DORSEL_VALOR_TOTAL, RemoveFormato(Dollar(valor.valor)));
    std::optional<Rastro> doCelular;
    if (&fluxo == &kCelular) doCelular.emplace("ChamaProximoFormulario - " + Name);
    ChamaProximoFormulario();
  }
};

}  // namespace

int FrmSelVal_Cap(Form* chamador) { return Abre<TFrmSelVal_Cap>(chamador); }

}  // namespace ivro
