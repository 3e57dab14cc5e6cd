// The credit sale: at once or in instalments, on one screen.
#include "modules/acquirers/dorvin/dorvin.h"

namespace dorvin {

constexpr TDescritorTransacao TrnCompraCredito{56, MERCADORIA,
    {KALVOR_REDE_DESTINO, "", KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_TIPO_FINANCIAMENTO, KALVOR_CARTAO,
        {DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_PARCELAS, KALVOR_TAXA_SERVICO, KALVOR_DATA_VENCIMENTO_CARTAO, "0",
        {DORSEL_VALOR_ENTRADA, 4}, KALVOR_BLOCO_SENHA, KALVOR_CODIGO_SEGURANCA, KALVOR_COD_AUTORIZACAO}};

static bool Permite(int cartao) { return TransacoesHabilitadas(cartao, DORSEL_TRANSACAO_HABILITADA_CREDITO); }

class TFormVendaCredito : public TFormTrans {
 public:
  EditTaxa edTaxaDeServico{pnCaptura};
  EditParcelas edNumParcelas{pnCaptura};
  EditOpcao edTipoParcelamento{pnCaptura, "Tipo de Parcelamento:", "0 : Estab     1 : Adm",
      "Digite 0 se parcelada pelo Estab. ou 1 se parcelada pela Administradora de Crédito"_w, So<'0', '1'>};
  EditNumero edNumPreAutorizacao{
      pnCaptura, "Núm. Pré-Autorização:"_w, 10, "Digite o Número da Pré-Autorização (se for o caso)"_w};

  TFormVendaCredito() : TFormTrans("CARTÃO DE CRÉDITO"_w) {
    edTaxaDeServico.Enabled = ColetaHabilitada(KALVOR_MODO_COLETA_DADOS_TAXA);
    edNumParcelas.Propoe(loja_ || adm_ ? std::max(NumeroDe(DORSEL_NUM_PARCELAS), 1LL) : 1, MaximoDeParcelas());
    edNumParcelas.Enabled = bPermiteAlterarDados && SemParcelasNoPedido();
    edNumParcelas.OnChange = [this] { MudaParcelas(); };
    MudaParcelas();
    edNumPreAutorizacao.Enabled = PermiteAlterarCodigoPre();
    if (!edTaxaDeServico.Enabled && !edNumParcelas.Enabled) foco = &btConfirma;
    // The request may ask for more instalments than the card allows, or for another plan. The operator must see that
    // before it is charged.
    bool outroPlano = edNumParcelas.Valor() > 1 && pedido_ >= 0 && edTipoParcelamento.Text() != std::to_string(pedido_);
    confirmaSozinha = !outroPlano && edNumParcelas.Valor() == std::max(NumeroDe(DORSEL_NUM_PARCELAS), 1LL);
  }
  bool ValidaCamposForm() override {
    std::string proposta;
    double percentual = 0;
    IniciaTaxaServico(edValor.Text(), proposta, percentual);
    if (!ValidaTaxaServico(edValor.Text(), edTaxaDeServico.Text(), percentual))
      return Erro("Excede taxa.", edTaxaDeServico);
    // The host's limits are for instalments: the card can be charged at once whatever they say.
    bool noLimite = edNumParcelas.Valor() == 1 || VerificaNumeroParcelas(edNumParcelas.Text(), 1);
    if (!ValidaParcelas(edNumParcelas, 1, noLimite)) return false;
    return !edTipoParcelamento.Text().empty() || Erro("Opção de parcelamento inválida"_w, edTipoParcelamento);
  }
  bool Operacao() override {
    auto taxa = edTaxaDeServico.Centavos(), codigo = edNumPreAutorizacao.Text();
    Limpa({DORSEL_DATA_PREDATADO});  // a later day is one for a debit, and the POS must not hear that it got it here
    if (pedido_ >= 0) Grava(DORSEL_TIPO_PARCELAMENTO, edTipoParcelamento.Text());  // the POS hears which one it was
    Grava({{KALVOR_TAXA_SERVICO, Numero(taxa, 0) < 1 ? "" : taxa},
        {KALVOR_TIPO_FINANCIAMENTO, edTipoParcelamento.Text() == "1" ? "3" : "4"},
        {DORSEL_NUM_PARCELAS, edNumParcelas.Text()}, {KALVOR_COD_AUTORIZACAO, codigo.empty() ? "" : "CAUT:" + codigo}});
    return Executa(TrnCompraCredito, kCartao);
  }

 private:
  void MudaParcelas() {  // a single payment that the operator has typed is the shop's
    bool uma = edNumParcelas.Valor() <= 1, digitada = uma && edNumParcelas.Enabled, aberta = edTipoParcelamento.Enabled;
    edTipoParcelamento.Enabled = !digitada && loja_ && adm_;
    bool adm = !digitada && adm_ && (!loja_ || (pedido_ == 1 && !uma));
    if (!aberta || !edTipoParcelamento.Enabled || edTipoParcelamento.Text().empty())
      edTipoParcelamento.SetText(adm ? "1" : "0");
  }
  const long long pedido_ = NumeroDe(DORSEL_TIPO_PARCELAMENTO, -1);  // the plan that the POS wants, with the same keys
  const bool loja_ = Permite(KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_LOJISTA),
             adm_ = Permite(KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_ADM);
};

struct TFormTransCredito : TFormTrans_Mnu {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = "DORVIN - CHEQUE ELETRÔNICO (CRÉDITO)"_w;
    constexpr int kVendas[] = {KALVOR_TRANSACAO_HABILITADA_CARTAO_AVISTA,
        KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_LOJISTA, KALVOR_TRANSACAO_HABILITADA_CARTAO_PARC_ADM,
        KALVOR_TRANSACAO_HABILITADA_CARTAO_PRO_VISTA, KALVOR_TRANSACAO_HABILITADA_CARTAO_PRO_PARC};
    opcoes = {{"Venda", CriaExecutaForm<TFormVendaCredito>, std::ranges::any_of(kVendas, Permite)},
        {"Consulta", FormConsultaCredito, Permite(KALVOR_TRANSACAO_HABILITADA_CARTAO_CONSULTA_PARC)}};
  }
};
int FormTransCredito(Form* chamador) { return CriaExecutaForm<TFormTransCredito>(chamador); }

}  // namespace dorvin
