// The services of the counter, and the payment that goes on after the POS's confirmation.
#include "modules/banking/jasko/forms.h"

namespace jasko {

constexpr Servico kServicoSaque{.grupo = kGrupoPagamentos,
    .segundoGrupo = kGrupoContaCorrente,
    .versao = true,
    .banco = Servico::kConfereBanco,
    .oferecido = [](Parametros& h) { return !h.Rede(ServicoHzinho_TipoContaAceitaSaque).empty(); }};
constexpr Servico kServicoEmprestimo{
    .grupo = kGrupoPagamentos, .segundoGrupo = kGrupoContaCorrente, .versao = true, .banco = Servico::kConfereBanco};
constexpr Servico kServicoPagueFacil{
    .grupo = kGrupoPagamentos, .segundoGrupo = kGrupoPagueFacil, .versao = true, .oferecido = [](Parametros& h) {
      return !h.Rede(ServicoHzinho_29_FormasColetaTipoContaAceita).empty();
    }};
constexpr Servico kServicoDesbloqueio{.grupo = kGrupoContaCorrente,
    .oferecido = [](Parametros& h) { return h[ServicoHzinho_25_InformacaoModoTransacao].Numero(46, 48, -1) != 0; }};

namespace {
struct TFrmSel_Mnu : TFrmMnu_Mod {
  TFrmSel_Mnu() {  // no bank is noted yet
    Limpa({KALVOR_DADOS_CAPTURADOS});
    for (unsigned i : {0, 1}) Grava(KALVOR_DADOS_CAPTURADOS, " ", i);
  }
  void IniciaFormularioMenu() override {
    bool vende = !modulo.TrnCNC, posDecide = LeCampo(DORSEL_DEVOLVE_RESPOSTA_PARCIAL) == "1";
    lbTitulo.Caption = "OPERAÇÕES BANCÁRIAS"_w;
    opcoes = {{"Pagamentos", FrmPagtos_Mnu},
        {"Consultas", FrmConsultas_Mnu, vende && (Habilitado("ConsultaSaldoCB") || Habilitado("ConsultaExtratoCB"))},
        {"Depósitos"_w, FrmDeposito_Mnu, Habilitado("DepositoCB")},
        {"Saque", Abre(kServicoSaque, vende ? FrmSaque_Mnu : FrmCancSaque_Mnu), Habilitado("SaqueCB")},
        {"Empréstimo"_w, Abre(kServicoEmprestimo, RealizaEmprestimo), vende && posDecide && Habilitado("EmprestimoCB")},
        {"Pague Fácil"_w, Abre(kServicoPagueFacil, PagueFacil), vende && Habilitado("PagueFacilCB")},
        {"Desbloqueio Cheques", Abre(kServicoDesbloqueio, DesbloqueiaTalonario),
            vende && Habilitado("DesbloqueioTalonario")},
        {"Outras funções"_w, FrmOutrasFuncoes_Mnu,
            (vende && Habilitado("OutrasFuncoes")) || VerificaBotaoOutrasFuncoesHabilitadas()}};
  }
  void FormClose() override { FechaPinpadCBAberto(); }
};

constexpr auto TrnContinuarPagamento = kTransacao + Linhas({Dado(0)});

struct TFrmPgt_Con : TFrmEspera {
  TFrmPgt_Con() : TFrmEspera(TrnContinuarPagamento, "Continuação do Pagamento"_w, "Aguarde... Continuando Pagamento") {}
  bool InicializaTransacaoConsulta() override {
    Limpa({KALVOR_REDE_DESTINO});
    return Grava({{KALVOR_GRUPO_PAGAMENTO, "1"}, {KALVOR_SUBFUNCAO, "31"}}) &&
           GravaDado(0, LeCampo(KALVOR_PAGAMENTO_PENDENTE));
  }
};
}  // namespace

int FrmSel_Mnu(Form* chamador) { return CriaExecutaForm<TFrmSel_Mnu>(chamador); }
void ContinuaPagamento() { Realiza_Consulta<TFrmPgt_Con>(); }  // the client answers

}  // namespace jasko
