#include "client/setup/cheque_page.h"

namespace client {

constexpr auto kCheque = "Cheque.ini", kCliente = "Cliente.ini", kTransacoes = "ClienteTrn.ini";

struct OpcaoCheque {  // of a network. Its rule in "Cheque.ini" says whether the shop may choose
  const char *chave, *regra;
  int legenda, dica;
  int tamanho;  // of a text; 0: a check box
  const char *sim = "", *nao = "", *usual = "";
};
constexpr OpcaoCheque kOpcoes[] = {
    // in the order in which they are written
    {"RetornaDetalhesSCPC", "opRetornaDetalhesSCPC", 673, 166, 2},
    {"TipoServico", "opTipoServico", 675, 168, 2},
    {"Historico", "opHistorico", 671, 164, 0, "1", "0", "0"},
    {"ConfigExtra", "opConfigExtra", 674, 167, 6},
    {"DadosCliente", "opDadosCliente", 672, 165, 0, "1", "0", "0"},
    {"DIGITO", "opDigito", 677, 172, 0, "Sim", "Nao", "Sim"},
    {"TELEFONE", "opTELEFONE", 678, 170, 0, "Sim", "Nao", "Sim"},
    {"RG", "opRG", 679, 171, 0, "Sim", "Nao", "Sim"},
    {"ABERTURA", "opABERTURA", 680, 173, 0, "Sim", "Nao", "Sim"},
    {"EMITENTE", "opEMITENTE", 682, 175, 0, "Sim", "Nao", "Sim"},
    {"NASCTO", "opNASCTO", 681, 174, 0, "Sim", "Nao", "Sim"},
    {"FACILIT", "opFacilit", 0, 1019, 0, "Sim", "Nao", "Nao"},
};
enum Regra { kSempre, kNunca, kEscolhaDaLoja };  // any higher number is the shop's choice too

PaginaCheque::PaginaCheque(Pages& paginas) : Panel(paginas, Rows, Msg(666)) {
  for (auto& o : kOpcoes) {
    if (o.tamanho) {
      rotulos_.emplace_back(pnTextos, Msg(o.legenda));
      campos_.push_back({o, nullptr, &textos_.emplace_back(pnTextos, o.tamanho, Msg(o.dica))});
    } else {
      auto legenda = o.legenda ? Msg(o.legenda) : "&Facilitador";
      campos_.push_back({o, &caixas_.emplace_back(gbOpcionais, legenda, Event<Button>(), Msg(o.dica)), nullptr});
    }
  }
  CmbMenuTipoConsulta.OnKeyPress = [this](char& tecla) {
    if (tecla != '6') return;
    tecla = kNone;
    Inicia();
    CmbRedes.SetFocus();
  };
}

void PaginaCheque::Inicia() {
  auto redes = IniFile(kCheque).Sections();
  CmbRedes.Items.assign(redes.begin(), redes.end());
  CmbRedes.ItemIndex = -1;
  Limpa();
}
void PaginaCheque::Limpa() {
  for (auto& c : campos_) {
    if (c.texto) c.texto->Clear(), c.texto->Enabled = true;
    if (c.caixa) c.caixa->Checked = false, c.caixa->Enabled = true;
  }
  cbHabilitada.Checked = false;
  MostraTipos(false);
}
void PaginaCheque::MostraTipos(bool sim) {
  gbTipos.Visible = sim;
  gbOpcoes.Visible = gbOpcionais.Visible = pnGrava.Visible = !sim;
}

// ---- a network

void PaginaCheque::LeRede() {
  Limpa();
  IniFile cheque(kCheque), cliente(kCliente);
  cbHabilitada.Checked = cheque.Number(Rede(), "Habilitado") == 1;
  for (auto& c : campos_) {
    auto regra = cheque.Number(Rede(), c.opcao.regra, kEscolhaDaLoja);
    auto valor = Trim(cliente.Text(Rede(), c.opcao.chave, c.opcao.usual));
    if (c.texto) {
      c.texto->SetText(valor);
      c.texto->Enabled = regra >= kEscolhaDaLoja;
    } else {
      c.caixa->Enabled = regra != kSempre && regra != kNunca;
      c.caixa->Checked = c.caixa->Enabled ? UpperCase(valor) == UpperCase(c.opcao.sim) : regra == kSempre;
    }
  }
}

void PaginaCheque::GravaRede() {
  if (!CmbRedes.Chosen()) return;
  IniFile cheque(kCheque), cliente(kCliente);
  if (!cbHabilitada.Checked) cliente.EraseSection(Rede());
  for (auto& c : campos_) {
    if (!cbHabilitada.Checked) break;
    cliente.Set(Rede(), c.opcao.chave, c.texto ? Trim(c.texto->Text()) : c.caixa->Checked ? c.opcao.sim : c.opcao.nao);
  }
  cheque.Set(Rede(), "Habilitado", cbHabilitada.Checked ? "1" : "0");
  cliente.Save();
  cheque.Save();

  if (cbHabilitada.Checked && !cheque.Text(Rede(), "opMenu").empty()) return AbreTipos();
  Inicia();
  CmbRedes.SetFocus();
}

// ---- the consultations that the menu of a network offers

void PaginaCheque::AbreTipos() {
  auto tipos = IniFile(kTransacoes).Keys(Rede());
  MostraTipos(true);
  cbHabilitadaMenuTipoConsulta.Checked = false;
  CmbMenuTipoConsulta.Items.assign(tipos.begin(), tipos.end());
  CmbMenuTipoConsulta.ItemIndex = -1;
  CmbMenuTipoConsulta.SetFocus();
}
void PaginaCheque::LeTipo() {
  cbHabilitadaMenuTipoConsulta.Checked = IniFile(kTransacoes).Number(Rede(), CmbMenuTipoConsulta.Text()) == 1;
}
void PaginaCheque::GravaTipo() {
  if (!CmbMenuTipoConsulta.Chosen()) return;
  IniFile transacoes(kTransacoes);
  transacoes.Set(Rede(), CmbMenuTipoConsulta.Text(), cbHabilitadaMenuTipoConsulta.Checked ? "1" : "0");
  transacoes.Save();
  AbreTipos();
}

}  // namespace client
