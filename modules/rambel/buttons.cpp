// The buttons that exist, in the order in which they are offered.
#include "modules/rambel/rambel.h"

namespace rambel {

constexpr TBotoes kAdministrativos[] = {
    {"Carga de Celular", "btCargaCelular", "9997", kExecutaGenerico, kIvroCelular},
    {"Abrel", "btRecargaAbrel", "0126", kExecutaGenerico, 0},
    {"Troco Surpresa", "btTrocoSurpresa", "0082", kExecutaGenerico, 0},
    {"Cierre del Lote BOD", "btFechamentoLoteBOD", "0143", kExecutaFuncaoADM, 8},
    {"Cierre del Lote BBVA", "btFechamentoLoteBBVA", "0096", kExecutaFuncaoADM, 8},
    {"Cierre del Lote BMV", "btFechamentoLoteBMV", "0123", kExecutaFuncaoADM, 8},
    {"Canc Garantia Cheque BBVA", "btCancGarantChequeBBVA", "9999", kExecutaFuncaoADM, kFuncaoCancela},
    {"Venda Milhagem Varko", "btVendaMilhagemVarko", "0045", kExecutaGenerico, 0},
    {"Canc Venda Milhagem Varko", "btCancVendaMilhagemVarko", "0045", kExecutaFuncaoADM, 8},
    {"Venda Pin de Jogos", "btVendaPinJogos", "9997", kExecutaGenerico, kIvroPinJogos, kSemRecarga},
    {"Outras Funções Adm Argentina"_w, "btOutrasFuncoesAdmArgentina", "9989", kExecutaFuncaoADM, 9},
    {"Outras Funções Adm Platco"_w, "btOutrasFuncoesAdmPlatco", "9989", kExecutaFuncaoADM, 9},
    {"Venda Pin de Recarga", "btVendaPinRecarga", "9997", kExecutaGenerico, kIvroPinRecarga, kSemRecarga},
    {"Cierre del Lote Corriente CredVenezuela", "btFechamentoLoteCredVenezuela", "0057", kExecutaFuncaoADM, 8},
    {"Ativação GiftCard"_w, "btAtivacaoGiftCard", "9987", kExecutaFuncaoADM, kGiftAtiva},
    {"Recarga Outros Produtos", "btRecargaOutrosProdutos", "9997", kExecutaGenerico, kIvroOutrosProdutos, kComRecarga},
    {"Tevri Fidelidade BR Premmia", "btTevriFidelidadeBrPremmia", "0208", kExecutaGenerico, 0},
    {"CIAGROUP GIFT", "btMenuCiaGroupGift", "9987", kExecutaGenerico, kGiftCiaGroup},
    {"InComm-Venda FastPin", "btHabilitaVendaFastPin", "9987", kExecutaFuncaoADM, kGiftVendeFastPin},
    {"InComm-Retorno FastPin", "btHabilitaRetornoFastPin", "9987", kExecutaFuncaoADM, kGiftDevolveFastPin},
    {"Fidelidade-SGF", "btHabilitaFidelidadeSGF", "9984", kExecutaFuncaoADM, 42},
    {"BrazilianCard", "btHabilitaBrazilianCard", "9985", kExecutaGenerico, 46},
    {"Epay-Consultas e Venda Produtos Pin", "btHabilitaEpayConsultaVendaProdutosPin", "9987", kExecutaFuncaoADM,
        kGiftVendePin},
    {"Tricard-Adesão de Seguro"_w, "btHabilitaTricardAdesaoSeguro", "0052", kExecutaFuncaoADM, 57, kComCartao},
    {"Wayup - Prospecção de Portador"_w, "btHabilitaProspeccaoPortador", "0277", kExecutaFuncaoADM, 59},
    {"Tricard-Cancelamento da Adesão de Seguro"_w, "btHabilitaTricardCancAdesaoSeguro", "0052", kExecutaFuncaoADM, 60,
        kComCartao},
};
constexpr TBotoes kVendas[] = {
    {"Celular(VAPPT)", "btWimbo", "0153", kExecutaVenda, 0},
    {"StarFiche", "btStarFiche", "0178", kExecutaVenda, 0, kComCartao, kVendaDebito},
    {"CompreMax", "btCompreMax", "0195", kExecutaVenda, 0, kComCartao},
    {"Fidelidade-SGF", "btSGF", "9984", kExecutaVenda, 42},
};
constexpr TBotoes kCancelamentos[] = {
    {"Celular(VAPPT)", "btWimbo", "0153", kExecutaFuncaoADM, kFuncaoCancela},
    {"StarFiche", "btStarFiche", "0178", kExecutaFuncaoADM, kFuncaoCancela, kComCartao, kVendaDebito},
    {"CompreMax", "btCompreMax", "0195", kExecutaFuncaoADM, kFuncaoCancela, kComCartao},
    {"Cancelamento Ativação GiftCard"_w, "btCancelamentoAtivacaoGiftCard", "9987", kExecutaFuncaoADM,
        kGiftCancelaAtivacao},
};

constexpr std::span<const TBotoes> Botoes = kAdministrativos, BotoesVenda = kVendas,
                                   BotoesCancelamento = kCancelamentos;

}  // namespace rambel
