// The numbers by which the POS says what it wants, and the client which part of a module serves it.
#pragma once

#include "common/field_access.h"

// The function code of a request, in KALVOR_FUNCAO. Which commands have it says hostlink/definitions/pdv.ini.
enum Pedido {
  kPedidoModulo,  // "Modulo.ini" says whose command it is
  kPedidoADM,
  kPedidoCheque,
  kPedidoVenda,
  kPedidoCancela,
  kPedidoConfirma,
  kPedidoDesfaz,
  kPedidoPreAutoriza,
  kPedidoMirto = 12,
  kPedidoCorrespondente,  // of a bank
  kPedidoEncerra = 19,
  kPedidoCartaoProprietario,
  kPedidoEstaVivo,
  kPedidoSCCard = 32,
  kPedidoPinpad,
  kPedidoConsultaBins,
  kPedidoConfirmaLista = 36,
  kPedidoDesfazLista,
  kPedidoEncaminha = 39,
  kPedidoCombustivel = 43,
  kPedidoCodigo = 51,
  kPedidoGift = 56,
  kPedidoTalvik = 59,
  kPedidoSGF = 65,
  kPedidoContrataCartao = 70,
  kPedidoConsultaCredito = 74,
};

enum Rotina {  // the entries of a module (common/module.h), for CarregaModulos
  kExecutaVenda = 1,
  kExecutaFuncaoADM,
  kExecutaConsultaCheque,
  kExecutaPreAutorizacao,
  kExecutaMirto,
  kExecutaGenerico,
  kRealizaConsultaMenuOutros,
  kRealizaConsultaMenuOutrosMarlo,
  kRealizaBaixaTecnica,
  kVerificaRealizaBaixaTecnica,
  kExecutaConsultaCredito,
};

enum FuncaoADM {  // the parameter of ExecutaFuncaoADM. Some modules have further ones: modules/rambel/buttons.cpp
  kFuncaoOutras,
  kFuncaoCancela,
  kFuncaoReimprime,
};

enum FuncaoGift {  // further parameters of the gift module; which entry takes which: modules/gift/gift/entries.cpp
  kGiftVende = 28,
  kGiftAtiva = 31,
  kGiftCancelaAtivacao = 39,
  kGiftVendeFastPin,
  kGiftDevolveFastPin,
  kGiftCiaGroup = 49,
  kGiftOGloba,
  kGiftVendePin,
};

enum FuncaoIvro {  // the flows of the top-up module
  kIvroCelular,
  kIvroPinJogos = 22,
  kIvroPinRecarga = 27,
  kIvroOutrosProdutos = 32,
};

enum TipoVenda {  // KALVOR_TIPO_VENDA
  kVendaCredito,
  kVendaDebito,
  kVendaCreditoEmConta,  // only its cancellation: the payment is kVendaCreditoNoBanco
  kVendaDebitoEmConta,   // nobody here: paid as kVendaDebitoNoBanco, cancelled as kVendaDebito
  kVendaPrivateLabel,
  kVendaCheque,
  kVendaDebitoFrota,  // fuel and other products
  kVendaCreditoFrota,
  kVendaCreditoNoBanco = 10,  // a bill, an account or a top-up, with a card that the bank's own host takes
  kVendaDebitoNoBanco,
  kVendaCreditoFininvest,
  kVendaDebitoFininvest,
  kVendaGift = 20,
  kVendaPeloChip = 99,  // the card's application says whether it is credit or debit
};
inline long long TipoDeVenda() { return NumeroDe(KALVOR_TIPO_VENDA, -1); }  // an empty field is no credit sale
