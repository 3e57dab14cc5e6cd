// Cards of the Cielo network. The module runs the chip's steps itself, and takes its rules from the card's product.
#pragma once

#include "modules/acquirers/corvel/product_tables.h"
#include "modules/templates/templates.h"

namespace corvel {
using namespace modelo;

inline constexpr auto kRede = "0125";
inline constexpr auto kRetireCartao = "Retire o Cartao.", kNegadaPeloCartao = "Transacao Nao Autorizada pelo Cartao.";
inline constexpr auto kAceitaNoPinpad = "   Transacao        Aceita",
                      kNaoAceitaNoPinpad = "   Transacao      Nao Aceita";
enum Financiamento { kSemFinanciamento, kPelaAdministradora, kPelaLoja };  // of KALVOR_TIPO_FINANCIAMENTO

struct TCorvelMain : TModulo {
  TCorvelMain();

  void EsqueceProduto();  // the rules of one card must not hold for the next
  // Takes the tables of the last reply, and out of them what belongs to the card's product. False: it has no products.
  bool ProcuraMontaListaProdutoSelecionado();
  // Asks the host for the card's network and product. False: it is none of ours, and the fields hold the refusal.
  bool ConsultaBins(Label* lbMensagem, std::optional<Valor> tipoVenda, bool leCartao = true);

  ProdutoCartao Produto;
  std::vector<ProdutoEspecial> ServicoE;
  std::vector<ProdutoLojista> ServicoL;
  std::vector<Cancelavel> ServicoC1;
  bool vendaEncontrada = false;  // the host has the sale to cancel in its log
  bool menuOutros = false;       // this call serves the menu of other services
  bool simulou = false;          // a sale runs again after a simulation
};
inline const ProdutoCartao& Produto() { return Estado<TCorvelMain>().Produto; }

// What the chip has decided, in KALVOR_RESULTADO_CHIP
inline constexpr auto kOnLine = "00", kAprovadaOffLine = "Y1", kNegadaOffLine = "Z1", kAprovadaSemConexao = "Y3",
                      kNegadaSemConexao = "Z3";

inline std::string ResultadoChip() { return LeCampo(KALVOR_RESULTADO_CHIP).substr(0, 2); }
inline std::string TextoDoHost() { return Trim(LeCampo(KALVOR_SERVICO_D)); }
inline bool HostDisse(const char* codigo) { return LeCampo(KALVOR_SERVICO_V).starts_with(codigo); }

// ---- the base forms

enum TextoDaMensagem { kDataPreCDC, kComplemento, kBloco, kTextos };  // occurrences of KALVOR_TEXTO_MODULO

class TFrmMod : public modelo::TFrmMod {
 public:
  const char* subfuncao = nullptr;  // of the message, where the chip's word does not choose it
  std::array<std::string, kTextos> textos;

  bool VerificaProcessaCartao() override;
  bool VerificaObtemDadosEmv() override;
  void EnviaTransacaoAdviceOffLine(bool) override;
  int VerificaAutorizaTransacao() override;

 protected:
  TCorvelMain& modulo = Estado<TCorvelMain>();

  bool Avisa(const std::string& texto, Edit&, int icone);  // as Recusa, but what was typed stays to be corrected

  int Envia();              // while the customer reads "Aguarde..."
  void MostraRetornoOpr();  // the host's lines for the operator, when there are any
  void MostraComRetirada(std::string texto);
  void DevolveCartao(const char* noPinpad);  // with the host's text; a typed card has nowhere to be taken from
  void LargaCartao();                        // the operator gives up
  void NegadaPeloCartao();
};

class TFrmMnu_Mod : public modelo::TFrmMnu_Mod<TFrmMod> {
 public:
  void SemOpcao() override { Encerra("Transacao Nao Habilitada"); }
};

// Asks for something in the middle of a transaction. It waits for the operator even with nothing to type.
class TFrmCaptura : public TFrmColetaCampo_Mod<TFrmMod> {
 public:
  void FormActivate() override {}

 protected:
  bool Volta(Control&);    // the end of a check that fails without a word; false
  void VoltaAoConfirma();  // the screen that it has opened was given up
};

class TFrmTrn_Mod : public modelo::TFrmTrn_Mod<TFrmMod> {
 public:
  TFrmTrn_Mod() { edValor.reabre = true; }
  void IniciaCamposForm() override;
  bool GravaCamposKalvor() override;
  bool VerificaCapturaSenha() override;
  int VerificaAutorizaTransacao() override;

 protected:
  void Estrada() override;
  bool ProcessaCartao() override;
  virtual void VerificaGravaCamposTrnAprovada() {}
  virtual void MostraNoPinpad(bool aceita);  // where no chip step has the last word

 private:
  bool VerificaCapturaDadosAdicionais();
  bool VerificaConfirmacaoValorPinpad();
  void MostraSaldo();
  void SegundoPasso();
  void CartaoRecusou(int status);
  void ReenviaSemConexao();
};

// ---- steps and screens that several files use

inline constexpr int kDadosDaRede = 125;               // for MontaDadosPinpad
std::string DadosModuloSAM(const std::string& dados);  // out of those: what the pinpad says of its security module
bool FormataDadosCartaoPinpad();                       // what the terminal is like, for a typed card; true
void VerificaMontaDadosRealizaBaixaTecnica(bool verificaHorario, Label* lbMensagem);
bool CapturaInfoAdc(), CapturaProdLoj();  // what the product wants typed, if anything. False: given up
void LimpaCamposCDC();
Tela* TelaDoDebito();  // the one that follows the fees
// Opens a screen where no menu does. One that is given up, or wants the sale to run again, leaves nothing behind.
void Abre(Tela*, Form* chamador = nullptr);

inline int TipoDaOpcao(const OpcaoMenuOutros& o) { return o.tipo == "AC" ? kAtualizaChip : int(Numero(o.tipo, 0)); }
std::string AnoMesDia(Date);

Tela FrmVis_Crd, FrmEst_CrdPar, FrmCpr_AdmCrdPar, FrmCred_Mnu, FrmPre_Pre;
Tela FrmVis_Deb, FrmPrd_Deb, FrmCpr_ParAdm, FrmDeb_Mnu, FrmColeta_Taxas, FrmCon_ParAdm;
Tela FrmCrd_Cnc, FrmDeb_Cnc, FrmReimpressao_Trn, FrmPagtoConta_Trn;
Tela FrmOutros_Mnu, FrmConsSaldo, FrmFrmAtualizaChip, FrmAuto, FrmResgateProm, FrmAVS_Adc;

}  // namespace corvel
