// What the customer buys: a category, a value, an amount within a range. He agrees to it on the pinpad.
#include "common/host_values.h"
#include "modules/banking/jasko/topup/topup.h"

namespace jasko {
namespace {

constexpr auto kSelecaoDeValor = "Seleção de Valor para Recarga"_w;

struct Auditado {  // a handler's way in and out
  explicit Auditado(const std::string& form) : linha("btConfirmaClick - " + form + " - ") {
    GravaAudit(0, linha + "Entrou");
  }
  ~Auditado() { GravaAudit(0, linha + "Saiu"); }
  const std::string linha;
};

struct TFrmValorRecarga : TFrmCapIvro_Mod {
  void Vende(const std::string& valor) {                                // of recarga.escolhido
    if (!Dito(valor)) return void(Recusa(790, btConfirma, bxWarning));  // a place that the host has not filled
    auto& escolhido = recarga.escolhido;
    Grava(DORSEL_VALOR_TOTAL, RemoveFormato(Dollar(valor)));
    if (ComPublisher()) Grava(KALVOR_CHAVE_VALOR_RECARGA, escolhido.chave);
    // A branch's he has agreed to, a value's own he is asked about now. Of one that the POS names he knows nothing.
    Grava(DORSEL_VALOR_TARIFA, ComPublisher() ? escolhido.custo : recarga.resposta.tarifa);
    if (ConfirmaTelefonePinpad(valor) && VerificaTrataTarifaRecarga(escolhido.custo)) FrmFPagIvro_Mnu(this);
  }
};

struct TFrmValVarIvro_Cap : TFrmValorRecarga {
  ValorVariavel edValor{pnCaptura, recarga.escolhido.minimo, recarga.escolhido.maximo};

  TFrmValVarIvro_Cap() {
    lbTitulo.Caption = "Captura Valor Variável"_w;
    edValor.icone = bxWarning;
  }
  void Segue() override { Vende(edValor.Centavos()); }
};

struct TFrmSelValor : TFrmValorRecarga {
  TFrmSelValor() { lbTitulo.Caption = kSelecaoDeValor; }
  virtual ValorRecarga Escolhido() const = 0;
  void Segue() override {
    recarga.escolhido = Escolhido();
    recarga.escolhido.faixa ? void(CriaExecutaForm<TFrmValVarIvro_Cap>(this)) : Vende(recarga.escolhido.valor);
  }
};

// ---- out of the reply of fixed columns

struct TFrmSelVlr_Rec : TFrmSelValor {
  ListaEscolha cb_Valores{pnCaptura, "Valor:", Msg(236), bxWarning};
  Label lbInfoBonus{pnCaptura, "Bonus:"};
  EditValor lbBonus{pnCaptura, 12, ""};
  std::vector<ValorRecarga> valores = recarga.resposta.valores;

  TFrmSelVlr_Rec() {
    auto& resposta = recarga.resposta;
    if (resposta.TemValorVariavel())
      valores.push_back({.faixa = true, .minimo = resposta.minimo, .maximo = resposta.maximo});
    for (auto& v : valores) cb_Valores.Items.emplace_back(v.faixa ? "Valor Variável"_w : Dollar(v.valor));
    lbBonus.Visible = lbBonus.Enabled = false;
    cb_Valores.OnChange = [this] {
      lbBonus.SetText(Escolhido().bonus);
      lbBonus.Visible = !lbBonus.Text().empty();
    };
  }
  ValorRecarga Escolhido() const override { return valores.at(std::size_t(cb_Valores.ItemIndex)); }
};

// ---- out of the publisher's reply

struct TFrmSelValNew_Cap : TFrmSelValor {
  ListaValores cb_Valores{pnCaptura, recarga.publisher};

  TFrmSelValNew_Cap() {
    cb_Valores.OnChange = [this] {
      MemoResumoCartao.Lines = recarga.publisher.Detalhes(Escolhido(), {.valor = "Valor da Recarga:"});
    };
  }
  void IniciaCamposForm() override { cb_Valores.Preenche(); }  // the memo is for the details
  ValorRecarga Escolhido() const override { return cb_Valores.Escolhido(); }
  void Estrada() override {
    Auditado clique("FrmSelVar_Cap");
    TFrmSelValor::Estrada();
  }
};

struct TFrm_SelCategoriaJasko : EsperaOperador<TFrmConfirma> {
  ListaCategorias cb_Categorias{pnCaptura, RecargaAtual().publisher, "Categoria:", "Selecione a Categoria"};

  TFrm_SelCategoriaJasko() { lbTitulo.Caption = "CARGA DE CELULAR PRÉ-PAGO"_w; }
  void Estrada() override {
    Auditado clique("Frm_SelCategoriaMod");
    if (ValidaCamposForm() && GravaCamposKalvor()) FrmSelValNew_Cap(this);
  }
};

}  // namespace

int FrmSelVlr_Rec(Form* chamador) { return CriaExecutaForm<TFrmSelVlr_Rec>(chamador); }
int FrmSelValNew_Cap(Form* chamador) { return CriaExecutaForm<TFrmSelValNew_Cap>(chamador); }
int Frm_SelCategoriaJasko(Form* chamador) { return CriaExecutaForm<TFrm_SelCategoriaJasko>(chamador); }

}  // namespace jasko
