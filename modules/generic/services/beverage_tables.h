// The two files of the beverage programme: the products with a discount, and what the customer at the till has had.
#pragma once

#include "modules/generic/services/services.h"

namespace generico {

// Each has a section for each product, whose values are scrambled.
constexpr auto kProdutosAmbev = "ProdutosAmbev.ini", kClienteAmbev = "AmbevSecaoCorrente.ini";
constexpr auto kOpcoesAmbev = "Ambev2", kDadosProduto = "DadosProduto", kDadosOnLine = "DadosProduto_OnLine";
constexpr auto kRedeAmbev2 = "245";

constexpr TLinhas TrnAmbev{TrnServico, {KALVOR_SUBFUNCAO}};
constexpr TDescritorTransacao TrnConsultaCPF{
    240, CONSULTA, TrnAmbev, {DORSEL_CPF_CNPJ, {KALVOR_FORNECEDORES, "VRSTAB:"}, {KALVOR_CONTINUA_TRN, "CONT:"}}};

std::string DadosDoProduto(const std::string& codigo);  // "1:150:1:6:"; empty: it has no discount
bool VerificaSePossuiProdutosComDesconto();             // one of the POS's list has
bool VerificaSeCargaTabelasHabilitada(const std::string& motivo = {});
bool GravaVersaoTabelaProdutosAmbev2ST();  // for the next message
void TrataListaProdutosAmbev2();           // the reply's list: into the two files, and into fields of the answer
void GravaTipoDesconto(long long tipo, unsigned ocorrencia = 0);

void EsqueceClienteAmbev();
std::string GravaNsuDaConsulta();  // the number that the POS sends back with each product

// What a request about products must bring. False: the POS has its answer.
bool ExigeClienteAmbev(const std::string& rotina);
bool ExigeProdutoEQuantidade(const std::string& rotina);
bool ExigeNsuDaConsulta();
bool NegaAmbev(int codigo, int mensagem);  // with a negative code; false

}  // namespace generico
