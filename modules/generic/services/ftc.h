// The FTC loyalty programme: its tables beside the program, and the customer's document.
#pragma once

#include "modules/generic/services/services.h"

namespace generico {

// ---- the tables (ftc_tables.cpp)

constexpr auto kAcoesFTC = "AcoesFTC.ini", kProdutosFTC = "ProdutosFTC.ini";

bool bVerificaCargaTabelasFTCHabilitada();  // without it every product counts as one in promotion
std::string sObtemListaVersaoTabelasFTC();  // "00:00000007,01:00000012;"

class PromocoesFTC {  // reads the files once, for a whole basket
 public:
  bool bProdutoEmPromocaoFTC(const std::string& tipoECodigo) const;

 private:
  const IniFile produtos_{kProdutosFTC};
};

// The receipt of the sale whose customer has promised to pay with a preferential card; empty: none
std::string CupomComCartaoPreferencial();
void GravaCupomComCartaoPreferencial(const std::string& cupom);

// Runs a transaction on current tables. Its form leaves the POS without an answer when TabelasDesatualizadasFTC() is
// true; it is then run once more after a load, and refused with that message the second time.
int bRealizaTransacaoFTC(const std::function<void()>& transacao, int aindaDesatualizadas);
bool TabelasDesatualizadasFTC();  // the host's last reply says so; they are marked

// ---- the customer (ftc_customer.cpp)

inline Campos CamposFTC(const char* subfuncao) {
  return {{KALVOR_INDICADOR_TRANSACAO, "01"}, {KALVOR_SUBFUNCAO, subfuncao}};
}
constexpr unsigned kTipoDocumento = KALVOR_DADO_DA_MENSAGEM;
constexpr TCampoDescritor kVersoesFTC{KALVOR_CONTROLE_VERSAO_FORNECEDORES, "LVRSTAB:"};

struct DocumentoFTC : Rotulo, Ligado<MaskEdit> {  // a CPF or a CNPJ: its length tells which, and the host is told
  explicit DocumentoFTC(Panel&);
  bool opcional = false;

  void Preenche() override;
  bool Valida(modelo::TFrmMod&) override;  // a wrong one of the POS ends the form, unless none is needed
  bool Grava() override;

 private:
  void Mascara(bool digitando);
};

std::string ServicoQFidelidadeFTC(const std::string& codigo);  // without blanks around it
void MostraTextoDoHost(TFrmMod&);

// A transaction that the customer signs with a PIN, for which the host's key may have to be fetched first.
// False: the road ends here.
bool PreparaSenhaFTC(TFrmMod&, const DocumentoFTC&);

}  // namespace generico
