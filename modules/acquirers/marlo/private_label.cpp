// Private-label cards of a financing company: purchases, withdrawals, the queries about both, and their menus.
#include "modules/acquirers/marlo/messages.h"

namespace marlo {

constexpr TDescritorTransacao TrnFinanceiro{240, INTEIRO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_REDE_DESTINO, KALVOR_GRUPO_PAGAMENTO, KALVOR_SUBFUNCAO,
        KALVOR_TIPO_FINANCIAMENTO, KALVOR_CARTAO, {DORSEL_VALOR_TOTAL, 4}, KALVOR_DATA_VENCIMENTO_CARTAO,
        DORSEL_CODIGO_ITEM, DORSEL_CICLOS, DORSEL_NUM_PARCELAS, DORSEL_CODIGO_PLANO, KALVOR_BLOCO_SENHA,
        KALVOR_CODIGO_SEGURANCA, kTrilhas, kContactless, kChip}};

// ---- the operations: all send that message, and tell themselves apart by two numbers

enum Subfuncao { kCompra = 1, kSaque, kConsultaCompra, kConsultaSaque };
enum Plano { kRotativo = 1, kRotativoPreDatado, kParcelado, kParceladoPreDatado };

struct Operacao {
  const char *nome, *opcao, *titulo;  // of its form in the audit trail; in the menus; on its screen
  Subfuncao subfuncao;
  Plano plano;

  bool Saque() const { return subfuncao == kSaque || subfuncao == kConsultaSaque; }
  bool Consulta() const { return subfuncao == kConsultaCompra || subfuncao == kConsultaSaque; }
  bool Parcelada() const { return plano == kParcelado || plano == kParceladoPreDatado; }
  bool PreDatada() const { return plano == kRotativoPreDatado || plano == kParceladoPreDatado; }
  bool Habilitada() const {
    if (Saque()) return LeCampo(KALVOR_TIPO_OPERACAO_CARTAO).starts_with('1');  // no cash for a typed card
    return TransacoesHabilitadas(
        0, Consulta() ? DORSEL_TRANSACAO_HABILITADA_FININVEST_CONSULTA : DORSEL_TRANSACAO_HABILITADA_FININVEST_VENDA);
  }
};
constexpr Operacao kOperacoes[] = {
    {"FrmVis_Rot", "Venda Rotativa à vista"_w, "VENDA PRIVATE LABEL ROTATIVO À VISTA"_w, kCompra, kRotativo},
    {"FrmPrd_Rot", "Venda Rotativa Pré-datada"_w, "VENDA PRIVATE LABEL ROTATIVO PRÉ-DATADO"_w, kCompra,
        kRotativoPreDatado},
    {"FrmParPar_Cpr", "Venda Parcelada", "VENDA PRIVATE LABEL PARCELADO", kCompra, kParcelado},
    {"FrmPrdPar_Cpr", "Venda Parcelada Pré-datada"_w, "VENDA PRIVATE LABEL PARCELADO PRÉ-DATADO"_w, kCompra,
        kParceladoPreDatado},
    {"FrmParPar_Con", "Consulta Venda Parcelada", "CONSULTA VENDA PRIVATE LABEL PARCELADO", kConsultaCompra,
        kParcelado},
    {"FrmPrdPar_Con", "Consulta Venda Pré-datada"_w, "CONSULTA VENDA PRIVATE LABEL PARCELADO PRÉ-DATADO"_w,
        kConsultaCompra, kParceladoPreDatado},
    {"FrmRotSaq_Saq", "Saque Rotativo", "SAQUE PRIVATE LABEL ROTATIVO À VISTA"_w, kSaque, kRotativo},
    {"FrmRotSaq_Con", "Consulta Saque Rotativo", "CONSULTA SAQUE PRIVATE LABEL ROTATIVO À VISTA"_w, kConsultaSaque,
        kRotativo},
    {"FrmParSaq_Saq", "Saque Parcelado", "SAQUE PRIVATE LABEL PARCELADO", kSaque, kParcelado},
    {"FrmParSaq_Con", "Consulta Saque Parcelado", "CONSULTA SAQUE PRIVATE LABEL PARCELADO", kConsultaSaque, kParcelado},
};

// ---- their form

struct Parcelas : NumParcelas {  // the host proposes no number, and limits only that of a withdrawal
  using NumParcelas::NumParcelas;
  bool comLimites = false;
  void Preenche() override { Ligado::Preenche(); }
  bool Valida(TFrmMod& form) override {
    return Visible && comLimites ? NumParcelas::Valida(form) : Ligado::Valida(form);
  }
};

class TFrmFin_Trn : public TFrmTrn_Mod {
 public:
  Label lbCodItem{pnCaptura, "Código do Item:"_w};
  Ligado<Edit> edCodItem{DORSEL_CODIGO_ITEM, pnCaptura, 11, "Forneça o código do item"_w, PermiteNumerico_BS_Enter};
  Parcelas edNumParcelas{pnCaptura};
  Label lbCodPlano{pnCaptura, Msg(560)};
  Ligado<Edit> edCodPlano{DORSEL_CODIGO_PLANO, pnCaptura, 2, Msg(68), PermiteNumerico_BS_Enter};
  Label lbNumCiclos{pnCaptura, "Numero de ciclos a pular:"};
  Ligado<Edit> edNumCiclos{DORSEL_CICLOS, pnCaptura, 2, Msg(25), PermiteNumerico_BS_Enter};

  void FormCreate() override {
    Name = operacao_.nome;
    TFrmTrn_Mod::FormCreate();
  }
  TFrmFin_Trn() {
    lbTitulo.Caption = operacao_.titulo;
    pDescritorTrn = TrnFinanceiro;
    pDescritorTrn.flag = operacao_.Consulta() ? SEM_VALOR : operacao_.Saque() ? INTEIRO : MERCADORIA;
    modulo.fechaCom10269 = !operacao_.Consulta();
    if (operacao_.Saque()) ExigeSenha();
    edCodItem.Visible = !operacao_.Saque();
    edNumParcelas.Visible = operacao_.Parcelada();
    edNumParcelas.comLimites = operacao_.Saque();
    edNumParcelas.campo.vazio = 1031;
    edCodPlano.Visible = operacao_.Parcelada() && !operacao_.Saque();
    edNumCiclos.Visible = operacao_.PreDatada();
  }
  bool ValidaCamposForm() override {
    if (!TFrmTrn_Mod::ValidaCamposForm()) return false;
    return !edCodPlano.Visible || !edCodPlano.Valor().empty() || Recusa("Código do Plano Inválido"_w, edCodPlano);
  }
  bool GravaCamposKalvor() override {
    // The financing company knows neither: the customer would agree to a down payment on top of the amount.
    Limpa({DORSEL_VALOR_ENTRADA, DORSEL_VALOR_ENTRADA_ADM, DORSEL_DATA_PREDATADO});
    return TFrmTrn_Mod::GravaCamposKalvor() &&
           Grava({{DORSEL_REDE_DESTINO, "9"}, {KALVOR_GRUPO_PAGAMENTO, "10"}, {KALVOR_SUBFUNCAO, operacao_.subfuncao},
               {KALVOR_TIPO_FINANCIAMENTO, operacao_.plano}});
  }

 private:
  void Estrada() override {
    if (!operacao_.Consulta()) return TFrmTrn_Mod::Estrada();
    if (!PreparaCartao()) return;
    EnviaCartao();
    TrataMensagensCartaoCHIP(dpchip_, lbMensagem, Advice());
    if (Resultado() != 0) return void(Encerra());
    if (FrmImprime_Mod(lbTitulo.Caption, kExibicao)) return void(Encerra());

    // Back to the menu, which puts the other fields back. The host keeps the query about a deferred purchase open, to
    // be settled with that purchase.
    PresetaRecusa();
    if (operacao_.plano != kParceladoPreDatado) KalvorLimpaUltimaTrn();
    Limpa({KALVOR_CARTAO});
    ModalResult = mrCancel;
  }

  const Operacao& operacao_ = *Estado<TMarloMain>().financiamento;
  const int dpchip_ = int(Numero(VerificaServico5String("DPCHIP:"), 0));
};

// ---- the menus

class TFrmFin_Mnu : public TFrmMnu_Mod {
 public:
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1003);
    modulo.ImprimeCupom = administrativo;  // in a sale a query is only shown
    opcoes.clear();
    for (auto& operacao : kOperacoes)
      if (administrativo ? operacao.subfuncao != kCompra : !operacao.Saque())
        opcoes.push_back({operacao.opcao, [this, &operacao] { Abre(operacao); }, operacao.Habilitada()});
  }

 protected:
  bool administrativo = false;

 private:
  void Abre(const Operacao& operacao) {
    if (LeSegredo(KALVOR_CARTAO).empty()) {  // a query has used it up
      Limpa({KALVOR_PRODUTO_BIN});           // of that card
      LeituraCartao leitura{.consulta = kPrefixo, .tipoVenda = {}, .rede = kRede, .outraRede = Msg(1447)};
      if (!LeCartaoDaRede(&lbMensagem, leitura)) return void(Encerra());
      if (!operacao.Habilitada()) return SemOpcao();  // for this card
    }
    Estado<TMarloMain>().financiamento = &operacao;
    CriaExecutaForm<TFrmFin_Trn>(this);
  }
};
struct TFrmFinAdm_Mnu : TFrmFin_Mnu {
  TFrmFinAdm_Mnu() { administrativo = true; }
};
int FrmFin_Mnu(Form* chamador) { return CriaExecutaForm<TFrmFin_Mnu>(chamador); }
int FrmFinAdm_Mnu(Form* chamador) { return CriaExecutaForm<TFrmFinAdm_Mnu>(chamador); }

}  // namespace marlo
