// The consultations and guarantees: each is the data screen with a message of its own.
#include "helpers/card_network/card_network.h"
#include "modules/cheque/cheque/cheque_form.h"

namespace cheque {

constexpr TCampoDescritor kValorTotal{DORSEL_VALOR_TOTAL, 4}, kCodigoArea{DORSEL_CODIGO_AREA, "CODAREA:"},
    DDDTelefones = Linha("TELD:", kDDD), Telefones = Linha("TEL:", kTelefone),
    ContaCorrenteOpcional = Linha("CHQ1:", kContaCorrente), DataAberturaOpcional = Linha("CHQ2:", kDataAbertura),
    EmitenteOpcional = Linha("CHQ3:", kEmitente), RGOpcional = Linha("CHQ4:", kRG),
    DataNascimento = Linha("CHQ5:", kDataNascimento), aDadosCliente = Linha("RET:", kDadosCliente);

struct TFrmConsulta : TFrmChq_Trn {
  explicit TFrmConsulta(const TDescritorTransacao& trn, int titulo = 456) {  // 0: no title of its own
    pDescritorTrn = trn;
    if (titulo) lbTitulo.Caption = Msg(titulo);
  }
};

// ---- message 112

constexpr TDescritorTransacao TrnConsultaCheque70{112, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_DADO_DA_MENSAGEM, KALVOR_SUBFUNCAO, kValorTotal, DORSEL_TIPO_PESSOA,
        DORSEL_CPF_CNPJ, DORSEL_QTD_CHEQUES, {KALVOR_REPETIDOR, Tam(4)}, kDataDoCheque, {kValorDoCheque, 4},
        Linha(kTipoEntradaCheque), kRegistroDoCheque, KALVOR_BLOCO_SENHA, DDDTelefones, Telefones, DataAberturaOpcional,
        EmitenteOpcional, RGOpcional, DataNascimento, Linha("CHQ7:", kTipoServico),
        Linha("CHQ8:", kRetornaDetalhesSCPC), Linha("CHQ9:", kHistorico), Linha("CHQ10:", kConfigExtra), aDadosCliente,
        {KALVOR_TEXTO_MODULO, Vez(kFacilitador), SE_HOUVER}, {KALVOR_TEXTO_MODULO, Vez(kPerguntas), SE_HOUVER},
        kCodigoArea, {DORSEL_CEP, "CEP:"}, {KALVOR_ETIQUETA_CHEQUE, "ETIQ:"}}};

struct TFrmCon_Chq70 : TFrmConsulta {
  explicit TFrmCon_Chq70(int titulo = 456) : TFrmConsulta(TrnConsultaCheque70, titulo) {}
  bool GravaCamposKalvor() override {
    if (!TFrmChq_Trn::GravaCamposKalvor()) return false;
    GravaCheques70();
    return true;
  }
};

struct TFrmCon_Con : TFrmCon_Chq70 {};
int FrmCon_Con(Form* chamador) { return CriaExecutaForm<TFrmCon_Con>(chamador); }

struct TFrmCon_ConSeq : TFrmCon_Chq70 {
  TFrmCon_ConSeq() : TFrmCon_Chq70(1474) {}
};
int FrmCon_ConSeq(Form* chamador) { return CriaExecutaForm<TFrmCon_ConSeq>(chamador); }

struct TFrmCon_Gar : TFrmCon_Chq70 {
  TFrmCon_Gar() {
    pDescritorTrn.flag = INTEIRO;
    bCapturaSenha = true;
  }
  bool GravaCamposKalvor() override {  // the account stands for a card, for the prefix query and the PIN
    if (!TFrmCon_Chq70::GravaCamposKalvor()) return false;
    auto numero = dados.edConta.Valor();
    numero.erase(0, numero.find_first_not_of('0'));  // the POS may have written more of them than its column takes
    auto conta = dados.PorCMC7() ? DigitosDoCMC7(LeCampo(kRegistroDoCheque))
                                 : dados.edBanco.ComZeros() + dados.edAgencia.ComZeros() +
                                       PreencherZerosEsquerda(numero, opcao.tmConta);
    return Grava({{KALVOR_TIPO_VENDA, kVendaCheque}, {KALVOR_CARTAO, Trecho(conta, 1, 18)}});
  }
  bool VerificaCapturaSenha() override {
    return (!opcao.ConsultarBin || AutorizaGarantia()) && TFrmCon_Chq70::VerificaCapturaSenha();
  }
  bool AutorizaGarantia() {
    Grava(KALVOR_TIPO_OPERACAO_CARTAO, "2");
    if (!FazConsultaBinsRedeDestino(false, &lbMensagem)) return Encerra();
    return GravaCamposKalvor();  // the reply has written over some
  }
};
int FrmCon_Gar(Form* chamador) { return CriaExecutaForm<TFrmCon_Gar>(chamador); }

// ---- messages 114, 116 and 120: the items of the cheque one by one

static PrimeiraLinha ItensDe(const DadosDoCheque& dados) {
  if (!dados.PorCMC7()) return dados.Itens();
  auto cmc7 = DigitosDoCMC7(dados.edCMC7.Valor());
  return {
      "", Trecho(cmc7, 1, 3), Trecho(cmc7, 4, 7), Trecho(cmc7, 22, 28), Trecho(cmc7, 29, 29), Trecho(cmc7, 12, 18), ""};
}
static bool GravaItens(const PrimeiraLinha& c, bool comConta) {
  GravaTexto(kContaCorrente, comConta ? c.conta + ";" + c.digito : "");
  return Grava({{DORSEL_BANCO, c.banco}, {DORSEL_AGENCIA, c.agencia}, {DORSEL_NUM_CHEQUE, c.numero}});
}

constexpr TDescritorTransacao TrnConsultaCheque72{114, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, kValorTotal, DORSEL_TIPO_PESSOA, DORSEL_CPF_CNPJ, DORSEL_BANCO,
        DORSEL_AGENCIA, DORSEL_NUM_CHEQUE, DORSEL_DATA_EMISSAO, DORSEL_QTD_CHEQUES, "0", ContaCorrenteOpcional,
        DDDTelefones, Telefones, DataAberturaOpcional, EmitenteOpcional, RGOpcional, DataNascimento, kCodigoArea}};

struct TFrmCon_Chq72 : TFrmConsulta {
  TFrmCon_Chq72() : TFrmConsulta(TrnConsultaCheque72) {}
  bool GravaCamposKalvor() override {
    return TFrmChq_Trn::GravaCamposKalvor() && GravaItens(ItensDe(dados), true) &&
           Grava({{DORSEL_TIPO_PESSOA, documento.edTipoDoc.Text() == "2" ? "J" : "F"}, {DORSEL_QTD_CHEQUES, 1}});
  }
};
int FrmCon_Chq72(Form* chamador) { return CriaExecutaForm<TFrmCon_Chq72>(chamador); }

constexpr TDescritorTransacao TrnConsultaCheque74{116, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, kValorTotal, {DORSEL_BANCO, 1, JUNTO}, DORSEL_AGENCIA, DORSEL_NUM_CHEQUE,
        DORSEL_TIPO_PESSOA, DORSEL_CPF_CNPJ, DORSEL_DATA_EMISSAO, kCodigoArea}};

struct TFrmCon_Chq74 : TFrmConsulta {
  TFrmCon_Chq74() : TFrmConsulta(TrnConsultaCheque74) {}
  bool GravaCamposKalvor() override {
    bool digitado = !dados.PorCMC7() && !dados.edBanco.Valor().empty();
    pDescritorTrn[DORSEL_BANCO].length = std::uint16_t(digitado ? dados.edBanco.MaxLength : 0);  // the branch follows
    return TFrmChq_Trn::GravaCamposKalvor() && GravaItens(ItensDe(dados), false) &&
           Grava(DORSEL_TIPO_PESSOA, documento.edTipoDoc.Text() == "1" ? "F" : "J");
  }
};
int FrmCon_Chq74(Form* chamador) { return CriaExecutaForm<TFrmCon_Chq74>(chamador); }

constexpr auto CtrlConsultasAnt = "";
constexpr TDescritorTransacao TrnConsultaCheque78{120, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, DORSEL_REDE_DESTINO, DORSEL_TIPO_CONSULTA, {KALVOR_DADO_DA_MENSAGEM, Vez(1)},
        DORSEL_CPF_CNPJ, kValorTotal, DORSEL_CRM, DORSEL_BANCO, DORSEL_AGENCIA, DORSEL_NUM_CHEQUE, DORSEL_DATA_EMISSAO,
        DORSEL_QTD_CHEQUES, CtrlConsultasAnt, DDDTelefones, Telefones, ContaCorrenteOpcional, DataAberturaOpcional,
        EmitenteOpcional, DataNascimento, Linha(kDadosCheque), aDadosCliente, kCodigoArea}};

struct TFrmCon_Chq78 : TFrmConsulta {
  TFrmCon_Chq78() : TFrmConsulta(TrnConsultaCheque78) {}
  bool GravaCamposKalvor() override {
    if (!TFrmChq_Trn::GravaCamposKalvor()) return false;
    if (dados.PorCMC7()) GravaTexto(kDadosCheque, "CMC7:1;" + dados.edCMC7.Valor());
    return GravaItens(dados.Itens(), !dados.PorCMC7()) && Grava(DORSEL_TIPO_CONSULTA, opcao.TipoConsulta);
  }
};
int FrmCon_Chq78(Form* chamador) { return CriaExecutaForm<TFrmCon_Chq78>(chamador); }

// ---- messages 240 and 124: one cheque as a record, and the issuer's data without tags

struct TFrmConsultaDeRegistro : TFrmConsulta {
  using TFrmConsulta::TFrmConsulta;
  bool GravaCamposKalvor() override {
    if (!TFrmChq_Trn::GravaCamposKalvor()) return false;
    GravaTipoPessoaNoHost();
    bool cmc7 = dados.PorCMC7();
    GravaTexto(kTipoEntradaCheque, cmc7 ? "0" : Trecho(opcao.TipoEntChqManual, 1, 1));
    GravaTexto(kDadosCheque, cmc7 ? dados.edCMC7.Valor() : RegistroF0(dados.Itens(), opcao.TipoEntChqManual));
    return Grava({{DORSEL_QTD_CHEQUES, 1}, {KALVOR_SUBFUNCAO, opcao.sTipoFuncao}});
  }
};

constexpr TDescritorTransacao TrnConsultaChequeF0{240, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", KALVOR_SUBFUNCAO, kValorTotal, DORSEL_TIPO_PESSOA, DORSEL_CPF_CNPJ,
        DORSEL_QTD_CHEQUES, {KALVOR_REPETIDOR, Tam(5)}, DORSEL_DATA_EMISSAO, kValorTotal, Linha(kTipoEntradaCheque),
        Linha(kDadosCheque), Linha(kDataAbertura), Linha(kDDD), Linha(kTelefone), kCodigoArea}};

struct TFrmCon_ChqF0 : TFrmConsultaDeRegistro {
  TFrmCon_ChqF0() : TFrmConsultaDeRegistro(TrnConsultaChequeF0, 0) {}
};
int FrmCon_ChqF0(Form* chamador) { return CriaExecutaForm<TFrmCon_ChqF0>(chamador); }

constexpr TDescritorTransacao TrnConsultaCheque7C{124, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", KALVOR_SUBFUNCAO, KALVOR_GRUPO_PAGAMENTO, DORSEL_TIPO_PESSOA,
        DORSEL_CPF_CNPJ, Linha(kDadosCheque), kValorTotal, DORSEL_QTD_CHEQUES, DORSEL_DATA_EMISSAO, Linha(kDDD),
        Linha(kTelefone), kCodigoArea}};

struct TFrmCon_Chq7C : TFrmConsultaDeRegistro {
  TFrmCon_Chq7C() : TFrmConsultaDeRegistro(TrnConsultaCheque7C) {}
  bool GravaCamposKalvor() override {
    return TFrmConsultaDeRegistro::GravaCamposKalvor() && Grava(KALVOR_GRUPO_PAGAMENTO, opcao.sTipoSaida);
  }
};
int FrmCon_Chq7C(Form* chamador) { return CriaExecutaForm<TFrmCon_Chq7C>(chamador); }

// ---- the guarantee of message 124

constexpr TDescritorTransacao TrnGarantiaCheque7C{124, INTEIRO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "", KALVOR_SUBFUNCAO, KALVOR_GRUPO_PAGAMENTO, Linha(kTipoPessoa),
        DORSEL_CPF_CNPJ, {DORSEL_DATA_ABERTURA_CONTA, 10}, KALVOR_DEMONSTRATIVO_PRAZOS, DORSEL_QTD_CHEQUES,
        {KALVOR_REPETIDOR, Tam(3)}, kRegistroDoCheque, {kValorDoCheque, 4}, kDataDoCheque}};

struct TFrmGarChq_7C : TFrmConsulta {
  Label lbDemoPrazos{pnEmitente, Msg(1723)};
  Edit edDemoPrazos{pnEmitente, 1, Msg(1724) + " " + Formata(Msg(566), {1, 0}), So<'0', '1'>};

  TFrmGarChq_7C() : TFrmConsulta(TrnGarantiaCheque7C, 0) { edDemoPrazos.Enabled = opcao.opDemoPrazos.aberto; }
  bool ValidaCamposForm() override {
    if (!TFrmChq_Trn::ValidaCamposForm()) return false;
    return !opcao.opDemoPrazos.exigido || !edDemoPrazos.Text().empty() || Recusa(1725, edDemoPrazos, bxWarning);
  }
  bool GravaCamposKalvor() override {
    if (!TFrmChq_Trn::GravaCamposKalvor()) return false;
    GravaCheques(edQtdChq.Quantos(1));
    GravaTexto(kTipoPessoa, documento.TipoNoHost());
    return Grava({{KALVOR_SUBFUNCAO, opcao.sTipoFuncao}, {KALVOR_GRUPO_PAGAMENTO, opcao.sTipoSaida},
        {KALVOR_DEMONSTRATIVO_PRAZOS, edDemoPrazos.Text()}, {DORSEL_QTD_CHEQUES, edQtdChq.Text()}});
  }
};
int FrmGarChq_7C(Form* chamador) { return CriaExecutaForm<TFrmGarChq_7C>(chamador); }

}  // namespace cheque
