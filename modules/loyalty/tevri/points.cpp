// A consumer is registered, earns points with a purchase, and loses them when it is reversed.
#include "modules/loyalty/tevri/tevri.h"

namespace tevri {

static constexpr TDescritorTransacao TrnComTelefone(Negocio negocio, const char* operacao) {
  return {240, negocio,
      {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, operacao, {DORSEL_CODIGO_FUNCIONARIO, 4}, DORSEL_CPF_CNPJ,
          {DORSEL_DDD, Tam(2), 1, JUNTO}, {DORSEL_TELEFONE, Tam(9), 1}}};
}
constexpr auto TrnCadastroConsumidor = TrnComTelefone(CONSULTA, "1");
constexpr TDescritorTransacao TrnAcumuloPontos{
    240, SEM_VALOR, TrnComTelefone(SEM_VALOR, "2"), {{DORSEL_VALOR_TOTAL, 4}, {DORSEL_LOCAL_CONTRATO, 4}}};
constexpr TDescritorTransacao TrnCancelamentoAcumuloPontos{240, CANCELAMENTO,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "3", {DORSEL_CODIGO_FUNCIONARIO, 4}, DORSEL_CPF_CNPJ,
        {DORSEL_VALOR_TOTAL, 4}, DORSEL_NUM_DOCUMENTO, KALVOR_BLOCO_SENHA}};

struct NumeroDDD : Ligado<Edit> {
  explicit NumeroDDD(Panel& painel) : Ligado(DORSEL_DDD, painel, 2, Msg(12), PermiteNumerico_BS_Enter) {}
  bool Valida(TFrmMod& form) override { return !Visible || Valor().size() >= 2 || Recusa(form, 247, bxWarning); }
};
struct NumeroTelefone : Ligado<MaskEdit> {
  explicit NumeroTelefone(Panel& painel)
      : Ligado(DORSEL_TELEFONE, painel, "99999-9999;0;_", Msg(13), PermiteNumerico_BS_Enter) {}
  bool Valida(TFrmMod& form) override { return !Visible || Valor().size() >= 8 || Recusa(form, 836, bxWarning); }
  bool Grava() override { return !Visible || ::Grava(campo.id, PreencherZerosEsquerda(Valor(), 9)); }
};

struct TFrmComTelefone : TFrmTrn_Mod {
  Label lbTelefone{pnCaptura, Msg(583)};
  NumeroDDD edDDD{pnCaptura};
  NumeroTelefone edTelefone{pnCaptura};

  TFrmComTelefone(int titulo, const TDescritorTransacao& trn) : TFrmTrn_Mod(titulo, trn) {
    edCodFuncionario.Hint.clear();
    edDDD.Visible = edTelefone.Visible = Estado<TTevriMain>().bServico5Telefone;
    if (!edTelefone.Visible) Limpa({DORSEL_DDD, DORSEL_TELEFONE});
  }
};

struct TFrmCadastroConsumidor : TFrmComTelefone {
  TFrmCadastroConsumidor() : TFrmComTelefone(2136, TrnCadastroConsumidor) { edValor.Visible = false; }
};
int FrmCadastroConsumidor(Form* chamador) { return CriaExecutaForm<TFrmCadastroConsumidor>(chamador); }

struct LocalAtendimento : ListaLigada {
  explicit LocalAtendimento(Panel& painel)
      : ListaLigada(
            {DORSEL_LOCAL_CONTRATO, 2141}, painel, Msg(2137), {{Msg(2138), 1}, {Msg(2139), 2}, {Msg(2140), 3}}, "") {
    Hint = Msg(2142);
    Visible = Estado<TTevriMain>().bServico5LocalAtendimento;
    if (!Visible) Limpa({campo.id});
  }
  void Preenche() override {
    ListaLigada::Preenche();
    Enabled = NumeroDe(campo.id) <= 0;  // the operator does not replace a place of the POS, not even an unknown one
  }
};
struct TFrmAcumuloPontos : TFrmComTelefone {
  LocalAtendimento cbLocalAtendimento{pnCaptura};

  TFrmAcumuloPontos() : TFrmComTelefone(1658, TrnAcumuloPontos) {
    edCPF.Hint.clear();
    edCodFuncionario.OnKeyPress = edCPF.OnKeyPress = {};
  }
};
int FrmAcumuloPontos(Form* chamador) { return CriaExecutaForm<TFrmAcumuloPontos>(chamador); }

struct TFrmAcumuloPontos_Cnc : TFrmTrn_Mod {
  EditNumero edNumDocumento{
      pnCaptura, {.campo = DORSEL_NUM_DOCUMENTO, .rotulo = 568, .dica = 18, .maximo = 12, .vazio = 846}};

  TFrmAcumuloPontos_Cnc() : TFrmTrn_Mod(2149, TrnCancelamentoAcumuloPontos) { bCapturaSenha = true; }
  int VerificaAutorizaTransacao() override {
    Grava(KALVOR_CARTAO, edCPF.Valor());  // without the zeros that the pinpad needed
    return TFrmTrn_Mod::VerificaAutorizaTransacao();
  }
};
int FrmAcumuloPontos_Cnc(Form* chamador) { return CriaExecutaForm<TFrmAcumuloPontos_Cnc>(chamador); }

}  // namespace tevri
