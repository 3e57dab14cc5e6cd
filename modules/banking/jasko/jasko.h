// The checkout as the counter of a bank: bills, taxes, top-ups and the services of the bank's accounts.
//
// An entry opens one menu. Its options load the host's parameters and open a screen; a screen that has answered the POS
// closes every menu above it. All messages but a few have code 242, and say by group and sub-function what they are.
#pragma once

#include "helpers/card_network/card_network.h"
#include "modules/banking/jasko/document_series.h"
#include "modules/banking/jasko/host_records.h"
#include "modules/templates/templates.h"

namespace jasko {
using namespace modelo;

// The groups into which the bank's host parts its services. That of the opening of accounts has the basket, too.
inline constexpr auto kGrupoPagamentos = "1", kGrupoFininvest = "2", kGrupoContaCorrente = "3", kGrupoTributos = "4",
                      kGrupoAbertura = "5", kGrupoPagueFacil = "06", kGrupoPrePago = "7";

struct TJaskoMain : TModulo {
  explicit TJaskoMain(bool cancela = false) : TModulo("Jasko.bpl", "Correspondente Bancário - v"_w), TrnCNC(cancela) {}
  ~TJaskoMain();  // closes the second pinpad, and puts the ordinary one back on its port

  const bool TrnCNC;       // the menus offer cancellations
  bool TrnADM = false;     // it was entered by the administrative menu
  std::string GrupoPagto;  // one of the groups above
  Parametros h;
  Serie serie;
  void EsqueceServico();  // those two and the host's version, as an option that was given up has left them

  // ---- card and pinpads
  RedeDoCartao cartao;  // of the last card query: its network, the shop's own code, and the shop's code at that network
  std::string VERSAO_DO_TRVN_CB, Servico1;
  bool bPinpadCBAberto = false;
  bool bPinpadCBNaoBranduHabilitado = false;  // the ordinary pinpad was moved to the correspondent's port
};
inline TJaskoMain& Modulo() { return Estado<TJaskoMain>(); }

bool Habilitado(const char* chave, bool senao = false);  // in "ClienteTrn.ini", [CorrespondenteBancario]

// Bills may be paid through this acquirer in place of the bank.
inline constexpr auto kRede = "005";
inline bool PagamentoPelaRede() { return LeCampo(KALVOR_PAGAMENTO_REDE) == "1"; }

inline constexpr auto kOperacaoCancelada = "Operacao Cancelada", kNaoHabilitada = "Transacao Nao Habilitada";

// ---- menus and what runs without one
Tela FrmSel_Mnu, FrmADM_Mnu, FrmPagtos_Mnu;
void ContinuaPagamento(), RestabeleceLimite();

// ---- bills and Fininvest
Tela FrmCAP_CCB, FrmFin_Mnu, FrmCnc_Mnu, FrmRei_Trn, FrmRFN_Trn, FrmFech_Rep;

// ---- account services. Their menus have made the loads; the last two are all the steps of their options
Tela FrmConsultas_Mnu, FrmDeposito_Mnu, FrmSaque_Mnu, FrmCancSaque_Mnu, FrmOutrasFuncoes_Mnu, FrmCnsDdCad_DdCta;
Tela FrmAltCstSrv;
Tela RealizaEmprestimo, DesbloqueiaTalonario;
bool VerificaBotaoOutrasFuncoesHabilitadas();

// ---- taxes, top-up and Pague Fácil, which begins with the query for its segments
Tela FrmPagtoDivGrupo4_Mnu, FrmRecIvro_Mnu, PagueFacil;

}  // namespace jasko
