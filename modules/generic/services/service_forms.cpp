// The forms that the services are made of.
#include <algorithm>
#include <charconv>
#include <cmath>

#include "modules/generic/services/services.h"

namespace generico {

// ---- fields

bool GravaCampos(const Campos& campos, unsigned ocorrencia) {
  for (auto& [campo, valor] : campos) Grava(campo, valor, ocorrencia);
  return true;
}
std::optional<double> ComVirgula(std::string texto) {
  constexpr double kMaximo = 1e15;
  texto = Trim(texto);
  std::ranges::replace(texto, ',', '.');
  double valor = 0;
  auto [fim, erro] = std::from_chars(texto.data(), texto.data() + texto.size(), valor, std::chars_format::fixed);
  bool inteiro = erro == std::errc() && fim == texto.data() + texto.size();
  return inteiro && std::abs(valor) < kMaximo ? std::optional(valor) : std::nullopt;
}

// ---- a message without input

TFrmServico_Cons::TFrmServico_Cons(const TDescritorTransacao& trn, int titulo, int aguarde, int falha, Campos fixos)
    : TFrmMod_Cons(trn, titulo, aguarde, falha), campos(std::move(fixos)) {}

int TFrmServico_Cons::VerificaAutorizaTransacao() {
  int resultado = TFrmMod_Cons::VerificaAutorizaTransacao();
  resposta_.clear();
  for (auto campo : {DORSEL_STATUS_TRANSACAO, DORSEL_MENSAGEM_OPERADOR}) resposta_.emplace_back(campo, LeCampo(campo));
  return resultado;
}
int TFrmServico_Cons::RespondeSe(bool aceita) {
  if (aceita) GravaCampos(resposta_);  // a query's approval has been taken back
  Encerra();
  return mrOk;
}

// ---- lists and tables

TFrmObtemListaProdutoF0::TFrmObtemListaProdutoF0(Campos fixos) : campos_(std::move(fixos)) {
  lbTitulo.Caption = Msg(1343);
  pDescritorTrn = TrnObtemListaProdutosF0;
  cbCodigoRede.Visible = false;
}

TFrmCargaTabelas_Trn::TFrmCargaTabelas_Trn(int titulo, const TDescritorTransacao& trn, Campos fixos)
    : TFrmServico(Msg(titulo), trn, std::move(fixos)) {
  edValor.Visible = lbAlerta.Visible = false;
  lbAlerta.Large = true;
}
void TFrmCargaTabelas_Trn::Estrada() {
  lbAlerta.Visible = true;
  if (Carrega()) {
    auto texto = LeCampo(DORSEL_MENSAGEM_OPERADOR);
    Grava({{DORSEL_STATUS_TRANSACAO, "0"},
        {DORSEL_MENSAGEM_OPERADOR, texto.empty() || texto == Msg(801) ? Msg(1647) : texto}});
  } else if (Resultado() == 0) {
    PresetaRecusa(2537);
  }
  Limpa({KALVOR_CONTINUA_TRN});
  ModalResult = mrOk;
}
bool TFrmCargaTabelas_Trn::Carrega() {
  for (int pagina = 1; pagina <= kMaximoDePaginas; ++pagina) {
    if (VerificaAutorizaTransacao() != 0 || !LePagina()) return false;
    auto seguinte = VerificaServico5String("CONT:");
    if (Numero(seguinte, 0) <= 0) return Guarda();
    Grava(KALVOR_CONTINUA_TRN, seguinte);
    lbAlerta.Caption = Msg(2420) + ": " + std::to_string(pagina);
  }
  return false;
}
bool TFrmCargaTabelas_Trn::Guarda() {
  try {
    return GravaTabelas();
  } catch (const std::exception& e) {  // the request goes on with the old table
    GravaAudit(0, Name + ": Gerou Exception Error: " + e.what());
    return false;
  }
}

bool ServeDeSecao(const std::string& codigo) {
  return !codigo.empty() && codigo.find_first_of("]\r\n") == std::string::npos;
}
void Esvazia(IniFile& tabela, const std::string& menosASecao) {
  for (auto& secao : tabela.Sections())
    if (UpperCase(secao) != UpperCase(menosASecao)) tabela.EraseSection(secao);
}

}  // namespace generico
