// The points of an FTC customer, who is known by CPF or CNPJ: how many there are, and their redemption.
#include <cmath>

#include "modules/generic/services/ftc.h"
#include "modules/templates/document_pin.h"

namespace generico {

// ---- the document

constexpr auto kSemFormato = "999999999999999;0;_";
constexpr std::size_t kTamanhoCNPJ = 14;

DocumentoFTC::DocumentoFTC(Panel& painel)
    : Rotulo(painel, Msg(2193)), Ligado(DORSEL_CPF_CNPJ, painel, kSemFormato, Msg(11), PermiteNumerico_BS_Enter) {
  OnEnter = [this] { Mascara(true); };
  OnExit = [this] { Mascara(false); };
}
void DocumentoFTC::Mascara(bool digitando) {
  auto digitos = Valor();
  auto n = digitando ? 0 : digitos.size();
  SetMask(n == kTamanhoCPF ? CPF : n == kTamanhoCNPJ ? CNPJ : kSemFormato);
  SetText(digitos);
}
void DocumentoFTC::Preenche() {
  auto doPos = RemoveFormato(LeCampo(campo.id));
  if (!Visible || doPos.empty()) return;
  auto n = doPos.size();
  bool formatado = (n == kTamanhoCPF || n == kTamanhoCNPJ) && VerificaSeStringNumerica(doPos);
  SetMask(!formatado ? "" : n == kTamanhoCPF ? CPF : CNPJ);
  TFrmMod::Preenche(*this, doPos);
  auto erro = n == kTamanhoCPF ? "CPF nao numerico" : n == kTamanhoCNPJ ? "CNPJ nao numerico" : "CPF/CNPJ Invalido";
  if (!formatado) GravaAudit(0, Formata("IniciaCamposForm() - Recebeu %s da Automacao:[%d caracteres]", {erro, n}));
}
bool DocumentoFTC::Valida(modelo::TFrmMod& form) {
  auto documento = Valor();
  if (!Visible || (opcional && documento.empty()) || VerificaCPF(documento) || VerificaCNPJ(documento)) return true;
  form.Recusa(803, *this);
  return !Enabled && !opcional && form.Encerra(1932);
}
bool DocumentoFTC::Grava() {
  auto documento = Visible ? Valor() : "";
  bool tem = !documento.empty();
  return ::Grava({{campo.id, documento}, {KALVOR_TIPO_OPERACAO_CARTAO, tem ? "2" : ""},
      {kTipoDocumento, !tem                             ? ""
                       : documento.size() > kTamanhoCPF ? "7"
                                                        : "5"}});
}

// ---- the host's reply

std::string ServicoQFidelidadeFTC(const std::string& codigo) {
  auto dados = ServicoQ(codigo);
  if (dados.empty())
    GravaAudit(0, Formata("bTrataServicoQFidelidadeFTC() - Tam dados do Serviço Q%s Invalido:[0]"_w, {codigo}));
  return Trim(dados);
}
void MostraTextoDoHost(TFrmMod& form) {
  if (auto texto = Trim(LeCampo(KALVOR_SERVICO_D)); !texto.empty()) form.Mostra(texto);
}

// ---- the PIN

static bool VerificaObtemServico3(TFrmMod& form) {
  constexpr TDescritorTransacao TrnObtemServico3{240, CONSULTA, TrnSubfuncao};
  constexpr std::size_t kChave = 20;
  if (LeCampo(KALVOR_SERVICO_3).size() >= kChave) return true;
  HelperExchange soChave(HelperExchange::kAsked);
  KeepFields daTransacao{DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO};
  auto titulo = std::exchange(form.lbTitulo.Caption, Msg(1495));
  Grava({{KALVOR_INDICADOR_TRANSACAO, "02"}, {KALVOR_SUBFUNCAO, "20"}});
  bool aprovada = AutorizaTransacao(TrnObtemServico3, &form.lbMensagem) == 0;
  form.lbTitulo.Caption = titulo;
  if (!aprovada || !LeCampo(KALVOR_SERVICO_3).empty()) return aprovada;
  GravaAudit(0, "T" + form.Name + ".bTrataRespostaObtemServico3FTC() - Nao recebeu servico 3.");
  return false;
}
bool PreparaSenhaFTC(TFrmMod& form, const DocumentoFTC& documento) {
  return form.ValidaCamposForm() && VerificaObtemServico3(form) && form.GravaCamposKalvor() &&
         DocumentoComoCartao(documento.Valor(), {.soSenha = false}) && form.VerificaCapturaSenha();
}

// ---- the consultation

constexpr TDescritorTransacao TrnConsultaClienteFTC{
    240, CONSULTA, TrnSubfuncao, {"", kTipoDocumento, KALVOR_TIPO_OPERACAO_CARTAO, DORSEL_CPF_CNPJ, kVersoesFTC}};

static std::string ComMilhares(std::string numero) {  // "1.234,56"
  auto digitos = numero.find_first_not_of('-');
  for (auto fim = std::min(numero.find(','), numero.size()); fim > digitos + 3;) numero.insert(fim -= 3, ".");
  return numero;
}

namespace {
struct Dado : Rotulo, Edit {  // of the customer, shown once it is known
  Dado(Panel& painel, const std::string& nome) : Rotulo(painel, nome), Edit(painel) { Visible = Enabled = false; }
  void Mostra(const std::string& texto) { Visible = true, SetText(texto); }
};
}  // namespace

class TFrmConsultaClienteFTC : public TFrmServico_Trn {
 public:
  DocumentoFTC edCPFCGCCliente{pnCaptura};
  Dado edNomeCliente{pnCaptura, "Nome do Cliente:"}, edNumeroPontos{pnCaptura, "Número de Pontos:"_w};
  Dado edValorPontos{pnCaptura, "Valor dos Pontos:"}, edResgatePontos{pnCaptura, "Resgate de Pontos Permitido?:"};

  TFrmConsultaClienteFTC() : TFrmServico(Msg(2377), TrnConsultaClienteFTC, CamposFTC("10")) { edValor.Visible = false; }

 protected:
  void Estrada() override {
    if (Consulta()) Encerra();
  }
  // True: approved, and the fields hold the customer's points. Otherwise the road ends here.
  bool Consulta() {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return false;
    if (VerificaAutorizaTransacao() == 0) return bTrataRespostaConsultaClienteFTC() || Encerra(1932);
    ModalResult = mrOk;
    return !TabelasDesatualizadasFTC() && Encerra();
  }

 private:
  bool bTrataRespostaConsultaClienteFTC() {
    MostraTextoDoHost(*this);
    TrataServicoQ_011();
    edCPFCGCCliente.Enabled = false;
    edNomeCliente.Mostra(Trim(VerificaServico5String("NOMEPORTADOR:")));
    if (!edNomeCliente.Text().empty()) Grava(DORSEL_NOME_CLIENTE, edNomeCliente.Text());
    bool resgata = VerificaServico5String("RESGATE:") == "1";
    edResgatePontos.Mostra(resgata ? "SIM" : std::string("NÃO"_w));
    Grava(DORSEL_PERMITE_RESGATE, resgata ? "1" : "0");
    bool pontos = LeNumero("075", DORSEL_QTD_PONTOS, edNumeroPontos, 0);
    bool valor = LeNumero("076", DORSEL_VALOR_PONTOS, edValorPontos, 2);
    if (auto autorizacao = ServicoQFidelidadeFTC("077"); !autorizacao.empty())
      Grava(DORSEL_COD_AUTORIZACAO_ESTENDIDO, autorizacao);
    return pontos && valor;
  }
  static bool LeNumero(const char* codigo, unsigned campo, Dado& dado, int casas) {
    auto texto = ServicoQFidelidadeFTC(codigo);
    dado.Visible = !texto.empty();
    if (texto.empty()) texto = "0";
    auto numero = ComVirgula(texto);
    Grava(campo, texto);
    dado.SetText(ComMilhares(DollarCasasDec(std::to_string(std::llround(std::max(numero.value_or(0), 0.0))), casas)));
    if (!numero)
      GravaAudit(0,
          Formata("bTrataRespostaConsultaClienteFTC(): Gerou Exception Error em StrToFloat(%s) Q%s.", {texto, codigo}));
    return numero.has_value();
  }
};
int ConsultaClienteFTC(Form*) {
  return bRealizaTransacaoFTC([] { CriaExecutaForm<TFrmConsultaClienteFTC>(); }, 2537);
}

// ---- the redemption. It consults first, unless the POS brings the number of an earlier consultation

constexpr TDescritorTransacao TrnResgatePontoFTC{240, INTEIRO, TrnSubfuncao,
    {{DORSEL_VALOR_TOTAL, 4}, kTipoDocumento, KALVOR_TIPO_OPERACAO_CARTAO, DORSEL_CPF_CNPJ, KALVOR_BLOCO_SENHA,
        DORSEL_NUM_DOCUMENTO}};

class TFrmResgatePontoFTC : public TFrmConsultaClienteFTC {
 public:
  Label lbValorResgate{pnCaptura, Msg(2528)};
  ValorTransacao edValorResgate{{DORSEL_VALOR_TOTAL, 26}, pnCaptura, 12, Msg(2530)};

  TFrmResgatePontoFTC() {
    edValorResgate.Visible = false;
    edValorResgate.zero = 2535;
  }
  void FormShow() override {
    TFrmMod::FormShow();  // without the pinpad's statistics
    if (Trim(LeCampo(DORSEL_NUM_DOCUMENTO)).empty()) return;
    edNomeCliente.Mostra(Trim(LeCampo(DORSEL_NOME_CLIENTE)));
    edNumeroPontos.Mostra(Trim(LeCampo(DORSEL_QTD_PONTOS)));
    edValorPontos.Mostra(Trim(LeCampo(DORSEL_VALOR_PONTOS)));
    PedeValor();
    if (!edCPFCGCCliente.SetFocus() && !edValorResgate.Text().empty()) btConfirma.SetFocus();
  }
  bool ValidaCamposForm() override {
    if (!TFrmConsultaClienteFTC::ValidaCamposForm()) return false;
    auto disponivel = RemoveFormato(edValorPontos.Text());
    if (!edValorResgate.Visible || disponivel.empty()) return true;
    if (VerificaSeStringNumerica(disponivel))
      return Numero(edValorResgate.Centavos(), 0) <= Numero(disponivel, 0) || Recusa(2531, edValorResgate);
    GravaAudit(0, "ValidaCamposForm(): " + Msg(2532) + " [" + disponivel + "]");
    Caixa(Msg(2532));
    return Encerra(801);
  }

 protected:
  void Estrada() override {
    if (!edValorResgate.Visible) return ConsultaPrevia();
    if (!PreparaSenhaFTC(*this, edCPFCGCCliente)) return;
    if (VerificaAutorizaTransacao() == 0) {
      MostraTextoDoHost(*this);
      TrataServicoQ_011();
      if (auto autorizacao = ServicoQFidelidadeFTC("077"); !autorizacao.empty())
        Grava(DORSEL_COD_AUTORIZACAO_ESTENDIDO, autorizacao);
    }
    Encerra();
  }

 private:
  void ConsultaPrevia() {
    if (!Consulta()) return;
    PresetaRecusa();  // nothing is redeemed yet
    if (LeCampo(DORSEL_PERMITE_RESGATE) != "1") return void(Encerra(2526));
    if (!Trim(ServicoQ("077")).empty()) return PedeValor();
    GravaAudit(0,
        "bTrataRespostaConsultaClienteFTC() - Nao recebeu serv Q077 (Aut Estendido) necessario para resgate de pontos");
    Encerra(1932);
  }
  void PedeValor() {
    lbTitulo.Caption = Msg(1663);
    pDescritorTrn = TrnResgatePontoFTC;
    campos = CamposFTC("12");
    pnCaptura.Enabled = edValorResgate.Visible = edValorResgate.Enabled = true;
    edValorResgate.SetFocus();
  }
};

static bool NumeroDaConsultaServe() {
  auto nsu = Trim(LeCampo(DORSEL_NUM_DOCUMENTO));
  if (!nsu.empty() && !VerificaSeStringNumerica(nsu))
    GravaAudit(0, "IniciaCamposForm(): NSU Host Invalido(nao numerico):[" + nsu + "]");
  else if (nsu.size() > 12)
    GravaAudit(0, "IniciaCamposForm(): Tamanho NSU Host Invalido(Max: 12): [" + nsu + "]");
  else
    return true;
  return Nega(792);
}
int ResgatePontoFTC(Form*) {
  auto resgata = [doPos = LeCampo(DORSEL_NUM_DOCUMENTO)] {
    Grava(DORSEL_NUM_DOCUMENTO, doPos);  // not that of a table load, nor of a consultation that was refused
    CriaExecutaForm<TFrmResgatePontoFTC>();
  };
  return NumeroDaConsultaServe() ? bRealizaTransacaoFTC(resgata, 801) : mrOk;
}

}  // namespace generico
