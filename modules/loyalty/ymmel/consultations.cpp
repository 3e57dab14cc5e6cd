#include "modules/loyalty/ymmel/consultations.h"

namespace ymmel {

int Consulta::Abre() const {
  Estado<TYmmelMain>().consulta = this;
  return tela(nullptr);
}

TFrmYmmel_Adc::TFrmYmmel_Adc() {
  pDescritorTrn = consulta.trn;
  lbTitulo.Caption = Msg(consulta.titulo);
  if (consulta.chave == Consulta::kCartao) edCartao.emplace(pnCaptura).regras.vazio = 198;
  if (consulta.chave == Consulta::kCPF) edCPF.emplace(pnCaptura, 11);

  if (!consulta.produto) {
    TipoConsulta = DoPdvOu(DORSEL_CODIGO_PAGAMENTO, 2, consulta.tipo);
    return;
  }
  TipoEntrada = DoPdvOu(DORSEL_TIPO_ENTRADA_CLIENTE, 2, consulta.entrada);
  CodigoConsulta = DoPdvOu(DORSEL_CODIGO_CONSULTA, 3, consulta.produto);
  bool livrePorCPF = TipoConsulta == "05" && edCPF;  // these send the product as the POS wrote it
  if (!livrePorCPF) CodigoConsulta = PreencherZerosEsquerda(CodigoConsulta, 3);
}
void TFrmYmmel_Adc::FormCreate() {
  Name = consulta.form;
  TFrmAdc_Mod::FormCreate();
}
bool TFrmYmmel_Adc::GravaCamposKalvor() {
  if (consulta.produto) Grava(DORSEL_CODIGO_CONSULTA, CodigoConsulta);
  if (gravaValidade) GravaValidadeAusente();
  return TFrmAdc_Mod::GravaCamposKalvor() &&
         Grava({{DORSEL_TIPO_ENTRADA_CLIENTE, PreencherZerosEsquerda(TipoEntrada, 2)},
             {DORSEL_CODIGO_PAGAMENTO, TipoConsulta},
             {DORSEL_INDICADOR_CONSULTA, DoPdvOu(DORSEL_INDICADOR_CONSULTA, 1, "I")}});
}

namespace {

constexpr auto kDataInteira = "!00/00/0000;1;_";

// ---- the value of a document, the statement, miles and the customer's data

constexpr TDescritorTransacao TrnConsultaValorDocumentoCCS{
    96, CONSULTA, TrnConsulta, {Digitos(DORSEL_TIPO_ENTRADA_PBM, 2, kFim), DORSEL_DOCUMENTO}};
constexpr TDescritorTransacao TrnConsultaExtratoCartao{96, CONSULTA, TrnConsulta, {DORSEL_CARTAO_DIGITADO}};
constexpr TDescritorTransacao TrnConsultaExtratoCPF{96, CONSULTA, TrnConsulta, {Letras(DORSEL_CPF_CNPJ, 11, kFim)}};
constexpr TDescritorTransacao TrnConsultaMilhasCartao{96, CONSULTA, TrnConsultaGenerica, {DORSEL_CARTAO_DIGITADO}};
constexpr TDescritorTransacao TrnConsultaMilhasCPF{
    96, CONSULTA, TrnConsultaGenerica, {Letras(DORSEL_CPF_CNPJ, 11, kFim)}};
constexpr auto &TrnConsultaLivreCartao = TrnConsultaMilhasCartao, &TrnConsultaLivreCPF = TrnConsultaMilhasCPF;

struct TFrmValorCCS : TFrmYmmel_Adc {
  Campo<> edDocumento{pnCaptura, {.campo = DORSEL_DOCUMENTO,
                                     .rotulo = "Código Resumido:"_w,
                                     .dica = 264,
                                     .maximo = 47,
                                     .vazio = 803,
                                     .teclas = SoDigitosEPontuacao}};

  TFrmValorCCS() {
    TipoEntrada = PreencherZerosEsquerda(LeCampo(DORSEL_TIPO_ENTRADA_PBM), 2);
    for (auto [entrada, rotulo] : {std::pair{"01", 779}, {"02", 780}, {"03", 781}})
      if (TipoEntrada == entrada) edDocumento.rotulo.Caption = Msg(rotulo);
  }
  bool GravaCamposKalvor() override {
    return TFrmYmmel_Adc::GravaCamposKalvor() && Grava(DORSEL_TIPO_ENTRADA_PBM, TipoEntrada);
  }
};
struct TFrmExtrato_CPF : TFrmYmmel_Adc {
  bool ValidaCamposForm() override { return true; }  // the host judges the CPF
};

// ---- the mini statement and the movements of an invoice

constexpr TDescritorTransacao MiniExtrato(TCampoDescritor cliente) {
  return {96, CONSULTA, TrnConsultaGenerica,
      {cliente, AnoMesDia(DORSEL_PERIODO_APURACAO), ADireita(DORSEL_ESCOPO, 1, kFim)}};
}
constexpr auto TrnConsultaMiniExtratoCartao = MiniExtrato(Letras(DORSEL_CARTAO_DIGITADO, 16));
constexpr auto TrnConsultaMiniExtratoCPF = MiniExtrato(Letras(DORSEL_CPF_CNPJ, 11));
constexpr TDescritorTransacao TrnConsultaInformacoesClienteCartao{
    96, CONSULTA, TrnConsultaGenerica, {{DORSEL_CARTAO_DIGITADO, JUNTO}, {DORSEL_DATA_VENCIMENTO, 5}}};
constexpr TDescritorTransacao TrnConsultaInformacoesClienteCPF{
    96, CONSULTA, TrnConsultaGenerica, {Letras(DORSEL_CPF_CNPJ, 11), {DORSEL_DATA_VENCIMENTO, 5}}};

struct TFrmMExtrato : TFrmYmmel_Adc {
  CampoData edDataInicio{
      pnCaptura, {.campo = DORSEL_PERIODO_APURACAO, .rotulo = 734, .dica = 296, .mascara = kDataInteira}};
  ListaLigada cbEscopo{{DORSEL_ESCOPO, 854}, pnCaptura, Msg(732), {{"0 - Parcial", 0}, {"1 - Total", 1}}, ""};

  TFrmMExtrato() { cbEscopo.Hint = Msg(120); }
};
struct TFrmCompFatura : TFrmYmmel_Adc {
  CampoData edDataVenc{
      pnCaptura, {.campo = DORSEL_DATA_VENCIMENTO, .rotulo = 1077, .dica = 704, .regra = {DataAteHoje, 787}}};

  TFrmCompFatura() { gravaValidade = false; }
};

// ---- occurrences: what is tied to a fiscal receipt, such as a purchase from a gift list

constexpr TDescritorTransacao TrnConsultaGenericaRegOcorrencia{96, CONSULTA, TrnConsultaGenerica,
    {{DORSEL_ID_OCORRENCIA, Tam(1), JUNTO}, Digitos(DORSEL_CODIGO_OCORRENCIA, 7),
        Digitos(DORSEL_CUPOM_FISCAL, 7, kFim)}};
constexpr TDescritorTransacao TrnConsultaGenericaCancRegOcorrencia{96, CONSULTA, TrnConsultaGenerica,
    {{DORSEL_DATA_TRANSACAO, Tam(8), JUNTO}, Digitos(DORSEL_LOJA_OCORRENCIA, 3), Digitos(DORSEL_PDV_OCORRENCIA, 2),
        Digitos(DORSEL_CUPOM_FISCAL, 7, kFim)}};

struct TFrmRegOcorr_YmmelAdc : TFrmYmmel_Adc {
  Campo<> edCupom{pnCaptura, {.campo = DORSEL_CUPOM_FISCAL, .rotulo = 599, .dica = 73, .maximo = 7, .vazio = 810}};
};
struct TFrmIdOcorr : TFrmRegOcorr_YmmelAdc {
  Lista cbIdOcorrencia{{DORSEL_ID_OCORRENCIA, 839}, pnCaptura, 759, {"P - Lista de Presentes"}, 113};
  Campo<> edCodOcorrencia{
      pnCaptura, {.campo = DORSEL_CODIGO_OCORRENCIA, .rotulo = 764, .dica = 114, .maximo = 6, .vazio = 828}};

  TFrmIdOcorr() { cbIdOcorrencia.travaDesconhecido = true; }
};
struct TFrmCancOcorr : TFrmRegOcorr_YmmelAdc {
  CampoData edDataOcorrencia{
      pnCaptura, {.campo = DORSEL_DATA_TRANSACAO, .rotulo = 760, .dica = 37, .mascara = kDataInteira}};
  Campo<> edLojaOcorrencia{
      pnCaptura, {.campo = DORSEL_LOJA_OCORRENCIA, .rotulo = 761, .dica = 122, .maximo = 3, .vazio = 844}};
  Campo<> edPDVOcorrencia{
      pnCaptura, {.campo = DORSEL_PDV_OCORRENCIA, .rotulo = 762, .dica = 123, .maximo = 2, .vazio = 845}};
};

constexpr Tela* kSoAChave = CriaExecutaForm<TFrmYmmel_Adc>;

}  // namespace

using enum Consulta::Chave;
// clang-format off
constexpr Consulta
    //                  form                       title message                               key     kind  entry product
    kValor             {"FrmValorCCS_YmmelAdc",     518, TrnConsultaValorDocumentoCCS,         kOutra,  "01", "",   nullptr, CriaExecutaForm<TFrmValorCCS>},
    kExtratoCartao     {"FrmExtrato_CartaoYmmel",   517, TrnConsultaExtratoCartao,             kCartao, "02", "02", nullptr, kSoAChave},
    kExtratoCPF        {"FrmExtrato_CPFYmmel",      516, TrnConsultaExtratoCPF,                kCPF,    "03", "02", nullptr, CriaExecutaForm<TFrmExtrato_CPF>},
    kMilhasCartao      {"FrmMilhas_GenCartao",      511, TrnConsultaMilhasCartao,              kCartao, "04", "01", "001",   kSoAChave},
    kMilhasCPF         {"FrmMilhas_GenCPF",         510, TrnConsultaMilhasCPF,                 kCPF,    "04", "02", "001",   kSoAChave},
    kMiniExtratoCartao {"FrmMExtrato_GenCartao",    513, TrnConsultaMiniExtratoCartao,         kCartao, "04", "03", "002",   CriaExecutaForm<TFrmMExtrato>},
    kMiniExtratoCPF    {"FrmMExtrato_GenCPF",       512, TrnConsultaMiniExtratoCPF,            kCPF,    "04", "04", "002",   CriaExecutaForm<TFrmMExtrato>},
    kFaturaCartao      {"FrmCompFatura_GenCartao", 1607, TrnConsultaInformacoesClienteCartao,  kCartao, "04", "07", "010",   CriaExecutaForm<TFrmCompFatura>},
    kFaturaCPF         {"FrmCompFatura_GenCPF",    1606, TrnConsultaInformacoesClienteCPF,     kCPF,    "04", "08", "010",   CriaExecutaForm<TFrmCompFatura>},
    kLivreCartao       {"FrmCartao_FLivreCartao",   507, TrnConsultaLivreCartao,               kCartao, "05", "01", "005",   kSoAChave},
    kLivreCPF          {"FrmCPF_FLivreCPF",         507, TrnConsultaLivreCPF,                  kCPF,    "05", "02", "005",   kSoAChave},
    kOcorrencia        {"FrmIdOcorr_GenRegOcorr",   514, TrnConsultaGenericaRegOcorrencia,     kOutra,  "04", "09", "001",   CriaExecutaForm<TFrmIdOcorr>},
    kCancOcorrencia    {"FrmCancOcorr_GenRegOcorr", 515, TrnConsultaGenericaCancRegOcorrencia, kOutra,  "04", "10", "001",   CriaExecutaForm<TFrmCancOcorr>};
// clang-format on

}  // namespace ymmel
