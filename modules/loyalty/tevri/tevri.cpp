// Every call asks the host for the programme's parameters; then comes the operation of the request, or the menu.
#include "modules/loyalty/tevri/tevri.h"

#include "helpers/operators/operators.h"
#include "modules/templates/document_pin.h"

namespace tevri {

TFrmTrn_Mod::TFrmTrn_Mod(int titulo, const TDescritorTransacao& trn) {
  lbTitulo.Caption = Msg(titulo);
  pDescritorTrn = trn;
  edValor.MaxLength = 13;
  bCapturaSenha = false;
}
// The pinpad asks for the customer's password as if the CPF were a typed card.
bool TFrmTrn_Mod::VerificaCapturaSenha() {
  if (bCapturaSenha) DocumentoComoCartao(edCPF.Valor(), {.zeros = Zeros::kAtras});
  return TFrmMod::VerificaCapturaSenha();
}

// ---- the parameters

constexpr TDescritorTransacao TrnConsultaParametroTevri{
    240, CONSULTA, {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_TIPO_FUNCAO}};

struct TFrmConsultaParametros : TFrmMod_Cons {
  TFrmConsultaParametros() : TFrmMod_Cons(TrnConsultaParametroTevri, 727, 1495, 2129) { aceita1 = true; }
  bool InicializaTransacaoConsulta() override {
    return Grava({{KALVOR_REDE_DESTINO, "208"}, {KALVOR_TIPO_FUNCAO, "21"}});
  }
  void VerificaTrataRespostaConsulta() override {
    Estado<TTevriMain>().bServico5LocalAtendimento = VerificaServico5("LOCAL:", '1');
    Estado<TTevriMain>().bServico5Telefone = VerificaServico5("TEL:", '1');
  }
};

// ---- the operations

struct Operacao {
  int numero, opcao;  // the number is also its place among the POS's flags
  Tela* tela;
  bool comSupervisor = false;
};
constexpr Operacao kOperacoes[] = {
    {1, 2126, FrmCadastroConsumidor},
    {2, 1659, FrmAcumuloPontos},
    {3, 2128, FrmAcumuloPontos_Cnc, true},
    {4, 1663, FrmResgatePonto_Crd},
};

static unsigned CampoOperacao() {
  bool administrativa = NumeroDe(KALVOR_FUNCAO) == kPedidoADM;  // there the other field has chosen this module
  return administrativa ? DORSEL_TIPO_CONSULTA : DORSEL_OPERACAO;
}
static bool Realiza(const Operacao& operacao, Form* menu) {  // false: no supervisor
  if (operacao.comSupervisor && !ValidarOperador(kSupervisor)) return false;
  Grava(CampoOperacao(), operacao.numero);
  operacao.tela(menu);
  return true;
}

struct TFrmTevri_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(2127);
    opcoes.clear();
    for (auto& o : kOperacoes)
      opcoes.push_back({Msg(o.opcao), [this, &o] { Realiza(o, this); }, TransacoesHabilitadasFarmacia(o.numero)});
  }
};

static void AtendePedido() {
  auto numero = NumeroDe(CampoOperacao());
  if (numero == 0) return void(CriaExecutaForm<TFrmTevri_Mnu>());
  auto* operacao = std::ranges::find(kOperacoes, numero, &Operacao::numero);
  if (operacao == std::end(kOperacoes)) return NegaPedido(327);
  if (!TransacoesHabilitadasFarmacia(operacao->numero)) return void(AvisaENega(993, bxWarning));
  if (!Realiza(*operacao, nullptr)) NegaPedido(801);
}

}  // namespace tevri

using namespace tevri;

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int) {
  TTevriMain modulo;
  Realiza_Consulta<TFrmConsultaParametros>() ? AtendePedido() : NegaPedido(TextoDoHost(2130));
}
MODULE_ENTRY void ExecutaVenda(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaFuncaoADM(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaConsultaCheque(int) { NegaPedido(231); }
MODULE_ENTRY void ExecutaPreAutorizacao(int) { NegaPedido(231); }
