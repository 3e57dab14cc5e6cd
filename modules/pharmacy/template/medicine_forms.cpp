#include "modules/pharmacy/template/medicine_forms.h"

namespace farmacia {

// ---- the answer

void GravaConvenio() {
  constexpr ColunaRegistro kConvenio[] = {
      {14, DORSEL_NUM_CONVENIO, kComBrancos}, {8, DORSEL_COMPLEMENTO_CONVENIO, kComBrancos}};
  Leitor{ServicoA()}.Grava(kConvenio);
}

// ---- code and list

TFrmAutoriz_Trn::TFrmAutoriz_Trn(const Rede& rede, int subfuncao, int titulo, const TDescritorTransacao& trn)
    : TFrmTrnFarmacia(titulo, trn), rede(rede), subfuncao_(subfuncao) {}
bool TFrmAutoriz_Trn::GravaCamposKalvor() {
  Grava({{KALVOR_REDE_DESTINO, rede.codigo}, {KALVOR_SUBFUNCAO, subfuncao_}});
  if (rede.grupo) Grava(KALVOR_GRUPO_PAGAMENTO, rede.grupo);
  return TFrmTrnFarmacia::GravaCamposKalvor();
}

bool TFrmAutoriz_Trn::GravaServicoX(Colunas item) {
  Leitor registro{RegistroServicoX()};
  registro.Le(1);
  int quantos = registro.Quantidade(2);
  constexpr ColunaRegistro kInicio[] = {{1}};  // of a medicine, which the record may cut
  auto medicamento = registro;
  for (int i = 0; i < quantos && medicamento.Cabe(kInicio); ++i, medicamento.Pula(item))
    if (Trim(medicamento.Espia(0, item.front().tamanho)).empty() && ItensNoCampo(DORSEL_PRODUTO_CODIGO) > 0)
      return DesfazValorParcial(1593, ""), false;
  int itens = registro.GravaItens(item, quantos, Leitor::kValeOQueVeio);
  return itens > 0 && Grava(DORSEL_QTD_PRODUTOS, itens);
}

bool TFrmComLista_Trn::CapturaMedicamentos(unsigned campoQuantidade) {
  if (!CabeListaDoPos() || !TrataListaMedicamentos()) return false;
  Repete(NumeroDe(campoQuantidade));
  return true;
}

// ---- sale and cancellation

TFrmVen_Trn::TFrmVen_Trn(const Rede& rede, const TDescritorTransacao& trn) : TFrmComLista_Trn(rede, kVenda, 533, trn) {
  edCupomFiscal.OnKeyPress = edQtdMedic.OnKeyPress = rede.teclas;
}

TFrmCncEscopo_Trn::TFrmCncEscopo_Trn(const Rede& rede, const TDescritorTransacao& trn)
    : TFrmComLista_Trn(rede, kCancelamento, 536, trn) {
  edDtTransacao.ateHoje = false;
  edNumeroPDV.OnKeyPress = edCupomFiscal.OnKeyPress = edQtdMedic.OnKeyPress = rede.teclas;
  cbEscopo.Hint = Msg(120);
  cbEscopo.OnKeyPress = &TFrmCncEscopo_Trn::cbEscopoKeyPress;
  cbEscopo.OnChange = &TFrmCncEscopo_Trn::cbEscopoChange;
}
void TFrmCncEscopo_Trn::IniciaCamposForm() {
  TFrmComLista_Trn::IniciaCamposForm();
  if (!Parcial()) edQtdMedic.Abre();
  cbEscopoChange();
}
void TFrmCncEscopo_Trn::cbEscopoKeyPress(char& tecla) {  // an item that begins with its number is chosen by it
  for (auto& item : cbEscopo.Items)
    if (item.Text.starts_with(tecla) && std::isdigit(std::uint8_t(tecla))) cbEscopo.ItemIndex = item.Value;
  cbEscopoChange();
}
bool TFrmCncEscopo_Trn::CompletaMensagem() {
  if (Parcial()) return CapturaMedicamentos(DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO);
  pDescritorTrn[KALVOR_REPETIDOR] = {};
  return Grava(DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO, "");  // one that the POS has left there is no part of it
}

// ---- the list

static std::array<ColunaLista, 2> CodigoEQuantidade(unsigned quantidade, unsigned doPos) {
  return {{{.campo = DORSEL_PRODUTO_CODIGO,
               .rotulo = TextoLista("Código.:"_w),
               .dica = 127,
               .cabecalho = TextoLista("       Código"_w),
               .largura = 130,
               .maximo = 13,
               .teclas = SoDigitosEPontuacao,
               .vazio = 853},
      {.campo = quantidade,
          .doPos = doPos,
          .rotulo = "Quantidade.:",
          .dica = 126,
          .cabecalho = "   Quantidade",
          .largura = 100,
          .maximo = 2,
          .teclas = SoDigitosEPontuacao,
          .regra = {AcimaDeZero, 852}}}};
}
TFrmListaSimples::TFrmListaSimples(unsigned quantidadeVendida, unsigned doPos)
    : TFrmCapturaLista(535,
          CodigoEQuantidade(Devolucao() ? unsigned{DORSEL_PRODUTO_QTD_PRESCRITA} : quantidadeVendida, doPos),
          Devolucao() ? DORSEL_QTD_MEDICAMENTOS_CANCELAMENTO : DORSEL_QTD_PRODUTOS) {
  BotoesSimples();
  btRetorna.Caption = Msg(554);
  sgListaProduto.Columns[0].Width = 70;
  sgListaProduto.Cell(0, 0) = "     Item";
}

}  // namespace farmacia
