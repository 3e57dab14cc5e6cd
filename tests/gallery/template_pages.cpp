// Screens of the templates. Each opens in a fresh request, with the fields that its host or POS would have given.
#include "fakes/fakes.h"
#include "modules/templates/barcode_entry.h"
#include "modules/templates/cheque_entry.h"
#include "modules/templates/prescription_form.h"
#include "modules/templates/templates.h"
#include "modules/templates/typed_grid.h"
#include "tests/gallery/gallery.h"

namespace {
struct TFormulario : modelo::TModulo {
  TFormulario() : TModulo("Galeria.bpl", "Galeria - v") {}
};

// A constant with a fixed place in the program, because the instalment forms below take it as a
// template argument.
constexpr TDescritorTransacao Trn{32, MERCADORIA, {KALVOR_CARTAO}};
// The extra fields go onto the panel in the order declared here, and the instalment templates are
// then wrapped around the whole form.
struct TFrmCompleto_Trn : modelo::TFrmTaxa_Trn<modelo::TFrmTrn_Mod<modelo::TFrmMod>> {  // everything that may be asked
  modelo::CodPreAutorizacao edCodPreAutorizacao{pnCaptura};
  modelo::CodigoPlano edCodigoPlano{pnCaptura};
  modelo::ValorSaque edValorSaque{pnCaptura};
  modelo::Documento documento{pnCaptura};
  modelo::DadosAdicionais edDadosAdicionais{pnCaptura};
  modelo::DataEmbarque edDtEmbarque{pnCaptura};
};
struct TFrmNove_Mnu : modelo::TFrmMnu_Mod<modelo::TFrmMod> {
  void IniciaFormularioMenu() override {
    // Nine equal options that do nothing, for a menu at its full length.
    opcoes.assign(9, {"Cancelamento Cheque Garantia", [] {}});
  }
};
struct TFrmConta_Trn : modelo::TFrmTrn_Mod<modelo::TFrmMod> {
  modelo::CodigoBarras documento{pnCaptura};
};
struct TFrmCheque_Trn : modelo::TFrmTrn_Mod<modelo::TFrmMod> {
  modelo::DadosCheque cheque{pnCaptura};
  TFrmCheque_Trn() { cheque.Mostra(modelo::DadosCheque::kPrimeiraLinha); }
};
struct TFrmVariosCheques : modelo::TFrmColetaCampo_Mod<modelo::TFrmMod> {
  // One column each for the code line, the value and the date. The script of "Cheques em grade"
  // types 30 digits, Enter, 1000, Enter and 15, and so leaves the date begun.
  modelo::GradeDigitada grade{
      pnCaptura, {{"CMC7", 196, modelo::kMascaraCMC7}, modelo::kColunaValor, {"Bom para", 90, "00/00/0000"}}, 3};
};
// Switches as KEY:1 pairs, each closed by a semicolon. "Venda com tudo" passes them in
// KALVOR_SERVICO_5.
constexpr auto kTudo = "CPRE:1;CPLANO:1;DOC:1;DADOSADIC:1;DATAEMB:1;VLENT:1;";
}  // namespace

template <class Modulo>
static std::function<void()> Tela(int (*tela)(ui::Form*), std::vector<std::pair<unsigned, Valor>> campos = {}) {
  return [=] {
    // The order matters: clearing later would lose the fields, and the module is built when they
    // already stand.
    world = {};
    for (auto& [id, valor] : campos) Grava(id, valor);
    Modulo modulo;
    tela(nullptr);
  };
}

// The lambdas bring functions with other results to int(ui::Form*). They must capture nothing,
// since only then do they convert to the plain function pointer that Tela takes. An empty optional
// counts as 0. In "Perguntas do host" the keys "45210\r1506" answer the first question and stop
// within the date of the second, so the third is not reached.
std::vector<Page> TemplatePages() {
  return {
      {"Menu de nove", Tela<TFormulario>(modelo::CriaExecutaForm<TFrmNove_Mnu>)},
      {"Cancelamento",
          Tela<TFormulario>(modelo::CriaExecutaForm<modelo::TFrmCnc_Trn<modelo::TFrmTrn_Mod<modelo::TFrmMod>>>),
          [](auto& op) { op.Types("15000\r1506"); }},
      {"Receita com data",
          Tela<TFormulario>([](ui::Form*) { return modelo::FrmCapturaReceitaEstatica_Mod().value_or(0); },
              {{KALVOR_SERVICO_5, "CRM:1;"}}),
          [](auto& op) { op.Types("05032024\r12345\rsp\r3\r7891234567895\rdipirona\r2\r1\r1250\rs\r\r789"); }},
      {"Venda com tudo",
          Tela<TFormulario>(modelo::CriaExecutaForm<modelo::TFrmEst_CrdPar<TFrmCompleto_Trn>>,
              {{KALVOR_SERVICO_5, kTudo}, {KALVOR_MODO_COLETA, "001"}, {KALVOR_PERCENTUAL_TAXA_SERVICO, 1000}})},
      {"Debito parcelado pela loja",
          Tela<TFormulario>(modelo::CriaExecutaForm<modelo::TFrmSEnt_ParLoja<TFrmCompleto_Trn, Trn>>,
              {{KALVOR_INTERVALO_PARCELAS, 30}})},
      {"Debito parcelado CDC",
          Tela<TFormulario>(modelo::CriaExecutaForm<modelo::TFrmCpr_ParAdm<TFrmCompleto_Trn, Trn>>)},
      {"Conta digitada em blocos", Tela<TFormulario>(modelo::CriaExecutaForm<TFrmConta_Trn>),
          [](auto& op) { op.Types("12345\r1\r34191101213456788005871234"); }},
      {"Primeira linha do cheque", Tela<TFormulario>(modelo::CriaExecutaForm<TFrmCheque_Trn>)},
      {"Cheques em grade", Tela<TFormulario>(modelo::CriaExecutaForm<TFrmVariosCheques>),
          [](auto& op) { op.Types("341123450180001235123456789012\r1000\r15"); }},
      {"Perguntas do host",
          Tela<TFormulario>(
              [](ui::Form*) { return int(modelo::VerificaTrataCamposPerguntas(*ui::CreateForm<modelo::TFrmMod>())); },
              {{KALVOR_SERVICO_5,
                  "PERG:01,Quilometragem,10101,1,7;02,Data da revisao,10103,0,10;03,Tanque cheio,10104,1,1;"}}),
          [](auto& op) { op.Types("45210\r1506"); }},
      {"Produtos do cartao",
          Tela<TFormulario>([](ui::Form*) { return int(modelo::CompraFrota().Escolhe("PRODUTOS AUTORIZADOS")); },
              {{KALVOR_SERVICO_5,
                  "PRODQ:2;PRODC:45,GASOLINA ADITIVADA,10,5990;46,ETANOL COMUM,20,3990;112,TROCA DE OLEO,1,18000;"}}),
          [](auto& op) { op.Types("\r2"); }},
      {"Parcelas da consulta",
          Tela<TFormulario>([](ui::Form*) { return int(modelo::FrmImprime_Mod("CONSULTA DE PARCELAS")); },
              {{KALVOR_CUPOM_CONSULTA,
                   "00001234500000150            0107              02020199000000620000030250000000420000"},
                  {KALVOR_SERVICO_V, "000614101530000000123000000000000001AUT123                   BANDEIRA"},
                  {KALVOR_CARTAO, "1234567890123456=2512"}})},
      {"Escolha de uma linha",
          [] {
            FrmSelecOpcao("PRODUTOS", {"Recarga R$ 15,00", "Recarga R$ 20,00"});
          }},
  };
}
