// The entry, the choice of the programme and that of the operation.
#include "modules/pharmacy/kelpo/kelpo.h"

namespace kelpo {

struct Programa {
  std::string nome, descricao;
  long long rede;
  bool comParametros;
};
static std::vector<Programa> Programas() {
  constexpr std::size_t kOpcoes = 8;
  IniFile ini("Produto.ini");
  std::vector<Programa> programas;
  for (auto& secao : ini.Sections())
    if (ini.Number(secao, "habilitado") == 1 && programas.size() < kOpcoes)
      programas.push_back({Trim(secao), ini.Text(secao, "Descricao"), ini.Number(secao, "CodigoRede"),
          ini.Number(secao, "TrataCargadeParametros") == 1});
  return programas;
}

struct TFrmProduto_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1484) + "  " + Estado<TKelpoMain>().sDescricaoRede;
    opcoes = {{Msg(1064), [this] { ConsultaProdutos(*this); }}, {Msg(413), [this] { CompraProdutos(*this); }},
        {Msg(410), &TFrmProduto_Mnu::Cancela}};
  }
  void Cancela() {
    if (!PermiteCancelamento()) Grava(DORSEL_OPERACAO, "3");
    CancelaCompra(*this);
    ModalResult = mrOk;
  }
  void spEncerraClick() override { Encerra(); }
};

struct TFrmRedesKelpo_Mnu : TFrmMnu_Mod<TFrmMod> {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1484);
    opcoes.clear();
    for (auto& programa : Programas())
      opcoes.push_back({programa.nome, [this, programa] { Escolhe_a_transacao(programa); }});
  }
  void Escolhe_a_transacao(const Programa& programa) {
    Grava(KALVOR_REDE_DESTINO, programa.rede);
    Estado<TKelpoMain>().sDescricaoRede = programa.descricao;
    bool carrega = programa.comParametros && VerificaCargaParametros();
    if (carrega) Hide();
    if (carrega && !Realiza_Consulta_Parametros()) return void(ModalResult = mrOk);
    Grava(DORSEL_SUBOPERACAO, "92");
    auto operacao = NumeroDe(DORSEL_OPERACAO);
    if (operacao == 0) CriaExecutaForm<TFrmProduto_Mnu>(this);
    if (operacao == 1) ConsultaProdutos(*this);
    if (operacao == 2) CompraProdutos(*this);
    if (operacao == 3) CancelaCompra(*this);
    if (carrega && ModalResult == mrNone) Show();
  }
};

}  // namespace kelpo

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int) {
  if (NumeroDe(DORSEL_OPERACAO) >= 4) return NegaPedido(855);
  if (kelpo::Programas().empty()) return NegaPedido(1494);
  kelpo::TKelpoMain modulo;
  modelo::CriaExecutaForm<kelpo::TFrmRedesKelpo_Mnu>();
}
ENTRADAS_SEM_TRATAMENTO(NegaPedido(231))
