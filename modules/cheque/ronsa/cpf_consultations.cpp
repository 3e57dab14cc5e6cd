// The statement and the score of a CPF. Their lines go to the POS.
#include "modules/cheque/ronsa/ronsa.h"

namespace ronsa {

constexpr auto kMascaraCEP = "99999-999;0;_", kMascaraTelefone = "99999-9999;0;_";

struct TFrmConsCPF_Trn : TFrmConsulta_Mod {
  using TFrmConsulta_Mod::TFrmConsulta_Mod;
  Label lbCPF{pnCaptura, Msg(589)};
  EditDocumento edCPF{pnCaptura};

  bool ValidaCamposForm() override { return VerificaCPF(edCPF.Valor()) || Reabre(803, edCPF); }
  bool GravaCamposKalvor() override {
    return TFrmConsulta_Mod::GravaCamposKalvor() &&
           Grava({{KALVOR_GRUPO_PAGAMENTO, "CSR50   "}, {KALVOR_SUBFUNCAO, "2"}});
  }
};

// Each record has a type of 3 characters and a text of 95. The POS is told of as many as came whole.
static unsigned GravaLinhas(const std::string& resposta, std::size_t inicio, long long anunciadas, bool comTipo) {
  constexpr std::size_t kTipo = 3, kTamanho = 98;
  unsigned n = 0;
  for (; n < anunciadas && inicio + kTamanho <= resposta.size(); inicio += kTamanho)
    Grava(DORSEL_REGISTROS_CONSULTA, resposta.substr(inicio, kTamanho).substr(comTipo ? 0 : kTipo), n++);
  return n;
}

// ---- the statement

constexpr TDescritorTransacao TrnConsultaCPFUseFone{119, SEM_VALOR,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, {KALVOR_GRUPO_PAGAMENTO, JUNTO}, {DORSEL_TIPO_CONSULTA, JUNTO},
        {"    ", JUNTO}, {KALVOR_SUBFUNCAO, JUNTO}, {DORSEL_CPF_CNPJ, Tam(11), 1, JUNTO},
        {DORSEL_DDD, Tam(4), 1, JUNTO}, {DORSEL_TELEFONE, Tam(9), 1, JUNTO}, {DORSEL_DDD_COMERCIAL, Tam(4), 1, JUNTO},
        {DORSEL_TELEFONE_COMERCIAL, Tam(9), 1, JUNTO}, {DORSEL_CEP, Tam(9), 1, JUNTO},
        {DORSEL_CODIGO_SUPERVISOR, Tam(8), 1}}};

struct TFrmExtrato_CPFUseFone : TFrmConsCPF_Trn {
  Label lbTelefone1{pnCaptura, Msg(784)};
  Ligado<Edit> edDDD1{DORSEL_DDD, pnCaptura, 4, Msg(12), PermiteNumerico_BS_Enter};
  Ligado<MaskEdit> edTelefone1{DORSEL_TELEFONE, pnCaptura, kMascaraTelefone, Msg(13), PermiteNumerico_BS_Enter};
  Label lbTelefone2{pnCaptura, Msg(785)};
  Edit edDDD2{pnCaptura, 4, Msg(12), PermiteNumerico_BS_Enter};
  MaskEdit edTelefone2{pnCaptura, kMascaraTelefone, Msg(13), PermiteNumerico_BS_Enter};
  Label lbCEP{pnCaptura, Msg(596)};
  Ligado<MaskEdit> edCEP{DORSEL_CEP, pnCaptura, kMascaraCEP, Msg(66), PermiteNumerico_BS_Enter};
  Label lbCodFacilitador{pnCaptura, Msg(786)};
  Ligado<Edit> edFacilitador{DORSEL_CODIGO_SUPERVISOR, pnCaptura, 8, Msg(125), PermiteNumerico_BS_Enter};

  TFrmExtrato_CPFUseFone() : TFrmConsCPF_Trn(TrnConsultaCPFUseFone, 530) {}
  bool ValidaCamposForm() override {
    auto completo = [this](Edit& ddd, Edit& numero) {
      return ddd.Text().empty() || !numero.Text().empty() || Reabre(836, numero);
    };
    return TFrmConsCPF_Trn::ValidaCamposForm() && completo(edDDD1, edTelefone1) && completo(edDDD2, edTelefone2);
  }
  bool GravaCamposKalvor() override {
    return TFrmConsCPF_Trn::GravaCamposKalvor() &&
           Grava({{DORSEL_TIPO_CONSULTA, "USEFONE "}, {DORSEL_DDD_COMERCIAL, edDDD2.Text()},
               {DORSEL_TELEFONE_COMERCIAL, RemoveFormato(edTelefone2.Text())}});
  }
  void TrataResposta(const std::string& registro) override {
    constexpr unsigned kResultados = 5;  // in all, of the CPF, of each telephone, of the CEP
    for (unsigned i = 0; i < kResultados; ++i) Grava(DORSEL_RETORNO_CONSULTA, Trecho(registro, i + 2, i + 2), i);
    auto linhas = GravaLinhas(registro, 10, Numero(Trecho(registro, 8, 10), 0), false);
    Grava(DORSEL_QTD_REGISTROS, PreencherZerosEsquerda(std::to_string(linhas), 3));
  }
};
int FrmExtrato_CPFUseFone(Form* chamador) { return CriaExecutaForm<TFrmExtrato_CPFUseFone>(chamador); }

// ---- the score

constexpr auto kMesesDoModelo = DORSEL_TIPO_CONTA;  // "06" or "18"
constexpr TDescritorTransacao TrnConsultaCPFCSR50{119, SEM_VALOR,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, {KALVOR_GRUPO_PAGAMENTO, JUNTO}, {KALVOR_DADO_DA_MENSAGEM, JUNTO},
        {KALVOR_SUBFUNCAO, JUNTO}, {DORSEL_CPF_CNPJ, Tam(11), 1, JUNTO}, {kMesesDoModelo, 1, JUNTO},
        {DORSEL_CEP, Tam(8), 1, JUNTO}, {DORSEL_CODIGO_SUPERVISOR, Tam(8), 1}}};

struct TFrmConsScore_CSR50 : TFrmConsCPF_Trn {
  Label lbTipoModelo{pnCaptura, "Modelo:"};
  ComboBox cbTipoModelo{pnCaptura, {Msg(1437), Msg(1438)}, Msg(1436)};
  Label lbCEP{pnCaptura, Msg(596)};
  Ligado<MaskEdit> edCEP{DORSEL_CEP, pnCaptura, kMascaraCEP, Msg(66), PermiteNumerico_BS_Enter};
  Label lbCodFacilitador{pnCaptura, Msg(786)};
  Ligado<Edit> edFacilitador{DORSEL_CODIGO_SUPERVISOR, pnCaptura, 8, Msg(125), SoLetrasEDigitos};

  TFrmConsScore_CSR50() : TFrmConsCPF_Trn(TrnConsultaCPFCSR50, 1439) {
    auto meses = LeCampo(kMesesDoModelo);
    cbTipoModelo.Enabled = meses.empty();
    if (!meses.empty()) cbTipoModelo.ItemIndex = meses == "06" ? 0 : 1;
  }
  bool ValidaCamposForm() override {
    if (Numero(edCPF.Valor(), 0) <= 0) return Reabre(803, edCPF);
    if (!TFrmConsCPF_Trn::ValidaCamposForm()) return false;
    if (!cbTipoModelo.Chosen()) return Recusa(1440, cbTipoModelo);
    if (edCEP.Valor().size() < 8) return Recusa(835, edCEP);
    return !edFacilitador.Valor().empty() || Recusa(1103, edFacilitador);
  }
  bool GravaCamposKalvor() override {
    return TFrmConsCPF_Trn::GravaCamposKalvor() &&
           Grava({{KALVOR_DADO_DA_MENSAGEM, "SCORE00 "}, {kMesesDoModelo, cbTipoModelo.ItemIndex == 0 ? "06" : "18"}});
  }
  void TrataResposta(const std::string& registro) override {
    if (auto linhas = GravaLinhas(registro, 5, Numero(Trecho(registro, 2, 5), 0), true))
      Grava(DORSEL_QTD_REGISTROS, PreencherZerosEsquerda(std::to_string(linhas), 4));
  }
};
int FrmConsScore_CSR50(Form* chamador) { return CriaExecutaForm<TFrmConsScore_CSR50>(chamador); }

}  // namespace ronsa
