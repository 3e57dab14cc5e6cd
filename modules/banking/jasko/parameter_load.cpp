// Asks the host what the shop may do in one group of operations.
#include "modules/banking/jasko/forms.h"

namespace jasko {

constexpr auto TrnConsultaCargaParamentros = kConsultaNaRede;

namespace {
struct TFrmMod_Par : TFrmEspera {
  TFrmMod_Par()
      : TFrmEspera(
            TrnConsultaCargaParamentros, "Carga de Parâmetros"_w, "Aguarde... Carregando parâmetro de Pagamento"_w) {}
  Parametros& h = Modulo().h;

  bool Carrega(const std::string& grupo) {
    Grava({{KALVOR_REDE_DESTINO, grupo == kGrupoPagueFacil ? kRedeDoPinpadCB : ""}, {KALVOR_GRUPO_PAGAMENTO, grupo},
        {KALVOR_SUBFUNCAO, "00"}});
    return Realiza_Consulta();
  }
  void VerificaTrataRespostaConsulta() override { h.TrataCamposServicoHzinho(); }

  bool Carrega_parametros_Jasko(const std::string& grupo) {
    h.NovaCarga();
    if (!Carrega(grupo)) return false;
    bool chaves = !h[ServicoHzinho_Coleta_Trilha].dados.empty() || !h[ServicoHzinho_Coleta_Senha].dados.empty();
    if (grupo == kGrupoPagamentos && chaves) {
      h.Converte_ServicosHzinho_Em_ServicosA();
      h.SalvaDPCHIP();
    }
    bool carregado = grupo != kGrupoPagamentos || !h.PagaComSaque() || Modulo().TrnCNC || CarregaSaque();
    h.SalvaServicoAConsParam();
    return carregado;
  }
  bool CarregaSaque() {  // what a withdrawal needs comes on top of the parameters of bills, and its keys hold for both
    KeepFields deContas{KALVOR_SERVICO_A_DADOS, KALVOR_QTD_SERVICO_A};  // how many bills one payment takes
    bool carregado = Carrega(kGrupoContaCorrente);
    Grava(KALVOR_GRUPO_PAGAMENTO, kGrupoPagamentos);
    if (carregado) h.SalvaServicoAConsParam();
    return carregado;
  }
};
}  // namespace

bool TFrmMod::RealizaCargaParametros(const std::string& grupo) {
  if (CreateForm<TFrmMod_Par>()->Carrega_parametros_Jasko(modulo.GrupoPagto = grupo)) return true;
  Caixa("Não foi possível efetuar a carga de parâmetros para \n\rPagamento de Contas "_w, bxError);
  return Encerra("Parâmetros pagamento de contas indefinidos"_w);
}

}  // namespace jasko
