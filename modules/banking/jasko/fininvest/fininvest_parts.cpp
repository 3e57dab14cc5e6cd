// Fininvest's document paid in parts: cash, a cheque, a debit card. Each is noted, and the form of the last one sends
// them all in one message.
#include "modules/banking/jasko/bills/bill_payments.h"
#include "modules/banking/jasko/fininvest/fininvest.h"

namespace jasko {

// ---- the message

void Partes::Grava(int subfuncaoDinheiro, const std::size_t (&mais)[3]) const {
  for (auto forma : {kDinheiro, kCheque, kDebito}) {
    ::Grava(KALVOR_TAMANHO_FORMA_PAGAMENTO, Texto(forma).size() + mais[forma], forma);
    ::Grava(KALVOR_INDICADOR_PAGAMENTO, subfuncaoDinheiro + forma, forma);
  }
  ::Grava({{KALVOR_VALOR_DINHEIRO, Texto(kDinheiro)}, {KALVOR_VALOR_CHEQUES, Texto(kCheque)},
      {KALVOR_VALOR_DEBITO, Texto(kDebito)}, {KALVOR_QTDE_CHEQUES, Tem(kDinheiro) + Tem(kCheque) + Tem(kDebito)}});
}
std::size_t TamanhoDe(std::initializer_list<unsigned> campos) {
  std::size_t tamanho = 0;
  for (auto campo : campos) tamanho += LeSegredo(campo).size();
  return tamanho;
}

static TDescritorTransacao TrnPagtoMultiplasFormas(const Partes& partes) {
  auto trn = kTransacao + Linhas({""}) + kDocumentosFininvest + Linhas({KALVOR_QTDE_CHEQUES});
  if (partes.Tem(kDebito))
    trn = trn + BlocoDaParte(kDebito) + Linhas({KALVOR_CODIGO_DEBITO}) + kRedeDoCartao +
          Linhas({{KALVOR_VALOR_DEBITO, 4}}) + kCartaoDeDebito + kDadosDoChip;
  if (partes.Tem(kDinheiro)) trn = trn + BlocoDaParte(kDinheiro);
  if (partes.Tem(kCheque)) trn = trn + BlocoDaParte(kCheque) + Linhas({Dado(0), Dado(1)});
  return trn;
}
static void GravaPartes(const Partes& partes) {
  constexpr std::size_t kSubfuncao = 2;
  Grava(KALVOR_CODIGO_DEBITO, "032");
  auto doDebito = 11 + kSubfuncao + partes.Texto(kDebito).size() +
                  TamanhoDe({KALVOR_CODIGO_DEBITO, KALVOR_CARTAO, KALVOR_BLOCO_SENHA, KALVOR_TAXA_SERVICO,
                      KALVOR_CODIGO_SEGURANCA, KALVOR_VALOR_SAQUE, KALVOR_IDENTIFICACAO_POSITIVA,
                      KALVOR_TRILHAS_CRIPTOGRAFADAS, KALVOR_DADOS_EMV, KALVOR_REDE_DESTINO});
  partes.Grava(16, {4, 7 + partes.linhaDoCheque.size(), doDebito});
  GravaDado(0, partes.tipoEntradaCheque);
  GravaDado(1, partes.linhaDoCheque);
}

// ---- the form of each part

namespace {

template <class Base, Forma kForma>
struct TParte : Base {
  Partes* partes = nullptr;  // this one among them

  explicit TParte(const char* titulo) {
    this->Define(titulo, kTransacao, "20");
    this->semCartao = true;
  }
  void IniciaCamposForm() override {
    Base::IniciaCamposForm();
    TFrmMod::Preenche(this->edValor, partes->Texto(kForma));
  }
  bool GravaCamposKalvor() override {
    KeepFields total{DORSEL_VALOR_TOTAL};
    return Base::GravaCamposKalvor();
  }
  long long ValorPedido() override {  // what the card pays, where one does
    return partes->Tem(kDebito) ? partes->valor[kDebito] : Base::ValorPedido();
  }
  int VerificaAutorizaTransacao() override {
    this->modulo.serie.GravaDocumentos(this->pDescritorTrn = TrnPagtoMultiplasFormas(*partes));
    GravaPartes(*partes);
    this->iDPCHIP = partes->iDPCHIP;
    return Base::VerificaAutorizaTransacao();
  }
  bool PagaTudoOuNada() override { return partes->Tem(kDebito); }
  void Anota() {
    if (partes->Soma() < this->modulo.serie.Total())
      this->ModalResult = mrYes;
    else if (this->modulo.h.PagTrnGen())
      FrmPagtoGen_Fin(this, *partes);
    else
      this->Conclui();  // with the second chip step of a debit part, whichever was the last
  }
};

struct TFrmPFN_Din_MFP : TParte<TFrmTrn_Mod, kDinheiro> {
  TFrmPFN_Din_MFP() : TParte(kEmDinheiro) {}
  void Estrada() override {
    if (PreparaCartao()) Anota();
  }
};

struct TFrmPFN_Chq_MFP : TParte<TFrmPgtChq_Trn, kCheque> {
  TFrmPFN_Chq_MFP() : TParte(kEmCheque) {}
  void Estrada() override {
    if (!PreparaCartao()) return;
    if (!ConsultaCheque()) {
      Caixa(LeCampo(DORSEL_MENSAGEM_OPERADOR), bxError);
      return PedeOutroCheque();
    }
    partes->tipoEntradaCheque = std::to_string(cbTipoEntrada.Escolhido());
    partes->linhaDoCheque = LinhaDoCheque();
    Anota();
  }
};

struct TFrmPFN_Deb_MFP : TParte<TFrmTrn_Mod, kDebito> {
  TFrmPFN_Deb_MFP() : TParte(kNoDebito) {}
  void Estrada() override {
    if (PreparaCartao() && (modulo.h.PagTrnGen() || PassaCartao())) Anota();
  }
  bool PassaCartao() {
    KeepFields total{DORSEL_VALOR_TOTAL};
    Grava(DORSEL_VALOR_TOTAL, partes->Texto(kDebito));  // the chip and the PIN are for the part
    partes->iDPCHIP = int(Numero(VerificaServico5String("DPCHIP:"), 0));
    if (!VerificaProcessaCartao() || !VerificaObtemDadosEmv()) return false;
    ExibeMsgPinpad(Msg(1091));
    if (!ClienteConfirmaValor(partes->Texto(kDebito))) return ModalResult = mrCancel, false;
    bool pedeSenha = RegistroFixo{LeCampo(KALVOR_SERVICO_1)}.Sim(15);
    return !pedeSenha || LerSenha(lbTitulo.Caption) == 0 || Encerra();
  }
};

// ---- how much

struct TFrmMFP_FIN : TFrmTrn_Mod {
  StringGrid STGFormasPagto{pnCaptura, {{220}, {120}}};
  Label lbValorParcial{pnCaptura, "Valor Parcial:"};
  EditValor edValorParcial{pnCaptura, 12, ""};
  Label lbValorFaltante{pnCaptura, "Valor Faltante:"};
  EditValor edValorFaltante{pnCaptura, 12, ""};
  Label lbValorPagto{pnCaptura, "Valor:"};
  EditValor edValorPagto{pnCaptura, 12, Msg(26)};

  Partes* anotadas = nullptr;
  Forma forma = kDinheiro;
  long long Faltante() const { return modulo.serie.Total() - anotadas->Soma(); }

  void IniciaCamposForm() override {
    constexpr const char* kNomes[] = {"Dinheiro", "Cheque", "Débito"_w};
    TFrmTrn_Mod::IniciaCamposForm();
    lbTitulo.Caption = "Confirmação de Valores"_w;
    edValor.Enabled = false;
    STGFormasPagto.RowCount = 4;
    STGFormasPagto.SetRow(0, {"Forma de Pagamento", "Valor (R$)"});
    int linha = 0;
    for (auto parte : {kDinheiro, kCheque, kDebito})
      if (anotadas->Tem(parte)) STGFormasPagto.SetRow(++linha, {kNomes[parte], Dollar(anotadas->Texto(parte))});
    Preenche(edValorParcial, std::to_string(anotadas->Soma()));
    Preenche(edValorFaltante, std::to_string(Faltante()));
    edValorPagto.SetText(edValorFaltante.Text());
  }
  void Estrada() override {
    auto valor = Numero(edValorPagto.Centavos(), 0);
    if (valor <= 0 || valor > Faltante()) {
      Caixa(Msg(790));
      edValorPagto.SetText(edValorFaltante.Text());
      return void(Repete(edValorPagto));
    }
    ModalResult = valor == modulo.serie.Total() ? PagaTudo(this, forma) : PagaParte(valor);
  }
  int PagaParte(long long valor) {
    auto partes = *anotadas;
    partes.valor[forma] = valor;
    auto prepara = [&](auto& form) { form.partes = &partes; };
    int resultado = forma == kCheque       ? CriaExecutaFormCom<TFrmPFN_Chq_MFP>(this, prepara)
                    : forma == kDebito     ? CriaExecutaFormCom<TFrmPFN_Deb_MFP>(this, prepara)
                    : valor < Faltante()   ? mrYes
                    : modulo.h.PagTrnGen() ? FrmPagtoGen_Fin(this, partes)
                                           : CriaExecutaFormCom<TFrmPFN_Din_MFP>(this, prepara);
    if (resultado == mrYes) *anotadas = partes;
    return resultado;
  }
};

}  // namespace

int FrmMFP_FIN(Form* chamador, Partes& partes, Forma forma, bool ultimaForma) {
  return CriaExecutaFormCom<TFrmMFP_FIN>(chamador, [&](auto& form) {
    form.anotadas = &partes;
    form.forma = forma;
    form.edValorPagto.Enabled = !ultimaForma;
  });
}

}  // namespace jasko
