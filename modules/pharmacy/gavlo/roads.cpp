// The choice of the operator, from whose screen each operation runs to its answer.
#include <set>

#include "modules/pharmacy/gavlo/gavlo.h"

namespace gavlo {

constexpr TDescritorTransacao TrnCargaTelaComplementarOperadora{240, CONSULTA, TrnCabecalho, {"2", DORSEL_OPERADORA}};
constexpr TDescritorTransacao TrnRecuperacaoPreAutorizacao{240, CONSULTA, TrnAberturaVenda, {KALVOR_NSU_TRIVO}};

static void MensagemPDV(int senao) {  // the host's text goes first
  auto texto = Trim(LeCampo(KALVOR_SERVICO_D));
  Grava(DORSEL_MENSAGEM_OPERADOR, texto.empty() ? Msg(senao) : texto);
}

class TFrmMod_SelOp : public TFrmTrnFarmacia {
 public:
  TFrmMod_SelOp() : TFrmTrnFarmacia(505) {
    cbOperadora.Oferece(Gavlo().operadoras, 0);
    auto pedida = Trim(LeCampo(DORSEL_OPERADORA));
    if (!pedida.empty() && !cbOperadora.Fixa(pedida)) cbOperadora.ItemIndex = -1;
  }
  bool GravaCamposKalvor() override {
    Gavlo().operadora = cbOperadora.Escolhida();
    Grava(DORSEL_NOME_OPERADORA, Gavlo().operadora.nome);
    auto sEmpresa = IniFile("Cliente.ini").Text("CLIENTTRIVO", "Empresa");
    if (!Trim(sEmpresa).empty()) Grava(DORSEL_CODIGO_EMPRESA, sEmpresa);
    return TFrmTrnFarmacia::GravaCamposKalvor();
  }
  void btRetornaClick() override {
    PresetaRecusa();
    Retorna();
  }

 private:
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    FormaEntradaDados() && Operacao() ? Encerra() : Encerra(801);
  }
  // This and its parts give false for a screen that was given up. Otherwise the fields hold the answer.
  bool Operacao() {
    if (TipoTrnClient == kRecuperacao) return Recuperacao();
    if (TipoTrnClient == kConsulta) return ConsultaDadosProduto();
    if (TipoTrnClient == kCancelamento) return CancelamentoAutorizacao();
    std::string nome = "Transação Autorização com Produto"_w;
    bool nova = TipoTrnClient == kVendaAdministradora;
    GravaAudit(0, "Entra: " + nome + (nova ? " Nova" : "") + " -> TrataAutorizacao");
    bool concluida = TrataAutorizacao();
    GravaAudit(0, "Sai: " + nome + (nova ? " Nova" : " ") + "-> TrataAutorizacao");
    return Grava(DORSEL_OPERACAO, TipoTrnClient) && concluida;
  }
  int Envia(const TDescritorTransacao& trn) {
    pDescritorTrn = trn;
    return VerificaAutorizaTransacao();
  }
  bool Consulta(const TDescritorTransacao& trn) {  // its approval is no answer for the POS
    HelperExchange consulta(HelperExchange::kAsked);
    return Envia(trn) == 0;
  }

  // ---- a pre-sale that was made at the operator's

  bool Recuperacao() {
    Consulta(TrnCargaTelaComplementarOperadora);
    if (!CargaComplementarOperadora()) return false;
    Grava({{DORSEL_OPERACAO, kRecuperacaoNoHost}, {DORSEL_INDICADOR_CONTINUACAO, "0"}});
    Envia(TrnRecuperacaoPreAutorizacao);
    bool concluida = Efetua_Procedimento(NumeroDe(DORSEL_STATUS_TRANSACAO, 40));
    Grava(DORSEL_OPERACAO, kRecuperacao);
    return concluida;
  }
  bool Efetua_Procedimento(long long status) {
    auto entre = [&](int de, int ate) { return status >= de && status <= ate; };
    if (entre(0, 9)) ListaDaPreVenda();
    if (entre(21, 24)) return CargaComplementarPortador();
    if (entre(25, 29)) MensagemPDV(1061);
    if (entre(30, 35)) MensagemPDV(1062);
    if (entre(40, 99)) MensagemPDV(1063);
    return true;
  }
  void ListaDaPreVenda() {
    constexpr int kMaiorLista = 999;  // that the POS's file can number
    Colecao_Produto colecao;
    std::set<std::string> chaves;  // a host that goes round in circles has no more to give
    do {
      TrataServicoA();
      auto indicador = colecao.LePagina();
      if (colecao.Produtos() > kMaiorLista) return void(PresetaRecusa(QuantidadeInvalida(kMaiorLista)));
      if (indicador == "0" || !chaves.insert(ChaveDeContinuacao()).second) break;
      Grava({{KALVOR_NSU_TRIVO, ChaveDeContinuacao()}, {DORSEL_INDICADOR_CONTINUACAO, indicador}});
    } while (Envia(TrnRecuperacaoPreAutorizacao) <= 9);
    Grava(DORSEL_QTD_PRODUTOS, "0");
    KeepFields valor({DORSEL_VALOR_TOTAL});  // that of service A
    colecao.GravaListaProdutoColecao_Dorsel();
  }

  // ---- a sale

  bool TrataAutorizacao() {
    bool preVenda = !Trim(LeCampo(DORSEL_COD_AUTORIZACAO_PBM)).empty(), comProdutos = NumeroDe(DORSEL_QTD_PRODUTOS) > 0;
    if (preVenda && NumeroDe(DORSEL_QTD_PRODUTOS) < 0) return false;
    GravaAudit(0, Formata("Autorização de Produtos %s existência de Pré-Venda e %s produtos"_w,
                      {preVenda ? "com" : "sem", comProdutos ? "com" : "sem"}));
    if (comProdutos) {  // it is the list that counts, whatever number came with it
      if (!CabeListaDoPos(kMaxProdutos, 1)) return true;
      Grava(DORSEL_QTD_PRODUTOS, ItensNoCampo(DORSEL_PRODUTO_CODIGO));
    }
    if (!preVenda && !VerificaElegibilidadePortador()) return true;
    Grava(DORSEL_OPERACAO, Gavlo().Venda());
    return comProdutos ? AutorizaProdutocomPreVenda() : ConsultaProdutoObterDesconto();
  }
  bool VerificaElegibilidadePortador() {
    Grava({{DORSEL_OPERACAO, kElegibilidade}, {DORSEL_INDICADOR_CONTINUACAO, "0"}});
    if (Consulta(TrnAberturaVenda)) return true;
    MensagemPDV(1060);
    return false;
  }

  const long long TipoTrnClient = Gavlo().TipoTrnClient = NumeroDe(DORSEL_OPERACAO);
  ListaCodigoNome<> cbOperadora{{DORSEL_OPERADORA, 815}, pnCaptura, Msg(607), Msg(88)};
};
int FrmMod_SelOp(Form* chamador) { return CriaExecutaForm<TFrmMod_SelOp>(chamador); }

}  // namespace gavlo
