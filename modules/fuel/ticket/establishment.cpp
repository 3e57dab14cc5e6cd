// The station's name and address, asked once a day, and the blank receipt for a sale by hand that they head.
#include "modules/fuel/ticket/ticket.h"

namespace ticket {

constexpr auto kSecao = "Accor", kUltima = "UltimaSolicitacao";
constexpr std::pair<const char*, const char*> kDados[] = {{"NomeFantasiaEstabelecimento", "1110:"},
    {"EnderecoEstabelecimento1", "1150:"}, {"EnderecoEstabelecimento2", "1151:"}};

constexpr TDescritorTransacao TrnDadosEstabelecimento{240, CONSULTA, {"41", KALVOR_HORA_ADM, "100", "31"}};

bool SolicitaDadosEstabelecimento(Label* lbMensagem) {
  IniFile ini("Cliente.ini");
  auto hoje = DateText(Today(), ""), agora = hoje + HoraAtual(), ultima = ini.Text(kSecao, kUltima);
  if (ultima.starts_with(hoje)) return true;

  bool conhece = true;
  if (AutorizaTransacao(TrnDadosEstabelecimento, lbMensagem) == 0) {
    if (ProcuraServicoEx(KALVOR_REGISTROS_Q, 'Q', "029").empty()) return true;
    ini.Set(kSecao, kUltima, agora);
    for (auto [chave, tag] : kDados) ini.Set(kSecao, chave, CopiaSubStringDelimitador(ServicoQ("029"), tag, ";"));
  } else {
    conhece =
        !ultima.empty() && std::ranges::none_of(kDados, [&](auto& d) { return ini.Text(kSecao, d.first).empty(); });
  }
  Grava({{DORSEL_STATUS_TRANSACAO, "255"}, {DORSEL_MENSAGEM_OPERADOR, Msg(801)}});
  KalvorLimpaCamposCodRespTrivo();
  return conhece;
}

static void MontaBoletoManualTarmel(const char* via, std::vector<std::string>& linhas) {
  IniFile ini("Cliente.ini");
  linhas.push_back(via);
  for (auto& dado : kDados) linhas.push_back(ini.Text(kSecao, dado.first));
  linhas.insert(linhas.end(),
      {Formata("ESTAB: %s TERM: %s", {ini.Text("CLIENTTRIVO", "Empresa"), ini.Text("CLIENTTRIVO", "Terminal")}),
          "------  TRANSACAO MANUAL  -------", "   /   /         :", "COD AUTORIZACAO:", "CARTAO:", "PLACA VEICULO:",
          "NOME USUARIO:", " ", "No DOC RG/CPF/CIU:", " ", "PRODUTO VENDIDO:", "VALOR:", "NOME FRENTISTA:", " ", " ",
          " ", Replicate('_', 38), "          ASSINATURA USUARIO", "   ----- TRANSACAO AUTORIZADA -----",
          "   -- VIA CENTRAL DE ATENDIMENTO --"});
}

bool ImprimeBoletoManualTarmel() {
  return Gravando([] {
    std::vector<std::string> linhas;
    MontaBoletoManualTarmel("TICKET VIA ESTABELECIMENTO", linhas);
    Grava(KALVOR_LINHAS_PRIMEIRA_VIA, linhas.size());
    MontaBoletoManualTarmel("TICKET VIA CLIENTE", linhas);
    GravaLinhasDoCupom(linhas);
    KalvorAtribuiCamposCodRespTrivo(0);
    return true;
  });
}

}  // namespace ticket
