// The first step of every flow: the host approves the top-up, which then waits for its payment or is undone.
#include "modules/topup/ivro/ivro.h"

namespace ivro {

// ---- a top-up that is approved and not paid

constexpr auto kPendente = "DadosTrnPendente";

void GuardaTrnPendente(const std::string& finalizacao) { GravaArqIniCodificado(kIni, kSecao, kPendente, finalizacao); }

static void Desfaz() {
  KalvorEnviarFinalizacaoEx(KALVOR_DESFAZ);
  Limpa({DORSEL_FINALIZACAO});
}
// Left by a program that was stopped. Where the host link has undone it at its start, nothing is sent again.
static void VerificaSeExisteTrnRecargaPendente() {
  auto finalizacao = LeArqIniCodificado(kIni, kSecao, kPendente, "");
  if (finalizacao.empty()) return;
  Grava({{DORSEL_FINALIZACAO, finalizacao}, {DORSEL_STATUS_TRANSACAO, "FF"}});
  GuardaTrnPendente("");
  Desfaz();
}

void GravaRedeConcessionariaRecarga() {
  if (LeCampo(KALVOR_REDE_DESTINO) != "106") Grava(KALVOR_REDE_DESTINO, LeCampo(DORSEL_CODIGO_AUTORIZADOR));
}
void EnviaNaoConfirmacaoRecarga(bool limpaUpsell) {
  Limpa({KALVOR_PAGA_PARA_OUTRO_MODULO});
  GravaRedeConcessionariaRecarga();
  if (limpaUpsell) Limpa({KALVOR_SERVICO_UPSELL, KALVOR_SERVICO_UPSELL_CONTROLE});
  Desfaz();
  Limpa(kNumerosDaRecarga);  // a refusal has none, and the next reply may lack some
  Grava({{DORSEL_CODIGO_TRANSACAO, "241"}, {KALVOR_CODIGO_TRANSACAO, "241"}});
}

namespace {

// ---- messages

constexpr TDescritorTransacao TrnRecargaV5{241, INTEIRO,
    {DORSEL_CODIGO_AUTORIZADOR, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, DORSEL_OPERADORA, {DORSEL_VALOR_TOTAL, 4},
        {DORSEL_DDD, "TELD:"}, {DORSEL_TELEFONE, "TELNF:"}, {DORSEL_CEP, "CEP:"},
        {KALVOR_CHAVE_VALOR_RECARGA, "CHVAL:"}, {KALVOR_FLUXO_VALORES, "FLUXO_VALORES_205:"},
        KALVOR_RESPOSTA_PERGUNTAS_EX, {KALVOR_UPSELL_HABILITADO, "UPSELL:"},
        {KALVOR_NSU_TRANSACAO_ANTERIOR, "NSUTRANT:"}}};
constexpr TDescritorTransacao TrnRecargaV2{241, INTEIRO,
    {DORSEL_CODIGO_AUTORIZADOR, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, DORSEL_OPERADORA, "",
        {DORSEL_DDD, Tam(2), 1, JUNTO}, {DORSEL_TELEFONE, JUNTO}, KALVOR_SUBCONTA, {DORSEL_VALOR_TOTAL, 4}, DORSEL_CEP,
        KALVOR_DADO_DA_MENSAGEM, {KALVOR_DADO_DA_MENSAGEM, Vez(1)}}};
constexpr TDescritorTransacao TrnVendaPinJogosPinRecargaTEF{241, INTEIRO,
    {"106", KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, DORSEL_CODIGO_AUTORIZADOR, DORSEL_OPERADORA,
        {DORSEL_VALOR_TOTAL, 4}, {KALVOR_CHAVE_TRABALHO_PIN, "WKCRIP:"}}};
constexpr TDescritorTransacao TrnRecargaOutrosProdutos{241, INTEIRO,
    {DORSEL_CODIGO_REDE, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, KALVOR_TIPO_CONCESSIONARIA, DORSEL_CODIGO_AUTORIZADOR,
        DORSEL_OPERADORA, {DORSEL_VALOR_TOTAL, 4}, {KALVOR_CHAVE_TRABALHO_PIN, "WKCRIP:"},
        {KALVOR_CHAVE_VALOR_RECARGA, "CHVAL:"}, "FLUXO_VALORES_205:1", KALVOR_RESPOSTA_PERGUNTAS_EX, "SAQUEIVRO:1"}};

// ---- what an approval may bring

static bool CupomTemLugar() {
  return std::ranges::any_of(LinhasDoCupom(), [](auto& linha) { return linha.find("%PIN%") != linha.npos; });
}
static auto SoLetrasEDigitos(auto texto) {
  std::erase_if(texto, [](unsigned char letra) { return !std::isalnum(letra); });
  return texto;
}
static bool CupomMostra(const Secret& pin) {  // where the host has printed it itself, maybe as "8642-7531"
  return std::ranges::any_of(
      LinhasDoCupom(), [&](auto& linha) { return SoLetrasEDigitos(linha).find(SoLetrasEDigitos(pin)) != linha.npos; });
}
// Into its field, from where the answer puts it into the receipt. False: it cannot be read; none: the reply sells none.
static std::optional<bool> LePinVendido() {
  constexpr std::size_t kCabecalho = 7;  // enciphered or not, the length of the PIN, that of the data
  Limpa({KALVOR_PIN_DO_CUPOM});
  for (auto* codigo : {"017P", "017I", "017G"}) {
    Secret registro = ServicoQ(codigo);
    if (registro.empty()) continue;
    auto digitos = Numero(Trecho(registro, 2, 4), 0), tamanho = Numero(Trecho(registro, 5, 7), 0);
    if (tamanho < 1 || registro.size() < kCabecalho + tamanho) return false;
    Secret dados = registro.substr(kCabecalho, tamanho);
    bool lido = registro[0] == '1'
                    ? digitos > 0 && KalvorTrataPinCriptografado(std::uint16_t(digitos), dados.c_str()) == 0
                    : GravaCampoString(KALVOR_PIN_DO_CUPOM, 0, dados) == 0;
    return lido && !SoLetrasEDigitos(LeSegredo(KALVOR_PIN_DO_CUPOM)).empty();
  }
  return {};
}
// False: the customer would get no PIN. Who tops up a phone has paid for that, and needs one only where the receipt
// has a place for it.
bool VerificaTrataServicosAdicionais() {
  auto lido = LePinVendido();
  bool telefone = Estado<TIvroMain>().fluxo == &kCelular;
  if (!lido || (telefone && !*lido)) return !CupomTemLugar();
  return *lido && (telefone || CupomTemLugar() || CupomMostra(LeSegredo(KALVOR_PIN_DO_CUPOM)));
}

std::optional<std::string> NovoValorAceito() {  // the host offers more for more
  Registro r{ServicoQ("017S")};
  for (auto ofertas = Numero(r(2), 0); ofertas > 0 && !r.Acabou(); --ofertas) {
    r.posicao += 3;
    if (r(1) != "U") continue;
    auto valor = RemoveFormato(r(12));
    if (r.posicao > r.dados.size()) break;
    std::string texto = Trecho(r.dados, r.posicao + 1, r.posicao + 100).c_str();  // up to a zero byte
    r.posicao += texto.size();
    if (Numero(valor, 0) > 0 && MsgBox(texto, "Recarga UpSell", bxYesNo | bxInfo) == mrYes) return valor;
  }
  return {};
}

// ---- the form

class TFrmRecargaSR_Trn : public TFrmTrn_Mod {
 public:
  TFrmRecargaSR_Trn() {
    nome = Formata("FrmRSR_%s", {fluxo.nomeDaVenda});
    lbTitulo.Caption = Msg(fluxo.titulo);
    btConfirma.Caption = "&1 - Continua";
    pDescritorTrn = &fluxo == &kOutrosProdutos ? TrnRecargaOutrosProdutos
                    : &fluxo != &kCelular      ? TrnVendaPinJogosPinRecargaTEF
                    : v2_                      ? TrnRecargaV2
                                               : TrnRecargaV5;
    if (v2_ && !LeCampo(KALVOR_SUBCONTA).empty()) pDescritorTrn[DORSEL_TELEFONE].separator = '\4';
    AtualizaValoresMemo(0);
  }
  bool GravaCamposKalvor() override {
    GravaAudit(0, "GravaCamposKalvor - FrmTrn_Mod - Entrou");
    if (!autorizador_.empty()) Grava({{DORSEL_CODIGO_REDE, autorizador_}, {KALVOR_REDE_DESTINO, autorizador_}});
    return TFrmTrn_Mod::GravaCamposKalvor() &&
           Grava({{KALVOR_CHAVE_VALOR_RECARGA, modulo.escolhido.sChaveVlRecarga},
               {KALVOR_FLUXO_VALORES, LeCampo(KALVOR_SUBCONTA_CONSULTA).empty() ? "1" : ""},
               {KALVOR_UPSELL_HABILITADO, Configurado("UpsellHabilitado", false) ? "1" : "0"},
               {KALVOR_GRUPO_PAGAMENTO, v2_ ? "03" : fluxo.grupoVenda}});
  }
  int VerificaAutorizaTransacao() override {
    KeepFields escolhido{DORSEL_VALOR_TOTAL};  // the customer has agreed to pay that, whatever the reply names
    return TFrmTrn_Mod::VerificaAutorizaTransacao();
  }

 private:
  void Estrada() override {
    if (!TemMeioDePagamento()) return void(Encerra(993));  // or the host would sell it for nothing, and undo it
    do {
      if (!ValidaCamposForm() || !GravaCamposKalvor() || !RealizaTransacaoRecarga()) return;
    } while (VerificaTrataRecargaUpSell());
    FrmFPag_Mnu(this);
    if (ModalResult != mrOk) DesfazEEncerra();  // the program is ending. This form must never open again
  }

  bool RealizaTransacaoRecarga() {  // false: the POS has its refusal
    VerificaSeExisteTrnRecargaPendente();
    Grava(KALVOR_PAGA_PARA_OUTRO_MODULO, "1");
    int resultado = VerificaAutorizaTransacao();
    GravaRedeConcessionariaRecarga();
    if (resultado != 0) return Encerra();

    modulo.sMsgHost = LeCampo(DORSEL_MENSAGEM_OPERADOR);
    Grava(KALVOR_GRAVA_ARQUIVO_DORSEL, "0");
    KalvorGravaArquivo();  // answers nobody: it keeps the top-up, and gives it a reference
    PresetaRecusa();       // until it is paid
    GuardaTrnPendente(LeCampo(DORSEL_FINALIZACAO));
    modulo.cupom = GravaServicoI();
    TrataRespostaRecarga();
    if (VerificaTrataServicosAdicionais()) return true;
    PresetaRecusa(2059);
    return DesfazEEncerra();
  }

  bool VerificaTrataRecargaUpSell() {  // true: the top-up is undone, and the form holds the amount of the next
    auto valor = NovoValorAceito();
    if (!valor) return false;
    edValor.SetText(*valor);
    Grava({{DORSEL_VALOR_TOTAL, *valor}, {KALVOR_NSU_TRANSACAO_ANTERIOR, modulo.DadosRecarga.referencia},
        {KALVOR_SERVICO_UPSELL, LeCampo(KALVOR_SERVICO_UPSELL) + '\0' + "CONFUPSELL:1"}});
    modulo.LimpaVariaveisGlobaisRecarga();
    EnviaNaoConfirmacaoRecarga();
    AtualizaValoresMemo(2544);
    return true;
  }
  void AtualizaValoresMemo(int subtitulo) {
    ExibeMensagemMemo(MemoResumo, Msg(fluxo.resumo), fluxo.rotulo, subtitulo, 74);
  }

  const bool v2_ = &fluxo == &kCelular && !modulo.emCache && !modulo.interfaceMista;
  // Kept here, since the reply to a first sale puts its own network into that field.
  const std::string autorizador_ = &fluxo == &kOutrosProdutos ? LeCampo(DORSEL_CODIGO_REDE) : "";
};

}  // namespace

int FrmRecargaSR_Trn(Form* chamador) { return Abre<TFrmRecargaSR_Trn>(chamador); }

}  // namespace ivro
