// A cheque is scanned, and both its sides go to the host, a message for each packet.
#include <cstring>

#include "modules/cheque/cheque/cheque.h"
#include "platform/forms/device_call.h"
#include "platform/scanner/atpsal.h"

namespace cheque {

struct TFrmMsgOpr : TFrmMod {
  Label lbAlerta{pnCorpo};

  TFrmMsgOpr() {
    lbTitulo.Caption = Msg(456);
    lbAlerta.Large = true;
  }
  void ExibeMensagem(int mensagem) { Mostra(lbAlerta.Caption = Msg(mensagem)); }
};

static bool Falha(const std::string& aoPos, const std::string& naAuditoria) {
  PresetaRecusa(aoPos);
  GravaAudit(0, naAuditoria);
  return false;
}

// ---- the scanner

static const char* ObtemMensagemErro(int codigo) {
  constexpr const char* kNomes[] = {"SAL_ERROR_DEVICENOTSUPPORTED", "SAL_ERROR_INVALIDPOINTER",
      "SAL_ERROR_INVALIDPARAM", "SAL_ERROR_ALREADYOPEN", "SAL_ERROR_ALREADYCLOSED", "SAL_ERROR_OPEN", "SAL_ERROR_CLOSE",
      "SAL_ERROR_CLOSED", "SAL_ERROR_TEMPPATH", "SAL_ERROR_DELTEMPDIR", "SAL_ERROR_CREATETEMPDIR", "SAL_ERROR_SCAN",
      "SAL_ERROR_FILEOPEN", "SAL_ERROR_FILEREAD", "SAL_ERROR_ARGUMENTNULL", "SAL_ERROR_NOTSUPPORTED",
      "SAL_ERROR_NODOCUMENT", "SAL_ERROR_EJECT"};
  return codigo >= 1 && codigo <= std::ssize(kNomes) ? kNomes[codigo - 1] : "ERRO DESCONHECIDO";
}

struct Digitalizado {
  std::string frente, verso, cmc7;
};

class Scanner {  // on every way out the kit has its images back, and is closed and unloaded
 public:
  static constexpr auto kKit = "ATPSAL.dll";
  ~Scanner() {
    DevolveImagens();
    if (aberto_) SAL_Close();
  }
  bool Carregado() const { return SAL_Open && SAL_IsOpen && SAL_Scan && SAL_Close && SAL_Eject && SAL_Free; }

  bool Digitaliza(TFrmMsgOpr& form, Digitalizado& cheque) {
    form.ExibeMensagem(1966);
    if (SAL_IsOpen() && !Fecha("ERRO AO FECHAR SCANNER")) return false;
    if (!Passa(SAL_Open(std::uint8_t(dispositivo_)), "ERRO AO ABRIR SCANNER", "ERRO AO ABRIR SCANNER")) return false;
    aberto_ = true;

    form.ExibeMensagem(1967);
    char* cmc7 = nullptr;
    int resultado = SAL_Scan(&frente_.bytes, &frente_.tamanho, &verso_.bytes, &verso_.tamanho, &cmc7);
    if (resultado != 0) SAL_Eject();
    form.ExibeMensagem(43);
    if (!Passa(resultado, "ERRO NA DIGITALIZACAO", "ERRO NA DIGITALIZAÇÂO SCANNER"_w)) return false;
    if (!Copia(frente_, cheque.frente) || !Copia(verso_, cheque.verso)) return false;
    if (!cmc7) return Falha("ERRO NA DIGITALIZACAO DO CMC7", "ERRO NA DIGITALIZAÇÂO DO CMC7 pCMC7[Nil]"_w);
    cheque.cmc7.assign(cmc7, strnlen(cmc7, kMaiorCMC7));
    DevolveImagens();
    return Fecha("ERRO AO FECHAR SCANNER 2");
  }

 private:
  static constexpr std::uint32_t kMaiorImagem = 65537, kMaiorCMC7 = 64;
  struct Imagem {
    const char *lado, *nome;
    char* bytes = nullptr;
    std::uint32_t tamanho = 0;
  };

  static int ObtemDispositivo() {
    auto modelo = IniFile("ClienteTrn.ini").Number("ATP", "Dispositivo");
    return modelo > SAL_DEVICE_REINER_RS900_TWAIN ? SAL_DEVICE_DIGITALCHECK_CX30 : int(modelo);
  }
  bool Passa(int resultado, const std::string& aoPos, const std::string& naAuditoria) const {
    return resultado == 0 || Falha(aoPos + Formata(" [%d]", {resultado}),
                                 naAuditoria + Formata(" iDispositivo[%d] cnResult[%d] sMsgOpr[%s]",
                                                   {dispositivo_, resultado, ObtemMensagemErro(resultado)}));
  }
  bool Fecha(const std::string& naAuditoria) {
    aberto_ = false;
    return Passa(SAL_Close(), "ERRO AO FECHAR SCANNER", naAuditoria);
  }
  static bool Copia(const Imagem& imagem, std::string& copia) {
    auto aoPos = Formata("ERRO NA DIGITALIZACAO DA IMAGEM %s ", {imagem.lado});
    auto naAuditoria = Formata("ERRO NA DIGITALIZAÇÂO DA IMAGEM %s "_w, {imagem.lado});
    if (!imagem.bytes) return Falha(aoPos + "1", naAuditoria + Formata("p%sImage[Nil]", {imagem.nome}));
    if (imagem.tamanho > kMaiorImagem)
      return Falha(aoPos + "2", naAuditoria + Formata("cn%sImageSize[%d] sizeof(ab%sImage)[%d]",
                                                  {imagem.nome, imagem.tamanho, imagem.nome, kMaiorImagem}));
    copia.assign(imagem.bytes, imagem.tamanho);
    return true;
  }
  void DevolveImagens() {
    for (auto* imagem : {&frente_, &verso_})
      if (imagem->bytes) SAL_Free(std::exchange(imagem->bytes, nullptr));
  }

  SharedLibrary kit_{kKit};
  DeviceCall<decltype(::SAL_Open)> SAL_Open = kit_.Entry("SAL_Open");
  DeviceCall<decltype(::SAL_IsOpen)> SAL_IsOpen = kit_.Entry("SAL_IsOpen");
  DeviceCall<decltype(::SAL_Scan)> SAL_Scan = kit_.Entry("SAL_Scan");
  DeviceCall<decltype(::SAL_Close)> SAL_Close = kit_.Entry("SAL_Close");
  DeviceCall<decltype(::SAL_Eject)> SAL_Eject = kit_.Entry("SAL_Eject");
  DeviceCall<decltype(::SAL_Free)> SAL_Free = kit_.Entry("SAL_Free");
  const int dispositivo_ = ObtemDispositivo();
  bool aberto_ = false;
  Imagem frente_{"FRONTAL", "Front"}, verso_{"DE TRAS", "Rear"};
};

// ---- the host

constexpr auto kLado = KALVOR_GRUPO_PAGAMENTO, kNumeroDoPacote = KALVOR_SEQUENCIA_CADASTRO, kPacote = KALVOR_PERGUNTAS;
constexpr TDescritorTransacao TrnEnvioDadosGenerico{240, CONSULTA,
    {"191", KALVOR_HORA_ADM, "01", kLado, {KALVOR_TAMANHO_IMAGEM, JUNTO}, {kNumeroDoPacote, JUNTO},
        {KALVOR_TAMANHO_PACOTE, JUNTO}, kPacote}};

static std::string Binario(std::size_t numero, int bytes) {  // the least significant first
  std::string texto;
  for (int i = 0; i < bytes; ++i) texto += char(numero >> 8 * i);
  return texto;
}

static bool EnviaImagemATP(const char* lado, const char* nome, const std::string& imagem, Label& lbMensagem) {
  auto maior = std::size_t(std::clamp(IniFile("ClienteTrn.ini").Number("ATP", "TamPacoteImagem", 1024), 256LL, 1024LL));
  if (imagem.empty()) return Falha(Msg(801), "EnviaImagemATP - cnTamImagem: 0");
  for (std::size_t inicio = 0; inicio < imagem.size(); inicio += maior) {
    auto pacote = imagem.substr(inicio, maior);
    bool ultimo = inicio + maior >= imagem.size();
    Grava({{kLado, lado}, {KALVOR_TAMANHO_IMAGEM, Binario(imagem.size(), 4)},
        {kNumeroDoPacote, Binario(ultimo ? 0 : inicio / maior + 1, 2)},
        {KALVOR_TAMANHO_PACOTE, Binario(pacote.size(), 2)}, {kPacote, pacote}});
    if (AutorizaTransacao(TrnEnvioDadosGenerico, &lbMensagem) != 0) return false;
    PresetaRecusa();  // nothing has been consulted yet
  }
  GravaAudit(0, std::string("Enviou Imagem ") + nome);
  return true;
}

static std::optional<std::string> EnviaImagens(const Digitalizado& cheque, Label& lbMensagem) {  // the host's label
  KeepTyped antes;  // neither a packet nor its reply belongs to the consultation
  if (!EnviaImagemATP("01", "da Frente", cheque.frente, lbMensagem)) return {};
  if (!EnviaImagemATP("02", "do Verso", cheque.verso, lbMensagem)) return {};
  auto etiqueta = Trecho(ProcuraServico(false, KALVOR_SERVICO_V, 'H', ""), 78, 83);
  return etiqueta.substr(0, etiqueta.find('\0'));
}

bool ColetaImagensChequeATPEnviaTrivo() {
  Scanner scanner;
  if (!scanner.Carregado()) {
    MsgBox(Formata(Msg(1861), {Scanner::kKit}), Formata(Msg(1863), {Scanner::kKit}), bxError);
    return false;
  }
  auto form = CreateForm<TFrmMsgOpr>();
  form->Show();
  Digitalizado cheque;
  if (!scanner.Digitaliza(*form, cheque)) return false;
  GravaAudit(0, Formata("Cheque digitalizado cnFrontImageSize[%d] cnRearImageSize[%d] acCmc7[%d]",
                    {cheque.frente.size(), cheque.verso.size(), cheque.cmc7.size()}));
  form->ExibeMensagem(1968);
  auto etiqueta = EnviaImagens(cheque, form->lbMensagem);
  if (!etiqueta) return false;
  form->ExibeMensagem(43);
  return Grava({{KALVOR_ETIQUETA_CHEQUE, *etiqueta}, {DORSEL_CMC7, cheque.cmc7}});
}

}  // namespace cheque
