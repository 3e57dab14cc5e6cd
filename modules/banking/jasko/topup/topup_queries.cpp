// Two questions to the host: which branches of the provider serve a telephone, and what one of them sells.
#include "modules/banking/jasko/topup/topup.h"
#include "modules/templates/phone_entry.h"

namespace jasko {

constexpr auto TrnConsultaFiliais =
    TDescritorTransacao{241, CONSULTA, {}} + kCabecalhoRecarga + Linhas({DORSEL_DDD, DORSEL_TELEFONE});
constexpr auto TrnConsultaValores =
    TrnConsultaFiliais + Linhas({DORSEL_CODIGO_FILIAL, DORSEL_OPERADORA, {KALVOR_VERSAO_VALORES_RECARGA, "VRSREC:"}});

// ---- the replies

static RegistroFixo DoServico(char letra) { return {ProcuraServico(true, KALVOR_REGISTROS_SERVICO, letra, "")}; }

static std::vector<Filial> FiliaisComUF(const RegistroFixo& registro) {
  std::vector<Filial> filiais;
  for (auto& f : registro.Tabela(1, 3, 57)) filiais.push_back({f(1, 5), f(6, 55), f(56, 57), ""});
  return filiais;
}
static std::vector<Filial> FiliaisComOperadora(const RegistroFixo& registro) {
  std::vector<Filial> filiais;
  for (auto& f : registro.Tabela(1, 2, 28)) filiais.push_back({f(24, 28), f(1, 20), "", f(21, 23)});
  return filiais;
}

static TRespostaConsultaValores ValoresComTarifa(const RegistroFixo& registro) {
  if (registro.dados.size() < 38) return {};
  TRespostaConsultaValores resposta{{}, registro(1, 12), registro(13, 24), Trim(registro(25, 36))};
  for (auto& v : registro.Tabela(37, 2, 12)) resposta.valores.push_back({.valor = v(1, 12)});
  return resposta;
}
static TRespostaConsultaValores ValoresComBonus(const RegistroFixo& registro) {
  TRespostaConsultaValores resposta;
  for (auto& v : registro.Tabela(129, 2, 24)) resposta.valores.push_back({.valor = v(1, 12), .bonus = Trim(v(13, 24))});
  auto fim = 130 + 24 * std::size_t(std::max(registro.Numero(129, 130), 0LL));
  if (registro.dados.size() >= fim + 25)
    resposta.minimo = registro(fim + 2, fim + 13), resposta.maximo = registro(fim + 14, fim + 25);
  return resposta;
}

namespace {

struct TFrmConsRecarga : TFrmCapIvro_Mod {
  bool Pergunta(const TDescritorTransacao& trn, const char* operacao) {
    Grava(KALVOR_GRUPO_PAGAMENTO, operacao);
    if (Consulta(trn)) return true;
    Mostra(LeCampo(DORSEL_MENSAGEM_OPERADOR));
    return Encerra();
  }
};

// ---- values

struct TFrmConsValores : TFrmConsRecarga {
  Label lbFilial{pnCaptura, "Filial:"};
  ComboBox cb_Filiais{pnCaptura, {}, "Selecione a Filial"};

  TFrmConsValores() {
    lbTitulo.Caption = "Consulta de Valores de Recarga de Celular Pré-Pago"_w;
    recarga.resposta = {};
    for (auto& filial : recarga.filiais) cb_Filiais.Items.emplace_back(filial.nome);
  }
  const Filial& Escolhida() const { return recarga.filiais.at(std::size_t(cb_Filiais.ItemIndex)); }
  virtual void TrataRespostaConsultaValores() = 0;

  bool ValidaCamposForm() override { return cb_Filiais.Chosen() || Recusa(cb_Filiais.Hint, cb_Filiais, bxWarning); }
  bool GravaCamposKalvor() override {
    return TFrmConsRecarga::GravaCamposKalvor() &&
           Grava({{DORSEL_CODIGO_FILIAL, Escolhida().codigo}, {DORSEL_NOME_FILIAL, Escolhida().nome}});
  }
  void Segue() override {
    if (!Pergunta(TrnConsultaValores, "31")) return;
    VoltaACarga();
    for (auto tipo : {ServicoHzinho_RecargaCB_FormasPagto, ServicoHzinho_RecargaCB_TiposConta,
             ServicoHzinho_Coleta_Trilha, ServicoHzinho_Coleta_Senha})
      for (auto& registro : RegistrosH(tipo)) modulo.h[tipo] = std::move(registro);
    recarga.publisher = {};  // those of the branch before
    TrataRespostaConsultaValores();
    modulo.h.Converte_ServicosHzinho_Em_ServicosA();
    modulo.h.SalvaServicoAConsParam();

    auto& resposta = recarga.resposta;
    auto& publisher = recarga.publisher;
    if (resposta.valores.empty() && !resposta.TemValorVariavel() && publisher.fixos.empty() && publisher.faixas.empty())
      return void(Encerra("Valores de Recarga para a Filial selecionada indefinidos"));
    if (!VerificaTrataTarifaRecarga(resposta.tarifa)) return;
    (publisher.emUso.size() > 1 ? Frm_SelCategoriaJasko : ComPublisher() ? FrmSelValNew_Cap : FrmSelVlr_Rec)(this);
  }
};

struct TFrmConsValBrandu : TFrmConsValores {
  Label lbInfoUF{pnCaptura, "UF:"};
  Edit lbUF{pnCaptura, 2};

  TFrmConsValBrandu() {
    lbUF.Visible = lbUF.Enabled = false;
    cb_Filiais.OnChange = [this] { lbUF.Visible = true, lbUF.SetText(Escolhida().uf); };
  }
  bool GravaCamposKalvor() override {
    return TFrmConsValores::GravaCamposKalvor() && Grava(DORSEL_UF_FILIAL, Escolhida().uf);
  }
  void TrataRespostaConsultaValores() override { recarga.resposta = ValoresComTarifa(DoServico('A')); }
};

struct TFrmConsValoresCEP : TFrmConsValores {
  Label lbCEP{pnCaptura, "CEP:"};
  Ligado<MaskEdit> edCEP{DORSEL_CEP, pnCaptura, "99999-999;1;_", "Forneça o CEP"_w};

  bool ValidaCamposForm() override {
    return TFrmConsValores::ValidaCamposForm() &&
           (edCEP.Valor().size() > 7 || ExibeMsgErroRepeteCampo("CEP inválido"_w, edCEP));
  }
  bool GravaCamposKalvor() override {
    return TFrmConsValores::GravaCamposKalvor() && Grava(DORSEL_OPERADORA, Escolhida().operadora);
  }
};
struct TFrmConsValHSBC : TFrmConsValoresCEP {
  void TrataRespostaConsultaValores() override {
    if (ComPublisher())
      recarga.publisher.TrataRetornoConsultaValoresDadosPublisher("017D");
    else
      recarga.resposta = ValoresComBonus(DoServico('B'));
  }
};
struct TFrmConsValGXS : TFrmConsValoresCEP {
  void TrataRespostaConsultaValores() override { recarga.resposta = ValoresComBonus(DoServico('C')); }
};

// ---- branches

struct Provedor {
  const char* codigo;
  char servico;
  std::vector<Filial> (*filiais)(const RegistroFixo&);
  Tela* valores;
  bool anunciaPublisher = false;
};

class TFrmConsFiliais : public TFrmConsRecarga {
 public:
  EditDDD edDDD{pnCaptura, 4};
  EditTelefone edNumCelular{pnCaptura, 10, edDDD, btConfirma};

  explicit TFrmConsFiliais(const Provedor& provedor) : provedor_(provedor) {
    lbTitulo.Caption = "Consulta de Filiais para Recarga de Celular Pré-Pago"_w;
    edDDD.digitos = 4, edNumCelular.digitos = 10;
    edDDD.icone = edNumCelular.icone = bxWarning;
    btConfirma.Enabled = false;
    btConfirma.OnClick = [this, confirma = btConfirma.OnClick] {
      confirma(btConfirma);
      btConfirma.Enabled = !edNumCelular.Enabled;  // a number that is open again is typed twice again
    };
  }
  void IniciaCamposForm() override { Resume(); }  // the telephone is typed, whatever the POS sent

 private:
  void Segue() override {
    Grava({{KALVOR_REDE_DESTINO, provedor_.codigo}, {DORSEL_CODIGO_AUTORIZADOR, provedor_.codigo}});
    if (!Pergunta(TrnConsultaFiliais, "30")) return;
    if (provedor_.anunciaPublisher) Grava(KALVOR_VERSAO_VALORES_RECARGA, VerificaServico5String("VRSREC:"));
    auto registro = DoServico(provedor_.servico);
    if (registro.dados.empty()) return void(Encerra("Filiais para Recarga de Pré-Pago indefinidas"_w));
    recarga.filiais = provedor_.filiais(registro);
    if (provedor_.valores(this) == mrOk) return;
    edNumCelular.Enabled = true;
    Repete(edDDD);
  }
  const Provedor provedor_;
};
struct TFrmConsFiliaisBrandu : TFrmConsFiliais {
  TFrmConsFiliaisBrandu() : TFrmConsFiliais({"805", 'A', FiliaisComUF, CriaExecutaForm<TFrmConsValBrandu>}) {}
};
struct TFrmConsFiliaisHSBC : TFrmConsFiliais {
  TFrmConsFiliaisHSBC() : TFrmConsFiliais({"810", 'B', FiliaisComOperadora, CriaExecutaForm<TFrmConsValHSBC>, true}) {}
};
struct TFrmConsFiliaisGXS : TFrmConsFiliais {
  TFrmConsFiliaisGXS() : TFrmConsFiliais({"811", 'B', FiliaisComOperadora, CriaExecutaForm<TFrmConsValGXS>}) {}
};

}  // namespace

int FrmConsFiliaisBrandu(Form* chamador) { return CriaExecutaForm<TFrmConsFiliaisBrandu>(chamador); }
int FrmConsFiliaisHSBC(Form* chamador) { return CriaExecutaForm<TFrmConsFiliaisHSBC>(chamador); }
int FrmConsFiliaisGXS(Form* chamador) { return CriaExecutaForm<TFrmConsFiliaisGXS>(chamador); }

}  // namespace jasko
