// What is done with a voucher that was sold: it is cancelled, or its code is validated.
#include "modules/loyalty/ulvan/ulvan.h"

namespace ulvan {

constexpr TLinhas TrnVale{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_OPERACAO, DORSEL_SUBOPERACAO};
constexpr TDescritorTransacao TrnCancelamento{240, CANCELAMENTO, TrnVale,
    {DORSEL_VALOR_TOTAL, DORSEL_CODIGO_ITEM, DORSEL_COD_AUTORIZACAO_PBM, DORSEL_NUM_DOCUMENTO,
        {DORSEL_DATA_TRANSACAO, 8}}};
constexpr TDescritorTransacao TrnValidaCodigo{
    240, SEM_VALOR, TrnVale, {DORSEL_CODIGO_ITEM, DORSEL_COD_AUTORIZACAO_PBM}};

template <class Trn>
struct ComVale : Trn {
  EditNumero edNumVale{
      this->pnCaptura, {.campo = DORSEL_CODIGO_ITEM, .rotulo = 1374, .dica = 1373, .maximo = 15, .vazio = 1372}};
  EditNumero edCodAutorizacao{
      this->pnCaptura, {.campo = DORSEL_COD_AUTORIZACAO_PBM, .rotulo = 630, .dica = 36, .maximo = 7, .vazio = 279}};

  ComVale(int titulo, const TDescritorTransacao& trn) {
    this->lbTitulo.Caption = Msg(titulo);
    this->pDescritorTrn = trn;
    this->bCapturaSenha = false;
  }
};

struct TFrmCnc_Trn : ComVale<TFrmCancelamento<TFrmTrn_Mod<TFrmMod>>> {
  explicit TFrmCnc_Trn(int titulo) : ComVale(titulo, TrnCancelamento) {
    edValor.reabre = true;
    edNumDocumento.MaxLength = 12;
  }
};
struct TFrmFendra_Cnc : TFrmCnc_Trn {
  TFrmFendra_Cnc() : TFrmCnc_Trn(1360) {
    edCodAutorizacao.Visible = false;
    Limpa({DORSEL_COD_AUTORIZACAO_PBM});
  }
};
struct TFrmUltragaz_Cnc : TFrmCnc_Trn {
  TFrmUltragaz_Cnc() : TFrmCnc_Trn(1366) {}
};
int FrmFendra_Cnc(Form* chamador) { return CriaExecutaForm<TFrmFendra_Cnc>(chamador); }
int FrmUltragaz_Cnc(Form* chamador) { return CriaExecutaForm<TFrmUltragaz_Cnc>(chamador); }

struct TFrmValidaCodigo_Ultragaz : ComVale<TFrmConfirma<TFrmMod>> {
  TFrmValidaCodigo_Ultragaz() : ComVale(1455, TrnValidaCodigo) {}
  bool GravaCamposKalvor() override { return ComVale::GravaCamposKalvor(); }
};
int FrmValidaCodigo_Ultragaz(Form* chamador) { return CriaExecutaForm<TFrmValidaCodigo_Ultragaz>(chamador); }

}  // namespace ulvan
