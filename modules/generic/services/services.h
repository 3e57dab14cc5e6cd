// What the services of the generic module have in common. Most of their screens are a title, a message, some fixed
// fields and one of the roads below.
#pragma once

#include <optional>

#include "modules/generic/cards/product_list.h"
#include "modules/generic/generico.h"

namespace generico {

// ---- fields

using Campos = std::vector<std::pair<unsigned, std::string>>;
bool GravaCampos(const Campos&, unsigned ocorrencia = 0);
std::optional<double> ComVirgula(std::string texto);  // "12,5" or "12.5"

// The rows with which nearly every message of a service begins, and those of a card and of its chip
constexpr TLinhas TrnServico{KALVOR_REDE_DESTINO, KALVOR_HORA_ADM};
constexpr TLinhas TrnSubfuncao{TrnServico, {KALVOR_INDICADOR_TRANSACAO, KALVOR_SUBFUNCAO}};

// ---- forms that send

// With the module's card road. `campos` are written just before the message goes: card and PIN are still those of the
// network that the card was read for.
template <class Trn>
class TFrmServico : public Trn {
 public:
  TFrmServico(const std::string& titulo, const TDescritorTransacao& trn, Campos fixos = {}) : campos(std::move(fixos)) {
    this->lbTitulo.Caption = titulo;
    this->pDescritorTrn = trn;
  }
  int VerificaAutorizaTransacao() override {
    GravaCampos(campos);
    return Trn::VerificaAutorizaTransacao();
  }

 protected:
  Campos campos;
};
using TFrmServico_Trn = TFrmServico<TFrmTrn_Mod>;

class TFrmServico_Cnc : public TFrmServico<TFrmCnc_Trn> {
 public:
  using TFrmServico::TFrmServico;

 protected:
  void SemDocumento(int digitosDoNumero) {  // the customer's is never asked
    documento.Visible = false;
    edNumDocumento.MaxLength = digitosDoNumero;
  }
};

// Without the steps of a chip: checks, fields, PIN, message, answer.
template <class Servico>
class SemChip : public Servico {
 public:
  using Servico::Servico;

 protected:
  void Estrada() override { TFrmConfirma<TFrmMod>::Estrada(); }
  long long ValorPedido() override { return this->edValor.Visible ? Servico::ValorPedido() : 0; }  // of points: none
};
using TFrmSemChip_Trn = SemChip<TFrmServico_Trn>;
using TFrmSemChip_Cnc = SemChip<TFrmServico_Cnc>;

// A message that the operator only waits for.
class TFrmServico_Cons : public TFrmMod_Cons {
 public:
  TFrmServico_Cons(const TDescritorTransacao& trn, int titulo, int aguarde, int falha, Campos fixos);
  int VerificaAutorizaTransacao() override;

  int Responde() { return RespondeSe(Realiza_Consulta()); }  // it is the request: the POS hears the host. mrOk
  int RespondeSe(bool aceita);                               // the same after one's own Realiza_Consulta

 protected:
  bool InicializaTransacaoConsulta() override { return GravaCampos(campos); }
  Campos campos;

 private:
  Campos resposta_;
};

// ---- lists and tables of the host

constexpr TDescritorTransacao TrnObtemListaProdutosF0{
    240, CONSULTA, TrnSubfuncao, {KALVOR_VERSAO_VALORES_RECARGA, {KALVOR_CONTINUA_TRN, "CONT:"}}};

class TFrmObtemListaProdutoF0 : public TFrmObtemListaProduto_Trn {  // for the POS
 public:
  explicit TFrmObtemListaProdutoF0(Campos fixos);
  bool GravaCamposKalvor() override { return GravaCampos(campos_); }

 private:
  Campos campos_;
};

constexpr int kMaximoDePaginas = 999;  // a host that never ends must not hold the checkout

// Fetches a table that the client keeps. No file is touched before the last page has come. It answers nobody: the
// fields hold an approval when the table is on the disk, and a refusal otherwise.
class TFrmCargaTabelas_Trn : public TFrmServico_Trn {
 public:
  Label lbAlerta{pnCaptura, Msg(2420)};
  TFrmCargaTabelas_Trn(int titulo, const TDescritorTransacao&, Campos fixos);

 protected:
  virtual bool LePagina() = 0;      // false: it cannot be read
  virtual bool GravaTabelas() = 0;  // may throw
  void Estrada() override;

 private:
  bool Carrega();
  bool Guarda();
};
bool ServeDeSecao(const std::string& codigo);                 // a code from outside may name a section of a table
void Esvazia(IniFile&, const std::string& menosASecao = {});  // erases its sections

// ---- menus

template <Tela* Opcao>
int FechaMenu(Form* menu) {  // the request ends with this option, also when it is given up
  Opcao(menu);
  static_cast<modelo::TFrmMod*>(menu)->Encerra();
  return mrOk;
}

}  // namespace generico
