// The balance of a card, and its top-up: the host approves it, then its data are written onto the card.
#include "modules/loyalty/abrel/reader.h"

namespace abrel {

static std::string Reais(std::uint32_t centavos) { return Dollar(std::to_string(centavos)); }
static void GravaSaldos(const Leitor& leitor) {
  Grava({{DORSEL_SALDO_COMUM, Reais(leitor.saldoComum)}, {DORSEL_SALDO_TRANSPORTE, Reais(leitor.saldo)}});
}

struct Saldos : Panel {
  explicit Saldos(Panel& painel) : Panel(painel, Column) { Visible = false; }
  Panel pnSaldo{*this, Line}, pnSaldoZarod{*this, Line};
  Label lbSaldo{pnSaldo, Msg(1232)}, lbValorSaldo{pnSaldo};
  Label lbSaldoZarod{pnSaldoZarod, Msg(1233)}, lbValorSaldoZarod{pnSaldoZarod};

  void Mostra(const Leitor& leitor) {
    lbValorSaldo.Caption = "R$" + Reais(leitor.saldo);
    lbValorSaldoZarod.Caption = "R$" + Reais(leitor.saldoComum);
    Visible = true;
    Application.ProcessMessages();
  }
};

// ---- the balance

struct TFrmCons_Saldo : TFrmMod {
  Saldos pnValores{pnCorpo};
  Panel pnBotoes{pnCorpo, Line};
  Button btEncerra{pnBotoes, Msg(330), &TFrmCons_Saldo::btEncerraClick};

  TFrmCons_Saldo() {
    lbTitulo.Caption = Msg(1227);
    pnBotoes.Visible = false;
  }
  void Consulta() {
    Show();
    Mostra(Msg(43));
    pnBotoes.Visible = LeCartao();
    Hide();
    pnBotoes.Visible ? ShowModal() : Encerra();
  }
  bool LeCartao() {
    Leitor leitor(*this);
    if (!leitor.LerAbrel(false)) return false;
    GravaSaldos(leitor);
    pnValores.Mostra(leitor);
    return true;
  }
  void FormActivate() override {
    if (pnBotoes.Visible) lbMensagem.Caption = Msg(1242);
  }
  void btEncerraClick() {
    Grava({{DORSEL_STATUS_TRANSACAO, "0"}, {DORSEL_MENSAGEM_OPERADOR, Msg(1228)}});
    Encerra();
  }
};
int FrmCons_Saldo(Form* chamador) {
  CreateForm<TFrmCons_Saldo>()->Consulta();
  return chamador->ModalResult = mrOk;
}

// ---- the top-up

constexpr TDescritorTransacao TrnRecargaAbrel{240, INTEIRO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_CODIGO_PRODUTO, KALVOR_SUBFUNCAO, KALVOR_CARTAO,
        {DORSEL_VALOR_TOTAL, 4}, KALVOR_DADOS_EMV}};

static std::string ValorEscolhido() { return Dollar(RemoveFormato(LeCampo(DORSEL_VALOR_TOTAL))); }

static void VerificaGravaValorRecarga() {
  // A product of fixed value goes without an amount. The POS must not hear that it costs nothing.
  bool comValor = !LeCampo(DORSEL_VALOR_TOTAL).empty();
  if (comValor && NumeroDe(KALVOR_QTD_SERVICO_Q) == 0) Grava(DORSEL_VALOR_RECARGA, ValorEscolhido());
  std::string registro;
  for (unsigned i = 0; KalvorLeCampoMaxLen(KALVOR_REGISTROS_Q, i, registro) >= 0; ++i)
    if (registro.size() < 16 && registro.starts_with("008"))
      return void(Grava(DORSEL_VALOR_RECARGA, registro.substr(3)));
}

static void GravaCupomDeTeste() {
  const std::string risco(38, '='), branco(38, ' ');
  GravaLinhasDoCupom({risco, "      REDE PONTO CERTO SIMULADO       ", branco, "        COMPROVANTE DE TESTES         ",
      branco, "      A RECARGA NAO FOI EFETUADA      ", branco, "                               (Trivo)", risco});
}

class TFrmRecAbrel_Trn : public TFrmConfirma<TFrmMod> {
 public:
  Label lbProduto{pnCaptura, Msg(1220)};
  ComboBox cbProduto{pnCaptura, {}, Msg(939) + " " + Msg(1075), &TFrmRecAbrel_Trn::cbProdutoChange};
  Label lbValor{pnCaptura, Msg(546)};
  ValorTransacao edValor{{DORSEL_VALOR_TOTAL, 26}, pnCaptura, 12, Msg(26)};
  Saldos pnValores{pnCaptura};

  TFrmRecAbrel_Trn() {
    lbTitulo.Caption = Msg(1222);
    pDescritorTrn = TrnRecargaAbrel;
    edValor.Visible = false;
    edValor.reabre = true;
    for (auto& produto : produtos_) cbProduto.Items.emplace_back(produto.descricao);
  }
  bool ValidaCamposForm() override {
    return cbProduto.Chosen() ? TFrmConfirma::ValidaCamposForm() : Recusa(1221, cbProduto);
  }
  bool GravaCamposKalvor() override {
    return Grava({{KALVOR_REDE_DESTINO, kRede}, {DORSEL_VALOR_TOTAL, edValor.Visible ? edValor.Valor() : ""},
        {DORSEL_CODIGO_PRODUTO, Escolhido().codigo},
        {DORSEL_DESCRICAO_PRODUTO_ESCOLHIDO, PreencherBrancosDireita(Escolhido().descricao, 25)},
        {KALVOR_SUBFUNCAO, "02"}});
  }

 protected:
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    Recarrega();
    pnValores.Visible = false;
    auto texto = Trim(LeCampo(DORSEL_MENSAGEM_OPERADOR));
    bool semLeitora = texto == Trim(Msg(1229));
    Mostra(semLeitora ? texto : texto.empty() ? Msg(1242) : texto + " - " + Msg(1242));
    Delay(3000);
    Encerra();
  }

 private:
  void Recarrega() {  // leaves the answer in the fields
    constexpr std::size_t kMaiorRecarga = 513;
    Leitor leitor(*this);
    if (!leitor.LerAbrel(true)) return;
    Grava({{KALVOR_CARTAO, leitor.cartao}, {KALVOR_DADOS_EMV, leitor.dados}});
    pnValores.Mostra(leitor);
    if (!VerificaSolicitaConfirmacaoPinpad()) return void(PresetaRecusa());
    if (VerificaAutorizaTransacao() != 0) return;

    auto recarga = TrataServicoXAbrel('B', kMaiorRecarga);
    if (!recarga || !leitor.GravaRecargaAbrel(*recarga)) {
      KalvorEnviarFinalizacaoEx(KALVOR_DESFAZ);
      return void(PresetaRecusa(1234));
    }
    VerificaGravaValorRecarga();
    GravaSaldos(leitor);
    if (leitor.simulado) GravaCupomDeTeste();
  }
  bool VerificaSolicitaConfirmacaoPinpad() {
    if (Escolhido().valorFixo) return true;
    Mostra(Msg(315));
    int resposta = ObtemConfirmacao(PreencherBrancosDireita(Msg(1238), 16).substr(0, 16) + "R$" + ValorEscolhido());
    Mostra(Msg(43));
    if (resposta != 0 && resposta != kClienteRecusou) Caixa(Formata(Msg(302), {resposta}));
    return resposta == 0;
  }
  const Produto& Escolhido() const { return produtos_.at(std::size_t(cbProduto.ItemIndex)); }
  void cbProdutoChange() { edValor.Visible = cbProduto.Chosen() && Escolhido().pedeValor; }

  const std::vector<Produto>& produtos_ = Estado<TAbrelMain>().produtos;
};
int FrmRecAbrel_Trn(Form* chamador) { return CriaExecutaForm<TFrmRecAbrel_Trn>(chamador); }

}  // namespace abrel
