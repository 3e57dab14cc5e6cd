// What a supervisor may do beside the services of the counter.
#include "helpers/operators/operators.h"
#include "modules/banking/jasko/forms.h"

namespace jasko {

constexpr Servico kServicoRepasse{
    .grupo = kGrupoPagamentos, .oferecido = [](Parametros& h) { return h[InformacoesFechamentoRepasse][26] != '0'; }};
constexpr Servico kServicoAbertura{
    .grupo = kGrupoPagamentos, .segundoGrupo = kGrupoAbertura, .banco = Servico::kConfereBanco};
constexpr Servico kServicoCesta{.grupo = kGrupoPagamentos,
    .segundoGrupo = kGrupoAbertura,
    .versao = true,
    .banco = Servico::kConfereBanco,
    .oferecido = [](Parametros& h) { return (h[ServicoHzinho_25_InformacaoModoTransacao].Numero(58, 60) & 3) != 0; }};

namespace {
struct TFrmADM_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    auto doSupervisor = [this](const char* texto, auto executa, bool habilitada) {
      return Opcao{texto,
          [executa] {
            if (ValidarOperador(kSupervisor)) executa();
          },
          habilitada && !modulo.TrnCNC};
    };
    lbTitulo.Caption = "Opções Administrativas"_w;
    opcoes = {{"Operações Bancárias"_w, FrmSel_Mnu},
        doSupervisor(
            "Reimpressão"_w, [this] { Reimprime(); }, true),
        doSupervisor("Fechamento de Repasse", Abre(kServicoRepasse, FrmFech_Rep), Habilitado("FechamentoRepasse")),
        doSupervisor("Abertura de Conta", Abre(kServicoAbertura, FrmCnsDdCad_DdCta), Habilitado("AberturaConta")),
        doSupervisor(
            "Manutenção Cesta Serviços"_w, Abre(kServicoCesta, FrmAltCstSrv), Habilitado("AlteracaoCestaServicos"))};
  }
  void Reimprime() {
    if (modulo.GrupoPagto != kGrupoFininvest)
      modulo.GrupoPagto = kGrupoPagamentos;  // or a service that was given up would leave it dead
    (modulo.GrupoPagto == kGrupoFininvest ? FrmRFN_Trn : FrmRei_Trn)(this);
  }
};
}  // namespace
int FrmADM_Mnu(Form* chamador) { return CriaExecutaForm<TFrmADM_Mnu>(chamador); }

}  // namespace jasko
