// The operations with a fleet card: sale, cancellation, balance, update.
#include "modules/fuel/ticket/fuel_road.h"

namespace ticket {

struct TFrmDebFuelCtrl_Trn : TFrmTrnFuelCtrl_Mod {
  Label lbValor{pnCaptura, Msg(546)};
  ValorTransacao edValor{{DORSEL_VALOR_TOTAL, 26}, pnCaptura, 12, Msg(26)};

  TFrmDebFuelCtrl_Trn() { edValor.reabre = true; }
  void AtualizaCampoValorSeAlterado() override { edValor.SetText(LeCampo(DORSEL_VALOR_TOTAL)); }
};

constexpr TDescritorTransacao TrnVendaFuelCtrl{32, MERCADORIA, TrnInicioDebito,
    {"", {KALVOR_QUILOMETRAGEM, "KM:"}, {KALVOR_HORIMETRO, "HR:"}, {KALVOR_CODIGO_VEICULO, "VEICULO:"},
        {DORSEL_PRODUTO_RAMO, "RAMO:"}, {KALVOR_CARTAO_CIU, "CIU:", JUNTO}, {KALVOR_BLOCO_SENHA_MOTORISTA, JUNTO},
        {"", JUNTO}, {KALVOR_CODIGO_MOTORISTA, "MATR:"}, {KALVOR_LINHA_CREDITO, "LINHA_CREDITO:"}, {"PRODX:", JUNTO},
        {KALVOR_REPETIDOR, Tam(6)}, {DORSEL_PRODUTO_CODIGO, "IdHost=", ','}, {DORSEL_PRODUTO_QTD, "q=", ','},
        {DORSEL_PRODUTO_VALOR, "vt=", ','}, {DORSEL_PRODUTO_PRECO, "vu=", ','}, {DORSEL_PRODUTO_DESCRICAO_PDV, "d="},
        {"<#>", JUNTO}, "", {KALVOR_PERGUNTAS, "DADOS_LIVRES:"}, {DORSEL_EXPOENTE_VALOR_UNITARIO, "EU:", SE_HOUVER},
        {DORSEL_CASAS_QUANTIDADE, "EXP_QTD:", SE_HOUVER}, {KALVOR_FORNECEDORES, "VRS:", SE_HOUVER}, kIdentificacao,
        kTrilhas, kChip}};

class TFrmVisFuelCtrl_Deb : public TFrmDebFuelCtrl_Trn {
 public:
  TFrmVisFuelCtrl_Deb() {
    lbTitulo.Caption = Msg(1777);
    bVenda = true;
  }
  bool GravaCamposKalvor() override {
    pDescritorTrn = TrnVendaFuelCtrl;
    if (!LeSegredo(KALVOR_CARTAO_CIU).empty()) {  // "CIU:track,password;" is an item of its own
      auto* ciu = &pDescritorTrn[KALVOR_CARTAO_CIU];
      ciu[0].separator = ',';
      ciu[1].separator = ';';
      ciu[2].separator = 0;
    }
    auto* grupo = &pDescritorTrn[KALVOR_REPETIDOR];
    auto produtos = Vez(NumeroDe(DORSEL_QTD_PRODUTOS));
    grupo->occurrence = produtos > 0 ? produtos : NENHUMA;
    if (produtos == 0) grupo[-1].text = "";
    if (VerificaVersaoMapeamento("3")) Grava(KALVOR_FORNECEDORES, "301");
    return TFrmDebFuelCtrl_Trn::GravaCamposKalvor();
  }
};
int FrmVisFuelCtrl_Deb(Form* chamador) { return CriaExecutaForm<TFrmVisFuelCtrl_Deb>(chamador); }

constexpr TDescritorTransacao TrnCancelamentoFuelCtrl{35, CANCELAMENTO, TrnCancelamento, {kChip}};

struct TFrmCncFuelCtrl : TFrmCnc_Trn<TFrmDebFuelCtrl_Trn> {
  TFrmCncFuelCtrl() {
    lbTitulo.Caption = Msg(1775);
    pDescritorTrn = TrnCancelamentoFuelCtrl;
  }
};
int FrmCncFuelCtrl(Form* chamador) { return CriaExecutaForm<TFrmCncFuelCtrl>(chamador); }

constexpr TDescritorTransacao TrnConsultaSaldoFuelCtrl{240, SEM_VALOR,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "100", "00", KALVOR_CARTAO, "", {KALVOR_LINHA_CREDITO, "LINHA_CREDITO:"},
        kIdentificacao, kTrilhas, kChip}};

struct TFrmCnsSaldoFuelCtrl : TFrmTrnFuelCtrl_Mod {
  TFrmCnsSaldoFuelCtrl() {
    lbTitulo.Caption = Msg(1776);
    pDescritorTrn = TrnConsultaSaldoFuelCtrl;
  }
};
int FrmCnsSaldoFuelCtrl(Form* chamador) { return CriaExecutaForm<TFrmCnsSaldoFuelCtrl>(chamador); }

constexpr TDescritorTransacao TrnAtualizacaoFuelCtrl{240, SEM_VALOR,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "100", "01", KALVOR_CARTAO, "", {KALVOR_LINHA_CREDITO, "LINHA_CREDITO:"},
        KALVOR_DADOS_EMV}};

struct TFrmAtualizacaoFuelCtrl : TFrmTrnFuelCtrl_Mod {
  TFrmAtualizacaoFuelCtrl() {
    lbTitulo.Caption = Msg(1779);
    pDescritorTrn = TrnAtualizacaoFuelCtrl;
  }
};
int FrmAtualizacaoFuelCtrl(Form* chamador) { return CriaExecutaForm<TFrmAtualizacaoFuelCtrl>(chamador); }

}  // namespace ticket
