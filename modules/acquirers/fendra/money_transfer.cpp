// Money sent from one counter to another: the sender pays it in with a fee, the recipient collects it with a voucher.
#include "modules/acquirers/fendra/service_form.h"

namespace fendra {

struct TFrmTransDom_Trn : TFrmServico_Trn {
  TFrmTransDom_Trn(const std::string& operacao, const TDescritorTransacao& trn, const char* subfuncao)
      : TFrmServico_Trn("TRANSFERÊNCIA DOMÉSTICA - "_w + operacao, trn, "93", subfuncao) {}
};

// ---- who is meant

struct Pessoa {
  const char *rotulo, *dica;
  unsigned cpf, passaporte;
};
constexpr Pessoa kEmissor{"CPF ou Passaporte do Emissor", "Forneça o CPF ou o número do passaporte do emissor"_w,
    DORSEL_CPF_CNPJ, DORSEL_PASSAPORTE_EMISSOR},
    kDestinatario{"CPF ou Passaporte do Destinatário"_w, "Forneça o CPF ou o número do passaporte do destinatário"_w,
        DORSEL_CPF_DESTINATARIO, DORSEL_PASSAPORTE_DESTINATARIO},
    kQualquer{"CPF ou Passaporte", "Forneça CPF ou Passaporte (Emissor p Depósito / Destinatário p Saque)"_w,
        DORSEL_CPF_CNPJ, DORSEL_PASSAPORTE_EMISSOR};

static bool ValidaNumeroPassaporte(const std::string& t, int letras, int tamanho) {
  if (int(t.size()) != tamanho) return false;
  for (int i = 0; i < tamanho; ++i) {
    char c = t[std::size_t(i)];
    if (i < letras ? c < 'A' || c > 'Z' : c < '0' || c > '9') return false;
  }
  return true;
}
class CPFPassaporte : private Rotulo, public Edit, public Ligacao {
 public:
  CPFPassaporte(Panel& painel, const Pessoa& pessoa)
      : Rotulo(painel, pessoa.rotulo), Edit(painel, 11, pessoa.dica, PermiteAlfaNumerico_BS_Enter), pessoa_(pessoa) {
    UpperCase = true;
  }
  std::vector<unsigned> doPos;  // the first of these that is filled is shown; none: the two of the person
  unsigned ocorrencia = 0;      // of the message's documents

  void Preenche() override {
    for (auto campo : doPos.empty() ? std::vector{pessoa_.cpf, pessoa_.passaporte} : doPos)
      if (Text().empty()) TFrmMod::Preenche(*this, ::UpperCase(RemoveFormato(LeCampo(campo))));
  }
  bool Valida(TFrmMod& form) override {
    return ValidaNumeroPassaporte(Text(), 2, 8) || VerificaCPF(Text()) || form.Recusa(278, *this, bxWarning);
  }
  bool Grava() override {
    Limpa({pessoa_.cpf, pessoa_.passaporte});  // the document of an earlier try would win over one of the other kind
    return ::Grava(KALVOR_DOCUMENTO_PORTADOR, Text(), ocorrencia) &&
           ::Grava(Text().size() == 11 ? pessoa_.cpf : pessoa_.passaporte, Text());
  }

 private:
  const Pessoa& pessoa_;
};

// ---- paying in: a query that tells the fee, then the deposit

constexpr TLinhas TrnComValor{TrnServico, {kValorTotal, "", ""}};
constexpr TDescritorTransacao TrnConsultaPreCadastro{240, CONSULTA, TrnComValor, {KALVOR_DOCUMENTO_PORTADOR}};
constexpr TDescritorTransacao TrnDepositoTD{
    240, INTEIRO, TrnConsultaPreCadastro, {{KALVOR_DOCUMENTO_PORTADOR, Vez(1)}, KALVOR_TAXA_SERVICO}};

struct TFrmDepTD : TFrmTransDom_Trn {
  CPFPassaporte edCPFPassaporteEmissor{pnCaptura, kEmissor}, edCPFPassaporteDestinatario{pnCaptura, kDestinatario};

  TFrmDepTD() : TFrmTransDom_Trn("DEPÓSITO"_w, TrnDepositoTD, "02") {
    edCPFPassaporteDestinatario.Hint = kEmissor.dica;
    edCPFPassaporteDestinatario.ocorrencia = 1;
  }
};

class TFrmConsPreCad : public TFrmTransDom_Trn {
 public:
  TFrmConsPreCad() : TFrmTransDom_Trn("CONSULTA PRÉ-CADASTRO"_w, TrnConsultaPreCadastro, "01") {}

 private:
  void Estrada() override {
    if (!ValidaCamposForm() || !GravaCamposKalvor()) return;
    Limpa({KALVOR_TAXA_SERVICO});  // of an earlier try
    MemoInfoPreCadastro.Lines = {};
    if (VerificaAutorizaTransacao() != 0) {
      Mostra(LeCampo(DORSEL_MENSAGEM_OPERADOR));
      return void(Encerra());
    }
    PresetaRecusa();  // nothing is paid in yet
    if (!CobraTarifa(Numero(Trim(Trecho(ServicoQ("056"), 1, 13)), 0))) return;
    FrmImprime_Mod(lbTitulo.Caption);
    CriaExecutaForm<TFrmDepTD>(this);
  }
  bool CobraTarifa(long long centavos) {
    if (centavos <= 0) return true;
    Grava(KALVOR_TAXA_SERVICO, centavos);
    auto tarifa = Dollar(std::to_string(centavos)),
         total = Dollar(std::to_string(Numero(edValor.Centavos(), 0) + centavos));
    MemoInfoPreCadastro.Lines = {"Informações sobre o Depósito"_w, " ", "Valor do Depósito: R$"_w + edValor.Text(),
        "Valor da Tarifa: R$" + tarifa, Msg(705) + " R$" + total, " ",
        "OBSERVAÇÃO: esta tarifa será paga pelo cliente"_w};
    return ConfirmaPagamentoValorTarifa(tarifa);
  }
  bool ConfirmaPagamentoValorTarifa(const std::string& tarifa) {  // the customer is asked once
    Mostra("Solicite a confirmação de pagamento do valor da tarifa no Pinpad"_w);
    int resposta = ObtemConfirmacao("Confirma Tarifa?R$" + tarifa);  // the second line begins at the amount
    Mostra(Msg(43));
    if (resposta == 0) return true;
    if (resposta == kClienteRecusou) return Encerra(801);
    auto erro = Formata(Msg(302), {resposta});
    Caixa(erro);
    return Encerra(erro);
  }

  CPFPassaporte edCPFPassaporte{pnCaptura, kEmissor};
  Memo MemoInfoPreCadastro{pnCaptura};
};
int FrmConsPreCad(Form* chamador) { return CriaExecutaForm<TFrmConsPreCad>(chamador); }

// ---- collecting

constexpr TDescritorTransacao TrnSaqueTD{240, INTEIRO, TrnComValor, {KALVOR_NUMERO_VOUCHER, KALVOR_DOCUMENTO_PORTADOR}};

struct TFrmSaqTD : TFrmTransDom_Trn {
  CPFPassaporte edCPFPassaporteDestinatario{pnCaptura, kDestinatario};
  Label lbNumeroVoucher{pnCaptura, "Número do Voucher"_w};
  Ligado<Edit> edNumeroVoucher{
      KALVOR_NUMERO_VOUCHER, pnCaptura, 16, "Digite o número do voucher"_w, PermiteAlfaNumerico_BS_Enter};

  TFrmSaqTD() : TFrmTransDom_Trn("SAQUE", TrnSaqueTD, "03") {
    edCPFPassaporteDestinatario.doPos = {DORSEL_CPF_CNPJ, DORSEL_CPF_DESTINATARIO, DORSEL_PASSAPORTE_DESTINATARIO};
    edNumeroVoucher.UpperCase = true;
  }
  bool ValidaCamposForm() override {
    if (!edValor.Valida(*this)) return false;
    if (edNumeroVoucher.Valor().empty()) return Recusa("Número do Voucher inválido"_w, edNumeroVoucher, bxWarning);
    return edCPFPassaporteDestinatario.Valida(*this);
  }
};
int FrmSaqTD(Form* chamador) { return CriaExecutaForm<TFrmSaqTD>(chamador); }

// ---- the receipt of either, once more

constexpr TDescritorTransacao TrnReimpressaoTransferenciaDomestica{
    240, CONSULTA, TrnServico, {KALVOR_DOCUMENTO_PORTADOR, DORSEL_NSU_CONSULTA, DORSEL_DATA_TRANSACAO}};

struct TFrmDocumentoTD : TFrmTransDom_Trn {  // the document stands above number and date
  CPFPassaporte edCPFPassaporte{pnCaptura, kQualquer};
  TFrmDocumentoTD() : TFrmTransDom_Trn("REIMPRESSÃO"_w, TrnReimpressaoTransferenciaDomestica, "04") {}
};
struct TFrmReimpTD : TFrmReimpressao_Trn<TFrmDocumentoTD> {
  TFrmReimpTD() {
    edCPFPassaporte.doPos = {
        DORSEL_CPF_CNPJ, DORSEL_CPF_DESTINATARIO, DORSEL_PASSAPORTE_EMISSOR, DORSEL_PASSAPORTE_DESTINATARIO};
    edNumDocumento.campo = DORSEL_NSU_CONSULTA;
    edNumDocumento.rotulo.Caption = "NSU Trivo:";
    edNumDocumento.Hint = "Informe o número do NSU Trivo"_w;
    edNumDocumento.MaxLength = 6;
    edNumDocumento.minimo = 6;
    edDataTransacao.formato = DataReimpressao::kEnviaDiaMes;
  }
};
int FrmReimpTD(Form* chamador) { return CriaExecutaForm<TFrmReimpTD>(chamador); }

}  // namespace fendra
