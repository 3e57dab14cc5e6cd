// The menus of the prepaid, points and loyalty programmes.
#include "modules/generic/services/loyalty.h"

namespace generico {

// ---- operations for a customer who is identified first

struct Operacao {
  int operacao, tipoTransacao;
  int permissao;  // the code that the host must list for the card; 0: none
  Tela* tela;
};
struct TFrmCliente_Mnu : TFrmMnu_Mod {
  bool avisa = false;  // the operator is told what is not allowed, besides the POS

  Opcao Oferece(int texto, Operacao o, bool habilitada = true) {
    return {Msg(texto), [=, this] { Executa(o); }, habilitada};
  }
  void Executa(const Operacao& o) {
    Grava({{DORSEL_OPERACAO, o.operacao}, {KALVOR_TIPO_TRANSACAO, o.tipoTransacao}});
    if (!VerificaCapturaDadosIdentificacaoClienteFidellidade()) return void(Encerra());
    if (o.permissao == 0 || VerificaServico4(std::to_string(o.permissao))) return void(o.tela(this));
    if (avisa) Caixa(Msg(993));
    Encerra(993);
  }
};

struct TFrmCancPrePago_Mnu : TFrmCliente_Mnu {
  void IniciaFormularioMenu() override {
    bool carto = RedeCarto();
    lbTitulo.Caption = Msg(2372);
    opcoes = {Oferece(1157, {carto ? 4 : 11, 65, 0, ComAdministrador<FrmPrePago_Cnc>}),
        Oferece(carto ? 1660 : 1852, {carto ? 23 : 12, 62, 62, ComAdministrador<FrmEmissaoPontos_Cnc>}),
        Oferece(1853, {24, 74, 80, ComAdministrador<FrmResgatePontos_Cnc>}),
        Oferece(2489, {33, 76, 103, ComAdministrador<FrmDevolucao_Cnc>})};
  }
};

struct TFrmFidelidadePrePago_Mnu : TFrmCliente_Mnu {
  TFrmFidelidadePrePago_Mnu() { avisa = true; }
  void IniciaFormularioMenu() override {
    bool carto = RedeCarto();
    bool cadastra = IniFile("ClienteTrn.ini").Flag("BOTOES_HABILITADOS", "btHabilitaCadastroClientesFidelidade");
    lbTitulo.Caption = Msg(2372);
    opcoes = {Oferece(carto ? 1659 : 2376, {21, 61, 61, FechaMenu<InserePontosFidelidade>}),
        Oferece(1851, {22, 63, 63, FechaMenu<FrmResgatePontoFidelidade_Crd>}),
        Oferece(2389, {20, 70, 81, FechaMenu<ConsultaPontosFidelidade>}, !carto),
        {Msg(2375), FechaMenu<CadastraClienteFidelidade>, !carto && cadastra},
        Oferece(2488, {3, 64, 100, FrmRecargaGiftPrePago}), Oferece(364, {31, 75, 102, FrmDevolucaoFidelidadePrePago}),
        {Msg(336), CriaExecutaForm<TFrmCancPrePago_Mnu>}};
  }
};

// "TrnFidelidade.ini" has a section for each network.
struct TFrmFidelidPrePago_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    constexpr std::size_t kMaximo = 8;
    IniFile redes("TrnFidelidade.ini");
    lbTitulo.Caption = Msg(2372);
    opcoes.clear();
    for (auto& rede : redes.Sections()) {
      if (redes.Number(rede, "habilitado") != 1 || opcoes.size() == kMaximo) continue;
      auto nome = redes.Text(rede, "NomeRede");
      opcoes.push_back({nome.empty() ? rede : nome, [this, rede] { CriaTelaFidelidade(rede); }});
    }
  }
  void CriaTelaFidelidade(const std::string& rede) {
    Grava(KALVOR_REDE_DESTINO, rede);
    if (CriaExecutaForm<TFrmFidelidadePrePago_Mnu>(this) != mrOk) Encerra(801);
  }
  void SemOpcao() override {
    Caixa(Msg(2373));
    Encerra(2373);
  }
};
int FrmFidelidPrePago_Mnu(Form* chamador) { return CriaExecutaForm<TFrmFidelidPrePago_Mnu>(chamador); }

// ---- prepaid cards: each option is the request that the POS could have made

struct TFrmPrePago_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(2159);
    opcoes = {{Msg(1378), [this] { CargaComTaxa() ? CarregaComTaxa() : Pede("01"); }},
        {Msg(1380), [this] { CargaComTaxa() ? SemSaldo() : Pede("21"); }}, {Msg(1850), [this] { Pede("02"); }},
        {Msg(1851), [this] { Pede("03"); }}, {Msg(336), CriaExecutaForm<TFrmCancPrePago_Mnu>}};
  }
  void Pede(const char* operacao) {
    constexpr int kPrePago = 17;
    Grava(DORSEL_OPERACAO, operacao);
    ExecutaFuncao(kPrePago, Numero(operacao, 0));
    Encerra();
  }
  void CarregaComTaxa() {  // its network is known, and is not asked about the card
    Grava({{KALVOR_TIPO_TRANSACAO, "64"}, {DORSEL_OPERACAO, "01"}});
    if (CapturaCartaoPrePago(lbMensagem)) FrmCarga_PrePago(this);
    Encerra();
  }
  void SemSaldo() {
    Grava({{KALVOR_TIPO_TRANSACAO, "56"}, {KALVOR_DESABILITA_VALOR_TOTAL, "1"}});
    RealizaConsultaBinsPrePago() ? Encerra(993) : Encerra();
  }
};
int FrmPrePago_Mnu(Form* chamador) { return CriaExecutaForm<TFrmPrePago_Mnu>(chamador); }

// ---- points for an amount

struct TFrmOboe_Mnu : TFrmMnu_Mod {
  void IniciaFormularioMenu() override {
    lbTitulo.Caption = Msg(1661);
    opcoes = {{Msg(1659), FrmAcumuloPonto_Crd, TransacoesHabilitadasFarmacia(2)},
        {Msg(1660), FechaMenu<ComAdministrador<FrmAcumuloPontos_Cnc>>, TransacoesHabilitadasFarmacia(3)}};
  }
};
int FrmOboe_Mnu(Form* chamador) { return CriaExecutaForm<TFrmOboe_Mnu>(chamador); }

}  // namespace generico
