// What the host knows of a customer, by the CPF. It finds the network itself.
#include "modules/cheque/cheque/cheque.h"

namespace cheque {

// ---- whether a card may be contracted

constexpr TDescritorTransacao TrnConsultaCheque7D{125, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_SUBFUNCAO, "2", DORSEL_CPF_CNPJ, {DORSEL_NSU_TRIVO, "NSUTRIVO:"}}};

struct TFrmCon_Chq7D : TFrmPedido_Mod {
  Label lbTipoDoc{pnCaptura, Msg(577)};
  Edit edTipoDoc{pnCaptura, 1};
  Label lbCPFCGC{pnCaptura, Msg(589)};
  EditDocumento edCPFCGC{pnCaptura};

  TFrmCon_Chq7D() {
    pDescritorTrn = TrnConsultaCheque7D;
    lbTitulo.Caption = Msg(2423);
    edValor.Visible = false;
    Preenche(edTipoDoc, "2");
  }
  bool GravaCamposKalvor() override {
    Limpa({KALVOR_REDE_DESTINO});
    return edCPFCGC.Grava() && Grava(KALVOR_SUBFUNCAO, "10");
  }
  int VerificaAutorizaTransacao() override {
    int resultado = TFrmPedido_Mod::VerificaAutorizaTransacao();
    if (resultado != 0) LeNSUTrivo();
    return resultado;
  }
};
int FrmCon_Chq7D(Form* chamador) { return CriaExecutaForm<TFrmCon_Chq7D>(chamador); }

// ---- the credit that is approved in advance

constexpr TDescritorTransacao TrnConsultaCredPreAprovado{240, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_SUBFUNCAO, "1", DORSEL_CPF_CNPJ, {DORSEL_VALOR_TOTAL, 4}}};

struct TFrmConsultaTrnCredPreAprovado : TFrmPedido_Mod {
  enum { kExigido = 0, kOpcional = 2 };  // anything else is not shown
  static long long Coleta(const char* chave) {
    return IniFile("ConsCred.ini").Number(LeCampo(KALVOR_REDE_DESTINO), chave);
  }
  const long long iColetaValor = Coleta("cpValorTrx"), iColetaCPF = Coleta("cpCPF");
  Label lbCPFCGC{pnCaptura, Msg(589)};
  EditDocumento edCPFCGC{pnCaptura};

  TFrmConsultaTrnCredPreAprovado() {
    pDescritorTrn = TrnConsultaCredPreAprovado;
    lbTitulo.Caption = Msg(2485);
    edValor.Visible = iColetaValor == kExigido || iColetaValor == kOpcional;
    edCPFCGC.Visible = iColetaCPF == kExigido || iColetaCPF == kOpcional;
  }
  std::string Centavos() const { return edValor.Visible ? edValor.Centavos() : ""; }
  std::string Cpf() const { return edCPFCGC.Visible ? edCPFCGC.Valor() : ""; }

  bool ValidaCamposForm() override {
    if ((iColetaValor == kExigido || !Centavos().empty()) && Numero(Centavos(), 0) <= 0) return Recusa(790, edValor);
    return (iColetaCPF != kExigido && Cpf().empty()) || edCPFCGC.Valida(*this);
  }
  bool GravaCamposKalvor() override {
    Limpa({KALVOR_REDE_DESTINO});
    return Grava({{KALVOR_SUBFUNCAO, "100"}, {DORSEL_CPF_CNPJ, Cpf()}, {DORSEL_VALOR_TOTAL, Centavos()}});
  }
};
int FrmConsultaTrnCredPreAprovado(Form* chamador) { return CriaExecutaForm<TFrmConsultaTrnCredPreAprovado>(chamador); }

}  // namespace cheque
