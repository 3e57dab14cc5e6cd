// The entry, and the table of operators, which "Cliente.ini" keeps for the day.
#include "modules/pharmacy/gavlo/gavlo.h"

namespace gavlo {

constexpr TDescritorTransacao TrnConsultaParametroOperadora{240, CONSULTA, TrnCabecalho, {"1"}};
constexpr auto kArquivo = "Cliente.ini", kSecao = "CARGAGAVLO", kVerificacao = "DataHoraUltimaVerificacao";

struct TFrmMod_ParOp : TFrmMod_Cons {
  TFrmMod_ParOp() : TFrmMod_Cons(TrnConsultaParametroOperadora, 727, 730) { aceita1 = true; }
};
static bool Carrega_Parametros_Operadora() {  // false: the POS has its refusal
  auto form = CreateForm<TFrmMod_ParOp>();
  if (form->Realiza_Consulta()) return true;
  if (auto texto = LeCampo(KALVOR_SERVICO_D); !texto.empty()) form->Caixa(texto);
  if (Resultado() == 255) Grava({{DORSEL_MENSAGEM_OPERADOR, Msg(1055)}, {DORSEL_STATUS_TRANSACAO, "131"}});
  return form->Encerra();
}

static bool VerificaCargaParametrosOperadora() {  // the table that is kept is today's
  IniFile ini(kArquivo);
  bool deHoje = ini.Text(kSecao, kVerificacao).starts_with(DateText(Today(), ""));
  if (!deHoje) ini.EraseSection(kSecao);
  return deHoje && !Trim(ini.Text(kSecao, "Quantidade")).empty();
}
static void GravaTabela(IniFile& ini) {
  Leitor ServicoX_OP{RegistroServicoX()};
  ServicoX_OP.Le(1);
  auto quantidade = ServicoX_OP.Le(2);
  ini.Set(kSecao, "Quantidade", quantidade);
  for (int i = 0; i < Numero(quantidade, 0); ++i) {
    ini.Set(kSecao, Formata("CodigoOperadora%d", {i}), ServicoX_OP.Le(3));
    ini.Set(kSecao, Formata("NomeOperadora%d", {i}), ServicoX_OP.Le(20));
  }
}
static bool CarregaOperadoras() {
  bool CargaParametroOperadora = !VerificaCargaParametrosOperadora();
  if (CargaParametroOperadora && !Carrega_Parametros_Operadora()) return false;
  IniFile ini(kArquivo);
  ini.Set(kSecao, kVerificacao, DateText(Today(), "") + HoraAtual());
  if (CargaParametroOperadora) GravaTabela(ini);
  for (int i = 0; i < std::min(ini.Number(kSecao, "Quantidade"), 99LL); ++i) {
    auto coluna = [&](const char* chave, int tamanho) {
      return Trim(ini.Text(kSecao, Formata(chave, {i})).substr(0, tamanho));
    };
    if (auto codigo = coluna("CodigoOperadora%d", 3); !codigo.empty())
      Gavlo().operadoras.push_back({codigo, coluna("NomeOperadora%d", 20)});
  }
  return true;
}

TFrmComOperadora::TFrmComOperadora(int titulo, const TDescritorTransacao& trn) : TFrmTrnFarmacia(titulo, trn) {
  btRetorna.Caption = Msg(555);
  Preenche(edOperadora, Gavlo().operadora.codigo + " - " + Gavlo().operadora.nome);
}

TGavloMain::TGavloMain() : TModuloRede("Gavlo.bpl", "Gavlo - Dremanto - v") {
  tituloMenu = 503;
  operacoes = {{kRecuperacao, 412, FrmMod_SelOp}, {Venda(), 413, FrmMod_SelOp}, {kConsulta, 1064, FrmMod_SelOp},
      {kCancelamento, 410, FrmMod_SelOp}, {TrataIdAdministradora ? kVenda : kVendaAdministradora, 0, FrmMod_SelOp}};
}
struct TFrmGavlo_Mnu : TFrmRede_Mnu {
  void spEncerraClick() override { Encerra(801); }
};

}  // namespace gavlo

MODULE_VERSION("1.0.0.0")
MODULE_ENTRY void ExecutaGenerico(int) {
  gavlo::TGavloMain modulo;
  Grava({{KALVOR_REDE_DESTINO, ""}, {KALVOR_GRUPO_PAGAMENTO, "41"}});
  if (gavlo::CarregaOperadoras()) modulo.Atende(modelo::CriaExecutaForm<gavlo::TFrmGavlo_Mnu>);
}
ENTRADAS_SEM_TRATAMENTO(ui::MsgBox(Msg(130), ""))
