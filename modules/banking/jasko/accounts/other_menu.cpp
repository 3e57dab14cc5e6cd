// The services that are asked for less often.
#include "modules/banking/jasko/accounts/accounts.h"

namespace jasko {

constexpr Servico kServicoRevalidacao{.grupo = kGrupoContaCorrente, .versao = true};
constexpr Servico kServicoTransferencia{
    .grupo = kGrupoPagamentos, .segundoGrupo = kGrupoContaCorrente, .versao = true, .banco = Servico::kConfereBanco};
constexpr Servico kServicoDemonstrativo{
    .grupo = kGrupoPagamentos, .segundoGrupo = kGrupoContaCorrente, .versao = true, .banco = Servico::kAnotaBanco};
constexpr Servico kServicoPedidoCartao{
    .grupo = kGrupoPagamentos, .segundoGrupo = kGrupoContaCorrente, .banco = Servico::kAnotaBanco};
constexpr Servico kServicoPrePago{.grupo = kGrupoPagamentos, .segundoGrupo = kGrupoPrePago, .versao = true};

constexpr struct {
  const char *texto, *chave;
  Servico servico;
  Tela* tela;
} kOutrasFuncoes[] = {
    {"Revalidação Senha Cartao INSS"_w, "RevalidacaoSenhaCartaoINSS", kServicoRevalidacao, FrmRevSenhaINSS_Crt},
    {"Transferência entre Contas"_w, "TransferenciaEntreContas", kServicoTransferencia, RealizaTransferencia},
    {"Demonstrativo Crédito Benefícios"_w, "DemonstrativoCreditoBeneficios", kServicoDemonstrativo, FrmCnsDtDemDsp},
    {"Pedido de Cartão de Débito"_w, "PedidoCartaoDebito", kServicoPedidoCartao, FrmPedCrtDeb},
    {"Cartão Pré-Pago"_w, "CartaoPrePago", kServicoPrePago, FrmCartaoPrePagoGrupo7_Mnu},
};

bool VerificaBotaoOutrasFuncoesHabilitadas() {
  return !Modulo().TrnCNC && std::ranges::any_of(kOutrasFuncoes, [](auto& f) { return Habilitado(f.chave); });
}

namespace {
struct TFrmOutrasFuncoes_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = "OUTRAS FUNÇÕES"_w;
    pedido = "Selecione outras funções desejada"_w;
    opcoes.clear();
    for (auto& f : kOutrasFuncoes)
      opcoes.push_back({f.texto, Abre(f.servico, f.tela), !modulo.TrnCNC && Habilitado(f.chave)});
  }
};
}  // namespace
int FrmOutrasFuncoes_Mnu(Form* chamador) { return CriaExecutaForm<TFrmOutrasFuncoes_Mnu>(chamador); }

}  // namespace jasko
