// The buttons that exist, in the order in which they are offered.
#include "modules/rambel/rambel.h"

namespace rambel {

constexpr int kVenda = 1, kADM = 2, kGenerico = 6;

constexpr TBotoes kAdministrativos[] = {
    {"Carga de Celular", "btCargaCelular", "9997", kGenerico, 0},
    {"Abrel", "btRecargaAbrel", "0126", kGenerico, 0},
    {"Troco Surpresa", "btTrocoSurpresa", "0082", kGenerico, 0},
    {"Cierre del Lote BOD", "btFechamentoLoteBOD", "0143", kADM, 8},
    {"Cierre del Lote BBVA", "btFechamentoLoteBBVA", "0096", kADM, 8},
    {"Cierre del Lote BMV", "btFechamentoLoteBMV", "0123", kADM, 8},
    {"Canc Garantia Cheque BBVA", "btCancGarantChequeBBVA", "9999", kADM, 1},
    {"Venda Milhagem Varko", "btVendaMilhagemVarko", "0045", kGenerico, 0},
    {"Canc Venda Milhagem Varko", "btCancVendaMilhagemVarko", "0045", kADM, 8},
    {"Venda Pin de Jogos", "btVendaPinJogos", "9997", kGenerico, 22, kSemRecarga},
    {"Outras Funções Adm Argentina"_w, "btOutrasFuncoesAdmArgentina", "9989", kADM, 9},
    {"Outras Funções Adm Platco"_w, "btOutrasFuncoesAdmPlatco", "9989", kADM, 9},
    {"Venda Pin de Recarga", "btVendaPinRecarga", "9997", kGenerico, 27, kSemRecarga},
    {"Cierre del Lote Corriente CredVenezuela", "btFechamentoLoteCredVenezuela", "0057", kADM, 8},
    {"Ativação GiftCard"_w, "btAtivacaoGiftCard", "9987", kADM, 31},
    {"Recarga Outros Produtos", "btRecargaOutrosProdutos", "9997", kGenerico, 32, kComRecarga},
    {"Tevri Fidelidade BR Premmia", "btTevriFidelidadeBrPremmia", "0208", kGenerico, 0},
    {"CIAGROUP GIFT", "btMenuCiaGroupGift", "9987", kGenerico, 49},
    {"InComm-Venda FastPin", "btHabilitaVendaFastPin", "9987", kADM, 40},
    {"InComm-Retorno FastPin", "btHabilitaRetornoFastPin", "9987", kADM, 41},
    {"Fidelidade-SGF", "btHabilitaFidelidadeSGF", "9984", kADM, 42},
    {"BrazilianCard", "btHabilitaBrazilianCard", "9985", kGenerico, 46},
    {"Epay-Consultas e Venda Produtos Pin", "btHabilitaEpayConsultaVendaProdutosPin", "9987", kADM, 51},
    {"Tricard-Adesão de Seguro"_w, "btHabilitaTricardAdesaoSeguro", "0052", kADM, 57, kComCartao},
    {"Wayup - Prospecção de Portador"_w, "btHabilitaProspeccaoPortador", "0277", kADM, 59},
    {"Tricard-Cancelamento da Adesão de Seguro"_w, "btHabilitaTricardCancAdesaoSeguro", "0052", kADM, 60, kComCartao},
};
constexpr TBotoes kVendas[] = {
    {"Celular(VAPPT)", "btWimbo", "0153", kVenda, 0},
    {"StarFiche", "btStarFiche", "0178", kVenda, 0, kComCartao, 1},
    {"CompreMax", "btCompreMax", "0195", kVenda, 0, kComCartao},
    {"Fidelidade-SGF", "btSGF", "9984", kVenda, 42},
};
constexpr TBotoes kCancelamentos[] = {
    {"Celular(VAPPT)", "btWimbo", "0153", kADM, 1},
    {"StarFiche", "btStarFiche", "0178", kADM, 1, kComCartao, 1},
    {"CompreMax", "btCompreMax", "0195", kADM, 1, kComCartao},
    {"Cancelamento Ativação GiftCard"_w, "btCancelamentoAtivacaoGiftCard", "9987", kADM, 39},
};

constexpr std::span<const TBotoes> Botoes = kAdministrativos, BotoesVenda = kVendas,
                                   BotoesCancelamento = kCancelamentos;

}  // namespace rambel
