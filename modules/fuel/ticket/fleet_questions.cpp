// What the card wants to know at the pump: driver, plate, meters, vehicle, and questions of its own.
#include <deque>

#include "modules/fuel/ticket/ticket.h"
#include "modules/templates/question_entry.h"

namespace ticket {
namespace {

struct Dado : Rotulo, Edit {  // shown when the card asks for it
  Dado(Panel& painel, bool pedido, int rotulo, int maximo, int dica, Event<Edit, char&> filtro = {})
      : Rotulo(painel, Msg(rotulo)), Edit(painel, maximo, Msg(dica), std::move(filtro)) {
    Visible = pedido;
  }
  std::string Valor() const { return Trim(Text()); }
};

// A code goes into lists, for the chip and for the host: it must not end its item there, nor swallow the next.
constexpr auto* kSemPontuacaoDeLista = Exceto<',', ';', '=', '"', '\'', '<'>;

// "PERG:7,ROTA,10101,1,6;". The text may hold commas itself.
TArrayPerguntas LePerguntas(const std::string& lista) {
  TArrayPerguntas perguntas;
  for (auto& item : Separa(lista, ";")) {
    auto partes = Separa(item, ",");
    auto n = partes.size();
    if (!item.starts_with("PERG:") || n < 5) continue;
    auto texto = partes[1];
    for (std::size_t i = 2; i < n - 3; ++i) texto += "," + partes[i];
    perguntas.push_back({partes[0].substr(5), Trim(texto), partes[n - 3], int(Numero(partes[n - 2], 0)),
        int(Numero(partes[n - 1], 0)), ""});
  }
  return perguntas;
}

// mrOk: the answers are in the fields. Otherwise they hold the refusal.
class TFrmCap_Perg : public TFrmColetaCampo_Mod<TFrmMod> {
 public:
  static bool VerificaColetaPerguntas() {
    auto flags = FlagsCaptura::Guardadas();
    return flags["MotDig"] || flags["Placa"] || flags["KM"] || flags["HR"] || flags["CodVeiculo"] ||
           flags.Texto("Perg");
  }

  TFrmCap_Perg() {
    constexpr std::size_t kLugares = 5;
    lbTitulo.Caption = Msg(1649);
    edPlaca.SetMask("lll-9a99;1;_");  // the newer plates have a letter in the fifth place
    for (auto& pergunta : LePerguntas(perguntas_.value_or("")))
      if (livres_.size() < kLugares) livres_.emplace_back(pnLivres, pergunta, false);
    pnLivres.Visible = !livres_.empty();
  }

  bool ValidaCamposForm() override {
    return Informado(edCodMotorista, 1614) && ValidaPlaca() && ValidaAutonomiaKmHr(edKm, 1617, 1616, "CtrlKM") &&
           ValidaAutonomiaKmHr(edHr, 1619, 1618, "CtrlHR") && Informado(edCodVeiculo, 1620) &&
           std::ranges::all_of(livres_, [this](auto& livre) { return livre.Valida(*this); });
  }
  bool GravaCamposKalvor() override { return GravaRespostasPerguntasFixas() && GravaRespostasPerguntasDinamicas(); }

 private:
  bool Desiste(int mensagem) {
    ModalResult = mrCancel;
    return PresetaRecusa(mensagem);
  }
  bool Informado(Dado& dado, int mensagem) { return !dado.Visible || !dado.Valor().empty() || Recusa(mensagem, dado); }

  bool ValidaPlaca() {
    constexpr int kTentativas = 3;
    if (!edPlaca.Visible) return true;
    if (modulo.tarmel->TarmelValidaPlaca(flags_.texto.c_str(), RemoveFormato(edPlaca.Text()).c_str()) == 0) return true;
    Recusa(1615, edPlaca);
    return ++placasErradas_ >= kTentativas && Desiste(1615);
  }
  // A card may let a reading pass that is typed twice in a row.
  bool ValidaAutonomiaKmHr(Dado& medidor, int nome, int erro, const char* controle) {
    auto valor = medidor.Valor();
    if (!medidor.Visible) return true;
    if (!valor.empty() &&
        (!flags_[controle] || modulo.tarmel->TarmelValidaAutonomia(flags_.texto.c_str(), valor.c_str()) == 0))
      return true;
    bool repetido = std::exchange(recusado_, valor) == valor && !valor.empty();
    if (!repetido || !flags_["DadosIncorretos"]) return Recusa(erro, medidor);
    Caixa(Msg(erro));
    if (Caixa(Formata("%s %s. %s", {Msg(1621), Msg(nome), Msg(1622)}), bxYesNo | bxQuestion) != mrNo) return true;
    pnCaptura.Enabled = true;
    medidor.SetFocus();
    return false;
  }

  bool GravaRespostasPerguntasFixas() {
    if (edCodMotorista.Visible) {
      auto trilha = flags_.TrilhaVirtual(edCodMotorista.Valor());
      if (!trilha) return false;
      Grava(KALVOR_CODIGO_MOTORISTA, edCodMotorista.Valor());
      GravaCampoString(KALVOR_CARTAO_CIU, 0, *trilha);
    }
    auto leitura = [&](Dado& medidor, const char* controle) {  // the host tells by its place whether it was checked
      return flags_[controle] ? medidor.Valor() + "," : "," + medidor.Valor();
    };
    if (edKm.Visible) Grava(KALVOR_QUILOMETRAGEM, leitura(edKm, "CtrlKM"));
    if (edHr.Visible) Grava(KALVOR_HORIMETRO, leitura(edHr, "CtrlHR"));
    return !edCodVeiculo.Visible || Grava(KALVOR_CODIGO_VEICULO, edCodVeiculo.Valor());
  }
  bool GravaRespostasPerguntasDinamicas() {
    if (!perguntas_) return true;
    std::string respostas;
    for (auto& livre : livres_) respostas += livre.pergunta.id + "," + livre.Resposta() + ";";
    return livres_.empty() ? Desiste(1608) : Grava(KALVOR_PERGUNTAS, respostas);
  }

  const FlagsCaptura flags_ = FlagsCaptura::Guardadas();
  const std::optional<Secret> perguntas_ = flags_.Texto("Perg");
  Panel pnColunas{pnCaptura, Line}, pnFixas{pnColunas}, pnLivres{pnColunas};
  Dado edCodMotorista{pnFixas, flags_["MotDig"] != 0, 1601, 12, 1623, kSemPontuacaoDeLista};
  Dado edPlaca{pnFixas, flags_["Placa"] != 0, 1602, 0, 1624};
  Dado edKm{pnFixas, flags_["KM"] != 0, 1603, flags_["DigKM"], 1625, PermiteNumerico_BS_Enter};
  Dado edHr{pnFixas, flags_["HR"] != 0, 1605, flags_["DigHR"], 1626, PermiteNumerico_BS_Enter};
  Dado edCodVeiculo{pnFixas, flags_["CodVeiculo"] != 0, 1604, 12, 1627, kSemPontuacaoDeLista};
  std::deque<EntradaPergunta> livres_;
  int placasErradas_ = 0;
  std::string recusado_;  // the last reading, of either meter
};

}  // namespace

bool VerificaCamposCapturadosPerguntas() {
  return !TFrmCap_Perg::VerificaColetaPerguntas() || Confirmada<TFrmCap_Perg>();
}

}  // namespace ticket
