// Every kind of control, on screens that no module has.
#include "common/zarod.h"
#include "tests/gallery/gallery.h"

using namespace ui;

namespace {

// Builds sample forms whose constructors fill the controls, and lists them as pages for the
// gallery's list, pictures and timings. The lowest layer supplies the texts that Texts() hands out
// by reference; the next adds an entry panel and a line of buttons, and screens that need those
// derive from it. A page holds only functions, so a form exists no earlier than the moment open
// reaches CreateForm and ShowModal. Controls take their parent in their constructor, so a panel
// has to be declared before whatever sits on it.
struct TFrmGaleria : TFrmBase {
  ModuleTexts textos{"ClientTrivo", "Galeria - v"};
  const ModuleTexts& Texts() override { return textos; }
};
struct TFrmComBotoes : TFrmGaleria {
  Panel pnCaptura{pnCorpo}, pnBotoes{pnCorpo, Line};
  // Both handlers only set ModalResult, the form's way out of ShowModal, so the derived screens
  // need no closing code of their own.
  Button btConfirma{pnBotoes, "&1 - Confirma", [this] { ModalResult = mrOk; }, "Tecle <ENTER> para confirmar."};
  Button btRetorna{pnBotoes, "&9 - Retorna", [this] { ModalResult = mrCancel; }, "Tecle <ENTER> para retornar."};
};

struct TFrmEdicao : TFrmComBotoes {
  Label lbNome{pnCaptura, "Nome do portador:"};
  Edit edNome{pnCaptura, 30, "Informe o nome como está no cartão"_w};
  Label lbValor{pnCaptura, "Valor (R$):"};
  EditValor edValor{pnCaptura, 12, "Informe o valor"};
  Label lbData{pnCaptura, "Data da transação:"_w};
  MaskEdit edData{pnCaptura, DATA, "Informe a data (ddmmaaaa)"};
  Label lbSenha{pnCaptura, "Senha:"};
  Edit edSenha{pnCaptura, 8, "Informe a senha"};
  Label lbBandeira{pnCaptura, "Bandeira:"};
  ComboBox cbBandeira{
      pnCaptura, {"Débito"_w, "Crédito à vista"_w, "Crédito parcelado"_w}, "2 - próxima / 8 - anterior"_w};
  Label lbFechado{pnCaptura, "Estabelecimento:"};
  Edit edFechado{pnCaptura, 15};

  TFrmEdicao() {
    lbTitulo.Caption = "CAMPOS DE ENTRADA";
    edNome.UpperCase = true;
    // Set before the text, so the sample password is masked from the first drawing on.
    edSenha.Password = '*';
    edSenha.SetText("12345");
    // Indexes count from 0, so this shows the second item, "Crédito à vista".
    cbBandeira.ItemIndex = 1;
    edFechado.SetText("000000012345678");
    edFechado.Enabled = false;
  }
};

struct TFrmOpcoes : TFrmComBotoes {
  Panel gbNivel{pnCaptura, Rows, "Nível de acesso"_w};
  CheckBox rbOperador{gbNivel, "&Operador"}, rbSupervisor{gbNivel, "&Supervisor"};
  Panel gbCartao{pnCaptura, Rows, "Cartão de Crédito"_w};
  CheckBox ckDigitacao{gbCartao, "Permite &digitação"_w};
  Image imLogo{gbCartao, "Logo.png"};

  TFrmOpcoes() {
    lbTitulo.Caption = "OPÇÕES"_w;
    // The chain sets four flags and leaves out rbSupervisor.Checked: both boxes become radio
    // buttons, and just one of the pair starts chosen.
    rbOperador.Radio = rbSupervisor.Radio = rbOperador.Checked = ckDigitacao.Checked = true;
  }
};

struct TFrmProdutos : TFrmComBotoes {
  Label lbProdutos{pnCaptura, "Código      Descrição                           Quantidade         Valor"_w};
  ListBox lsProdutos{pnCaptura, {}, "<ENTER> para marcar ou desmarcar um produto"};
  TFrmProdutos() {
    lbTitulo.Caption = "SELEÇÃO DE PRODUTOS"_w;
    // The columns are made of blanks, so a longer description must give up as many blanks as it
    // gains letters to stay under the heading in lbProdutos. The list mixes plain and _w literals,
    // which compiles because both are const char*.
    for (auto* linha : {"000045      GASOLINA ADITIVADA                  000000000010         59,90",
             "000046      ETANOL COMUM                        000000000020         72,00",
             "000112      TROCA DE ÓLEO                       000000000001        180,00"_w})
      lsProdutos.Items.emplace_back(linha);
    // Starts on ETANOL COMUM, the second row, so the Enter in the script of "Lista com marcas"
    // meets a row other than the first.
    lsProdutos.ItemIndex = 1;
  }
};

struct TFrmPaginas : TFrmComBotoes {
  Pages pcConfiguracao{pnCaptura};
  // Panels placed on a Pages control become its tabs, in the order declared: 0, 1 and 2. The page
  // "Paginas, pinpad" opens tsPinpad by setting ActivePage to 2, so a tab put in before it changes
  // that picture.
  Panel tsLoja{pcConfiguracao, Rows, "&Estabelecimento"}, tsUsuario{pcConfiguracao, Rows, "&Opções do Usuário"_w},
      tsPinpad{pcConfiguracao, Rows, "&PinPad"};
  Label lbEmpresa{tsLoja, "Empresa:"};
  Edit edEmpresa{tsLoja, 8, "Forneça o código da empresa"_w};
  Label lbTerminal{tsLoja, "Terminal:"};
  Edit edTerminal{tsLoja, 6, "Forneça o código do terminal."_w};
  Label lbDiretorio{tsUsuario, "Diretório de Leitura:"_w};
  Edit edDiretorio{tsUsuario, 0, "Forneça o diretório de leitura do arquivo."_w};
  Button btDiretorio{tsUsuario, "...", [this] {
                       auto escolhido = ChooseDirectory(edDiretorio.Text());
                       // An empty result means that no folder was chosen, and the field keeps what
                       // it had.
                       if (!escolhido.empty()) edDiretorio.SetText(escolhido);
                     }};
  Panel gbPorta{tsPinpad, Rows, "Porta Serial"}, gbModelo{tsPinpad, Rows, "Modelo PinPad"};
  // Owned through pointers because a growing vector moves its elements, while a control has to
  // stay at its address once its parent knows it. Declared after gbPorta, so the boxes are gone
  // before their panel is.
  std::vector<std::unique_ptr<CheckBox>> portas;
  ComboBox cbModelo{gbModelo, {"Nenhum", "Simulado"}, "Selecione o modelo do pinpad. (2 - próxima/ 8 - anterior)"_w};

  TFrmPaginas() {
    lbTitulo.Caption = "CONFIGURAÇÃO"_w;
    cbModelo.ItemIndex = 0;
    for (int i = 1; i <= 10; ++i) {
      // Numbers 1 to 9 give "Com1" to "Com9"; 10 gives the USB entry, so the loop's end and this
      // test must change together.
      auto texto = i == 10 ? "USB (Automático)"_w : Formata("Com%d", {i});
      portas.push_back(std::make_unique<CheckBox>(gbPorta, texto));
      portas.back()->Radio = true;
    }
  }
};

struct TFrmComprovante : TFrmComBotoes {
  Memo mmComprovante{pnCaptura};
  TFrmComprovante() {
    lbTitulo.Caption = "COMPROVANTE";
    auto& linhas = mmComprovante.Lines;
    // The assignment replaces the whole list, so it comes before the pushes: 6 lines here and 29
    // items make 35.
    linhas = {"          MERCADO SÃO JOSÉ LTDA"_w, "        CNPJ 12.345.678/0001-95", "", "CARTÃO DE CRÉDITO À VISTA"_w,
        "************4711      VALOR: R$ 1.234,56", ""};
    for (int i = 1; i < 30; ++i) linhas.push_back(Formata("Item %d   AÇÚCAR CRISTAL 5KG       18,90"_w, {i}));
  }
};

// Has no buttons and sets no ModalResult. In a picture run it is Application.Terminated that ends
// its ShowModal.
struct TFrmAguarde : TFrmGaleria {
  Label lbAlerta{pnCorpo, "Aguarde...\nConsultando o saldo do cartão"_w};
  TFrmAguarde() {
    lbTitulo.Caption = "CONSULTA DE SALDO";
    lbAlerta.Large = true;
  }
};

struct TFrmMenuCheio : TFrmGaleria {
  Panel pnMenu{pnCorpo, Column};
  std::vector<std::unique_ptr<Button>> opcoes;
  TFrmMenuCheio() {
    lbTitulo.Caption = "FUNÇÕES ADMINISTRATIVAS"_w;
    int n = 0;
    for (auto* texto : {"Cancelamento", "Configuração"_w, "Reimpressão"_w, "Cadastro de usuários"_w, "Outras funções"_w,
             "Consulta de saldo", "Recarga de celular", "Pagamento de contas"})
      opcoes.push_back(std::make_unique<Button>(pnMenu, Formata("&%d - %s", {++n, texto})));
    // Positions count from 0 and captions from 1: these are options 3, "Reimpressão", and 7,
    // "Recarga de celular".
    opcoes[2]->Enabled = opcoes[6]->Enabled = false;
    opcoes.push_back(std::make_unique<Button>(pnMenu, "&9 - Encerra", [this] { ModalResult = mrCancel; }));
  }
};

// A menu with what it is about
struct TFrmFormas : TFrmMenuCheio {
  Panel pnDocumentos{pnCorpo};
  StringGrid stDocumentos{pnDocumentos, {{30}, {342}, {90}}};
  Label lbValor{pnDocumentos, "Valor (R$):"};
  EditValor edValor{pnDocumentos, 12, ""};
  TFrmFormas() {
    lbTitulo.Caption = "FORMAS DE PAGAMENTO";
    stDocumentos.SetRow(0, {"Ord.", "Documento", "Valor"});
    stDocumentos.SetRow(1, {"1", "34191101213456788005871234570001616670000011000", "110,00"});
    // More rows than the heading and the one document set above, so the grid is also seen with
    // empty rows.
    stDocumentos.RowCount = 5;
    Preenche(edValor, "110,00");
    // Hides option 3 without renumbering: the captions go from 2 straight to 4.
    opcoes[2]->Visible = false;
  }
};

// As many fields as any form has, with labels as long as any
struct TFrmVendaCheque : TFrmComBotoes {
  // One field of the form: the number of its label's text, its length, and what it holds at the
  // start. A length of 0 asks for a list instead of an edit, and entries without a text get the
  // empty one.
  struct Campo {
    int mensagem;
    std::size_t tamanho;
    const char* texto = "";
  };
  std::vector<std::unique_ptr<Control>> controles;
  TFrmVendaCheque() {
    lbTitulo.Caption = "AUTORIZAÇÃO GENÉRICA VENDA À CHEQUE"_w;
    for (auto [mensagem, tamanho, texto] :
        std::initializer_list<Campo>{{546, 12, "1.234,56"}, {758, 0}, {547, 12}, {765, 12}, {776, 10}, {773, 0},
            {550, 2, "3"}, {771, 7, "1,99"}, {777, 6}, {778, 0}, {774, 10, "15/06/2024"}, {772, 12}, {570, 4, "0341"},
            {571, 5}, {572, 10}, {756, 6}, {775, 6}, {589, 14}, {1675, 2}, {1677, 9}, {1676, 2}, {1678, 9}}) {
      controles.push_back(std::make_unique<Label>(pnCaptura, Msg(mensagem)));
      if (tamanho) {
        auto edit = std::make_unique<Edit>(pnCaptura, int(tamanho), "Informe: " + Msg(mensagem));
        edit->SetText(texto);
        // Only empty fields can be typed into. {546, 12, "1.234,56"} is shown filled and locked,
        // {547, 12} empty and open.
        edit->Enabled = *texto == 0;
        controles.push_back(std::move(edit));
      } else {
        auto lista = std::make_unique<ComboBox>(pnCaptura, std::vector<Item>{"0-Contingência"_w, "1-Venda Normal"});
        lista->ItemIndex = 0;
        controles.push_back(std::move(lista));
      }
    }
  }
  // Frees the controls from the last made to the first, an order that the vector's own destructor
  // does not promise, and does so while pnCaptura still stands.
  ~TFrmVendaCheque() override {
    while (!controles.empty()) controles.pop_back();
  }
};

// A function without arguments for each form type, so that Open<TFrmOpcoes> can itself be a page's
// open. Each call makes a new form, and nothing typed earlier remains.
template <class F>
void Open() {
  CreateForm<F>()->ShowModal();
}
std::function<void()> Caixa(const char* texto, int box) {
  // Copies the pointer and not the characters, so the text has to outlive the page, as a literal
  // does.
  return [=] { MsgBox(texto, "Módulo Principal - v1.0.0.0"_w, box); };
}

}  // namespace

// Names also serve as picture file names, so two pages with the same name would overwrite each
// other's picture. MeasureWaiting finds "Vinte e dois campos" by its name. Scripts may stop
// halfway on purpose: "\r\r1506" passes the name and the value and leaves the date with 4 of its 8
// digits.
std::vector<Page> ControlPages() {
  return {
      {"Campos", Open<TFrmEdicao>, [](auto& op) { op.Types("maria josé\r1234"_w); }},
      {"Campos, data incompleta", Open<TFrmEdicao>, [](auto& op) { op.Types("\r\r1506"); }},
      {"Opcoes", Open<TFrmOpcoes>},
      {"Lista com marcas", Open<TFrmProdutos>, [](auto& op) { op.Types("\r2"); }},
      {"Paginas", Open<TFrmPaginas>, [](auto& op) { op.Types("\r123"); }},
      {"Paginas, pinpad", Open<TFrmPaginas>,
          [](auto& op) { op.Does([] { Frm<TFrmPaginas>->pcConfiguracao.ActivePage = 2; }); }},
      {"Menu cheio", Open<TFrmMenuCheio>},
      {"Menu com documentos", Open<TFrmFormas>},
      {"Comprovante", Open<TFrmComprovante>},
      {"Aguarde", Open<TFrmAguarde>},
      {"Vinte e dois campos", Open<TFrmVendaCheque>},
      {"Diretorio", [] { ChooseDirectory("/usr"); }},
      {"Caixa de erro", Caixa("Falha na comunicação com o pinpad.\nVerifique o cabo e tente novamente."_w, bxError)},
      {"Caixa com pergunta", Caixa("Deseja reinicializar agora?", bxYesNo | bxQuestion)},
      {"Caixa de aviso", Caixa("Data inválida"_w, bxWarning)},
  };
}
