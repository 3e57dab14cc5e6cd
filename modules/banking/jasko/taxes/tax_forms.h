// What the three slips say. Whatever the POS has sent of it is shown and locked. The checks have an order of their own,
// which is not that of the controls.
#pragma once

#include "modules/banking/jasko/taxes/taxes.h"

namespace jasko {

// ---- controls

struct ValorDoTributo : Rotulo, Ligado<EditValor> {  // 0,00 from the POS is not locked
  ValorDoTributo(Panel& painel, unsigned campo, const char* rotulo, const char* dica = "", int tamanho = 12)
      : Rotulo(painel, rotulo), Ligado(campo, painel, tamanho, dica) {}
  void Preenche() override {
    Ligado::Preenche();
    Enabled = Numero(Centavos(), 0) == 0;
  }
  bool AcimaDeZero(TFrmMod& form) { return Numero(Centavos(), 0) > 0 || form.Recusa(Text().empty() ? 26 : 790, *this); }
};

struct DataDoTributo : Rotulo, Ligado<MaskEdit> {
  DataDoTributo(Panel& painel, unsigned campo, const char* rotulo, const char* dica, const char* mascara = DATA)
      : Rotulo(painel, rotulo), Ligado(campo, painel, mascara, dica) {}
  bool Valida(modelo::TFrmMod& form) override { return !Enabled || ParseDate(Valor()) || form.Recusa(787, *this); }
};

struct CodigoSegurancaOpcional : CodigoSeguranca {  // left empty, what was typed with the card holds
  using CodigoSeguranca::CodigoSeguranca;
  bool Grava() override { return Text().empty() || CodigoSeguranca::Grava(); }
};

inline constexpr auto kDicaReceita = "Forneça o Código da Receita que está sendo paga."_w;
inline constexpr auto kDicaPrincipal = "Forneça o valor principal da Receita."_w;
inline constexpr auto kDicaMulta = "Forneça o valor da multa."_w;

// ---- slips

struct TFrmPgtGrupo4_TrnVlJuros : TFrmTrn_Mod {
  Panel pnInicio{pnCaptura}, pnTributo{pnCaptura}, pnFim{pnCaptura};
  ValorDoTributo edValorJuros;
  ContaDoTributo cbTipoConta{pnFim};
  CodigoSegurancaOpcional EdCSeg;

  explicit TFrmPgtGrupo4_TrnVlJuros(bool debito, bool jurosNoFim = false)
      : edValorJuros(jurosNoFim ? pnFim : pnInicio, DORSEL_VALOR_JUROS, "Valor Juros:"),
        EdCSeg(jurosNoFim ? pnInicio : pnFim) {
    cbTipoConta.Visible = EdCSeg.Visible = debito;
    semCartao = !debito;
  }
};

struct TFrmPgtGrupo4_Darf : TFrmPgtGrupo4_TrnVlJuros {
  using TFrmPgtGrupo4_TrnVlJuros::TFrmPgtGrupo4_TrnVlJuros;
  static constexpr auto kContribuinte =
      Linhas({{DORSEL_PERIODO_APURACAO, 5}, DORSEL_TIPO_PESSOA, DORSEL_CPF_CNPJ, DORSEL_CODIGO_PLANO});
  static constexpr auto kValores = Linhas({KALVOR_VALOR_PRINCIPAL, DORSEL_VALOR_PONTOS});

  Contribuinte contribuinte{pnTributo};
  CodigoDoTributo edCodigoReceita{
      pnTributo, DORSEL_CODIGO_PLANO, "Código da Receita:"_w, 4, kDicaReceita, "Código da Receita inválido"_w};
  Panel pnAposReceita{pnTributo};
  DataDoTributo edPeriodoApuracao{pnTributo, DORSEL_PERIODO_APURACAO, "Período Apuração:"_w,
      "Forneça a Data da Ocorrência ou do Encerramento do Período Base."_w};
  Panel pnAposPeriodo{pnTributo};
  ValorDoTributo edValorPrincipal{pnTributo, KALVOR_VALOR_PRINCIPAL, "Valor Principal:", kDicaPrincipal};
  ValorDoTributo edValorMulta{pnTributo, DORSEL_VALOR_PONTOS, "Valor Multa:", kDicaMulta};

  bool ValidaCamposForm() override {
    return edValor.Valida(*this) && edPeriodoApuracao.Valida(*this) && contribuinte.Valida(*this) &&
           edCodigoReceita.Valida(*this) && edValorPrincipal.AcimaDeZero(*this) && cbTipoConta.Valida(*this);
  }
};

struct TFrmPgtGrupo4_DarfPreto : TFrmPgtGrupo4_Darf {
  static constexpr auto kQual = kDarfPreto;
  static constexpr auto kGuia =
      kContribuinte + Linhas({DORSEL_CODIGO_OCORRENCIA, {DORSEL_DATA_VENCIMENTO, 5}}) + kValores;

  CodigoDoTributo edNumeroReferencia{pnAposReceita, DORSEL_CODIGO_OCORRENCIA, "Número de Referência:"_w, 17,
      "Forneça o Número de Referência para o DARF."_w};
  DataDoTributo edVencimento{
      pnAposPeriodo, DORSEL_DATA_VENCIMENTO, "Vencimento:", "Informe a data de vencimento do documento."};

  explicit TFrmPgtGrupo4_DarfPreto(bool debito) : TFrmPgtGrupo4_Darf(debito) {
    auto pessoa = LeCampo(DORSEL_TIPO_PESSOA), documento = RemoveFormato(LeCampo(DORSEL_CPF_CNPJ));
    contribuinte.Escolhe(pessoa.empty()  ? Contribuinte::PessoaDe(documento)
                         : pessoa == "F" ? "F"
                                         : "J",
        !pessoa.empty());
    contribuinte.FixaDocumento(documento);
  }
  bool ValidaCamposForm() override { return TFrmPgtGrupo4_Darf::ValidaCamposForm() && edVencimento.Valida(*this); }
};

struct TFrmPgtGrupo4_DarfSimples : TFrmPgtGrupo4_Darf {
  static constexpr auto kQual = kDarfSimples;
  static constexpr auto kGuia = kContribuinte + Linhas({DORSEL_RECEITA_BRUTA, DORSEL_PERCENTUAL}) + kValores;

  ValorDoTributo edReceitaBruta{
      pnAposReceita, DORSEL_RECEITA_BRUTA, "Receita Bruta:", "Forneça o valor da receita bruta."_w};
  ValorDoTributo edPercentual{pnAposPeriodo, DORSEL_PERCENTUAL, "Percentual:", "Forneça o valor do percentual."_w, 5};

  explicit TFrmPgtGrupo4_DarfSimples(bool debito) : TFrmPgtGrupo4_Darf(debito) {
    if (LeCampo(DORSEL_TIPO_PESSOA) == "F") Limpa({DORSEL_TIPO_PESSOA});
    contribuinte.SoEmpresas();
    contribuinte.Escolhe("J", true);
    contribuinte.FixaDocumento(RemoveFormato(LeCampo(DORSEL_CPF_CNPJ)));
  }
  bool ValidaCamposForm() override {
    return TFrmPgtGrupo4_Darf::ValidaCamposForm() && edReceitaBruta.AcimaDeZero(*this) &&
           edPercentual.AcimaDeZero(*this);
  }
};

struct TFrmPgtGrupo4_GPS : TFrmPgtGrupo4_TrnVlJuros {
  static constexpr auto kQual = kGPS;
  static constexpr auto kGuia = Linhas({DORSEL_CODIGO_PAGAMENTO, DORSEL_COMPETENCIA, DORSEL_IDENTIFICADOR,
      DORSEL_VALOR_ENTRADA_ADM, DORSEL_VALOR_OUTRAS_ENTIDADES});

  CodigoDoTributo edCodigoPagamento{
      pnTributo, DORSEL_CODIGO_PAGAMENTO, "Código do Pagamento:"_w, 4, kDicaReceita, "Código do Pagamento inválido"_w};
  DataDoTributo edCompetencia{
      pnTributo, DORSEL_COMPETENCIA, "Competência:"_w, "Forneça a data da competência. (MM/AAAA)"_w, "!99/9999;1;_"};
  Identificador edIdentificador{pnTributo};
  ValorDoTributo edValorINSS{pnTributo, DORSEL_VALOR_ENTRADA_ADM, "Valor INSS:", kDicaPrincipal};
  ValorDoTributo edValorOutrasEntidades{
      pnTributo, DORSEL_VALOR_OUTRAS_ENTIDADES, "Valor Outras Entidades:", kDicaMulta};

  explicit TFrmPgtGrupo4_GPS(bool debito) : TFrmPgtGrupo4_TrnVlJuros(debito, debito) {}
  bool ValidaCamposForm() override {
    return edValor.Valida(*this) && edCodigoPagamento.Valida(*this) &&
           (!edCompetencia.Enabled || ParseDate("01" + edCompetencia.Valor()) ||
               Recusa(787, edCompetencia, bxWarning)) &&
           edIdentificador.Valida(*this) && edValorINSS.AcimaDeZero(*this) &&
           (!edValorOutrasEntidades.Text().empty() || Recusa(790, edValorOutrasEntidades)) && cbTipoConta.Valida(*this);
  }
};

}  // namespace jasko
