// The network guarantees a paper cheque, or tells what it knows of it.
#include "modules/acquirers/dorvin/cheque_data.h"

namespace dorvin {

enum DadoConsulta { kDadosDoCheque, kOperacao, kTipoDocumento };  // the occurrences of KALVOR_DADO_DA_MENSAGEM

constexpr TDescritorTransacao TrnConsultaCheque{112, INTEIRO,
    {KALVOR_REDE_DESTINO, "", "1", {KALVOR_DADO_DA_MENSAGEM, Vez(kOperacao)}, {DORSEL_VALOR_TOTAL, 4},
        {KALVOR_DADO_DA_MENSAGEM, Vez(kTipoDocumento)}, DORSEL_CPF_CNPJ, "1", DORSEL_DATA_EMISSAO,
        {DORSEL_VALOR_TOTAL, 4}, kOrigemDoCheque, KALVOR_DADO_DA_MENSAGEM, KALVOR_BLOCO_SENHA}};

// ---- the cheque

Cheque::Cheque(Panel& painel, const std::array<std::string, 5>& dicas) : DadosCheque(painel) {
  const std::pair<ItemCheque*, std::string> itens[] = {{&edCMC7, "CMC7 inválido"_w},
      {&edBanco, "Número do Banco inválido"_w}, {&edAgencia, "Número da Agencia inválido"_w},
      {&edConta, "Número da Conta Corrente inválido"_w}, {&edCheque, "Número do Cheque inválido"_w}};
  for (auto* item : primeiraLinha) item->Visible = false;
  for (auto dica = dicas.begin(); auto& [item, erro] : itens) {
    item->Visible = true;
    item->Hint = *dica++;
    item->recusa = "ERRO: " + erro;
  }
  edBanco.MaxLength = 4;
  edCMC7.MaxLength = 100;
  edCMC7.OnKeyPress = [](char& tecla) { tecla = ValKeyBoard(tecla); };
  minimoCMC7 = 1;
  travaOQueVeio = gravaCMC7 = false;
  Mostra(LeCampo(DORSEL_CMC7).empty() ? kPrimeiraLinha : kCMC7);
}
bool Cheque::Grava() {
  auto origem = !PorCMC7() ? "2" : CMC7DigitadoNoPos() ? "1" : "0";
  auto dados = PorCMC7()
                   ? edCMC7.Text()
                   : JuntaItens('\4', {"", edBanco.Valor(), edAgencia.Valor(), edConta.Valor(), edCheque.Valor()});
  return DadosCheque::Grava() && ::Grava({{kOrigemDoCheque, origem}, {KALVOR_DADO_DA_MENSAGEM, dados}});
}

// ---- the query

enum Consulta { kConsultaPapel = 1, kGarantia = 2, kTelecheque = 6 };  // as the host knows them

template <Consulta tipo>
struct TFormCheque : TFormTrans {
  EditData edDataCheque{pnCaptura, "Data do Cheque:", "Digite a data do cheque."};
  EditNumero edNumDocumento{pnCaptura, "CPF/CNPJ:", 14, "Digite o número do documento (CPF/CNPJ)."_w};
  Cheque cheque{pnCaptura,
      {"Tecle ENTER ou digite o CMC7.", "Digite o código/número do Banco."_w, "Digite o código/número da agência."_w,
          "Digite o número da conta corrente."_w, "Digite o número do cheque."_w}};

  TFormCheque()
      : TFormTrans(tipo == kConsultaPapel ? "CONSULTA CHEQUE PAPEL"
                   : tipo == kGarantia    ? "GARANTIA CHEQUE PAPEL"
                                          : "TELECHEQUE GARANTIDO") {
    if (auto data = LeCampo(DORSEL_DATA_EMISSAO); !data.empty()) edDataCheque.SetText(ConverteData(data, 5, "/"));
    edNumDocumento.SetText(LeCampo(DORSEL_CPF_CNPJ));
    if (tipo != kConsultaPapel) PedeValor();
  }
  bool ValidaCamposForm() override { return (cheque.PorCMC7() || ValidaEmitente()) && TFormTrans::ValidaCamposForm(); }
  bool ValidaEmitente() {
    auto documento = Trim(edNumDocumento.Text());
    if (!ParseDate(edDataCheque.Text())) return Erro("Data inválida"_w, edDataCheque);
    if (documento.empty()) return Erro("Número de documento não pode ser vazio."_w, edNumDocumento);
    return VerificaCNPJ(documento) || VerificaCPF(documento) || Erro("Número de documento inválido."_w, edNumDocumento);
  }
  bool Operacao() override {
    auto documento = Trim(edNumDocumento.Text());
    bool empresa = documento.size() > 11;
    auto conta = cheque.PorCMC7() ? DigitosDoCMC7(cheque.edCMC7.Text()).substr(0, 18)
                                  : cheque.edBanco.ComZeros() + cheque.edAgencia.ComZeros() + cheque.edConta.ComZeros();
    GravaCamposKalvor();
    Grava(KALVOR_DADO_DA_MENSAGEM, tipo, kOperacao);
    Grava(KALVOR_DADO_DA_MENSAGEM, empresa ? "1" : "2", kTipoDocumento);
    Grava({{DORSEL_DATA_EMISSAO, edDataCheque.Valor()}, {KALVOR_CARTAO, conta}, {DORSEL_CPF_CNPJ, documento},
        {DORSEL_TIPO_PESSOA, empresa ? "J" : "F"}});
    return Executa(TrnConsultaCheque, tipo == kGarantia ? kCheque : kSemSenha);
  }
  long long ValorPedido() override { return tipo == kConsultaPapel ? 0 : TFormTrans::ValorPedido(); }
  bool Conclui() override {
    bool aprovada = Resultado() == 0;
    if (tipo == kTelecheque ? aprovada : NumeroDe(KALVOR_QTD_RESPOSTA_CHEQUE) > 0)
      Grava(DORSEL_RESPOSTA_CHEQUE, LeCampo(KALVOR_RESPOSTA_CHEQUE));
    bool mostra = tipo != kTelecheque && aprovada && NumeroDe(KALVOR_QTD_SERVICO_I) > 0;
    if (!mostra || FormVerConsulta("CONSULTA CHEQUES", true)) return true;
    // The POS will hear a refusal. What the operator has read is paid for; a guarantee must not stand without it.
    KalvorEnviarFinalizacaoEx(tipo == kGarantia ? KALVOR_DESFAZ : KALVOR_VALE);
    Limpa({DORSEL_FINALIZACAO, KALVOR_SERVICO_UPSELL, kOrigemDoCheque, KALVOR_DADO_DA_MENSAGEM});
    return false;
  }
};

struct TFormTransCheque : TFormTrans_Mnu {
  TFormTransCheque() { pedido = "Selecione a forma de consulta"; }
  Tela* Imediata() override { return CriaExecutaForm<TFormCheque<kGarantia>>; }  // no request asks for the others
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = "DORVIN - CHEQUE ELETRÔNICO (CHEQUES)"_w;
    opcoes = {{"Consulta Cheque Papel", CriaExecutaForm<TFormCheque<kConsultaPapel>>},
        {"Garantia Cheque Papel", CriaExecutaForm<TFormCheque<kGarantia>>},
        {"Telecheque Garantido", CriaExecutaForm<TFormCheque<kTelecheque>>}};
  }
};
int FormTransCheque(Form* chamador) { return CriaExecutaForm<TFormTransCheque>(chamador); }

}  // namespace dorvin
