// A prescription is authorised: its head, its medicines, the seller, and what the programme's library says of this
// checkout.
#include <cstring>

#include "modules/pharmacy/nesko/nesko.h"
#include "platform/forms/device_call.h"
#include "platform/station/gbasmsb.h"

namespace nesko {

constexpr auto kQtdePrescrita = DORSEL_DATA_RECEITA;
constexpr TDescritorTransacao TrnObtemAutorizacao{240, MERCADORIA, TrnCabecalho,
    {DORSEL_CPF_CNPJ, DORSEL_CRM, DORSEL_UF, DORSEL_PERIODO_APURACAO, DORSEL_QTD_PRODUTOS, {KALVOR_REPETIDOR, Tam(5)},
        DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_NOME, DORSEL_PRODUTO_QTD, DORSEL_PRODUTO_VALOR, kQtdePrescrita,
        {KALVOR_TEXTO_MODULO, Vez(kDNAEstacao)}, pVersao, kVendedor}};

// ---- the medicines

constexpr ColunaLista Qtde(unsigned campo, int rotulo, int dica, int cabecalho, int vazio) {
  return {.campo = campo,
      .rotulo = rotulo,
      .dica = dica,
      .cabecalho = cabecalho,
      .largura = 50,
      .maximo = 2,
      .vazio = vazio};
}
constexpr ColunaLista kReceita[] = {ColunaCodigo(641, 1337, 140), ColunaDescricao(160, 20),
    Qtde(DORSEL_PRODUTO_QTD, 1974, 1489, 1975, 1311), Qtde(kQtdePrescrita, 1305, 1977, 1976, 1310),
    ColunaPreco(DORSEL_PRODUTO_VALOR, 546, 1525, 90, 12)};

struct TFrmCapturaListaMedicamentos_Mod : TFrmCapturaLista {
  TFrmCapturaListaMedicamentos_Mod() : TFrmCapturaLista(1045, kReceita, DORSEL_QTD_PRODUTOS) {
    sgListaProduto.Cell(int(std::size(kReceita)), 0) = Msg(1339);
  }
};

// ---- the station

static bool Falha(const std::string& passo) {
  GravaAudit(0, "FOP->ERRO: " + passo + ".");
  return false;
}
static bool ColetaDadosDnaEstacao(const std::string& cnpj) {
  auto arquivo = ProgramFolder() + kGbasmsbArquivo;
  SharedLibrary biblioteca(arquivo);
  DeviceCall<decltype(PegaSolicitacao)> PP_PegaSolicitacao = biblioteca.Entry("PegaSolicitacao");
  if (!PP_PegaSolicitacao) {
    MsgBox(Formata(Msg(1861), {arquivo}), Formata(Msg(1863), {arquivo}), bxError);
    GravaAudit(0, Formata(Msg(1861), {arquivo}));
    return Falha("InicializaDllDnaEstacao");
  }
  const std::string dados[] = {
      cnpj, LeCampo(DORSEL_CPF_CNPJ), LeCampo(DORSEL_CRM), LeCampo(DORSEL_UF), LeCampo(DORSEL_PERIODO_APURACAO)};
  for (unsigned i = 0; auto& dado : dados) Grava(KALVOR_DADOS_CAPTURADOS, dado, i++);
  auto* estacao = PP_PegaSolicitacao(
      dados[0].c_str(), dados[1].c_str(), dados[2].c_str(), dados[3].c_str(), ConverteData(dados[4], 5, "/").c_str());
  if (!estacao) return Falha("CarregaDadosDnaEstacao");
  return Grava(KALVOR_TEXTO_MODULO, std::string(estacao, strnlen(estacao, 1024)), kDNAEstacao);
}

// ---- the prescription

class TFrmPreAut_Obtem : public TFrmTrnFarmacia {
 public:
  TFrmPreAut_Obtem() : TFrmTrnFarmacia(1971, TrnObtemAutorizacao) {}
  bool GravaCamposKalvor() override {
    return Grava(DORSEL_COD_AUTORIZACAO_PBM, "") && TFrmTrnFarmacia::GravaCamposKalvor();
  }

 private:
  bool CompletaMensagem() override {
    if (!CabeListaDoPos()) return false;
    if (!Confirmada<TFrmCapturaListaMedicamentos_Mod>())
      return AuditaEEncerra(801, "Erro na captura de lista Medicamentos.");
    Repete(NumeroDe(DORSEL_QTD_PRODUTOS));
    auto cnpj = Trim(LeCampo(DORSEL_NUM_CONVENIO));
    if (cnpj.empty()) cnpj = IniFile("ClienteTrn.ini").Text("FarmaciaPopular", "CNPJConvenio");
    cnpj = RemoveFormato(cnpj);
    if (!VerificaCNPJ(cnpj)) return AuditaEEncerra(803, "Erro CNPJ Estabelecimento configurado inválido."_w);
    TrataUsuarioSenhaOperador();
    return ColetaDadosDnaEstacao(cnpj) || Encerra(1904);
  }
  bool AuditaEEncerra(int mensagem, const std::string& motivo) {
    GravaAudit(0, "FOP: " + motivo);
    return Encerra(mensagem);
  }
  void TrataAprovacao() override { Grava(DORSEL_COD_AUTORIZACAO_PBM, Trim(ServicoA())); }
  void TrataResposta() override {
    VerificaTrataServicoQ();
    VerificaTrataServicoX(*this);
  }

  Corrigivel<> edCPF{pnCaptura,
      {.campo = DORSEL_CPF_CNPJ, .rotulo = 589, .dica = 67, .zero = 803, .regra = {VerificaCPF, 803}, .mascara = CPF}};
  Corrigivel<> edCRM{pnCaptura, {.campo = DORSEL_CRM, .rotulo = 1303, .dica = 1526, .maximo = 12, .vazio = 1307}};
  Corrigivel<> edUF{pnCaptura, {.campo = DORSEL_UF,
                                   .rotulo = 1304,
                                   .dica = 1317,
                                   .maximo = 2,
                                   .vazio = 830,
                                   .teclas = SoLetras,
                                   .maiuscula = true}};
  DataPedida edDataReceita{pnCaptura, DORSEL_PERIODO_APURACAO, 1302};
  Corrigivel<> edQtdeProdutos{pnCaptura, {.campo = DORSEL_QTD_PRODUTOS,
                                             .rotulo = 1972,
                                             .dica = 1316,
                                             .maximo = 2,
                                             .zero = 852,
                                             .limite = kMaxMedicamentos}};
};
int FrmPreAut_Obtem(Form* chamador) { return CriaExecutaForm<TFrmPreAut_Obtem>(chamador); }

}  // namespace nesko
