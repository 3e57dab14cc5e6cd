// The choices from the catalogue: carrier, publisher, type and branch of other products, category.
#include "modules/topup/ivro/ivro.h"

namespace ivro {
namespace {

// The sellers of all authorisers, one after the other.
struct ListaVendedores : ListaEscolha {
  ListaVendedores(Panel& painel, const Autorizadores& catalogo, int rotulo, int pedido, int icone, int largura = 0)
      : ListaEscolha(painel, Msg(rotulo), Msg(pedido), icone) {
    for (auto& autorizador : catalogo)
      for (auto& [codigo, nome] : autorizador.vendedores) {
        Items.emplace_back(PreencherBrancosDireita(nome, largura));
        codigos.emplace_back(autorizador.codigo, codigo);
      }
  }
  bool Grava() override {
    auto& [autorizador, vendedor] = codigos.at(ItemIndex);
    return ::Grava(
        {{DORSEL_CODIGO_AUTORIZADOR, autorizador}, {DORSEL_OPERADORA, vendedor}, {DORSEL_NOME_OPERADORA, Text()}});
  }
  std::vector<std::pair<std::string, std::string>> codigos;
};

class TFrm_Sel : public TFrmCap_Mod {
 protected:
  explicit TFrm_Sel(const char* modelo) : modelo_(modelo) { lbTitulo.Caption = modulo.Titulo(fluxo.titulo); }
  virtual void ChamaProximoFormulario() = 0;

 private:
  void Estrada() override {
    Rastro rastro("btConfirmaClick - " + modelo_);
    if (ValidaCamposForm() && GravaCamposKalvor()) ChamaProximoFormulario();
  }
  const std::string modelo_;
};

struct TFrm_SelOper : TFrm_Sel {
  ListaVendedores cb_Operadoras{pnCaptura, modulo.ConsultaConcess, 607, 88, bxOk, 20};

  TFrm_SelOper() : TFrm_Sel("Frm_SelOper") { cb_Operadoras.Hint = Msg(88); }
  void ChamaProximoFormulario() override {
    modulo.bConsultaValoresHabilitado = modulo.emCache || Configurado("ConsultaValores", false);
    if (TrataObtemDadosPinpadDireto() == -1) {
      GravaAudit(0, "SelecionaOperadora -> btConfirmaClick Retornou erro: [-1]");
      return void(Encerra());
    }
    modulo.bConsultaValoresHabilitado ? FrmCnsValores(this) : FrmCnsRecarga(this);
  }
};

constexpr TDescritorTransacao TrnConsultaDadosPublisher{
    241, CONSULTA, {"106", KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, DORSEL_CODIGO_AUTORIZADOR, DORSEL_OPERADORA}};
constexpr TDescritorTransacao TrnConsultaDadosFiliais{241, CONSULTA,
    {DORSEL_CODIGO_REDE, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, KALVOR_TIPO_CONCESSIONARIA, DORSEL_CODIGO_AUTORIZADOR,
        DORSEL_OPERADORA, {KALVOR_FLUXO_VALORES, "FLUXO_VALORES_205:"}}};

struct TFrm_SelPublisher : TFrm_Sel {  // for other products it lists the branches
  const bool filiais = &fluxo == &kOutrosProdutos;
  ListaVendedores cbPublishers{pnCaptura, modulo.ConsultaAutPubJogos, fluxo.rotulo, 1696, bxWarning};

  TFrm_SelPublisher() : TFrm_Sel("Frm_SelPublisher") {
    nome = filiais                ? "Frm_SelFilialRecargaOP"
           : &fluxo == &kPinJogos ? "Frm_SelPublisherJogos"
                                  : "Frm_SelPublisherRecarga";
    if (filiais) cbPublishers.Hint = Msg(987) + " " + Msg(1075);
  }
  bool Executa_Consulta_Dados_Publisher() {
    Grava({{KALVOR_FLUXO_VALORES, "1"}, {KALVOR_GRUPO_PAGAMENTO, fluxo.grupoValores}});
    return Consulta(filiais ? TrnConsultaDadosFiliais : TrnConsultaDadosPublisher) &&
           modulo.ConsultaValor.TrataRetornoConsultaValoresDadosPublisher(fluxo.registroValores);
  }
  void ChamaProximoFormulario() override {
    if (!Executa_Consulta_Dados_Publisher()) return void(Encerra());
    filiais ? EscolheValor(this) : FrmSelVal_Cap(this);
  }
};

struct TFrm_SelTiposConcessOP : TFrm_Sel {
  ListaEscolha cb_TpConcess{pnCaptura, Msg(2148), Msg(2147)};

  TFrm_SelTiposConcessOP() : TFrm_Sel("Frm_SelTiposConcessMod") {
    for (auto& tipo : modulo.ConsultaConcessOutrosProdutos) cb_TpConcess.Items.emplace_back(tipo.nome);
  }
  void ChamaProximoFormulario() override {
    auto& tipo = modulo.ConsultaConcessOutrosProdutos.at(cb_TpConcess.ItemIndex);
    Grava({{KALVOR_TIPO_CONCESSIONARIA, tipo.codigo}, {DORSEL_CODIGO_REDE, tipo.autorizador}});
    modulo.ConsultaAutPubJogos = tipo.concessionarias;
    modulo.sTituloRecarga = tipo.nome;
    Frm_SelPublisher(this);
  }
};

struct TFrm_SelCategoriaMod : TFrm_Sel {
  ListaCategorias cb_Categorias{pnCaptura, modulo.ConsultaValor};

  TFrm_SelCategoriaMod() : TFrm_Sel("Frm_SelCategoriaMod") {
    nome = &fluxo == &kCelular ? "Frm_SelCategoriaIvro" : "Frm_SelCategoriaOP";
  }
  void ChamaProximoFormulario() override { FrmSelVal_Cap(this); }
};

}  // namespace

int Frm_SelOper(Form* chamador) { return Abre<TFrm_SelOper>(chamador); }
int Frm_SelPublisher(Form* chamador) { return Abre<TFrm_SelPublisher>(chamador); }
int Frm_SelTiposConcessOP(Form* chamador) { return Abre<TFrm_SelTiposConcessOP>(chamador); }
int EscolheValor(Form* chamador) {
  bool varias = Estado<TIvroMain>().ConsultaValor.emUso.size() > 1;
  return varias ? Abre<TFrm_SelCategoriaMod>(chamador) : FrmSelVal_Cap(chamador);
}

}  // namespace ivro
