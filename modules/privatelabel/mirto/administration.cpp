// The cancellations, the holder's data and the closing of the shop.
#include "modules/privatelabel/mirto/mirto.h"
#include "modules/privatelabel/template/cancellation.h"

namespace mirto {

// ---- cancellations

constexpr TDescritorTransacao TrnCancelamento{
    240, CANCELAMENTO, TrnComCartao, {DORSEL_NUM_DOCUMENTO, DORSEL_DATA_TRANSACAO, DORSEL_DATA_PDV, DORSEL_HORA}};

struct TFrmCnc_Trn : privatelabel::TFrmCnc_Trn<TFrmTrn_Mod> {
  TFrmCnc_Trn(Operacao operacao, const std::string& titulo) {
    Inicia(operacao, titulo, TrnCancelamento);
    edDtTransacao.regras.regra.aceita = DataExiste;  // one in the future too
    edNumDocumento.rotulo.Caption = "Número Comprovante:"_w;
    edNumDocumento.Hint = Msg(261);
    edNumDocumento.OnKeyPress = {};
    edNumDocumento.regras.regra = {AcimaDeZero, 846};
  }
  bool ValidaCamposForm() override {
    if (!edValor.Valida(*this)) return false;
    if (edNumDocumento.Text().empty()) return Reabre("O N° do Comprovante está inválido"_w, edNumDocumento);
    return edNumDocumento.Valida(*this) && edDtTransacao.Valida(*this);
  }
  bool GravaCamposKalvor() override { return TFrmTrn_Mod::GravaCamposKalvor() && GravaDataHoraAtual(); }
};
struct TFrmCrd_Cnc : TFrmCnc_Trn {
  TFrmCrd_Cnc() : TFrmCnc_Trn(kCancelaCompra, Msg(1178)) {}
};
struct TFrmFat_Cnc : TFrmCnc_Trn {
  TFrmFat_Cnc() : TFrmCnc_Trn(kCancelaPagamento, Msg(471)) {}
};
struct TFrmChGar_Cnc : TFrmCnc_Trn {
  TFrmChGar_Cnc() : TFrmCnc_Trn(kCancelaGarantia, "Cancelamento de Pagamento com Cheque") {}
};
int FrmCrd_Cnc(Form* chamador) { return CriaExecutaForm<TFrmCrd_Cnc>(chamador); }
int FrmFat_Cnc(Form* chamador) { return CriaExecutaForm<TFrmFat_Cnc>(chamador); }
int FrmChGar_Cnc(Form* chamador) { return CriaExecutaForm<TFrmChGar_Cnc>(chamador); }

// ---- the holder's data

constexpr TDescritorTransacao TrnConsulta{
    240, CONSULTA, TrnComCartao, {DORSEL_TIPO_CONSULTA, DORSEL_DATA_PDV, DORSEL_HORA, DORSEL_DATA_TRANSACAO}};

struct TFrmCon_Trn : TFrmTrn_Mod {
  Dado edTipodeConsulta{pnCaptura, {.campo = DORSEL_TIPO_CONSULTA,
                                       .rotulo = 602,
                                       .dica = "Forneça o tipo de consulta"_w,
                                       .maximo = 6,
                                       .vazio = "Tipo de consulta com dados inválido"_w}};
  DataHoraPDV momento{pnCaptura};
  DataEmissao edDEmissao{pnCaptura};

  TFrmCon_Trn() {
    Inicia(kConsulta, "Consulta Dados Cadastrais Mirto", TrnConsulta);
    edTipodeConsulta.OnKeyPress = [](Edit& edit, char& tecla) { FiltraValor(edit.Text(), tecla); };
  }
  void IniciaCamposForm() override {
    TFrmTrn_Mod::IniciaCamposForm();
    momento.Completa(true);
  }
};
int FrmCon_Trn(Form* chamador) { return CriaExecutaForm<TFrmCon_Trn>(chamador); }

// ---- the closing

struct TFrmFech_Trn : TFrmTrn_Mod {
  Label lbAlerta{pnCaptura, "Aguarde... Executando Fechamento da Loja."};

  TFrmFech_Trn() {
    Inicia(kFechamento, "FECHAMENTO DA LOJA CARTÃO MIRTO"_w, {240, CONSULTA, TrnMirto});
    edValor.Visible = lbAlerta.Visible = false;
    lbAlerta.Large = true;
  }
  void Estrada() override {
    lbAlerta.Visible = true;
    TFrmTrn_Mod::Estrada();
  }
};
int FrmFech_Trn(Form* chamador) { return CriaExecutaForm<TFrmFech_Trn>(chamador); }

}  // namespace mirto
