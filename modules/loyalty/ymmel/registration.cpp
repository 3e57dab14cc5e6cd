// A customer's record, sent as a new one or as a change.
#include "modules/loyalty/ymmel/consultations.h"

namespace ymmel {
namespace {

constexpr TDescritorTransacao TrnConsultaLivreBasico{96, CONSULTA, TrnConsultaGenerica,
    {{DORSEL_TIPO_OPERACAO_CADASTRO, JUNTO}, Letras(DORSEL_NOME_CLIENTE, 60), Letras(DORSEL_CPF_CNPJ, 11),
        Letras(DORSEL_CRM, 14), Letras(DORSEL_ORGAO_EMISSOR, 9), Letras(DORSEL_UF, 2), {DORSEL_DATA_EMISSAO_RG, JUNTO},
        {DORSEL_DATA_NASCIMENTO, JUNTO}, ADireita(DORSEL_SEXO, 1), Letras(DORSEL_NOME_MAE, 60),
        Letras(DORSEL_ENDERECO, 60), Letras(DORSEL_BAIRRO, 20), Letras(DORSEL_CIDADE, 40),
        Letras(DORSEL_UF_ENDERECO, 2), Letras(DORSEL_CEP, 8), ADireita(DORSEL_DDD, 4), Letras(DORSEL_TELEFONE, 8),
        ADireita(DORSEL_RAMAL_RESIDENCIAL, 4), ADireita(DORSEL_DDD_COMERCIAL, 4), Letras(DORSEL_TELEFONE_COMERCIAL, 8),
        ADireita(DORSEL_RAMAL_COMERCIAL, 4), Letras(DORSEL_OPERADOR, 6), Zeros(30),
        Letras(DORSEL_MATRICULA_CONFERENTE, 6), Zeros(30, kFim)}};

std::vector<Item> Estados() {
  return {"AL", "AM", "BA", "CE", "DF", "ES", "GO", "MA", "MG", "MS", "MT", "PA", "PB", "PE", "PI", "PR", "RJ", "RN",
      "RS", "SC", "SE", "SP", "TO"};
}
struct Escolha : Lista {  // without a choice the POS's value goes out, such as a state that the list lacks
  Escolha(unsigned campo, Panel& painel, int rotulo, std::vector<Item> itens, int dica)
      : Lista(campo, painel, rotulo, std::move(itens), dica, 2) {
    travaDesconhecido = true;
  }
  bool Grava() override { return !Chosen() || Lista::Grava(); }
};

constexpr auto kTelefone = "99999-9999;0;_";

struct TFrmCBasico_FLivreCPF : TFrmYmmel_Adc {
  CampoTexto edNome{
      pnCaptura, {.campo = DORSEL_NOME_CLIENTE, .rotulo = 737, .dica = 100, .maximo = 60, .maiuscula = true}};
  CampoTexto edIdentidade{pnCaptura, {.campo = DORSEL_CRM, .rotulo = 740, .dica = 42, .maximo = 14}};
  CampoTexto edOrgao{
      pnCaptura, {.campo = DORSEL_ORGAO_EMISSOR, .rotulo = 739, .dica = 101, .maximo = 9, .maiuscula = true}};
  Escolha cbUFIdentidade{DORSEL_UF, pnCaptura, 741, Estados(), 102};
  CampoData edExpedicao{pnCaptura, {.campo = DORSEL_DATA_EMISSAO_RG, .rotulo = 738, .dica = 103}};
  CampoData edNascimento{pnCaptura, {.campo = DORSEL_DATA_NASCIMENTO, .rotulo = 742, .dica = 59}};
  Escolha cbSexo{DORSEL_SEXO, pnCaptura, 743, {"F", "M"}, 104};
  CampoTexto edNomeMae{
      pnCaptura, {.campo = DORSEL_NOME_MAE, .rotulo = 745, .dica = 105, .maximo = 60, .maiuscula = true}};
  CampoTexto edEndereco{
      pnCaptura, {.campo = DORSEL_ENDERECO, .rotulo = 591, .dica = 60, .maximo = 60, .maiuscula = true}};
  CampoTexto edBairro{pnCaptura, {.campo = DORSEL_BAIRRO, .rotulo = 597, .dica = 65, .maximo = 20, .maiuscula = true}};
  CampoTexto edCidade{pnCaptura, {.campo = DORSEL_CIDADE, .rotulo = 746, .dica = 106, .maximo = 40, .maiuscula = true}};
  Escolha cbUF{DORSEL_UF_ENDERECO, pnCaptura, 747, Estados(), 107};
  Campo<> edCep{pnCaptura, {.campo = DORSEL_CEP, .rotulo = 596, .dica = 66, .mascara = "99999-999;0;_"}};
  Campo<> edDDDRes{pnCaptura, {.campo = DORSEL_DDD, .rotulo = 748, .dica = 12, .maximo = 4}};
  Ligado<MaskEdit> edTelResid{DORSEL_TELEFONE, pnCaptura, kTelefone, Msg(98), PermiteNumerico_BS_Enter};
  Campo<> edRamalRes{pnCaptura, {.campo = DORSEL_RAMAL_RESIDENCIAL, .rotulo = 750, .dica = 108, .maximo = 4}};
  Campo<> edDDDCom{pnCaptura, {.campo = DORSEL_DDD_COMERCIAL, .rotulo = 749, .dica = 12, .maximo = 4}};
  Ligado<MaskEdit> edTelCom{DORSEL_TELEFONE_COMERCIAL, pnCaptura, kTelefone, Msg(99), PermiteNumerico_BS_Enter};
  Campo<> edRamalCom{pnCaptura, {.campo = DORSEL_RAMAL_COMERCIAL, .rotulo = 750, .dica = 108, .maximo = 4}};
  CampoOperador edMatrOper{pnCaptura};
  Campo<> edMatrConf{pnCaptura, {.campo = DORSEL_MATRICULA_CONFERENTE, .rotulo = 753, .dica = 111, .maximo = 6}};
  const bool alteracao = &consulta == &kAlteracao;

  void IniciaCamposForm() override {
    TFrmYmmel_Adc::IniciaCamposForm();
    if (!alteracao) return;
    for (auto* controle : pnCaptura.Controls()) controle->Enabled = true;
    edExpedicao.Enabled = edNascimento.Enabled = false;
  }
  bool GravaCamposKalvor() override {
    return TFrmYmmel_Adc::GravaCamposKalvor() && Grava(DORSEL_TIPO_OPERACAO_CADASTRO, alteracao ? "2" : "1");
  }
};

constexpr Consulta Cadastro(int titulo) {
  return {"FrmCBasico_FLivreCPF", titulo, TrnConsultaLivreBasico, Consulta::kCPF, "05", "05", "003",
      CriaExecutaForm<TFrmCBasico_FLivreCPF>};
}

}  // namespace

constexpr Consulta kInclusao = Cadastro(508), kAlteracao = Cadastro(509);

}  // namespace ymmel
