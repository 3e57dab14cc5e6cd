// The consultations, message 96. They differ by values, and some by a few edits of their own.
#pragma once

#include "modules/loyalty/ymmel/forms.h"

namespace ymmel {

struct Consulta {
  const char* form;  // its name, for the audit
  int titulo;
  const TDescritorTransacao& trn;
  enum Chave { kCartao, kCPF, kOutra } chave;
  // The head of the message, where the POS says nothing else. With a product it is a generic consultation, whose kind
  // the POS cannot change.
  const char *tipo, *entrada, *produto;
  Tela* tela;

  int Abre() const;
};
extern const Consulta kValor, kExtratoCartao, kExtratoCPF, kMilhasCartao, kMilhasCPF, kMiniExtratoCartao,
    kMiniExtratoCPF, kFaturaCartao, kFaturaCPF, kLivreCartao, kLivreCPF, kOcorrencia, kCancOcorrencia, kInclusao,
    kAlteracao;

inline constexpr TDescritorTransacao TrnConsulta{96, CONSULTA,
    {KALVOR_REDE_DESTINO, KALVOR_HORA_ADM, KALVOR_GRUPO_PAGAMENTO, DORSEL_CODIGO_PAGAMENTO, DORSEL_INDICADOR_CONSULTA}};
inline constexpr TDescritorTransacao TrnConsultaGenerica{
    96, CONSULTA, TrnConsulta, {{DORSEL_CODIGO_CONSULTA, JUNTO}, {DORSEL_TIPO_ENTRADA_CLIENTE, JUNTO}}};

class TFrmYmmel_Adc : public TFrmAdc_Mod<TFrmYmmel_TrnMod> {
 public:
  const Consulta& consulta = *Estado<TYmmelMain>().consulta;
  std::optional<CampoCartao> edCartao;
  std::optional<CampoCPF> edCPF;

  TFrmYmmel_Adc();
  void FormCreate() override;
  bool GravaCamposKalvor() override;

 protected:
  std::string TipoConsulta = consulta.tipo, TipoEntrada = consulta.entrada, CodigoConsulta;
  bool gravaValidade = consulta.chave == Consulta::kCartao;
};

}  // namespace ymmel
