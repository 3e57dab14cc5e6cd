// Every command of the POS, every button of the program's menus and every one of the menu of special transactions
// reaches its screen, or the refusal that is meant. All modules are installed, and the sample shop's "Modulo.ini" says
// who serves what. What the screens do is tried beside each module, and the words that have no answer in
// tests/client/dispatch_test.cpp.
#include "common/zarod.h"
#include "modules/acquirers/corvel/cases.h"
#include "tests/counter/day.h"

using namespace counter;

// Where the operator stands when his steps are done, "Cheque FrmRedes_Mnu", or what the POS is told instead
static std::string Place(const Visit& visit) {
  constexpr std::string_view kModule = "Entrou no Modulo ", kLeft = "Saiu do Modulo ", kForm = "Criou: ";
  std::string module, form;
  for (auto& line : Split(visit.audit)) {
    if (line.starts_with(kModule)) module = line.substr(line.find_last_of("\\/") + 1), form.clear();
    if (line.starts_with(kLeft) && form.empty()) module.clear();
    if (line.starts_with(kForm)) form = line.substr(kForm.size());
  }
  return ToUtf8((module.empty() ? "" : module.substr(0, module.find('.')) + " ") + form);
}
static void Reaches(Case c, const std::string& place) {
  c.word = "";
  c.belongs = {"<card> in answer"};  // the POS may ask for no more than that
  auto report = Live(c, {.name = "only looked at", .onlyLooks = true});
  auto asked = c.request + " ; " + c.steps + "\n" + c.settings + "\n";
  ASSERT_TRUE(report.faults.empty()) << asked << ToUtf8(Joined(report.faults));
  auto& visit = report.visits.back();
  auto refusal = ToUtf8(visit.Line("030-000"));
  EXPECT_EQ(place == refusal ? refusal : Place(visit), place) << asked << ToUtf8(visit.answer);
}

struct Way {
  std::string request, place, settings = "", host = "";
};
static void Follow(const std::vector<Way>& ways) {
  for (auto& way : ways) Reaches({.settings = way.settings, .request = way.request, .host = way.host}, way.place);
}

const std::string kTopUps = "1 field 10331 GERAL001:062:PROPRIA1:F1-1,F1-3;";  // their catalogue, at the start
static std::string Button(const std::string& key) { return "ClienteTrn.ini [BOTOES_HABILITADOS] " + key + "=1 ; "; }

// ---- commands

const std::string kVoucher = " 550-000=12 551-000=15062024 579-000=103000 580-000=7 595-000=3";

TEST(EveryCommand, OfTheProgramItself) {
  Follow({
      {"ADM", "FrmAdm"},
      {"ADM 106-000=1", "Transação Obtém Lista Produto não Configurada."},
      {"ADM 106-000=1 010-000=5", "Marlo FrmObtemListaProduto"},
      {"CHQ 106-000=0", "Não foi informado no arquivo a Data Fiscal  Obrigatório"},
      {"CHQ 106-000=0" + kVoucher, "Cheque FrmObtemPar_Mod"},
      {"CHQ 106-000=1", "Consulta de Cheque Não Habilitada"},
      {"CHQ 106-000=1", "Cheque FrmRedes_Mnu", "Cheque.ini [Consulta] habilitado=1 ; [Garantia] habilitado=1"},
      {"CRT", "Valor de transação inválido"},
      {"CRT 003-000=10,00", "FrmMain"},
      {"CNC 003-000=10,00", "FrmValOperador"},
      {"PRE 003-000=10,00", "Generico FrmPreAut_Mnu"},
      {"INF", "Mirto FrmMir_Mnu"},
      {"LCP", "Leitura do Cartão OK"},
      {"SCCARD", "Tipo de operação não definido"},
      {"DPP 287-000=0", "Leitura do Cartão OK"},
      {"DPP 287-000=1", "Chave de segurança inválida"},
      {"DPP 287-000=2", "Identificação do Provedor Inválido"},
      {"DPP", "Tipo de Transação Inválida"},
      {"CVCP 106-000=0 003-000=10,00", "Generico FrmCred_Mnu"},
      {"CVCP 106-000=1 003-000=10,00", "Generico FrmCredAdm_Mnu"},
      {"GEN 106-000=0 003-000=10,00", "Generico FrmCred_Mnu"},
      {"GEN 106-000=1 003-000=10,00", "Generico FrmCredAdm_Mnu"},
      {"TRN", "Tipo de operação não definido"},
      {"TRN 542-000=9997", "Ivro FrmMod_ConsConc"},
      {"TRN 542-000=0125 563-000=92", "Operação não permitida"},
      {"COD", "Captura de Senha OK"},
      {"GIFT 106-000=1", "Gift FrmTipoEntradaGift_Mnu"},
      {"GIFT 106-000=15 542-000=42", "Gift FrmVendaPinEpay_Deb"},
      {"SGF", "Tipo de operação não definido"},
      {"CHQCONS", "Não foi informado no arquivo o Código do Operador  Obrigatório"},
      {"CHQCONS" + kVoucher, "Cheque FrmCon_Chq7D"},
      {"CONSCRED", "Cheque FrmConsultaTrnCredPreAprovado"},
  });
}
TEST(EveryCommand, OfOneModule) {
  Follow({
      {"CBN", "Jasko FrmPagtos_Mnu"},
      {"CMB", "Ticket FrmTarmel_Mnu"},
      {"MOD", "Transacao Nao Habilitada."},
      {"MOD", "Hobra FrmHobraFidelize_Mnu", "ClienteTrn.ini [RedesEspeciaisPBM] Fidelize=1"},
      {"RONSA", "Ronsa FrmExtrato_CPFUseFone"},
      {"KAMO", "Kamo FrmKam_Mnu"},
      {"FRINO", "Frino FrmFr_Mnu"},
      {"LURVO", "Lurvo FrmLrv_Mnu"},
      {"NESKO", "Nesko FrmNesko_Mnu"},
      {"HERVO", "Hervo FrmHervo_Mnu"},
      {"DRELO", "Drelo FrmDrelo_Mnu"},
      {"GAVLO", "Gavlo FrmGavlo_Mnu"},
      {"KELPO", "Consulta de Produto Não Habilitada"},
      {"KELPO", "Kelpo FrmProduto_Mnu", "Produto.ini [Vitaminas] habilitado=1 ; CodigoRede=92 ; Descricao=VITAMINAS"},
      {"TLV", "Talvik FrmFidelidade_Mnu"},
      {"SULKA", "Não foi informado no arquivo o Número do Cupom Fiscal  Obrigatório"},
      {"SULKA" + kVoucher, "Sulka FrmCred_Mnu"},
      {"BOSKO" + kVoucher, "Bosko FrmBosko_Mnu"},
      {"TEVRI", "Tevri FrmTevri_Mnu"},
      {"ABREL", "Abrel FrmMod_ObtemTblProd"},
      {"ULVAN", "Ulvan FrmRede_Mnu"},
  });
}
TEST(EveryCommand, WithARoutine) {
  Follow({
      {"S00", "Operação não permitida"},
      {"S01", "Generico FrmTipoPagtoFatura_Mnu", Button("btHabilitaBotaoTipoEntradaCPF")},
      {"S05", "Generico FrmTipoPagtoFatura_Mnu", Button("btHabilitaBotaoTipoEntradaCPF")},
      {"S07", "Ronsa FrmAdcCSR10_Mod"},
      {"S09", "Operação não permitida"},
      {"S10", "Vuldra FrmPagto_Mnu"},
      {"S11", "Transação Obtém Lista Produto não Configurada."},
      {"S15", "Ronsa FrmConsScore_CSR50"},
      {"S16", "Jasko FrmPgt_Con"},
      {"S17 106-000=0", "Generico FrmPrePago_Mnu"},
      {"S18 106-000=0", "Generico FrmMod_FlashVenda"},
      {"S19 106-000=0", "Generico FrmOboe_Mnu"},
      {"S20 106-000=1", "Cartão Inválido"},
      {"S21", "Marlo FrmObtemListaProduto"},
      {"S22", "Ivro FrmConsAutPub"},
      {"S23", "Generico FrmMnuTipoCartaoBancred"},
      {"S24 106-000=0", "Generico FrmTrocoPremiado_Mnu"},
      {"S25 106-000=0", "Generico FrmSoftwaySaque_Mnu"},
      {"S26 106-000=1", "Generico FrmConsFornec"},
      {"S26 106-000=2", "Generico FrmVendaSAV_Cnc"},
      {"S27", "Ivro FrmConsAutPinRec"},
      {"S30 106-000=1", "Generico FrmObtemListaProdutoSmartNet"},
      {"S30 106-000=2 003-000=10,00", "Generico FrmObtemDadosHost"},
      {"S30 106-000=3", "Generico FrmVendaSmartNet_Cnc"},
      {"S31 106-000=1", "Generico FrmTipoEntradaGift_Mnu"},
      {"S32", "Operação Não Permitida."},
      {"S33 106-000=1", "Generico FrmQuitCarFrete"},
      {"S34 106-000=0", "Generico FrmPrePagoDotz_Mnu"},
      {"S35", "Valor inválido"},
      {"S35 003-000=0,75", "Generico FrmVenTrocoPremiadoICATU_Crd"},
      {"S36", "Fendra FrmTransDom_Mnu"},
      {"S37 106-000=1", "Generico FrmObtemListaProdutoAmbevST"},
      {"S37 106-000=4", "Generico FrmColetaCampoCPF"},
      {"S38", "Generico FrmGiftCiaGroup_Mnu"},
      {"S43 106-000=1", "Cartão com problemas"},
      {"S44 106-000=0", "Generico FrmAdmZEVGen_Mnu"},
      {"S46", "Não existe arquivo de configuração transação Fidelidade"},
      {"S46", "Generico FrmFidelidPrePago_Mnu",
          "TrnFidelidade.ini [0250] habilitado=1 ; NomeRede=Clube ; [0251] habilitado=1 ; NomeRede=Outra"},
      {"S49", "Gift FrmGiftCiaGroup_Mnu"},
      {"S50", "Gift FrmGiftCiaGroup_Mnu"},
      {"S51", "Gift FrmVendaPinEpay_Deb"},
      {"S53 106-000=41", "Generico FrmMnuTipoCartaoOneBox"},
      {"S55", "Generico FrmSolProtCnc"},
      {"S56 106-000=1", "Generico FrmConsultaClienteFTC"},
      {"S58 106-000=1", "Generico FrmColetaCampoCPF_Telefone"},
      {"S61 106-000=1", "Generico FrmImprime_Mod"},
      {"S61 106-000=2", "Generico FrmCancAdesao"},
  });
}
TEST(EveryCommand, ForWhatTheHostOffers) {
  Reaches({.opening = kTopUps, .request = "S32"}, "Ivro FrmMod_ConsConcV5");
  Reaches(WithMenu({.request = "S00", .host = kCielo}), "Corvel FrmPagtoConta_Trn");
  Reaches(WithMenu({.request = "S09", .host = kCielo}), "Corvel FrmOutros_Mnu");
  Reaches(WithMenu({.request = "TRN 542-000=0125 563-000=92", .host = kCielo}), "Corvel FrmOutros_Mnu");
}

// ---- the program's own menus

TEST(EveryButton, OfTheAdministrativeMenu) {
  const Way ways[] = {
      {"Outras", "FrmCancela"},
      {"Configuração ; " + kLogIn, "FrmConf"},
      {"Usuário ; " + kLogIn, "FrmUsuario"},
      {"Reimpressão ; " + kLogIn, "FrmSelec_Mod"},
      {"Cancelamento ; " + kLogIn, "FrmCancela"},
      {"Rede Adm", "Marlo FrmAdmPin_Mnu"},
      {"Cielo Outros", "Operação não permitida"},
  };
  for (auto& way : ways) Reaches({.request = "ADM", .steps = "clica " + way.request}, way.place);
  Reaches(WithMenu({.request = "ADM", .host = kCielo, .steps = "clica Cielo Outros"}), "Corvel FrmOutros_Mnu");
}

TEST(EveryButton, OfTheMenusOfCards) {
  const std::string kGift = "21 network 9986 ; 21 record 5 GIFT:1; ; 21 record 4 ";
  const struct {
    std::string steps, sells, administers, cancels, host = "";
  } buttons[] = {
      {"Crédito", "Generico FrmCred_Mnu", "Generico FrmCredAdm_Mnu", "Generico FrmCncCred_Mnu"},
      {"Débito", "Generico FrmDeb_Mnu", "Generico FrmDebAdm_Mnu", "Generico FrmDeb_Cnc"},
      {"Private Label", "Generico FrmCred_Mnu", "Generico FrmCredAdm_Mnu", "Generico FrmCncCred_Mnu"},
      {"Garantia Cheque", "-", "Dorvin FormCheque", "Dorvin FormCancelamentoCheque", "21 network 0905"},
      {"Garantia Cheque", "-", "Transacao Nao Habilitada.", "Cheque FrmCancGarantia_Mod", "21 network 0010"},
      {"Pagamentos ; clica Corresp", "-", "Jasko FrmADM_Mnu", "Jasko FrmPagtos_Mnu"},
      {"Pagamentos ; clica Fatura", "-", "Generico FrmTipoPagtoFatura_Mnu", "Generico FrmTipoPagtoFatura_Mnu"},
      {"Pagamentos ; clica Vuldra", "-", "Vuldra FrmPagto_Mnu", "Vuldra FrmPag_Cnc"},
      {"Pagamentos ; clica Quimbo", "-", "Quimbo FrmPag_Trn", "Quimbo FrmFat_Cnc"},
      {"Pagamentos ; clica Varko", "-", "Varko FrmFat_Trn", "Varko FrmFat_Cnc"},
      {"Presente", "Gift FrmDebVistaGift_Trn", "FrmMenuAdmGift", "FrmMenuCancGift", kGift + "64"},
      {"Presente ; clica Recarga", "-", "Gift FrmRecargaGift", "Gift FrmRecargaGift_Cnc", kGift + "66;67"},
      {"Presente ; clica Consulta Saldo ; " + kLogIn, "-", "Gift FrmConsultaGift_Trn", "-", kGift + "68"},
      {"Presente ; clica Venda", "-", "-", "Gift FrmVendaGift_Cnc", kGift + "65"},
      {"Presente ; clica Saque", "-", "Gift FrmSaqueGift_Trn", "Gift FrmSaqueGift_Cnc", kGift + "71;72"},
      {"Presente ; clica Devolução", "-", "Gift FrmDevolucaoGift", "Gift FrmDevolucao_Cnc", kGift + "83;85"},
  };
  const auto settings =
      Button("btPrivateLabel") +
      "btChequeGarantia=1 ; btCorrespBancario=1 ; btPagtoFatura=1 ; btPagtoVero=1 ; btPagtoQuimbo=1 ; "
      "btPagtoVarko=1 ; btGift=1 ; btHabilitaBotaoTipoEntradaCPF=1 ; [Gift] NovaAtivacao=1";
  for (auto& button : buttons) {
    Case c{.settings = settings, .host = button.host};
    auto follow = [&](const std::string& request, const std::string& before, const std::string& place) {
      c.request = request + " 003-000=10,00";
      c.steps = before + "clica " + button.steps;
      if (place != "-") Reaches(c, place);
    };
    follow("CRT", "", button.sells);
    follow("ADM", "clica Outras ; ", button.administers);
    follow("CNC", kLogIn, button.cancels);
  }
}
TEST(EveryButton, ForFuel) {
  const std::string kFuel = "21 record 4 5 ; 21 record 5 FUELCTRL:1;";
  Reaches({.request = "CRT 003-000=10,00 274-000=1"}, "Generico FrmCredFuelCtrl_Mnu");
  Reaches({.request = "ADM 274-000=1", .host = kFuel, .steps = "clica Outras"}, "Generico FrmImprime_Mod");
  Reaches({.request = "CNC 003-000=10,00 274-000=1", .host = kFuel, .steps = kLogIn}, "Generico FrmCrdFuelCtrl_Cnc");
}
TEST(EveryButton, OfTheHostsProducts) {
  Reaches({.settings = Button("btMarloOutros"),
              .opening = R"(240/49 record O 0000000000000000\x01\0010101)" + Wide("Saque", 40) + "1",
              .request = "CRT 003-000=10,00",
              .host = "21 network 0005",
              .steps = "clica Saque"},
      "Marlo FrmDeb_Mnu");
}

// ---- the menu of special transactions

TEST(EveryButton, OfTheSpecialTransactions) {
  const struct {
    std::string request, steps;
    std::vector<Way> ways;  // by their keys
  } menus[] = {
      {"ADM 003-000=10,00", "clica Outras ; ",
          {
              {"btCargaCelular", "Ivro FrmMod_ConsConc"},
              {"btRecargaAbrel", "Abrel FrmMod_ObtemTblProd"},
              {"btTrocoSurpresa", "Fendra FrmTrocoSurp_Trn"},
              {"btFechamentoLoteBOD", "Generico FrmCredAdm_Mnu"},
              {"btFechamentoLoteBBVA", "Generico FrmCredAdm_Mnu"},
              {"btFechamentoLoteBMV", "Generico FrmCredAdm_Mnu"},
              {"btCancGarantChequeBBVA", "Cheque FrmGarVenez_Cnc"},
              {"btVendaMilhagemVarko", "Varko FrmVis_VendaMilhagem"},
              {"btCancVendaMilhagemVarko", "Tipo de venda não definido"},
              {"btVendaPinJogos", "Ivro FrmConsAutPub"},
              {"btOutrasFuncoesAdmArgentina", "Generico FrmCredAdm_Mnu"},
              {"btOutrasFuncoesAdmPlatco", "Generico FrmCredAdm_Mnu"},
              {"btVendaPinRecarga", "Ivro FrmConsAutPinRec"},
              {"btFechamentoLoteCredVenezuela", "Generico FrmCredAdm_Mnu"},
              {"btAtivacaoGiftCard", "Gift FrmGiftAtivacaoAdm_Mnu"},
              {"btRecargaOutrosProdutos", "Ivro FrmMod_ConsConcV5"},
              {"btTevriFidelidadeBrPremmia", "Tevri FrmTevri_Mnu"},
              {"btMenuCiaGroupGift", "Gift FrmGiftCiaGroup_Mnu"},
              {"btHabilitaVendaFastPin", "Gift FrmVendaFastPin_Deb"},
              {"btHabilitaRetornoFastPin", "Gift FrmRetornoFastPin_Cnc"},
              {"btHabilitaFidelidadeSGF", "Generico FrmCredAdm_Mnu"},
              {"btHabilitaBrazilianCard", "Não existe arquivo de configuração transação Fidelidade"},
              {"btHabilitaEpayConsultaVendaProdutosPin", "Gift FrmConsGruposProdPin"},
              {"btHabilitaTricardAdesaoSeguro", "Generico FrmImprime_Mod", "", "21 network 0052"},
              {"btHabilitaProspeccaoPortador", "Generico FrmColetaCampoCPF_Telefone"},
              {"btHabilitaTricardCancAdesaoSeguro", "Generico FrmCancAdesao", "", "21 network 0052"},
          }},
      {"ADM 003-000=10,00 106-000=2", "clica Outras ; ", {{"btCancVendaMilhagemVarko", "Varko FrmValOperador"}}},
      {"CRT 003-000=10,00", "",
          {
              {"btWimbo", "Wimbo FrmBin_Trn"},
              {"btStarFiche", "Generico FrmDeb_Mnu", "", "21 network 0178"},
              {"btCompreMax", "Generico FrmCred_Mnu", "", "21 network 0195"},
              {"btSGF", "Generico FrmCred_Mnu"},
          }},
      {"CNC 003-000=10,00", kLogIn,
          {
              {"btWimbo", "Wimbo FrmBin_Trn"},
              {"btStarFiche", "Generico FrmDeb_Cnc", "", "21 network 0178"},
              {"btCompreMax", "Generico FrmCncCred_Mnu", "", "21 network 0195"},
              {"btCancelamentoAtivacaoGiftCard", "Gift FrmTipoEntradaGift_Mnu"},
          }},
  };
  for (auto& menu : menus)
    for (auto& way : menu.ways)
      Reaches({.settings = Button("btTrnEspeciais") + Button(way.request),
                  .opening = way.request == "btRecargaOutrosProdutos" ? kTopUps : "",
                  .request = menu.request,
                  .host = way.host,
                  .steps = menu.steps + "clica Trn Especiais"},
          way.place);
}
