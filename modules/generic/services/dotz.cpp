// The Dotz programme. Each operation identifies the customer first, and maybe the attendant too.
#include "common/decimals.h"
#include "modules/generic/services/loyalty.h"

namespace generico {

enum OperacaoDotz { kAcumulo = 1, kResgate = 2, kSaldo = 4, kExtrato = 5, kCancela = 8, kResgateDeProdutos = 9 };

// ---- the customer

class TFrmAcumuloPontoClienteDotz_Crd : public TFrmIdentificacao_Trn {
 public:
  TFrmAcumuloPontoClienteDotz_Crd() {
    lbTitulo.Caption = TrataTituloMensagem(int(operacao));
    cbIdCliente.Items = {Msg(360), Msg(1549)};
    edValor.Visible = operacao == kAcumulo;
  }
  void IniciaCamposForm() override {
    constexpr std::pair<int, int> kTipos[] = {
        {kAcumulo, 61}, {kResgate, 63}, {kSaldo, 56}, {kExtrato, 72}, {kResgateDeProdutos, 73}};
    TFrmIdentificacao_Trn::IniciaCamposForm();
    for (auto [qual, tipo] : kTipos)
      if (qual == operacao) Grava(KALVOR_TIPO_TRANSACAO, tipo);
    auto doPos = NumeroDe(DORSEL_IDENTIFICADO_POR_DOCUMENTO);
    if (doPos == 5) return Fixa(kCPF);
    Limpa({DORSEL_IDENTIFICADO_POR_DOCUMENTO, DORSEL_CPF_PORTADOR});
    if (doPos == 1) Fixa(kCartao);
  }

 protected:
  void Estrada() override {
    if (!edValor.Visible) Grava(KALVOR_DESABILITA_VALOR_TOTAL, "1");
    identificado = ValidaCamposForm() &&
                   VerificaCapturaDadosCartaoCliente(
                       {.tipoVenda = kVendaDebito, .titulo = lbTitulo.Caption, .permiteDigitar = false}) &&
                   GravaCamposKalvor();
    if (identificado) ModalResult = mrOk;
  }
};
bool IdentificaClienteDotz() {
  auto form = CreateForm<TFrmAcumuloPontoClienteDotz_Crd>();
  form->ShowModal();
  return form->identificado;
}

// ---- the operations

constexpr TLinhas TrnDotz(TCampoDescritor operacao, std::initializer_list<TCampoDescritor> linhas) {
  return {TLinhas{TrnServico, {operacao, {KALVOR_TIPO_OPERACAO_CARTAO, 4}, KALVOR_CARTAO}}, linhas};
}
constexpr auto TrnAcumuloPontosDotz = ComDadosDoCartao({240, SEM_VALOR,
    TrnDotz("1", {{DORSEL_CODIGO_PRODUTO, 4}, {DORSEL_QTD_PRODUTOS, 4}, {DORSEL_VALOR_TOTAL, 4}, kCPFDoCliente})});
constexpr auto TrnResgatePontosDotz =
    ComDadosDoCartao({240, INTEIRO, TrnDotz("2", {KALVOR_BLOCO_SENHA, KALVOR_RESPOSTA_PERGUNTAS_EX, kCPFDoCliente})});
constexpr auto TrnSaldoExtratoPontosDotz =
    ComDadosDoCartao({240, SEM_VALOR, TrnDotz(DORSEL_OPERACAO, {KALVOR_BLOCO_SENHA, kCPFDoCliente})});
constexpr TDescritorTransacao TrnResgateProdutosDotz{
    240, INTEIRO, TrnDotz(DORSEL_OPERACAO, {KALVOR_BLOCO_SENHA, kCPFDoCliente, KALVOR_RESPOSTA_PERGUNTAS_EX})};
constexpr auto TrnCancelamentoPrePagoDotz = ComDadosDoCartao(
    {240, CANCELAMENTO, TrnDotz("8", {DORSEL_NUM_DOCUMENTO, {DORSEL_DATA_TRANSACAO, 8}, kCPFDoCliente})});

static Campos EntradaDoCliente() {  // after the PIN a CPF is no typed card any more
  return LeCampo(KALVOR_CPF_CNPJ).empty() ? Campos{} : Campos{{KALVOR_TIPO_OPERACAO_CARTAO, "5"}};
}

// Only the POS says whether there is an attendant, and gives the CPF: the operator is not asked.
class TFrmFidelidadeDotz_Trn : public TFrmSemChip_Trn {
  static constexpr unsigned kEntrada = KALVOR_RESPOSTA_PERGUNTA_3, kAtendente = KALVOR_RESPOSTA_PERGUNTA_4;
  static constexpr int kPorCartao = 1, kPorCPF = 5;
  const long long atendente = NumeroDe(DORSEL_TIPO_ENTRADA_PBM);

 public:
  TFrmFidelidadeDotz_Trn(OperacaoDotz operacao, const TDescritorTransacao& trn)
      : SemChip(TrataTituloMensagem(operacao), trn, EntradaDoCliente()) {
    bCapturaSenha = operacao != kAcumulo && operacao != kResgate;
    edValor.Visible = operacao == kAcumulo;
    if (atendente != kPorCPF) Limpa({DORSEL_CPF_CNPJ});
    if (atendente != kPorCPF && atendente != kPorCartao) Limpa({DORSEL_TIPO_ENTRADA_PBM});
  }
  bool ValidaCamposForm() override {
    if (!SemChip::ValidaCamposForm()) return false;
    if (atendente == kPorCartao) return FazLeituraAnalisaDadosCartaoAtendente();
    if (atendente != kPorCPF) return true;
    auto cpf = RemoveFormato(LeCampo(DORSEL_CPF_CNPJ));
    if (VerificaCPF(cpf)) return Grava({{kEntrada, "5"}, {kAtendente, cpf}});
    Caixa(Msg(803));
    return false;
  }

 private:
  bool FazLeituraAnalisaDadosCartaoAtendente() {
    KeepFields doCliente{KALVOR_CARTAO, KALVOR_TIPO_OPERACAO_CARTAO, KALVOR_TRILHA_2, KALVOR_TRILHA_1,
        KALVOR_DADOS_LEITORA_3, KALVOR_CARTAO_DIGITADO, KALVOR_CARTAO_IDENTIFICACAO, KALVOR_TIPO_CARTAO,
        KALVOR_DATA_VENCIMENTO_CARTAO, KALVOR_PROCESSA_CARTAO, KALVOR_MODO_COLETA, KALVOR_TRILHAS_CRIPTOGRAFADAS,
        KALVOR_DADOS_EMV, DORSEL_BIN};  // the points are the customer's
    if (LeCartaoDaRede(&lbMensagem, {.tipoVenda = kVendaDebito, .titulo = lbTitulo.Caption, .permiteDigitar = false}))
      return Grava({{kEntrada, LeCampo(KALVOR_TIPO_OPERACAO_CARTAO)}, {kAtendente, Trim(LeCampo(KALVOR_CARTAO))}});
    if (KalvorRespondida()) doCliente.Forget();  // the answer has wiped them
    return PresetaRecusa();
  }
};

struct TFrmAcumuloPontoDotz_Crd : TFrmFidelidadeDotz_Trn {
  Label lbCodigoProduto{pnCaptura, "Código Produto:"_w};
  Edit edCodigoProduto{pnCaptura, 10, Msg(131), PermiteNumerico_BS_Enter};
  Label lbQtdeProdutos{pnCaptura, "Qtde de Produtos:"};
  Edit edQtdeProdutos{pnCaptura, 10, Msg(1489), PermiteNumerico_BS_Enter};

  TFrmAcumuloPontoDotz_Crd() : TFrmFidelidadeDotz_Trn(kAcumulo, TrnAcumuloPontosDotz) {}
  bool ValidaCamposForm() override {
    if (!TFrmFidelidadeDotz_Trn::ValidaCamposForm()) return false;
    if (edCodigoProduto.Text().empty()) return Recusa(1147, edCodigoProduto);
    return !edQtdeProdutos.Text().empty() || Recusa(1311, edQtdeProdutos);
  }
  bool GravaCamposKalvor() override {
    return TFrmFidelidadeDotz_Trn::GravaCamposKalvor() &&
           Grava({{DORSEL_QTD_PRODUTOS, edQtdeProdutos.Text()}, {DORSEL_CODIGO_PRODUTO, edCodigoProduto.Text()}});
  }
};

struct TFrmSemDadosDotz_Trn : TFrmFidelidadeDotz_Trn {
  using TFrmFidelidadeDotz_Trn::TFrmFidelidadeDotz_Trn;
  AlertaConsulta lbAlerta{pnCaptura};
};
struct TFrmResgatePontoDotz_Crd : TFrmSemDadosDotz_Trn {
  TFrmResgatePontoDotz_Crd() : TFrmSemDadosDotz_Trn(kResgate, TrnResgatePontosDotz) {}
};
struct TFrmConsultaSaldoPontoDotz_Crd : TFrmSemDadosDotz_Trn {
  TFrmConsultaSaldoPontoDotz_Crd() : TFrmSemDadosDotz_Trn(kSaldo, TrnSaldoExtratoPontosDotz) {}
};
struct TFrmConsultaExtratoPontoDotz_Crd : TFrmSemDadosDotz_Trn {
  TFrmConsultaExtratoPontoDotz_Crd() : TFrmSemDadosDotz_Trn(kExtrato, TrnSaldoExtratoPontosDotz) {}
};
struct TFrmResgateProdutoDotz_Crd : TFrmSemDadosDotz_Trn {
  TFrmResgateProdutoDotz_Crd() : TFrmSemDadosDotz_Trn(kResgateDeProdutos, TrnResgateProdutosDotz) {}
};
struct TFrmPrePagoDotz_Cnc : TFrmServico_Cnc {
  TFrmPrePagoDotz_Cnc() : TFrmServico_Cnc(Msg(2396), TrnCancelamentoPrePagoDotz, EntradaDoCliente()) {
    SemDocumento(6);
    edValor.Visible = false;
  }
};

int FrmAcumuloPontoDotz_Crd(Form* chamador) { return CriaExecutaForm<TFrmAcumuloPontoDotz_Crd>(chamador); }
int FrmResgatePontoDotz_Crd(Form* chamador) { return CriaExecutaForm<TFrmResgatePontoDotz_Crd>(chamador); }
int FrmConsultaSaldoPontoDotz_Crd(Form* chamador) { return CriaExecutaForm<TFrmConsultaSaldoPontoDotz_Crd>(chamador); }
int FrmConsultaExtratoPontoDotz_Crd(Form* chamador) {
  return CriaExecutaForm<TFrmConsultaExtratoPontoDotz_Crd>(chamador);
}
int FrmPrePagoDotz_Cnc(Form* chamador) { return CriaExecutaForm<TFrmPrePagoDotz_Cnc>(chamador); }

// ---- the menu

static void TrataListaProdutosDotz() {  // for the card's query: ";789;2;;"
  std::string lista;
  for (unsigned i = 0; !Trim(LeCampo(DORSEL_PRODUTO_CODIGO, i)).empty(); ++i)
    lista += ";" + Trim(LeCampo(DORSEL_PRODUTO_CODIGO, i)) + ";" +
             RemoveFormato(SemCasas(LeCampo(DORSEL_PRODUTO_QTD, i))) + ";;";
  Limpa({KALVOR_QTD_PRODUTOS_PDV});
  Grava(KALVOR_PRODUTOS_PONTOS, lista);
}

struct TFrmPrePagoDotz_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    auto opcao = [this](int texto, OperacaoDotz operacao, Tela* tela) {
      return Opcao{Msg(texto), [=, this] { Executa(operacao, tela); }};
    };
    lbTitulo.Caption = Msg(2173);
    opcoes = {opcao(1659, kAcumulo, FrmAcumuloPontoDotz_Crd), opcao(1851, kResgate, FrmResgatePontoDotz_Crd),
        opcao(2174, kSaldo, FrmConsultaSaldoPontoDotz_Crd), opcao(2175, kExtrato, FrmConsultaExtratoPontoDotz_Crd),
        opcao(2307, kResgateDeProdutos, CriaExecutaForm<TFrmResgateProdutoDotz_Crd>),
        opcao(336, kCancela, FrmPrePagoDotz_Cnc)};
  }
  void Executa(OperacaoDotz operacao, Tela* tela) {
    Grava(DORSEL_OPERACAO, operacao);
    if (operacao == kCancela && !ValidarOperador(kAdministrador)) return;
    Prepara(operacao) ? tela(this) : Encerra();
  }
  bool Prepara(OperacaoDotz operacao) {
    if (operacao == kResgateDeProdutos) {
      if (!VerificaDadosEnviadosPelaAutomacaoCamposObrigatorios(int(NumeroDe(KALVOR_REDE_DESTINO)))) return false;
      TrataListaProdutosDotz();
    }
    bool comPerguntas = operacao == kResgate || operacao == kExtrato || operacao == kResgateDeProdutos;
    return IdentificaClienteDotz() && (!comPerguntas || RealizaPerguntasCamposLPergEx(modulo.TITULO_APLICACAO) == 0);
  }
};
int FrmPrePagoDotz_Mnu(Form* chamador) { return CriaExecutaForm<TFrmPrePagoDotz_Mnu>(chamador); }

}  // namespace generico
