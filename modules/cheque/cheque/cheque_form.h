// The data screen of every consultation and guarantee. Its option says which fields are open, needed, and how long.
#pragma once

#include "modules/cheque/cheque/cheque_list.h"
#include "modules/cheque/cheque/cheque_record.h"

namespace cheque {

struct DadosDoCheque : DadosCheque {
  DadosDoCheque(Panel& painel, const Opcao&);  // with the option's lengths
  PrimeiraLinha Itens() const;
};
// Today, or the date that the POS has sent, locked
void PropoeData(Edit&, unsigned campo);
// The end of a check that fails opens the edit, also one that the POS has filled.
bool Exige(TFrmMod&, ItemCheque&, std::size_t minimo = 1);
// Shows the document whatever the host has said, and tells its kind as the POS and the host know it.
struct DocumentoDoEmitente : Documento {
  explicit DocumentoDoEmitente(Panel& painel);
  bool Valida(modelo::TFrmMod&) override;
  bool Grava() override;
  const char* TipoNoHost() const;  // empty without a kind
};

class TFrmChq_Trn : public TFrmTrn_Mod {
 public:
  Label lbData{pnCaptura, Msg(586)};
  MaskEdit edData{pnCaptura, DATA, Msg(6)};
  Label lbQtdChq{pnCaptura, "Qtde. Cheques:"};
  QtdCheques edQtdChq{pnCaptura, [this](int quantos) { return ColetaLista(quantos); }};
  DadosDoCheque dados{pnCaptura, opcao};
  DocumentoDoEmitente documento{pnCaptura};
  Panel pnEmitente{pnCaptura};
  Label lbCodArea{pnEmitente, Msg(1710)};
  Ligado<Edit> edCodArea{DORSEL_CODIGO_AREA, pnEmitente, 2, Msg(1712), PermiteNumerico_BS_Enter};
  Label lbEmitente{pnEmitente, Msg(579)};
  Ligado<Edit> edEmitente{DORSEL_IDENTIFICADOR, pnEmitente, opcao.tmEmitente, Msg(71)};
  Label lbAberturaCC{pnEmitente, Msg(581)};
  Ligado<MaskEdit> edAberturaCC{DORSEL_DATA_ABERTURA_CONTA, pnEmitente, "!99/9999;1;_", Msg(72)};
  Label lbCodFacilitador{pnEmitente, Msg(786)};
  Ligado<Edit> edFacilitador{DORSEL_CODIGO_SUPERVISOR, pnEmitente, opcao.tmFacilit, Msg(125), PermiteNumerico_BS_Enter};
  Label lbRG{pnEmitente, Msg(580)};
  Ligado<Edit> edRG{DORSEL_CRM, pnEmitente, opcao.tmRG, Msg(42)};
  Label lbDtNascimento{pnEmitente, Msg(585)};
  Ligado<MaskEdit> edDtNascimento{DORSEL_DATA_NASCIMENTO, pnEmitente, DATA, Msg(59)};
  Label lbDDD{pnEmitente, Msg(582)};
  Ligado<Edit> edDDD{DORSEL_DDD, pnEmitente, opcao.tmddd, Msg(12), PermiteNumerico_BS_Enter};
  Label lbTelefone{pnEmitente, Msg(583)};
  Ligado<Edit> edTelefone{DORSEL_TELEFONE, pnEmitente, opcao.tmTelefone, Msg(13), PermiteNumerico_BS_Enter};
  Label lbCEP{pnEmitente, Msg(596)};
  Ligado<MaskEdit> edCEP{DORSEL_CEP, pnEmitente, "99999-999;1;_", Msg(66)};

  void IniciaCamposForm() override;
  bool ValidaCamposForm() override;
  bool GravaCamposKalvor() override;

 protected:
  void GravaCheques70() override;
  void GravaCheques(int quantos);  // date, amount and record of each, and how often their group is sent
  void GravaTipoPessoaNoHost();

 private:
  void Configura_Consulta();
  void PreencheCheque();
  bool ColetaLista(int quantos);
  bool ValidaCheque();
  bool Garante() const { return !SoPergunta(pDescritorTrn); }  // and so the cheque may not be left out
  bool ValidaEmitente();
  void GravaEmitente();
  std::string TipoEntradaCheque() const;

  bool bTrataEntradaCMC7Manual = false;  // BEWARE: the line was read at the POS, not typed
  std::vector<Edit*> deUmSoCheque_;      // the open edits whose place a list takes
  std::string valorDaLista_;
};

}  // namespace cheque
