// For those who draw a benefit of the INSS: its data, a new PIN for its card, and the statement of a month.
#include "modules/banking/jasko/accounts/accounts.h"
#include "modules/templates/payment.h"

namespace jasko {

namespace {

// ---- the benefit's data

struct TFrmCnsBnINSS_Trn : EsperaOperador<TFrmConfirma> {
  explicit TFrmCnsBnINSS_Trn(const std::string& por) {
    Define("CONSULTA BENEFÍCIO INSS ("_w + por + ")", TrnConsultaBeneficioINSS, "11");
    btRetorna.Caption = "&9 - Cancela";
    bCapturaSenha = false;
  }
  bool Exige(Edit& edit, const std::string& recusa) { return !edit.Text().empty() || Recusa(recusa, edit, bxWarning); }
  bool GravaBeneficiario(char tipo, const std::string& numero) {
    return TFrmConfirma::GravaCamposKalvor() &&
           Grava({{KALVOR_RESPOSTA_PERGUNTA_5, tipo}, {KALVOR_CLIENTE_DA_CONTA, numero}});
  }
};
struct TFrmCnsBnINSSNB : TFrmCnsBnINSS_Trn {
  Label lbNB{pnCaptura, "NB:"};
  Edit EdNB{pnCaptura, 9, "Forneça o número do beneficiário (NB)"_w, PermiteNumerico_BS_Enter};
  Edit EdDigito{pnCaptura, 1, "Forneça o dígito do número do beneficiário (NB)"_w};

  TFrmCnsBnINSSNB() : TFrmCnsBnINSS_Trn("NB") {}
  bool ValidaCamposForm() override {
    return Exige(EdNB, "Número do beneficiário (NB) inválido"_w) &&
           Exige(EdDigito, "Dígito do número do beneficiário (NB) inválido"_w);
  }
  bool GravaCamposKalvor() override {
    return GravaBeneficiario('1', PreencherZerosEsquerda(EdNB.Text(), 9) + EdDigito.Text());
  }
};
struct TFrmCnsBnINSSNIT : TFrmCnsBnINSS_Trn {
  Label lbNIT{pnCaptura, "NIT:"};
  Edit EdNIT{
      pnCaptura, 11, "Forneça o número de identificação do trabalhador beneficiário (NIT)"_w, PermiteNumerico_BS_Enter};

  TFrmCnsBnINSSNIT() : TFrmCnsBnINSS_Trn("NIT") {}
  bool ValidaCamposForm() override {
    return Exige(EdNIT, "Número de identificação do trabalhador beneficiário (NIT) inválido"_w);
  }
  bool GravaCamposKalvor() override { return GravaBeneficiario('2', PreencherZerosEsquerda(EdNIT.Text(), 11)); }
};
struct TFrmCnsBnINSSAgCt : TFrmCnsBnINSS_Trn {
  DadosDaConta conta{pnCaptura};

  TFrmCnsBnINSSAgCt() : TFrmCnsBnINSS_Trn("Agência/Conta"_w) {}
  bool GravaCamposKalvor() override { return GravaBeneficiario('3', conta.Texto()); }
};

struct TFrmCnsBnINSS_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = "CONSULTA BENEFÍCIO INSS"_w;
    pedido = "Selecione uma opção para consulta de benefício do INSS"_w;
    opcoes = {{"NB", CriaExecutaForm<TFrmCnsBnINSSNB>}, {"NIT", CriaExecutaForm<TFrmCnsBnINSSNIT>},
        {"AG/CONTA", CriaExecutaForm<TFrmCnsBnINSSAgCt>}};
  }
};

// ---- a new PIN

struct TFrmRevSenhaINSS_Crt : EsperaOperador<TFrmConfirma> {
  Label lbAlerta{pnCaptura, "Executando Transação Revalidacao Senha Cartao INSS"_w};

  TFrmRevSenhaINSS_Crt() {
    Define("REVALIDAÇÃO SENHA CARTÃO INSS"_w, TrnRevalidacaoSenhaCartaoINSS, "60");
    lbAlerta.Large = true;
  }
  void Estrada() override {
    if (LeCartaoDoBanco(kRevalidacaoSenha) && GravaCamposKalvor() && GravaTrilha(KALVOR_CLIENTE_DA_CONTA) &&
        ValidaSenha(*this, kRevalidacaoSenha, "do titular cartão INSS"_w, 0)) {
      VerificaAutorizaTransacao();
      Mostra(LeCampo(DORSEL_MENSAGEM_OPERADOR));
      Encerra();
    }
    FechaPinpadCBAberto();
  }
};

// ---- the statement of a month

RegistroFixo RegistroDoDemonstrativo(const std::string& codigo) {
  auto registro = RegistroA(codigo);
  if (registro.dados.empty()) registro.dados = ProcuraServico(false, KALVOR_SERVICO_A_DADOS, 'A', codigo);
  return registro;
}

struct TFrmDemCrdBen : TFrmTrnCrt_Grp3 {
  Label lbDataConsulta{pnCaptura, "Data da Consulta:"};
  ComboBox cbDataConsulta{pnCaptura, {}, DicaDaLista("Selecione uma data para efetuar a consulta")};

  TFrmDemCrdBen() {
    Define("CONSULTA DEMONSTRATIVO DE CRÉDITO DE BENEFÍCIOS"_w, TrnConsultaDemonstrativoCredBeneficios, "24");
    cbTipoConta.Visible = false;
    for (auto& mes : Entradas(RegistroDoDemonstrativo("0323"), 5, 6, 6))
      cbDataConsulta.Items.emplace_back(mes(1, 2) + "/" + mes(3, 6));
  }
  bool ValidaCamposForm() override {
    return cbDataConsulta.Chosen() || Recusa(lbDataConsulta.Caption, cbDataConsulta, bxWarning);
  }
  bool GravaCamposKalvor() override {
    return TFrmTrnCrt_Grp3::GravaCamposKalvor() &&
           Grava(KALVOR_RESPOSTA_PERGUNTA_3, RemoveFormato(cbDataConsulta.Text()));
  }

  void Estrada() override {
    if (!ValidaCamposForm()) return;
    modulo.serie.TrataGravacao_SEQ_CB();
    if (!LeAnalisaCartaoCB(kDemonstrativo, lbMensagem)) return void(Encerra());
    if (!ProcessaCartao()) return;
    PedePaginas();
    Mostra(LeCampo(DORSEL_MENSAGEM_OPERADOR));
    Encerra();
  }
  void PedePaginas() {  // each reply replaces the receipt; that of the answer has them all
    Cupom demonstrativo;
    for (int numero = 0;; ++numero) {
      auto pedida = PreencherZerosEsquerda(std::to_string(numero), 3);
      GravaDado(1, pedida);
      if (VerificaAutorizaTransacao() != 0) return;
      auto pagina = GravaServicoI();
      if (pagina.corte) demonstrativo.corte = demonstrativo.linhas.size() + pagina.corte;
      demonstrativo.linhas.insert(demonstrativo.linhas.end(), pagina.linhas.begin(), pagina.linhas.end());
      auto registro = RegistroDoDemonstrativo("0324");
      if (!registro.Sim(8) || registro(5, 7) != pedida) return RestauraServicoI(demonstrativo);
    }
  }
};

constexpr auto TrnCnsDtDemDsp = kConsulta + Linhas({KALVOR_CLIENTE_DA_CONTA, KALVOR_CPF_CNPJ});

struct TFrmCnsDtDemDsp : TFrmClientePelaConta {
  Label lbCPF{pnCaptura, "CPF:"};
  MaskEdit edCPF{pnCaptura, CPF};

  TFrmCnsDtDemDsp() {
    Define("CONSULTA DATAS DE DEMONSTRATIVOS DISPONÍVEIS"_w, TrnCnsDtDemDsp, "23");
    cbTipoConta.Visible = false;
    Preenche(edCPF, Trecho(RemoveFormato(LeCampo(DORSEL_CPF_CNPJ)), 1, 11));
  }
  std::string Cpf() const { return RemoveFormato(edCPF.Text()); }
  bool ValidaCamposForm() override {
    return TFrmClientePelaConta::ValidaCamposForm() && (Cpf().empty() || (Numero(Cpf(), 0) > 0 && VerificaCPF(Cpf())) ||
                                                           ExibeMsgErroRepeteCampo("Número de CPF inválido"_w, edCPF));
  }
  bool GravaCamposKalvor() override {
    return TFrmClientePelaConta::GravaCamposKalvor() && Grava(KALVOR_CPF_CNPJ, Cpf());
  }
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    Consulta(pDescritorTrn) ? CriaExecutaForm<TFrmDemCrdBen>(this) : Encerra();
    FechaPinpadCBAberto();
  }
};
}  // namespace

int FrmCnsBnINSS_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCnsBnINSS_Mnu>(chamador); }
int FrmRevSenhaINSS_Crt(Form* chamador) { return CriaExecutaForm<TFrmRevSenhaINSS_Crt>(chamador); }
int FrmCnsDtDemDsp(Form* chamador) { return CriaExecutaForm<TFrmCnsDtDemDsp>(chamador); }

}  // namespace jasko
