// The top-up and its tariff are paid in cash, or with the bank's debit card.
#include "modules/banking/jasko/account_controls.h"
#include "modules/banking/jasko/topup/topup.h"

namespace jasko {

constexpr auto kRecargaVendida = TDescritorTransacao{241, INTEIRO, {}} + kCabecalhoRecarga +
                                 Linhas({{DORSEL_DDD, Tam(4), 1, JUNTO}, DORSEL_TELEFONE, DORSEL_CODIGO_FILIAL,
                                     DORSEL_VALOR_TOTAL, DORSEL_VALOR_TARIFA});
constexpr auto kDonoEChave = kDadosBacen + Linhas({{KALVOR_CHAVE_VALOR_RECARGA, "CHVAL:"}});
constexpr auto TrnRecargaDinheiro = kRecargaVendida + Linhas({DORSEL_CEP}) + kDonoEChave;
constexpr auto TrnRecargaDebito = kRecargaVendida +
                                  Linhas({Dado(0), KALVOR_CARTAO, KALVOR_BLOCO_SENHA, kNSPIN, kCHKSUM, kCSEG}) +
                                  kDonoEChave + kDadosDoChip;

static std::vector<std::string> Resumo(const std::string& bonus, const std::string& tarifa) {
  auto valor = RemoveFormato(LeCampo(DORSEL_VALOR_TOTAL));
  std::vector<std::string> linhas{"           Filial: " + Trim(LeCampo(DORSEL_NOME_FILIAL)), LinhaDoCelular(),
      " Valor da Recarga: " + Dollar(valor)};
  if (!bonus.empty()) linhas.push_back("   Bonus da recarga : " + Dollar(bonus));
  if (tarifa.empty()) return linhas;
  linhas.push_back("  Valor da Tarifa: " + Dollar(tarifa));
  linhas.push_back("      Valor Total: " + Dollar(std::to_string(Numero(valor, 0) + Numero(RemoveFormato(tarifa), 0))));
  return linhas;
}

static void TrataRespostaRecarga() {  // an item that the record is too short for leaves its field alone
  auto registro = ServicoA();
  auto tamanho = registro.dados.size();
  if (tamanho == 0 || tamanho > 73) return;
  auto dia = registro(5, 6) + registro(3, 4), hora = registro(7, 12);
  Grava(DORSEL_CODIGO_TRANSACAO, "241");
  if (tamanho >= 12)
    Grava({{DORSEL_DATA_HORA_TRANSACAO, dia + hora}, {DORSEL_DATA_TRANSACAO, DataComAno(dia)}, {DORSEL_HORA, hora}});
  if (tamanho >= 24) Grava(DORSEL_NUM_DOCUMENTO, registro(13, 24));
  if (tamanho >= 40) Grava(DORSEL_IDENTIFICACAO_RECARGA, registro(40, 59));
  if (tamanho >= 68) Grava(DORSEL_CODIGO_REDE, registro(66, 68));
}
static void GravaRedeConcessionariaRecarga() { Grava(KALVOR_REDE_DESTINO, LeCampo(DORSEL_CODIGO_AUTORIZADOR)); }

namespace {

class TFrmTrnIvro_Mod : public EsperaOperador<TFrmConfirma> {
 public:
  Memo MemoResumo{pnCaptura};

  TFrmTrnIvro_Mod(const char* meio, const char* operacao) : operacao_(operacao) {
    auto& recarga = RecargaAtual();
    auto& linhas = MemoResumo.Lines =
        Resumo(recarga.escolhido.bonus, ComPublisher() ? recarga.escolhido.custo : recarga.resposta.tarifa);
    linhas.insert(linhas.begin(), {std::string(kSolicitacao) + meio, " "});
  }
  bool GravaCamposKalvor() override {
    return TFrmConfirma::GravaCamposKalvor() && Grava(KALVOR_GRUPO_PAGAMENTO, operacao_);
  }

 protected:
  void Vende() {
    bool aprovada = Envia() == 0;
    TrataRespostaRecarga();
    if (aprovada) GravaRedeConcessionariaRecarga();
    Encerra();
  }

 private:
  const char* const operacao_;
};

struct TFrmRecDin : TFrmTrnIvro_Mod {
  TFrmRecDin() : TFrmTrnIvro_Mod("-Dinheiro", "11") {
    Define("Recarga de Celular Pré-Pago - Dinheiro"_w, TrnRecargaDinheiro, "11");
    MemoResumo.Lines.insert(
        MemoResumo.Lines.end(), {" ", "Atenção essa transação não efetua transferência de fundos."_w,
                                    "O lojista é responsável em receber o dinheiro e repassar à Filial."_w});
  }
  void Estrada() override {
    if (!GravaCamposKalvor()) return;
    if (VerificaColetaDadosCircularBacen()) return Vende();
    PresetaRecusa(kOperacaoCancelada);
    ModalResult = mrCancel;
  }
};

struct TFrmRecDeb : TFrmTrnIvro_Mod {
  TipoConta cbTipoConta{pnCaptura};
  CodigoSeguranca EdCSeg{pnCaptura};

  TFrmRecDeb() : TFrmTrnIvro_Mod("-Débito"_w, "10") {
    Define("Recarga de Celular Pré-Pago - Cartão Débito"_w, TrnRecargaDebito, "");
    cbTipoConta.Oferece(modulo.h[ServicoHzinho_RecargaCB_TiposConta]);
    cbTipoConta.icone = bxWarning;
    EdCSeg.Visible =
        modulo.h.Rede(ServicoHzinho_Informacoes_Gerais_CB) == kRedeDoPinpadCB || !VerificaSeCartaoLidoCHIP();
  }
  void Estrada() override {
    if (PreparaCartao()) Vende();
  }
};

struct TFrmFPagIvro_Mnu : TFrmMnu_Mod {
  Label MemoResumoCartao{pnCorpo};  // below five buttons, a memo would have the amounts out of sight

  void IniciaFormularioMenu() override {
    IniFile ini("ClienteTrn.ini");
    auto& formas = modulo.h[ServicoHzinho_RecargaCB_FormasPagto];
    auto semVenda = [this] { Caixa(Msg(993)); };  // the host may allow them, but there is no message for them
    lbTitulo.Caption = "FORMAS DE PAGAMENTO";
    spEncerra.Caption = "&9 - Retorna";
    opcoes = {{"Dinheiro", CriaExecutaForm<TFrmRecDin>, formas.Sim(26)}, {"Cheque", semVenda, formas.Sim(27)},
        {"Crédito"_w, semVenda, formas.Sim(29) && ini.Flag("RecargaCelular", "PagamentoTEFCredito", false)},
        {"Débito"_w, &TFrmFPagIvro_Mnu::Debito,
            formas.Sim(28) && ini.Flag("RecargaCelular", "PagamentoTEFDebito", true)}};
    MemoResumoCartao.Caption = kSolicitacao;
    for (auto& linha : Resumo("", LeCampo(DORSEL_VALOR_TARIFA))) MemoResumoCartao.Caption += "\n" + Trim(linha);
  }
  void Debito() {
    modulo.serie.TrataGravacao_SEQ_CB();
    modulo.h.RecuperaDPCHIP();
    if (LeAnalisaCartaoCB(kRecarga, lbMensagem) || Encerra()) CriaExecutaForm<TFrmRecDeb>(this);
  }
};

}  // namespace

int FrmFPagIvro_Mnu(Form* chamador) { return CriaExecutaForm<TFrmFPagIvro_Mnu>(chamador); }

}  // namespace jasko
