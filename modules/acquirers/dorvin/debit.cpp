// Debit sales: at once, pre-dated, in instalments by the shop or by the bank ("CDC"). None takes a service fee.
#include "common/host_values.h"
#include "modules/acquirers/dorvin/dorvin.h"

namespace dorvin {

constexpr TDescritorTransacao TrnDebitoVista{32, MERCADORIA,
    {KALVOR_REDE_DESTINO, "", {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, {KALVOR_TAXA_SERVICO, 4},
        KALVOR_CODIGO_SEGURANCA, KALVOR_VALOR_SAQUE}};
constexpr TDescritorTransacao TrnDebitoPreDatado{34, MERCADORIA,
    {KALVOR_REDE_DESTINO, "", {DORSEL_VALOR_TOTAL, 4}, {DORSEL_DATA_PREDATADO, 5}, KALVOR_CARTAO, KALVOR_BLOCO_SENHA,
        "0", {KALVOR_TAXA_SERVICO, 4}, KALVOR_CODIGO_SEGURANCA, KALVOR_TIPO_GARANTIA}};
constexpr TDescritorTransacao TrnDebParcComEntrada{36, MERCADORIA,
    {KALVOR_REDE_DESTINO, "", {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, {"2", '\4'},
        {KALVOR_INTERVALO_PARCELAS, '\4'}, {DORSEL_NUM_PARCELAS, '\4'}, KALVOR_MES_FECHADO}};
constexpr TDescritorTransacao TrnDebitoParcelado{38, MERCADORIA, TrnDebParcComEntrada};
constexpr TDescritorTransacao TrnDebitoParcelaCDC{40, MERCADORIA,
    {KALVOR_REDE_DESTINO, "", {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, "", DORSEL_NUM_PARCELAS,
        {DORSEL_DATA_PREDATADO, 7}, KALVOR_TAXA_SERVICO, KALVOR_CODIGO_SEGURANCA}};

static int Intervalo() { return int(Dito(LeCampo(KALVOR_INTERVALO_PARCELAS)).value_or(30)); }  // in days
static void GravaParcelas(const std::string& primeira, const std::string& valor, int quantas) {
  Grava(DORSEL_NUM_PARCELAS, quantas);
  GeraParcelas(primeira, valor, std::to_string(quantas), std::to_string(Intervalo()), "0");
}

struct TFormDebito : TFormTrans {
  using TFormTrans::TFormTrans;
  EditTaxa edTaxaDeServico{pnCaptura};
};

struct TFormDebitoAVista : TFormDebito {
  TFormDebitoAVista() : TFormDebito("DÉBITO À VISTA"_w) {
    if (modulo.convenio) lbTitulo.Caption = "CONVÊNIO"_w;
    confirmaSozinha = true;
  }
  bool Operacao() override {
    GravaParcelas(DateText(Today()), edValor.Text(), 1);
    return Executa(TrnDebitoVista, kCartao);
  }
};

static int VerificaDataPreDatadoDorvin(const std::string& data) {  // -1 no date or too early, 1 too late
  constexpr int kResultados[] = {0, -1, 1};
  return kResultados[VerificaDataPreDatado(data)];
}
struct TFormDebitoPreDatado : TFormDebito {
  EditData edDataLancamento{pnCaptura, "Data de Lancamento:", "Digite a Data de Lançamento"_w};

  TFormDebitoPreDatado() : TFormDebito("DÉBITO PRÉ-DATADO"_w) {
    edDataLancamento.SetText(ConverteData(LeCampo(KALVOR_DATA_SUGERIDA_PREDATADO), 0, "/"));
  }
  bool ValidaCamposForm() override {
    int erro = VerificaDataPreDatadoDorvin(edDataLancamento.Text());
    return erro == 0 || Erro(erro < 0 ? "Data Inválida."_w : std::string("Excede prazo."), edDataLancamento);
  }
  bool Operacao() override {
    Limpa({KALVOR_TIPO_GARANTIA});
    GravaParcelas(edDataLancamento.Text(), edValor.Text(), 1);
    return Executa(TrnDebitoPreDatado, kCartao);
  }
};

// ---- in instalments

struct TFormParcelada : TFormDebito {
  EditParcelas edNumParcelas{pnCaptura};
  EditPrimeiraData edDataPrimLancamento{pnCaptura};

  TFormParcelada(const std::string& titulo, long long maximo) : TFormDebito(titulo) {
    edNumParcelas.Propoe(std::max({NumeroDe(DORSEL_NUM_PARCELAS), NumeroDe(KALVOR_NUM_MIN_PARCELAS), 2LL}), maximo);
  }
};

static bool Parcelada(int cartao) {
  return TransacoesHabilitadas(cartao, DORSEL_TRANSACAO_HABILITADA_DEBITO_PARCELADO);
}

struct TFormParceladaLojista : TFormParcelada {
  EditOpcao edUmaParcelaVista{pnCaptura, "1ª Parcela à Vista:"_w, "1 : Sim       2 : Não"_w,
      "Digite 1 para parcela à Vista e 2 para parcela à Prazo"_w, So<'1', '2'>};

  TFormParceladaLojista() : TFormParcelada("DÉBITO PARCELADA PELO LOJISTA"_w, MaximoDeParcelas()) {
    bool agora = Parcelada(KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_VISTA),
         depois = Parcelada(KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_SENTRADA);
    edDataPrimLancamento.Enabled = false;
    edUmaParcelaVista.Visible = edUmaParcelaVista.lbLegenda.Visible = agora == depois;
    edUmaParcelaVista.OnChange = [this] {
      auto dias = ComEntrada() ? 0 : Intervalo();
      edDataPrimLancamento.SetText(DateText(MaisDias(Today(), dias)));
    };
    edUmaParcelaVista.SetText(depois && !agora ? "2" : "1");
    edNumParcelas.Enabled = bPermiteAlterarDados && SemParcelasNoPedido();
    if (!edNumParcelas.Enabled) foco = &btConfirma;
  }
  bool ComEntrada() const { return edUmaParcelaVista.Text() == "1"; }
  bool ValidaCamposForm() override {
    if (!ValidaParcelas(edNumParcelas, 2, VerificaNumeroParcelas(edNumParcelas.Text(), 2))) return false;
    return !edUmaParcelaVista.Text().empty() || Erro("Opção de parcelamento inválida"_w, edUmaParcelaVista);
  }
  bool Operacao() override {
    Grava(KALVOR_MES_FECHADO, "0");
    GravaParcelas(edDataPrimLancamento.Text(), edValor.Text(), edNumParcelas.Valor());
    return Executa(ComEntrada() ? TrnDebParcComEntrada : TrnDebitoParcelado, kCartao);
  }
};

struct TFormParceladaCDC : TFormParcelada {
  TFormParceladaCDC() : TFormParcelada("CDC DÉBITO"_w, PegaNumMaxParcelaCDC()) {
    edNumParcelas.Enabled = edDataPrimLancamento.Enabled = bPermiteAlterarDados;
  }
  bool ValidaCamposForm() override {
    return ValidaParcelas(edNumParcelas, 1, VerificaNumeroParcelasCDC(edNumParcelas.Text())) &&
           ValidaPrimeiraData(edDataPrimLancamento);
  }
  bool Operacao() override {
    // The bank finances the whole amount and sets the days, so the POS must not hear of its own.
    Limpa({DORSEL_VALOR_ENTRADA, DORSEL_DATA_PREDATADO});
    Grava({{KALVOR_MES_FECHADO, "0"}, {DORSEL_NUM_PARCELAS, edNumParcelas.Text()},
        {DORSEL_DATA_PREDATADO, edDataPrimLancamento.Valor()}});
    return Executa(TrnDebitoParcelaCDC, kCartao);
  }
};

// ---- the menu

struct TFormTransDebito : TFormTrans_Mnu {
  Tela* Imediata() override { return modulo.convenio ? &CriaExecutaForm<TFormDebitoAVista> : nullptr; }
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = "DORVIN - CHEQUE ELETRÔNICO"_w;
    lbTitulo.Caption += modulo.convenio ? std::string(" (CONVÊNIO)"_w) : std::string(" (DÉBITO)"_w);
    opcoes = {
        {"À Vista"_w, CriaExecutaForm<TFormDebitoAVista>, DebitoVistaHabilitado()},
        {"Pré-Datado"_w, CriaExecutaForm<TFormDebitoPreDatado>, DebitoPreDatadoHabilitado()},
        {"Parcelada Lojista", CriaExecutaForm<TFormParceladaLojista>, DebitoParceladoHabilitado()},
        {"Parcelada CDC", CriaExecutaForm<TFormParceladaCDC>, VendaCDCHabilitada()},
        {"Consulta CDC", FormConsultaDebito, ConsultaCDCHabilitada()},
    };
  }
};
int FormTransDebito(Form* chamador) { return CriaExecutaForm<TFormTransDebito>(chamador); }

}  // namespace dorvin
