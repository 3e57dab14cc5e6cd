// Fetches the receipt of an earlier payment from the host.
#include "modules/banking/jasko/cancellations/cancellation_form.h"

namespace jasko {

constexpr auto kReimpressao = kSemValor + Linhas({"", DORSEL_VALOR_TOTAL});
constexpr auto kProcurado = Linhas({KALVOR_RESPOSTA_PERGUNTA_5, KALVOR_DOCUMENTO_PORTADOR, Dado(0)});
constexpr auto TrnReimpressao = kReimpressao + kProcurado;
constexpr auto TrnReimpressaoFin = kReimpressao + Linhas({DORSEL_FORMA_PAGAMENTO}) + kProcurado;
constexpr auto kTitulo = "Reimpressão Correspondente Bancário"_w;

namespace {

struct TFrmRei_Trn : TFrmTrnAnterior {
  CodigoDaConta codigo{pnCaptura, CodigoDaConta::kDeUmaVez};
  NsuTrivo edNsuTrivo{pnCaptura};

  TFrmRei_Trn() {
    Define(kTitulo, TrnReimpressao, "65");
    codigo.jaPago = true;
  }
};

struct TFrmRFN_Trn : TFrmTrnAnterior {
  DocumentoFininvest documento{pnCaptura};
  NsuTrivo EdNsuTrivo{pnCaptura};

  TFrmRFN_Trn() {
    Define(kTitulo, TrnReimpressaoFin, "65");
    documento.codigo.jaPago = true;
    documento.dicaPorTipo = false;
  }
};

}  // namespace

int FrmRei_Trn(Form* chamador) { return CriaExecutaForm<TFrmRei_Trn>(chamador); }
int FrmRFN_Trn(Form* chamador) { return CriaExecutaForm<TFrmRFN_Trn>(chamador); }

}  // namespace jasko
