// A pre-authorisation becomes a sale: the prescriber and the patient as far as the host asks for them, then the
// medicines.
#include "modules/pharmacy/drelo/drelo.h"

namespace drelo {

constexpr int kMaximo = 11;  // medicines
constexpr unsigned kCodigoBarras = KALVOR_RESPOSTA_PERGUNTA_1, kCodigoPDV = KALVOR_RESPOSTA_PERGUNTA_2,
                   kDescricao = KALVOR_RESPOSTA_PERGUNTA_3, kQuantidade = KALVOR_RESPOSTA_PERGUNTA_4,
                   kPrecoBruto = KALVOR_RESPOSTA_PERGUNTA_5, kPrecoLiquido = KALVOR_DOCUMENTO_PORTADOR,
                   kTipoPrescritor = DORSEL_TIPO_CONTA;
constexpr TDescritorTransacao TrnEfetivacaoProdutos{240, MERCADORIA, TrnCabecalho,
    {"4", DORSEL_CONVENIO_CODIGO, TipoEntrada, KALVOR_CARTAO, KALVOR_DADOS_CAPTURADOS, {KALVOR_REPETIDOR, Tam(6)},
        {kCodigoBarras, Tam(13), 1}, {kCodigoPDV, Tam(10), 1}, kDescricao, {kQuantidade, Tam(4), 1}, {kPrecoBruto, 4},
        {kPrecoLiquido, 4}, DORSEL_COD_AUTORIZACAO_PBM, kTipoPrescritor, DORSEL_UF, DORSEL_DEPENDENTE_CODIGO,
        Texto(kDDD), Texto(kTelefone), Texto(kRGPaciente), Texto(kNumeroPrescritor)}};

// ---- the medicines

constexpr ColunaLista kMedicamentos[] = {Enviada(kCodigoBarras, ColunaCodigo(2362, 641, 100)),
    {.campo = kCodigoPDV,
        .doPos = DORSEL_RECEITA_DADOS,
        .rotulo = 632,
        .dica = 131,
        .cabecalho = 1558,
        .largura = 70,
        .maximo = 10,
        .vazio = 845},
    {.campo = kDescricao,
        .doPos = DORSEL_PRODUTO_NOME,
        .rotulo = 1336,
        .dica = 1523,
        .largura = 170,
        .maximo = 40,
        .teclas = nullptr,
        .vazio = 1521,
        .ajusta = [](std::string descricao) { return descricao.substr(0, 50); }},
    Enviada(kPrecoBruto, ColunaPreco(DORSEL_PRODUTO_PRECO_FABRICA, 634, 134, 70, 8)),
    Enviada(kPrecoLiquido, ColunaPreco(DORSEL_PRODUTO_VALOR_REPASSE, 635, 136, 70, 8)),
    Enviada(kQuantidade, ColunaQtde(DORSEL_PRODUTO_QTD_APROVADA, 40))};

struct TFrmCapturaListaMedicamentos_Mod : TFrmCapturaLista {
  TFrmCapturaListaMedicamentos_Mod() : TFrmCapturaLista(1045, kMedicamentos, DORSEL_QTD_MEDICAMENTOS) {
    sgListaProduto.Cell(3, 0) = Legenda(2).Caption += ":";
  }
  bool GravaCamposKalvor() override {
    TFrmCapturaLista::GravaCamposKalvor();
    for (unsigned campo : {kPrecoBruto, kPrecoLiquido})  // a price that the POS has left out stays empty
      for (int i = 0; i < Itens(); ++i)
        if (auto preco = LeCampo(campo, i); !preco.empty()) Grava(campo, PreencherZerosEsquerda(preco, 7), i);
    return true;
  }
};

// ---- the prescription

class TFrmEfetivacaoProduto : public TFrmTrnCodAutoriza_Trn {
 public:
  TFrmEfetivacaoProduto() : TFrmTrnCodAutoriza_Trn(1533, TrnEfetivacaoProdutos) {}
  void IniciaCamposForm() override {
    TFrmTrnCodAutoriza_Trn::IniciaCamposForm();
    IniciaPortador();
    for (auto& [tag, edit, texto] : opcionais_)
      if (!VerificaServico5(tag, '1')) Fecha(*edit);
    IniciaPrescritor();
  }
  bool ValidaCamposForm() override {
    if (edUF.Valor().size() != 2) edUF.Clear();
    for (Ligacao* campo : {&edCodAutoriz, &edUF, &edRG, &edDDD, &edTelefone, &edCRMCRO, &edQtdeMedicamentos})
      if (!campo->Valida(*this)) return false;
    return true;
  }
  bool GravaCamposKalvor() override {
    Limpa({DORSEL_CONVENIO_CODIGO, DORSEL_CONVENIO_NOME, DORSEL_QTD_PRODUTOS, DORSEL_DEPENDENTE_CODIGO,
        DORSEL_DEPENDENTE_NOME});
    Grava(DORSEL_OPERACAO, kEfetivacao);  // an eligibility has left its own number there
    if (cbCodigoDependente.Chosen())
      Grava({{DORSEL_DEPENDENTE_CODIGO, cbCodigoDependente.Escolhida().codigo},
          {DORSEL_DEPENDENTE_NOME, cbCodigoDependente.Escolhida().nome}});
    for (auto& [tag, edit, texto] : opcionais_)
      Grava(KALVOR_TEXTO_MODULO, edit->Valor().empty() ? "" : tag + edit->Valor(), texto);
    return TFrmTrnCodAutoriza_Trn::GravaCamposKalvor();
  }
  void btRetornaClick() override {
    PresetaRecusa();
    Retorna();
  }

 private:
  void IniciaPortador() {
    cbConvenio.Clear();
    if (ModoBalcao() > kSemIdentificacao)  // it goes into the message also where it is not shown
      cbConvenio.Oferece({{LeCampo(DORSEL_CONVENIO_CODIGO), LeCampo(DORSEL_CONVENIO_NOME)}}, 0);
    else
      Limpa({DORSEL_CONVENIO_CODIGO});
    cbConvenio.Enabled = false;
    cbConvenio.Visible = cbCodigoDependente.Visible = ModoBalcao() == kComIdentificacao;
    if (cbCodigoDependente.Visible)
      cbCodigoDependente.Oferece(Tabela(kQtdDependentes, DORSEL_DEPENDENTE_CODIGO, DORSEL_DEPENDENTE_NOME), 0);
    else
      Limpa({DORSEL_DEPENDENTE_CODIGO, DORSEL_DEPENDENTE_NOME, DORSEL_CONVENIO_NOME, KALVOR_CARTAO});
    cbCodigoDependente.Enabled = !cbCodigoDependente.Items.empty();
  }
  void IniciaPrescritor() {
    bool pedido = VerificaServico5("CRM:", '1');
    cbTipoPrescritor.Hint = "";
    cbTipoPrescritor.ItemIndex = pedido ? std::max(cbTipoPrescritor.ItemIndex, 0) : kSemReceita;
    cbTipoPrescritor.Enabled = pedido && NumeroDe(kTipoPrescritor) <= 0;
    if (!pedido) Fecha(edUF);
    if (cbTipoPrescritor.ItemIndex == kSemReceita) edCRMCRO.Enabled = edUF.Enabled = false;
    cbTipoPrescritor.OnChange = [this] {
      for (auto* edit : {&edCRMCRO, &edUF})
        cbTipoPrescritor.ItemIndex == kSemReceita ? Fecha(*edit) : void(edit->Enabled |= edit->Text().empty());
    };
  }
  static void Fecha(CampoTela<>& edit) {
    Limpa({edit.campo.id});
    edit.Clear();
    edit.Enabled = false;
  }

  bool CompletaMensagem() override {
    if (!CabeListaDoPos(kMaximo)) return false;
    if (!TemQuantidades(DORSEL_PRODUTO_QTD_APROVADA, ItensNoCampo(DORSEL_PRODUTO_CODIGO))) return Encerra(1593);
    if (!Confirmada<TFrmCapturaListaMedicamentos_Mod>()) return Encerra(801);
    enviados_ = NumeroDe(DORSEL_QTD_MEDICAMENTOS);
    GravaCodigosPDV();
    LimpaCamposDorsel();
    Repete(enviados_);
    return Grava(KALVOR_DADOS_CAPTURADOS, enviados_);
  }
  void GravaCodigosPDV() {  // cut to their column: the POS alone reads them, and gets them back whole
    constexpr std::size_t kLargura = 10;
    codigosPDV_.clear();
    for (unsigned i = 0; i < enviados_; ++i) {
      auto& codigo = codigosPDV_.emplace_back(LeCampo(kCodigoPDV, i));
      if (codigo.size() <= kLargura) continue;
      auto zeros = std::min(codigo.find_first_not_of('0'), codigo.size() - kLargura);
      Grava(kCodigoPDV, codigo.substr(zeros, kLargura), i);
    }
  }
  void TrataAprovacao() override {
    auto medicamentos = TrataServico5();
    medicamentos.resize(std::min(medicamentos.size(), enviados_));
    for (unsigned i = 0; i < enviados_ && !medicamentos.empty(); ++i) {  // the list that the reply's is laid beside
      Grava(DORSEL_PRODUTO_CODIGO, LeCampo(kCodigoBarras, i), i);
      Grava(DORSEL_PRODUTO_QTD_APROVADA, LeCampo(kQuantidade, i), i);
    }
    GravaDadosServico5(medicamentos, DORSEL_QTD_MEDICAMENTOS);
    GravaMedicamentos(medicamentos, kNomeDoMedicamento);
    for (unsigned i = 0; i < medicamentos.size(); ++i) Grava(DORSEL_RECEITA_DADOS, codigosPDV_[Enviado(i)], i);
  }
  // Where the i-th medicine of the reply stood in the message. Behind one that the host has left out the places differ,
  // and the POS would sell what its own code names.
  unsigned Enviado(unsigned i) const {
    auto codigo = Numero(LeCampo(DORSEL_PRODUTO_CODIGO, i), -1);
    auto mesmo = [&](unsigned lugar) { return Numero(LeCampo(kCodigoBarras, lugar), -2) == codigo; };
    unsigned lugar = 0;
    while (lugar < enviados_ && !mesmo(lugar)) ++lugar;
    return mesmo(i) || lugar == enviados_ ? i : lugar;
  }

  static constexpr int kSemReceita = 2;
  ListaConvenios cbConvenio{pnCaptura};
  ListaCodigoNome<> cbCodigoDependente{0, pnCaptura, Msg(1556), ""};
  ListaLigada cbTipoPrescritor{{kTipoPrescritor, 1554}, pnCaptura, Msg(1547),
      {{"1 - " + Msg(1550), 1}, {"2 - " + Msg(1551), 2}, {"9 - " + Msg(1552), 9}}, ""};
  Corrigivel<> edCRMCRO{
      pnCaptura, {.campo = DORSEL_IDENTIFICADOR, .rotulo = 1555, .maximo = 10, .vazio = 1307, .soAberto = true}};
  Corrigivel<> edUF{pnCaptura, {.campo = DORSEL_UF,
                                   .rotulo = 1277,
                                   .maximo = 2,
                                   .regra = {VerificaEstado, 830},
                                   .teclas = SoLetras,
                                   .maiuscula = true}};
  Corrigivel<> edRG{pnCaptura, {.campo = DORSEL_CRM,
                                   .rotulo = 580,
                                   .maximo = 15,
                                   .vazio = 827,
                                   .teclas = PermiteAlfaNumerico_BS_Enter,
                                   .soAberto = true}};
  Corrigivel<> edDDD{pnCaptura, {.campo = DORSEL_DDD,
                                    .rotulo = 582,
                                    .maximo = 4,
                                    .regra = {[](const std::string& ddd) { return ddd.size() >= 2; }, 247},
                                    .soAberto = true}};
  Corrigivel<> edTelefone{pnCaptura, {.campo = DORSEL_TELEFONE,
                                         .rotulo = 583,
                                         .regra = {[](const std::string& numero) { return numero.size() >= 8; }, 836},
                                         .mascara = "99999-9999;0;_",
                                         .soAberto = true}};
  Corrigivel<> edQtdeMedicamentos{
      pnCaptura, {.campo = DORSEL_QTD_MEDICAMENTOS, .rotulo = 640, .dica = 126, .maximo = 2, .limite = kMaximo}};

  const struct {
    const char* tag;  // with which the host asks for it, and which leads it in the message
    CampoTela<>* edit;
    int texto;
  } opcionais_[4] = {{"TELD:", &edDDD, kDDD}, {"TEL:", &edTelefone, kTelefone}, {"CHQ4:", &edRG, kRGPaciente},
      {"CRM:", &edCRMCRO, kNumeroPrescritor}};
  std::size_t enviados_ = 0;
  std::vector<std::string> codigosPDV_;
};
int FrmEfetivacaoProduto(Form* chamador) { return CriaExecutaForm<TFrmEfetivacaoProduto>(chamador); }

}  // namespace drelo
