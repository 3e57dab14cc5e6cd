// The windows of the client program.
#include <filesystem>
#include <fstream>

#include "client/config.h"
#include "client/menus/admin_menu.h"
#include "client/menus/cancel_menu.h"
#include "client/menus/cpf_form.h"
#include "client/menus/sale_window.h"
#include "client/menus/special_menu.h"
#include "client/setup/config_dialog.h"
#include "client/setup/users_form.h"
#include "fakes/fakes.h"
#include "helpers/operators/operator_record.h"
#include "tests/gallery/gallery.h"

using namespace client;

// A shop in a folder of its own, in which the windows may write
static void AbreLoja() {
  static const struct Loja {
    Loja() {
      char name[] = "/tmp/gallery-XXXXXX";
      folder = mkdtemp(name);
    }
    ~Loja() { std::filesystem::remove_all(folder); }
    std::string folder;
  } loja;
  UseFolder(loja.folder);
  IniFile pinpad("Pinpad.ini"), cheque("Cheque.ini"), cliente("Cliente.ini"), transacoes("ClienteTrn.ini");
  for (auto* modelo : {"Nenhum", "Simulado"}) pinpad.Set(modelo, "Nome", modelo);
  for (auto* rede : {"SERASA CHEQUE", "SCPC"}) cheque.Set(rede, "opMenu", "1");
  cheque.Set("SCPC", "opRG", "1");
  transacoes.Set("SCPC", "CONSULTA SIMPLES", "1");
  transacoes.Set(BOTOES_HABILITADOS, "btPrivateLabel", "1");
  transacoes.Set(BOTOES_HABILITADOS, "btGift", "1");
  transacoes.Set(BOTOES_HABILITADOS, "btCorrespBancario", "1");
  transacoes.Set(BOTOES_HABILITADOS, "btPagtoFatura", "1");
  const std::pair<const char*, const char*> chaves[] = {{"TipoPIN", "Simulado"}, {"Terminal", "QZ000123"},
      {"Empresa", "00004711"}, {"End_TCP", "192.168.0.10"}, {"PermiteAcessoMultiplosTrivos", "1"},
      {"le", "C:\\Client\\Req"}, {"grava", "C:\\Client\\Resp"}};
  for (auto& [chave, valor] : chaves) cliente.Set(CLIENTTRIVO, chave, valor);
  std::ofstream operadores(loja.folder + "/" + kArquivoOperadores, std::ios::binary);
  for (auto& o :
      {RegistroOperador("ANA", "1", '3'), RegistroOperador("JOAO", "1", '1'), RegistroOperador("JOSE", "1", '2')})
    operadores.write(reinterpret_cast<const char*>(&o), sizeof o);
}

template <class F>
static std::function<void()> Janela(int funcao) {  // of a request
  return [=] {
    AbreLoja();
    world = {};
    requisicao = {.FuncaoAtual = funcao};
    Grava(KALVOR_PINPAD_DISPONIVEL, "1");
    client::Janela<F>().ShowModal();
  };
}
static std::function<void()> Dialogo(std::function<void()> abre) {
  return [=] {
    AbreLoja();
    abre();
  };
}
static std::function<void(ui::Operator&)> NaPagina(TFrmConf::Pagina pagina, const char* digita = "") {
  return [=](auto& op) {
    op.Does([=] {
      auto& paginas = Frm<TFrmConf>->pgConf;
      paginas.ActivePage = pagina;
      paginas.OnChange(paginas);
    });
    op.Types(digita);
  };
}

std::vector<Page> ClientPages() {
  return {
      {"Venda", Janela<TFrmMain>(kPedidoVenda)},
      {"Redes especiais", Dialogo([] {
         for (auto* rede : {"Posto Central", "Clube da Loja"}) {
           IniFile("TrnCredito.ini").Set(rede, "CodRede", "17");
           IniFile("ClienteTrn.ini").Set("RedesEspeciais", rede, "1");
         }
         ExecutaTrnEspeciais(kCredito);
       })},
      {"Menu administrativo", Janela<TFrmAdm>(kPedidoADM)},
      {"Reimpressao", Janela<TFrmAdm>(kPedidoADM), [](auto& op) { op.Clicks("Reimp"); }},
      {"Menu de cancelamentos", Janela<TFrmCancela>(kPedidoCancela)},
      {"Documento do cliente", Dialogo([] { CapturaCPF(); }), [](auto& op) { op.Types("123456"); }},
      {"Operadores", Dialogo(MantemOperadores)},
      {"Operadores, inclusao", Dialogo(MantemOperadores),
          [](auto& op) { op.Clicks("Incluir").Types("maria\r1234\r"); }},
      {"Operadores, exclusao", Dialogo(MantemOperadores), [](auto& op) { op.Clicks("Excluir").Types("2 "); }},
      {"Operadores, lista", Dialogo(MantemOperadores), [](auto& op) { op.Clicks("Visualizar"); }},
      {"Primeiro operador", Dialogo(CadastraPrimeiroOperador)},
      {"Configuracao", Dialogo([] { ConfiguraTerminal(); })},
      {"Configuracao, usuario", Dialogo([] { ConfiguraTerminal(); }), NaPagina(TFrmConf::kUsuario)},
      {"Configuracao, sistema", Dialogo([] { ConfiguraTerminal(); }), NaPagina(TFrmConf::kSistema)},
      {"Configuracao, pinpad", Dialogo([] { ConfiguraTerminal(); }), NaPagina(TFrmConf::kPinpad)},
      {"Configuracao, cheque", Dialogo([] { ConfiguraTerminal(); }), NaPagina(TFrmConf::kCheques, "\r22")},
      {"Configuracao, tipos de consulta", Dialogo([] { ConfiguraTerminal(); }),
          [](auto& op) {
            NaPagina(TFrmConf::kCheques, "\r22\r ")(op);
            op.Clicks("Grava").Types("2");
          }},
  };
}
