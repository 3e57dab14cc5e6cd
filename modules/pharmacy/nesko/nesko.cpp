// The entry, and the operations with an authorisation code.
#include "modules/pharmacy/nesko/nesko.h"

namespace nesko {

void TrataUsuarioSenhaOperador() {
  auto usuario = Trim(LeCampo(DORSEL_CODIGO_FUNCIONARIO));
  Secret senha = Trim(LeSegredo(DORSEL_SENHA_OPERADOR));
  if (usuario.empty() && senha.empty() && ValidarOperador(kOperador)) {
    usuario = Trim(LeCampo(KALVOR_SUPERVISOR));
    senha = Secret(Trim(LeSegredo(KALVOR_SENHA_OPERADOR)));
  }
  GravaCampoString(
      KALVOR_BAIXA_TECNICO, 0, Secret(usuario + "," + senha + ";"));  // "," and ";" alone: the host decides
}

// ---- consultation and sale

constexpr TDescritorTransacao TrnConsultaMedicamento{
    240, CONSULTA, TrnCabecalho, {DORSEL_COD_AUTORIZACAO_PBM, pVersao}};
constexpr TDescritorTransacao TrnVendaMedicamento{
    240, MERCADORIA, TrnCabecalho, {DORSEL_COD_AUTORIZACAO_PBM, DORSEL_CUPOM_FISCAL}};

struct TFrmCon_Aut : TFrmAutoriz_Trn {
  TFrmCon_Aut() : TFrmAutoriz_Trn(kNesko, kConsulta, 532, TrnConsultaMedicamento) {}
  void TrataAprovacao() override { VerificaTrataServicoX(*this); }
  void TrataResposta() override { VerificaTrataServicoQ(); }
};

struct TFrmPreAut_Ven : TFrmAutoriz_Trn {
  Corrigivel<> edCupomFiscal{pnCaptura, kCupomFiscal};

  TFrmPreAut_Ven() : TFrmAutoriz_Trn(kNesko, kVenda, 533, TrnVendaMedicamento) {}
  void TrataResposta() override { VerificaTrataServicoQ(); }
};

// ---- cancellation

constexpr TDescritorTransacao TrnCancelaMedicamento{240, CANCELAMENTO, TrnCabecalho,
    {DORSEL_COD_AUTORIZACAO_PBM, DORSEL_DATA_TRANSACAO, DORSEL_NUMERO_PDV_ORIGINAL, DORSEL_CUPOM_FISCAL, DORSEL_MOTIVO,
        DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO, {KALVOR_REPETIDOR, Tam(2)}, DORSEL_PRODUTO_CODIGO,
        DORSEL_PRODUTO_QTD_PRESCRITA, pVersao, kVendedor}};

struct TFrmLista_Trn : TFrmListaSimples {
  TFrmLista_Trn() : TFrmListaSimples(0) {}  // a sale has no list
};

struct TFrmCanc_Med : TFrmCncEscopo_Trn {
  TFrmCanc_Med() : TFrmCncEscopo_Trn(kNesko, TrnCancelaMedicamento) {
    edDtTransacao.ateHoje = edDtTransacao.comoVeio = true;
    edNumeroPDV.Visible = false;
    cbEscopo.Items = {{Msg(1983), 0}, {Msg(1984), 1}};
  }
  bool CompletaMensagem() override {  // that of a whole sale has the group too, once
    TrataUsuarioSenhaOperador();
    return Parcial() ? TFrmCncEscopo_Trn::CompletaMensagem() : Grava(DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO, "");
  }
  bool TrataListaMedicamentos() override { return Confirmada<TFrmLista_Trn>() || Retorna(); }
  void TrataResposta() override { VerificaTrataServicoX(*this); }
};

// ---- the entry

struct TNeskoMain : TModuloRede {
  TNeskoMain() : TModuloRede("Nesko.bpl", "Farmácia Popular - v"_w) {
    tituloMenu = 1978;
    operacoes = {{kConsulta, 1980, CriaExecutaForm<TFrmCon_Aut>}, {kVenda, 1981, CriaExecutaForm<TFrmPreAut_Ven>},
        {kCancelamento, 1982, CriaExecutaForm<TFrmCanc_Med>, true, kSupervisor}, {kAutorizacao, 1979, FrmPreAut_Obtem}};
  }
};
struct TFrmNesko_Mnu : TFrmRede_Mnu {};

}  // namespace nesko

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int) {
  using namespace nesko;
  Grava(KALVOR_REDE_DESTINO, kNesko.codigo);
  Grava(KALVOR_TEXTO_MODULO, LeCampo(DORSEL_VERSAO_PROTOCOLO) == "1" ? "VRSQTD:1" : "", kVersao);
  TNeskoMain().Atende(CriaExecutaForm<TFrmNesko_Mnu>);
}
ENTRADAS_SEM_TRATAMENTO(ui::MsgBox(Msg(130), ""))
