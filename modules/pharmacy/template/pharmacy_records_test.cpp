#include "modules/pharmacy/template/pharmacy_records.h"

#include "fakes/fakes.h"

namespace farmacia {
namespace {

using PharmacyRecordsTest = fakes::FormTest;
constexpr unsigned kCodigo = DORSEL_PRODUTO_CODIGO, kQtde = DORSEL_PRODUTO_QTD;

TEST_F(PharmacyRecordsTest, ARuleSaysWhatBecomesOfBlanks) {
  const struct {
    ColunaRegistro coluna;
    std::string registro, gravado;
  } cases[] = {
      {{4, kCodigo}, " 12 9", "12"},
      {{4, kCodigo}, "    ", "do POS"},
      {{4, kCodigo}, {"1\0002", 3}, "1"},
      {{4, kCodigo, kAparada, "0000"}, "    ", "0000"},
      {{4, kCodigo, kSempre}, "    ", ""},
      {{4, kCodigo, kComBrancos}, " 12 ", " 12 "},
      {{4, kCodigo, kComBrancos}, "    ", "do POS"},
      {{4, kCodigo, kComoEstiver, "0"}, "    ", "    "},
      {{4, kCodigo, kComoEstiver, "0"}, "", "0"},
      {{0, kCodigo, kAparada, "0"}, "77", "0"},
  };
  for (auto& [coluna, registro, gravado] : cases) {
    Grava(kCodigo, "do POS");
    Leitor(registro).Grava({&coluna, 1});
    EXPECT_EQ(LeCampo(kCodigo), gravado) << '"' << registro << '"';
  }
}
TEST_F(PharmacyRecordsTest, ARecordThatPromisesTooMuchEndsWithItsData) {
  constexpr ColunaRegistro kItem[] = {{3, kCodigo}, {1}, {2, kQtde}};
  for (auto cortado : {Leitor::kFicaDeFora, Leitor::kValeOQueVeio}) {
    Leitor registro{
        "09"
        "111-01"
        "222-  "
        "333"};
    int itens = registro.GravaItens(kItem, registro.Quantidade(2, DORSEL_QTD_PRODUTOS), cortado);
    EXPECT_EQ(itens, cortado == Leitor::kFicaDeFora ? 2 : 3);
    EXPECT_EQ(LeCampo(kCodigo, 2), cortado == Leitor::kFicaDeFora ? "" : "333");
    EXPECT_EQ(LeCampo(DORSEL_QTD_PRODUTOS) + LeCampo(kCodigo, 1) + LeCampo(kQtde) + LeCampo(kQtde, 1), "0922201");
  }
  for (auto* quantidade : {"", "00", "-1", "AB"})
    EXPECT_EQ(Leitor(quantidade).Quantidade(2, DORSEL_QTD_MEDICAMENTOS), 0);
  EXPECT_EQ(LeCampo(DORSEL_QTD_MEDICAMENTOS), "");
}

TEST_F(PharmacyRecordsTest, ATagCountsOnlyAtTheStartOfAnItem) {
  Grava(KALVOR_SERVICO_5, "CRM:1;PRODX:Id=1,VD=50,D= SAL ,Q=2;Q=3,Id=7;TEL:1;");
  auto medicamentos = TrataServico5();
  GravaDadosServico5(medicamentos);
  GravaMedicamentos(medicamentos, kNomeDoMedicamento, 4);
  EXPECT_EQ(LeCampo(DORSEL_QTD_PRODUTOS), "2");
  EXPECT_EQ(LeCampo(DORSEL_PRODUTO_VALOR_SUBSIDIADO), "50");
  EXPECT_EQ(LeCampo(DORSEL_PRODUTO_NOME, 4), "SAL");
  EXPECT_EQ(LeCampo(kCodigo) + LeCampo(kQtde) + LeCampo(kCodigo, 1) + LeCampo(kQtde, 1), "1273");
}
TEST_F(PharmacyRecordsTest, TheListOfAReplyTakesThePlaceOfTheRequests) {
  const struct {
    Medicamentos resposta;
    std::string codigos, precos, quantidades, numeroEValor;
  } cases[] = {
      {{}, "11,22,33", "100,200,300", "5,5,5", "3,600"},  // no list: the whole is approved
      {{"Id=0011,Q=4", "Id=22", "Id=33,VL=280,Q=5"}, "0011,22,33", "100,200,280", ",5,", "3,"},
      {{"Id=11", "Id=22,Q=05", "Id=33,Q=5"}, "11,22,33", "100,200,300", "5,,", "3,600"},
      {{"Id=11,VL=90", "Id=22", "Id=33"}, "11,22,33", "90,200,300", "5,5,5", "3,"},
      {{"Id=22,Q=5", "Q=5"}, "22,22,", ",200,", ",,", "2,"},
  };
  for (auto& c : cases) {
    for (unsigned i = 0; i < 3; ++i) {
      Grava(kCodigo, 11 * (i + 1), i);
      Grava(DORSEL_PRODUTO_PRECO_LIQUIDO, std::to_string(i + 1) + ",00", i);
      Grava(DORSEL_PRODUTO_QTD_APROVADA, 5, i);
    }
    Grava({{DORSEL_QTD_MEDICAMENTOS, 3}, {DORSEL_VALOR_TOTAL, 600}});
    GravaDadosServico5(c.resposta);
    auto lista = [](unsigned campo) {
      return RemoveFormato(LeCampo(campo)) + "," + RemoveFormato(LeCampo(campo, 1)) + "," +
             RemoveFormato(LeCampo(campo, 2));
    };
    EXPECT_EQ(lista(kCodigo), c.codigos);
    EXPECT_EQ(lista(DORSEL_PRODUTO_PRECO_LIQUIDO), c.precos);
    EXPECT_EQ(lista(DORSEL_PRODUTO_QTD_APROVADA), c.quantidades);
    EXPECT_EQ(LeCampo(DORSEL_QTD_MEDICAMENTOS) + "," + LeCampo(DORSEL_VALOR_TOTAL), c.numeroEValor);
  }
}
TEST_F(PharmacyRecordsTest, AListWithAHoleIsNone) {
  for (auto* servico : {"PRODX:Id=1;;Id=2;", "PRODX:;", "CRM:1;"}) {
    Grava(KALVOR_SERVICO_5, servico);
    GravaDadosServico5(TrataServico5());
    EXPECT_EQ(LeCampo(DORSEL_QTD_PRODUTOS) + LeCampo(kCodigo), "") << servico;
  }
}

}  // namespace
}  // namespace farmacia
