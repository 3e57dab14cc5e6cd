// The DUKPT key under which the pinpad enciphers PINs: the host names it, and sends it in answer to the pinpad's block.
#include "modules/acquirers/marlo/pinpad_admin.h"

namespace marlo {

constexpr TDescritorTransacao TrnObtemDadosInjetorChavesDUKPT{240, CONSULTA, {"0005", KALVOR_HORA_ADM, "50"}};
constexpr TDescritorTransacao TrnInjecaoRemotaChavesDUKPT{240, CONSULTA,
    {"0005", KALVOR_HORA_ADM, "51", "00", {KALVOR_DADOS_INJECAO_CHAVES, ""}, {KALVOR_SERIE_PINPAD_SENHA, "DPIN:"}}};

constexpr auto kTitulo = "INJEÇÃO REMOTA DE CHAVES"_w;
constexpr int kZeraTentativas = 2, kContaTentativa = 3;  // for VerificaIniInjecaoChaves

// True: the pinpad has a new key, and the fields hold the host's approval. Otherwise they hold the refusal.
static bool InjetaChave(Label& lbMensagem) {
  if (KalvorEnviarMensagem(&TrnObtemDadosInjetorChavesDUKPT) != 0 || Resultado() != 0) return false;
  PresetaRecusa();
  if (NumeroDe(KALVOR_QTD_SERVICO_Q) == 0) return false;
  auto item = ServicoQ("039");  // only the first key of the host's list
  if (item.empty()) return PresetaRecusa("Sem Dados para Injetar Chaves DUKPT");
  if (VerificaSeTemChaveDUKPTPinpad(3, int(Numero(Trecho(item, 10, 11), -1))))
    return PresetaRecusa("Pinpad ja possui Chaves DUKPT");

  std::string bloco, serie;
  if (ObtemDadosPinpadInjecaoChaves(Trecho(item, 6, 12), bloco) != 0)
    return PresetaRecusa("Erro na obtencao de dados para Injecao de Chaves DUKPT");
  if (MontaDadosPinpad(0, serie) != 0) return false;
  Grava({{KALVOR_DADOS_INJECAO_CHAVES, bloco}, {KALVOR_SERIE_PINPAD_SENHA, serie}});
  if (AutorizaTransacao(TrnInjecaoRemotaChavesDUKPT, &lbMensagem) != 0) return false;
  return RealizaInjecaoChavesPinpad() == 0 || PresetaRecusa("Erro na Injecao de Chaves DUKPT");
}

static bool RealizaProcessoInjecaoChavesDUKPT(Label& lbMensagem) {
  if (!InjetaChave(lbMensagem)) return false;
  GravaAudit(0, "RealizaProcessoInjecaoChavesDUKPT - bAtualizouChaves");
  VerificaIniInjecaoChaves(kZeraTentativas);
  return true;
}

// ---- by the administrator

struct TFrmInjChv_Pin : TFrmAdmPin_Mod {
  TFrmInjChv_Pin() : TFrmAdmPin_Mod(kTitulo) {}
  void Estrada() override {
    RealizaProcessoInjecaoChavesDUKPT(lbMensagem);
    Encerra();
  }
};
int FrmInjChv_Pin(Form* chamador) { return CriaExecutaForm<TFrmInjChv_Pin>(chamador); }

// ---- before a transaction

static void VerificaMudancaPinpadInicializaTentativasInjecao() {
  constexpr auto kSecao = "DadosPinpad", kChave = "NumeroSeriePinpadMarlo";
  std::string serie;
  if (MontaDadosPinpad(0, serie) != 0) return;
  auto salva = Trim(IniFile("Cliente.ini").Text(kSecao, kChave));
  if (Trim(serie) == salva) return;
  GravaAudit(0, Formata("VerificaMudancaPinpadInicializaTentativasInjecao - NumSeriePpd: %s / NumSeriePpdSalvo: %s",
                    {Trim(serie), salva}));
  VerificaIniInjecaoChaves(kZeraTentativas);
  IniFile("Cliente.ini").Set(kSecao, kChave, Trim(serie));
}

struct TFrmMod_InjChv : TFrmMod {
  Label lbAlerta{pnCorpo, "Aguarde... Realizando Injeção de Chaves DUKPT no Pinpad"_w};
  TFrmMod_InjChv() {
    lbTitulo.Caption = kTitulo;
    lbAlerta.Large = true;
  }
};

void Verifica_Realiza_Injecao_Chaves_Marlo() try {
  VerificaMudancaPinpadInicializaTentativasInjecao();
  if (!NecessariaInjecaoChavesDUKPTPinpad()) return;
  KeepTyped doPedido;  // the replies replace the card's rules, and may name a document and a date of their own
  auto form = CreateForm<TFrmMod_InjChv>();
  form->Show();
  Application.ProcessMessages();
  if (!RealizaProcessoInjecaoChavesDUKPT(form->lbMensagem)) {
    GravaAudit(0, "RealizaProcessoInjecaoChavesDUKPT - not bAtualizouChaves");
    VerificaIniInjecaoChaves(kContaTentativa);
  }
  PresetaRecusa();
} catch (const std::exception& e) {
  CapturaErro(nullptr, e);
}

}  // namespace marlo
