// Whose prepaid card it is: by the card or by the holder's mobile number, and what the host says of it.
#include "modules/banking/jasko/accounts/prepaid.h"

namespace jasko {

// ---- card, mobile number, CPF

namespace {
struct TFrmColetaDoPrePago : TFrmColetaCampo_Mod {
  static constexpr auto kTitulo = "Identificacao Cliente Cartão Pré-Pago"_w;
  TFrmColetaDoPrePago() { lbTitulo.Caption = kTitulo; }
};

struct TFrmColetaCampoCartao : TFrmColetaDoPrePago {
  Label lbCartao{pnCaptura, "Cartão:"_w};
  Edit edCartao{pnCaptura, 19, "Forneça o Número do Cartão e Tecle <ENTER>."_w, PermiteNumerico_BS_Enter};

  bool ValidaCamposForm() override {
    return Secret(edCartao.Text()).size() >= 14 || Recusa("Cartão inválido."_w, edCartao);
  }
  bool GravaCamposKalvor() override { return Grava(KALVOR_CARTAO, edCartao.Text()); }
  void FormClose() override { memLimpaEdit(edCartao); }
};

struct TFrmColetaDadosCelular : TFrmColetaDoPrePago {
  Label lbDDD{pnCaptura, "DDD:"};
  Ligado<Edit> edDDD{DORSEL_DDD, pnCaptura, 3, "Digite o DDD e pressione <ENTER>.", PermiteNumerico_BS_Enter};
  Label lbNumCelular{pnCaptura, "Número Celular:"_w};
  Ligado<Edit> edNumCelular{
      DORSEL_TELEFONE, pnCaptura, 11, "Digite o número do Celular e pressione <ENTER>"_w, PermiteNumerico_BS_Enter};

  bool ValidaCamposForm() override {
    if (edDDD.Valor().size() < 2) return Recusa("DDD inválido"_w, edDDD, bxWarning);
    return edNumCelular.Valor().size() >= 8 || Reabre("Número de Celular inválido"_w, edNumCelular, bxWarning);
  }
  bool GravaCamposKalvor() override {
    auto ddd = PreencherZerosEsquerda(edDDD.Valor(), 3), numero = PreencherZerosEsquerda(edNumCelular.Valor(), 11);
    return Grava({{DORSEL_DDD, ddd}, {DORSEL_TELEFONE, numero}, {KALVOR_CARTAO, ddd + numero}});
  }
};

struct TFrmColetaCampoCPF : TFrmColetaDoPrePago {
  Label lbCPFCGC{pnCaptura, "CPF:"};
  MaskEdit edCPFCGC{pnCaptura, CPF, Msg(11), PermiteNumerico_BS_Enter};

  TFrmColetaCampoCPF() { Preenche(edCPFCGC, RemoveFormato(LeCampo(DORSEL_CPF_CNPJ))); }
  bool ValidaCamposForm() override {
    return VerificaCPF(edCPFCGC.Text()) || ExibeMsgErroRepeteCampo("Número de CPF inválido"_w, edCPFCGC);
  }
  bool GravaCamposKalvor() override { return Grava(DORSEL_CPF_CNPJ, edCPFCGC.Text()); }
};

struct TFrmIdCliMagCel_Mnu : TFrmMnu_Mod {
  const long long operacao = NumeroDe(KALVOR_TIPO_CARGA);
  bool escolheu = false;

  void IniciaFormularioMenu() override {
    auto se = [this](const char* chave) { return !modulo.TrnCNC && Habilitado(chave); };
    lbTitulo.Caption = TFrmColetaDoPrePago::kTitulo;
    opcoes = {{"Cartão"_w, [this] { Conclui(ColetaCartao(), "1"); }, se("IdentificacaoClienteCartao")},
        {"Número Celular"_w, [this] { Conclui(ColetaCelular(), "2"); }, se("IdentificacaoClienteCelular")}};
  }
  bool ColetaCartao() {  // money goes to a typed number, but leaves only a card that is there
    if (operacao == kSaquePrePago) {
      Audita("VerificaColetaDadosCartaoMagIdentificacaoProprietario");
      return LeAnalisaCartaoCB(kCartaoPrePago, lbMensagem);
    }
    Audita("VerificaColetaDadosCartaoDigIdentificacaoProprietario");
    return Confirmada<TFrmColetaCampoCartao>();
  }
  bool ColetaCelular() {
    return Confirmada<TFrmColetaDadosCelular>() || Audita("Saiu Erro: ColetaDadosCartaoCelularCartaoPrePago .", false);
  }
  void Conclui(bool identificado, const char* modo) {
    escolheu = true;
    if (!identificado) return void(Encerra(kOperacaoCancelada));
    if (operacao == kTransferenciaPrePago) {
      Audita("GravaDadosCartaoIdentificacaoProprietario");
      Grava({{KALVOR_ID_CLIENTE_CARTAO, "1"}, {KALVOR_CARTAO_IDENTIFICACAO, LeSegredo(KALVOR_CARTAO)}});
    }
    Grava(KALVOR_MODO_IDENTIFICACAO, modo);
    MantemCampos();
    ModalResult = mrSegue;
  }
};
}  // namespace

bool ColetaDadosCartaoCelularCartaoPrePago(TFrmMod& menu) {
  Audita("Entrou: ColetaDadosCartaoCelularCartaoPrePago .");
  auto form = CreateForm<TFrmIdCliMagCel_Mnu>();
  if (form->ShowModal() == mrSegue) return Audita("Saiu: ColetaDadosCartaoCelularCartaoPrePago .");
  menu.ModalResult = mrOk;
  return Audita(
      form->escolheu ? "Erro: VerificaIdentificacaoClienteCartaoPrePago." : "Retorno FrmIdCliMagCel_Mnu ", false);
}
bool ColetaCPFCartaoPrePago() {
  Audita("Entrou: ColetaCPFCartaoPrePago.");
  bool dado = Confirmada<TFrmColetaCampoCPF>();
  return Audita(dado ? "Saiu: ColetaCPFCartaoPrePago." : "Saiu Erro: ColetaCPFCartaoPrePago.", dado);
}

// ---- the queries

static void TrataCamposServicoHzinho_40_ConsultaCartaoPrePago() {
  Audita("Entrou: TrataCamposServicoHzinho_40_ConsultaCartaoPrePago.");
  for (auto& registro : RegistrosH(ServicoHzinho_40_ConsultaCartaoPrePago))
    Modulo().h[ServicoHzinho_40_ConsultaCartaoPrePago] = std::move(registro);
  Audita("Saiu: TrataCamposServicoHzinho_40_ConsultaCartaoPrePago.");
}

constexpr auto TrnConsultaDadosTransf = TDescritorTransacao{242, CONSULTA, TrnTransferenciaCartaoPrePago};

namespace {
struct TFrmConsultaDoTitular : TFrmEspera {
  using TFrmEspera::TFrmEspera;
  bool InicializaTransacaoConsulta() override {
    return Grava({{KALVOR_REDE_DESTINO, ""}, {KALVOR_SUBFUNCAO, LeCampo(KALVOR_TIPO_CARGA)}});
  }
  void VerificaTrataRespostaConsulta() override { TrataCamposServicoHzinho_40_ConsultaCartaoPrePago(); }
};
struct TFrmCnsIdCliSaque : TFrmConsultaDoTitular {
  TFrmCnsIdCliSaque()
      : TFrmConsultaDoTitular(TrnConsIdCliSaqueCartaoPrePago, "Consulta Identificação Cliente - Saque"_w,
            "Aguarde... Consultando Identificação Cliente - Saque"_w) {}
};
struct TFrmConsIdCliCartaoPrePago : TFrmConsultaDoTitular {
  TFrmConsIdCliCartaoPrePago()
      : TFrmConsultaDoTitular(TrnConsIdCliDepositoCartaoPrePago, "Consulta Identificação Cliente"_w, kAguardeDeposito) {
  }
};

struct TFrmConsultaDadosTransf : TFrmColetaTipoContaSaque {
  TFrmConsultaDadosTransf() { Define(kTituloTransferencia, TrnConsultaDadosTransf, "16"); }
  void Estrada() override {
    if (!PreparaCartao()) return;
    if (!EnviaConsultaComChip(*this)) return void(Encerra());
    TrataCamposServicoHzinho_40_ConsultaCartaoPrePago();
    ModalResult = mrSegue;
  }
};
}  // namespace

bool VerificaIdentificacaoClienteSaqueCartaoPrePago(TFrmMod& menu) {
  Audita("Entrou: VerificaIdentificacaoClienteCartaoPrePago.");
  return Realiza_Consulta<TFrmCnsIdCliSaque>() || menu.Encerra();
}
bool VerificaIdentificacaoClienteDepositoTransfCartaoPrePago(TFrmMod& menu) {
  Audita("Entrou: VerificaIdentificacaoClienteDepositoTransfCartaoPrePago .");
  Grava(KALVOR_TIPO_OPERACAO_CARTAO, PeloCelular() ? "2" : "1");
  if (!Realiza_Consulta<TFrmConsIdCliCartaoPrePago>()) return menu.Encerra();
  return Audita("Saiu :VerificaIdentificacaoClienteDepositoTransfCartaoPrePago .");
}
bool VerificaIdentificacaoClienteTransferenciaCartaoPrePago(TFrmMod& menu) {
  Audita("Entrou: VerificaIdentificacaoClienteTransferenciaCartaoPrePago.");
  auto consulta = CreateForm<TFrmConsultaDadosTransf>();
  int resultado = consulta->ShowModal();
  if (resultado == mrOk) menu.ModalResult = mrOk;
  menu.iDPCHIP = consulta->iDPCHIP;  // for the transfer, which has the chip's second step
  return resultado == mrSegue;
}

// ---- the reply on the screen

static std::vector<std::string> LinhasDoPlano() {  // the usual layout, with wider rows
  constexpr std::size_t kRodape = 4;
  auto decimos = [](const std::string& t) { return Dollar(std::to_string((Numero(t, 0) + 50) / 100)); };
  auto plano = LePlanoParcelas();
  auto linhas = LinhasParcelas(plano);
  auto linha = linhas.end() - std::ptrdiff_t(kRodape + plano.linhas.size());
  for (auto& l : plano.linhas)
    *linha++ =
        Formata("      %s            %s %%                 %s ", {l.parcelas, decimos(l.juros), decimos(l.valor)});
  return linhas;
}
static std::vector<std::string> LinhasDaConsulta() {
  std::vector<std::string> linhas;
  if (!LeCampo(KALVOR_QTD_SERVICO_I).empty()) {
    linhas = LinhasDoCupom();
  } else if (auto registro = LeSegredo(KALVOR_REGISTROS_SERVICO);
             !registro.empty()) {  // its letter, lines ended by "@"
    linhas = Separa(Trecho(registro, 2, registro.rfind('@') + 1), "@");
  } else if (!LeCampo(KALVOR_CUPOM_CONSULTA).empty()) {
    return LinhasDoPlano();
  }
  for (auto& linha : linhas) linha += ' ';
  return linhas;
}

namespace {
struct TFrmCnsCartaoPrePago_Impr : TFrmImprime_Mod {
  TFrmCnsCartaoPrePago_Impr() {
    MemoConsulta.Lines = LinhasDaConsulta();
    btImprime.Enabled = false;
    btContinua.Hint = "Tecle <ENTER> para continuar.";
  }
};
}  // namespace
void ImprimeConsultaCartaoPrePago(const std::string& titulo) {
  Audita("Entrou: ImprimeConsultaCartaoPrePago.");
  CriaExecutaFormCom<TFrmCnsCartaoPrePago_Impr>(nullptr, [&](auto& form) { form.lbTitulo.Caption = titulo; });
}

}  // namespace jasko
