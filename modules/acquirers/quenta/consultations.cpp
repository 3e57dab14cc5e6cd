// What instalments would cost, and an earlier receipt.
#include "modules/acquirers/quenta/quenta.h"

namespace quenta {

// ---- instalments

constexpr TDescritorTransacao TrnConsultaCredito{63, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_TIPO_OPERACAO_CARTAO, {DORSEL_VALOR_TOTAL, 4}, KALVOR_CARTAO,
        DORSEL_NUM_PARCELAS, KALVOR_DATA_VENCIMENTO_CARTAO, KALVOR_BLOCO_SENHA, KALVOR_TAXA_SERVICO,
        {DORSEL_VALOR_ENTRADA, 4}, KALVOR_CODIGO_SEGURANCA}};

static std::string Centrada(const std::string& texto) { return Replicate(' ', (50 - int(texto.size())) / 2) + texto; }

static std::vector<std::string> LinhasConsulta(const PlanoParcelas& p) {
  auto entrada = LeCampo(KALVOR_PROCESSA_CARTAO) == "1" ? "ONL -C" : EhCartaoDigitado() ? "ONL -D" : "ONL -T";
  auto venda = Numero(p.valor, -1) < 0 ? "0" : Dollar(p.valor);
  std::vector<std::string> linhas{Centrada(p.titulo), "", "", "  CARTÃO.........: "_w + p.cartao,
      "  DATA VAL.......: " + p.validade, "", "  ESTABELECIMENTO: " + p.loja, "",
      "  PDV............: " + p.terminal + "    NSU......: " + p.nsu,
      "  " + p.data + "     " + p.hora + "      AUT=" + p.autorizacao + "    " + entrada, "", "",
      Centrada("CONSULTA VALOR DE PARCELAS"), "", JustificaDireita("VALOR VENDA..: ", 38) + JustificaDireita(venda, 13),
      "", "     N.PARC         JUROS              VALOR "};
  for (auto& l : p.linhas)
    linhas.push_back("       " + JustificaDireita(l.parcelas, 2) + "         " + JustificaDireita(Dollar(l.juros), 6) +
                     "%      " + JustificaDireita(Dollar(l.valor), 13));
  linhas.insert(linhas.end(),
      {"", "", "      AS    INFORMAÇÕES   CONSTANTES   NESTE"_w, "      COMPROVANTE PODERÃO  SER  ALTERADAS  A"_w,
          "      QUALQUER TEMPO, SEM COMUNICAÇÃO PRÉVIA."_w, "", "", ""});
  return linhas;
}

struct TFrmCon_AdmCrdPar : TFrmTaxa_Trn<TFrmTrn_Mod> {
  NumParcelas edNumParcelas{pnCaptura};

  TFrmCon_AdmCrdPar() {
    lbTitulo.Caption = Msg(478);
    pDescritorTrn = ComEndereco(TrnConsultaCredito);
  }
  void Estrada() override {  // without the chip
    if (!ValidaCamposForm() || !GravaCamposKalvor() || !VerificaCapturaSenha() || !VerificaConsultaAVSConjugada())
      return;
    if (VerificaAutorizaTransacao() != 0) return void(Encerra());
    bool imprime = FrmImprime_Mod(lbTitulo.Caption, Exibicao{.layout = LinhasConsulta, .textoDoHost = false});
    if (!imprime) Limpa({KALVOR_CARTAO});  // a sale that follows reads it again
    EncerraConsulta(imprime);
  }
};
int FrmCon_AdmCrdPar(Form* chamador) { return CriaExecutaForm<TFrmCon_AdmCrdPar>(chamador); }

struct TFrmCredAdm_Mnu : TFrmMnu_Mod {
  void ConsultaParcelas() {
    modulo.ImprimeCupom = true;
    FrmCon_AdmCrdPar(this);
  }
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(431);
    // The address check has no flag of the POS for itself, and goes by the first one.
    bool endereco =
        TransacoesHabilitadas(KALVOR_TRANSACAO_HABILITADA_CARTAO_AVS, DORSEL_TRANSACAO_HABILITADA_PRE_AUTORIZACAO) ||
        IniFile("Cliente.ini").Flag("Credito", "ConsAVS", true);
    opcoes = {{Msg(341), &TFrmCredAdm_Mnu::ConsultaParcelas,
                  TransacoesHabilitadas(
                      KALVOR_TRANSACAO_HABILITADA_CARTAO_CONSULTA_PARC, DORSEL_TRANSACAO_HABILITADA_CONSULTA_PARCELAS)},
        {Msg(342), FrmIndividual_AVSAdc, endereco}};
  }
};
int FrmCredAdm_Mnu(Form* chamador) { return CriaExecutaForm<TFrmCredAdm_Mnu>(chamador); }

// ---- an earlier receipt

constexpr TDescritorTransacao TrnReimpressaoQuenta{240, SEM_VALOR,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, DORSEL_REDE_DESTINO, DORSEL_NUM_DOCUMENTO,
        {DORSEL_DATA_TRANSACAO, 8}}};

struct TFrmReimpressao_Trn : modelo::TFrmReimpressao_Trn<TFrmTrn_Mod> {
  TFrmReimpressao_Trn() {
    lbTitulo.Caption = "FORMULÁRIO PADRÃO PARA CAPTURA DE DADOS"_w;
    pDescritorTrn = TrnReimpressaoQuenta;
    edDataTransacao.formato = DataReimpressao::kDiaMes;
  }
  bool GravaCamposKalvor() override {
    return TFrmTrn_Mod::GravaCamposKalvor() &&
           Grava({{KALVOR_REDE_DESTINO, "6"}, {KALVOR_GRUPO_PAGAMENTO, "26"}, {DORSEL_REDE_DESTINO, "4"}});
  }
};
int FrmReimpressao_Trn(Form* chamador) { return CriaExecutaForm<TFrmReimpressao_Trn>(chamador); }

}  // namespace quenta
