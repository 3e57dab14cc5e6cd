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
struct Maiusculas : Campo<> {
  Maiusculas(unsigned campo, Panel& painel, int rotulo, int maximo, int dica)
      : Campo(campo, painel, Msg(rotulo), maximo, Msg(dica)) {
    UpperCase = true;
  }
};

constexpr auto kTelefone = "9999-9999;0;_";

struct TFrmCBasico_FLivreCPF : TFrmYmmel_Adc {
  Maiusculas edNome{DORSEL_NOME_CLIENTE, pnCaptura, 737, 60, 100};
  Campo<> edIdentidade{DORSEL_CRM, pnCaptura, Msg(740), 14, Msg(42)};
  Maiusculas edOrgao{DORSEL_ORGAO_EMISSOR, pnCaptura, 739, 9, 101};
  Escolha cbUFIdentidade{DORSEL_UF, pnCaptura, 741, Estados(), 102};
  CampoData edExpedicao{DORSEL_DATA_EMISSAO_RG, pnCaptura, 738, 103};
  CampoData edNascimento{DORSEL_DATA_NASCIMENTO, pnCaptura, 742, 59};
  Escolha cbSexo{DORSEL_SEXO, pnCaptura, 743, {"F", "M"}, 104};
  Maiusculas edNomeMae{DORSEL_NOME_MAE, pnCaptura, 745, 60, 105};
  Maiusculas edEndereco{DORSEL_ENDERECO, pnCaptura, 591, 60, 60};
  Maiusculas edBairro{DORSEL_BAIRRO, pnCaptura, 597, 20, 65};
  Maiusculas edCidade{DORSEL_CIDADE, pnCaptura, 746, 40, 106};
  Escolha cbUF{DORSEL_UF_ENDERECO, pnCaptura, 747, Estados(), 107};
  Campo<MaskEdit> edCep{DORSEL_CEP, pnCaptura, Msg(596), "99999-999;0;_", Msg(66), PermiteNumerico_BS_Enter};
  CampoDigitos edDDDRes{DORSEL_DDD, pnCaptura, 748, 4, 12};
  Ligado<MaskEdit> edTelResid{DORSEL_TELEFONE, pnCaptura, kTelefone, Msg(98), PermiteNumerico_BS_Enter};
  CampoDigitos edRamalRes{DORSEL_RAMAL_RESIDENCIAL, pnCaptura, 750, 4, 108};
  CampoDigitos edDDDCom{DORSEL_DDD_COMERCIAL, pnCaptura, 749, 4, 12};
  Ligado<MaskEdit> edTelCom{DORSEL_TELEFONE_COMERCIAL, pnCaptura, kTelefone, Msg(99), PermiteNumerico_BS_Enter};
  CampoDigitos edRamalCom{DORSEL_RAMAL_COMERCIAL, pnCaptura, 750, 4, 108};
  CampoOperador edMatrOper{pnCaptura};
  CampoDigitos edMatrConf{DORSEL_MATRICULA_CONFERENTE, pnCaptura, 753, 6, 111};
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
