// Droga Raia: the POS names the customer and sends his fingerprint, which is enrolled here too.
#include "modules/pharmacy/hobra/hobra.h"

namespace hobra {

template <class Base>
struct NaDrogaRaia : Base {
  using Base::Base;
  bool GravaCamposKalvor() override { return Base::GravaCamposKalvor() && Grava(KALVOR_SUBFUNCAO, "39"); }
};

// ---- the query

constexpr ColunaRegistro kCliente[] = {{1, DORSEL_TIPO_SEGMENTO, kSempre}, {1, DORSEL_INDICADOR_CONSULTA, kSempre},
    {1, DORSEL_TIPO_ENTRADA_CLIENTE, kSempre}, {40, DORSEL_NOME_CLIENTE, kSempre},
    {50, DORSEL_CODIGO_CLIENTE_PBM, kSempre}, {1, DORSEL_CODIGO_PAGAMENTO, kSempre}};
constexpr ColunaRegistro kSaldo[] = {{12, DORSEL_REGISTRO_69_VALOR, kSempre}, {12, DORSEL_SALDO, kSempre}};
constexpr ColunaRegistro kItem[] = {{13, DORSEL_PRODUTO_CODIGO}, {3, DORSEL_PRODUTO_QTD}, {7, DORSEL_VALOR_LIMITE},
    {7, DORSEL_PRODUTO_VALOR_UNITARIO}, {7, DORSEL_PRODUTO_PRECO}, {7, DORSEL_PRODUTO_PRECO_LIQUIDO},
    {7, DORSEL_PRODUTO_VALOR_REPASSE}, {7, DORSEL_PRODUTO_PRECO_FABRICA}};
constexpr ColunaRegistro kGrupo2[] = {{2, DORSEL_REGISTRO_69_GRUPO_2_A}, {4, DORSEL_REGISTRO_69_GRUPO_2_B}};
constexpr ColunaRegistro kGrupo3[] = {
    {2, DORSEL_REGISTRO_69_GRUPO_3_A}, {4, DORSEL_REGISTRO_69_GRUPO_3_B}, {4, DORSEL_REGISTRO_69_GRUPO_3_C}};
constexpr ColunaRegistro kFecho[] = {{12, DORSEL_REGISTRO_69_VALOR_FINAL}};

static void TrataServicoQ_069_DadosMedicamentosDrogaRaia() {
  Leitor registro{ServicoQ("069")};
  registro.Grava(kCliente);
  Positivo(registro.Espia(24, 2)) ? registro.Grava(kSaldo) : registro.Pula(kSaldo);  // it counts only with medicines
  registro.GravaItens(kItem, registro.Quantidade(2, DORSEL_QTD_MEDICAMENTOS));
  int segundos = registro.Quantidade(3, DORSEL_REGISTRO_69_QTD_GRUPO_2);
  if (segundos == 0) return;
  registro.GravaItens(kGrupo2, segundos);
  int terceiros = registro.Quantidade(3, DORSEL_REGISTRO_69_QTD_GRUPO_3);
  if (terceiros == 0) return;
  registro.GravaItens(kGrupo3, terceiros);
  registro.Grava(kFecho);
}

constexpr TDescritorTransacao TrnConsultaAutorizacaorRaiaPBM{240, SEM_VALOR,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_SUBFUNCAO, DORSEL_OPERACAO, DORSEL_COD_AUTORIZACAO_PBM,
        {DORSEL_DADOS_CLIENTE_PBM, "PBMDCLI:"}}};
struct TFrmCon_AutRaia : NaDrogaRaia<TFrmTrnAutoriz_Mod> {
  TFrmCon_AutRaia() : NaDrogaRaia(1545, TrnConsultaAutorizacaorRaiaPBM) { edCodAutoriz.Visible = false; }
  void TrataRespostaTransacao() override { TrataServicoQ_069_DadosMedicamentosDrogaRaia(); }
};
static int ConfereConsulta() { return LeCampo(DORSEL_DADOS_CLIENTE_PBM).empty() ? 2518 : 0; }

// ---- sale and enrolment

static int ConfereCliente(unsigned imagens) {
  for (unsigned i = 0; i < imagens; ++i) {
    Secret imagem;
    KalvorLeCampoMaxLen(DORSEL_BIOMETRIA_IMAGEM, i, imagem);
    if (imagem.find_first_not_of(' ') == std::string::npos) return 2469;
  }
  if (!Positivo(LeCampo(DORSEL_CODIGO_CLIENTE_PBM))) return 1954;
  return Positivo(LeCampo(DORSEL_COD_AUTORIZACAO_PBM)) ? 0 : 279;
}
struct TFrmTrnDrogaRaia_Mod : NaDrogaRaia<TFrmTrnGenerico_Mod> {
  TFrmTrnDrogaRaia_Mod(int titulo, const TDescritorTransacao& trn) : NaDrogaRaia(titulo, trn) {
    Grava(KALVOR_CARTAO, "");
  }
  CampoTela<> edCodigoCliente{
      pnCaptura, {.campo = DORSEL_CODIGO_CLIENTE_PBM, .rotulo = 1952, .dica = 1953, .maximo = 50}};
  CampoTela<> edCodAutoriz{pnCaptura, {.campo = DORSEL_COD_AUTORIZACAO_PBM, .rotulo = 630, .dica = 36, .maximo = 12}};
};

// Debit and discount stand behind the group, so that the host gets those of the first medicine alone. Whether it would
// take them for each is for the network's documents to say.
constexpr TDescritorTransacao TrnVendaAutorizacaoGenericoDrogaRaia{240, MERCADORIA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_SUBFUNCAO, "2", DORSEL_CODIGO_CLIENTE_PBM, DORSEL_COD_AUTORIZACAO_PBM,
        DORSEL_QTD_MEDICAMENTOS, {KALVOR_REPETIDOR, Tam(3)}, DORSEL_PRODUTO_CODIGO, DORSEL_PRODUTO_QTD,
        DORSEL_PRODUTO_PRECO, DORSEL_PRODUTO_VALOR_DEBITO, DORSEL_PRODUTO_VALOR_ABATIDO, {DORSEL_NUMERO_COO, "COO:"},
        {DORSEL_BIOMETRIA_IMAGEM, "IMG:"}}};
struct TFrmVendaDrogaRaia_Ven : TFrmTrnDrogaRaia_Mod {
  TFrmVendaDrogaRaia_Ven() : TFrmTrnDrogaRaia_Mod(533, TrnVendaAutorizacaoGenericoDrogaRaia) {}
  void TrataRespostaTransacao() override { TrataCodigoEMedicamentos(); }
  CampoTela<> edNumeroCOO{
      pnCaptura, {.campo = DORSEL_NUMERO_COO, .rotulo = 2447, .dica = 1953, .maximo = 6, .zero = 2449}};
  QtdeMedicamentos edQtdeMedicamentos{pnCaptura,
      {.campo = DORSEL_QTD_MEDICAMENTOS, .rotulo = 640, .dica = 126, .maximo = 2, .zero = 1522, .reabre = true},
      {FrmCapturaListaMedicamentosOutros_Mod}};
};

constexpr std::uint16_t kImagensDoCadastro = 4;
constexpr TDescritorTransacao TrnCadastroBiometria{240, SEM_VALOR,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_SUBFUNCAO, DORSEL_OPERACAO, DORSEL_CODIGO_CLIENTE_PBM,
        DORSEL_COD_AUTORIZACAO_PBM, DORSEL_BIOMETRIA_INDICE, DORSEL_BIOMETRIA_IMAGEM}};
struct TFrmCadBioDrogaRaia_Cad : TFrmTrnDrogaRaia_Mod {
  TFrmCadBioDrogaRaia_Cad() : TFrmTrnDrogaRaia_Mod(2446, TrnCadastroBiometria) {}
  bool GravaCamposKalvor() override {
    Grava(KALVOR_QTD_ESPERADA, kImagensDoCadastro);
    for (unsigned i = 0; i < kImagensDoCadastro; ++i) Grava(DORSEL_BIOMETRIA_INDICE, i + 1, i);
    return TFrmTrnDrogaRaia_Mod::GravaCamposKalvor();
  }
  int VerificaAutorizaTransacao() override {  // a message for each image, up to the first that is refused
    int resultado = 0;
    for (std::uint16_t i = 0; i < kImagensDoCadastro && resultado == 0; ++i) {
      if (i > 0) PresetaRecusa();  // the image before was approved, not this one
      pDescritorTrn[DORSEL_BIOMETRIA_INDICE].occurrence = pDescritorTrn[DORSEL_BIOMETRIA_IMAGEM].occurrence = i;
      resultado = TFrmTrnDrogaRaia_Mod::VerificaAutorizaTransacao();
    }
    return resultado;
  }
};

// ---- the cancellation, and the menu

constexpr TDescritorTransacao TrnCancelamentoVendaDrogaRaia{240, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_SUBFUNCAO, "3", DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO}};
struct TFrmCancDrogaRaia_Venda : NaDrogaRaia<TFrmCncSimples_Trn> {
  TFrmCancDrogaRaia_Venda() : NaDrogaRaia(TrnCancelamentoVendaDrogaRaia) {}
};

constexpr Operacao kOperacoes[] = {
    {415, 1, CriaExecutaForm<TFrmCon_AutRaia>, ConfereConsulta},
    {416, 2, CriaExecutaForm<TFrmVendaDrogaRaia_Ven>, [] { return ConfereCliente(1); }},
    {.texto = 417, .posicao = 3, .tela = CriaExecutaForm<TFrmCancDrogaRaia_Venda>, .comAdministrador = true},
    {2446, 7, CriaExecutaForm<TFrmCadBioDrogaRaia_Cad>, [] { return ConfereCliente(kImagensDoCadastro); }},
};
struct TFrmHobraDrogaRaia_Mnu : TFrmOperacoes_Mnu {
  TFrmHobraDrogaRaia_Mnu() : TFrmOperacoes_Mnu(1958, kOperacoes) {}
};
int FrmHobraDrogaRaia_Mnu(Form* chamador) { return CriaExecutaForm<TFrmHobraDrogaRaia_Mnu>(chamador); }

}  // namespace hobra
