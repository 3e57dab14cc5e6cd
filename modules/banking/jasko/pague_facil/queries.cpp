// The chain of queries. A screen is named by what it fetches: it shows the table before, and opens the next screen.
#include <deque>

#include "modules/banking/jasko/pague_facil/pague_facil.h"
#include "modules/templates/code_choice.h"

namespace jasko {

constexpr TDescritorTransacao TrnConsultaSegmento{242, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, "06", KALVOR_GRUPO_PAGAMENTO, KALVOR_SUBFUNCAO, KALVOR_SEQUENCIA_CADASTRO}};
constexpr auto TrnConsultaUF = TrnConsultaSegmento + Linhas({DORSEL_CODIGO_SEGMENTO});
constexpr auto TrnConsultaEmpresa = TrnConsultaSegmento + Linhas({DORSEL_CODIGO_UF, KALVOR_SEQUENCIA_CADASTRO});
constexpr auto TrnConsultaProduto = TrnConsultaSegmento + Linhas({DORSEL_EMPRESA_CONSULTA});
constexpr auto TrnConsultaEntrada = TrnConsultaSegmento + Linhas({DORSEL_CODIGO_PRODUTO});
constexpr auto TrnConsultaValoresPagueFacil =
    TrnConsultaSegmento + Linhas({DORSEL_TIPO_ENTRADA_CLIENTE, DORSEL_TIPO_SEGMENTO, DORSEL_DADOS_REDIGITADOS});

// All pages, 99 at most. False: the host has refused one, and the fields say how.
static bool Busca(TFrmMod& form, PassoPagueFacil passo, const TDescritorTransacao& trn, TabelaPagueFacil& tabela) {
  Grava({{KALVOR_GRUPO_PAGAMENTO, "10"}, {KALVOR_SUBFUNCAO, passo}});
  for (int pagina = 1; pagina <= 99; ++pagina) {
    Grava(KALVOR_SEQUENCIA_CADASTRO, PreencherZerosEsquerda(std::to_string(pagina), 2));
    if (!form.Consulta(trn)) return false;
    if (passo == kEntradas || !tabela.TrataServicoQ_028(passo)) break;
  }
  return true;
}
static std::string TextoDoHost() { return Trim(LeCampo(KALVOR_SERVICO_D)); }

namespace {

struct Etapa {
  const TDescritorTransacao& trn;
  const char *titulo, *rotulo, *pedido, *semEscolha;
  unsigned campo;      // gets the chosen code
  const char* resumo;  // its label on the screens that follow
  const char* recusa;  // where the host gives no reason
};
constexpr auto kPedeProduto = "Selecione o Produto ou Tecle Enter para prosseguir",
               kPedeEntrada = "Selecione a Entrada ou Tecle Enter para prosseguir";
constexpr Etapa kEtapas[] = {{TrnConsultaUF, "Segmento", "Segmento:", "Selecione o segmento", "Selecione o segmento",
                                 DORSEL_CODIGO_SEGMENTO, "Segmento:", "Sem UF"},
    {TrnConsultaEmpresa, "UF", "UF:", "Forneça a Sigla do Estado"_w, "Sigla do Estado inválida"_w, DORSEL_CODIGO_UF,
        "UF:", "Sem UF"},
    {TrnConsultaProduto, "Empresa", "Empresa", "Forneça o código da empresa"_w, "Selecione o código da empresa"_w,
        DORSEL_EMPRESA_CONSULTA, "Código da empresa:"_w, "Sem Produto"},
    {TrnConsultaEntrada, "Produto", "Produto:", kPedeProduto, kPedeProduto, DORSEL_CODIGO_PRODUTO,
        "Produto:", "Sem Entrada"},
    {TrnConsultaValoresPagueFacil, "Entrada", "Código da Entrada:"_w, kPedeEntrada, kPedeEntrada,
        DORSEL_TIPO_ENTRADA_CLIENTE, "", "Sem Valores"}};

class TFrmPagueFacil_Lista : public EsperaOperador<TFrmConfirma> {
 public:
  explicit TFrmPagueFacil_Lista(PassoPagueFacil passo) : passo_(passo), etapa_(kEtapas[passo - kEstados]) {
    lbTitulo.Caption = std::string("Pague Fácil - Consulta "_w) + etapa_.titulo;
    if (passo >= kEntradas) cbLista.Hint += " " + Msg(1075) + " / ESC - Cancela";
    for (auto* feita = kEtapas; feita != &etapa_; ++feita) escolhas_.emplace_back(pnEscolhas, *feita);
  }

 private:
  const PassoPagueFacil passo_;
  const Etapa& etapa_;
  Panel pnEscolhas{pnCaptura};

 public:
  ListaCodigoNome<ItemPagueFacil> cbLista{0, pnCaptura, etapa_.rotulo, etapa_.pedido};

 protected:
  virtual bool VerificaTipoSequencia() { return true; }
  virtual void Segue(TabelaPagueFacil&) = 0;  // with the table that it has fetched

  std::string MostraServicoM() {  // unless the host has a text for the operator
    auto texto = passo_ >= kProdutos && TextoDoHost().empty() ? TrataServicoM_PagueFacil() : "";
    if (!texto.empty()) Caixa("\n" + texto, bxWarning);
    return texto;
  }

 private:
  void Estrada() override {
    if (!cbLista.Chosen()) return void(Recusa(etapa_.semEscolha, cbLista));
    KeepTyped antes;  // the operator may come back for another choice
    Grava(etapa_.campo, cbLista.Escolhida().codigo);
    TabelaPagueFacil tabela;
    if (VerificaTipoSequencia()) Busca(*this, passo_, etapa_.trn, tabela) ? Segue(tabela) : TrataRecusa();
    if (ModalResult == mrOk) antes.Forget();
  }
  void TrataRecusa() {
    auto texto = MostraServicoM();
    Encerra(!texto.empty() ? texto : TextoDoHost().empty() ? etapa_.recusa : LeCampo(DORSEL_MENSAGEM_OPERADOR));
  }

  struct Escolha : Rotulo, Edit {
    Escolha(Panel& painel, const Etapa& etapa) : Rotulo(painel, etapa.resumo), Edit(painel, 5) {
      TFrmMod::Preenche(*this, LeCampo(etapa.campo));
    }
  };
  std::deque<Escolha> escolhas_;
};

template <class F>
int Oferece(Form* chamador, const TabelaPagueFacil& tabela) {
  return CriaExecutaFormCom<F>(chamador, [&](F& form) { form.cbLista.Oferece(tabela.itens); });
}

// ---- the screens, from the last to the first

struct TFrmImprimePagueFacil : TFrmImprime_Mod {
  TFrmImprimePagueFacil() {
    lbTitulo.Caption = "Confirmação dos dados do Pague Fácil Entrada"_w;
    for (auto& linha : LinhasDoCupom()) MemoConsulta.Lines.push_back(linha + " ");
    btImprime.Caption = "&1 - Confirma", btImprime.Hint = Msg(46);
    btContinua.Visible = false;
  }
};

struct TFrmPagueFacil_ConsultaValores : TFrmPagueFacil_Lista {
  TFrmPagueFacil_ConsultaValores() : TFrmPagueFacil_Lista(kValores) {}
  bool VerificaTipoSequencia() override {
    if (FrmCapturaSequencia_Mod(cbLista.Escolhida().campos) != mrOk) return Encerra(801);
    auto dados = LeSegredo(KALVOR_DADOS_CAPTURADOS), redigitados = Secret(LeCampo(KALVOR_DADOS_CAPTURADOS, 1));
    return (dados.empty() || Grava(DORSEL_TIPO_SEGMENTO, dados)) &&
           (redigitados.empty() || Grava(DORSEL_DADOS_REDIGITADOS, redigitados));
  }
  void Segue(TabelaPagueFacil& valores) override {
    if (!LinhasDoCupom().empty() && CreateForm<TFrmImprimePagueFacil>()->ShowModal() != mrYes) return;
    GravaLinhasDoCupom({});  // they are no receipt
    FrmPagtoGrupo6PagueFacil_Mnu(this, valores);
  }
};

struct TFrmPagueFacil_ConsultaEntrada : TFrmPagueFacil_Lista {
  TFrmPagueFacil_ConsultaEntrada() : TFrmPagueFacil_Lista(kEntradas) {}
  void Segue(TabelaPagueFacil& entradas) override {
    MostraServicoM();
    if (entradas.TrataServicoQ_PagueFacil_Entrada() || Encerra("Erro na Consulta de Entrada Sequência"_w))
      Oferece<TFrmPagueFacil_ConsultaValores>(this, entradas);
  }
};

template <PassoPagueFacil kPasso, class Proxima>
struct Lista : TFrmPagueFacil_Lista {
  Lista() : TFrmPagueFacil_Lista(kPasso) {}
  void Segue(TabelaPagueFacil& tabela) override { Oferece<Proxima>(this, tabela); }
};
struct TFrmPagueFacil_ConsultaProduto : Lista<kProdutos, TFrmPagueFacil_ConsultaEntrada> {};
struct TFrmPagueFacil_ConsultaEmpresa : Lista<kEmpresas, TFrmPagueFacil_ConsultaProduto> {};
struct TFrmPagueFacil_ConsultaUF : Lista<kEstados, TFrmPagueFacil_ConsultaEmpresa> {};

struct TFrmModPagueFacil_ConsSegmento : TFrmMod {
  Label lbAlerta{pnCorpo, "Aguarde... Consultando Segmentos disponíveis..."_w};

  bool Realiza_Consulta_Segmento(TabelaPagueFacil& segmentos) {
    lbTitulo.Caption = "Pague Fácil - Consulta Segmento"_w;
    lbAlerta.Large = true;
    Show();
    bool aceita = Busca(*this, kSegmentos, TrnConsultaSegmento, segmentos) || Resultado() == 1;
    Hide();
    if (aceita) return PresetaRecusa(), true;
    Caixa("Não foi possível efetuar a Consulta de Segmento para\n\rTransação Pague Fácil"_w);
    return Encerra(TextoDoHost().empty() ? "Erro na Consulta de Segmentos" : TextoDoHost());
  }
};

}  // namespace

int PagueFacil(Form* chamador) {
  TabelaPagueFacil segmentos;
  if (!CreateForm<TFrmModPagueFacil_ConsSegmento>()->Realiza_Consulta_Segmento(segmentos))
    return chamador->ModalResult = mrOk;
  return Oferece<TFrmPagueFacil_ConsultaUF>(chamador, segmentos);
}

}  // namespace jasko
