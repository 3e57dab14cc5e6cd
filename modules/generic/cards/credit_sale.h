// The credit sale. Host, terminal and POS decide what the operator is asked besides the amount.
#pragma once

#include "modules/generic/generico.h"

namespace generico {

constexpr auto kItemBUFL = DORSEL_REGISTROS_CONSULTA;  // of the POS, where the host asks for "BUFL:"

// Months to skip before the first payment. The host says for which sales it wants them, "CICLOS:0110", or for all.
struct Ciclos : Rotulo, Ligado<Edit> {
  enum Venda { kVista = 1, kEstabelecimento, kAdministradora, kSaque, kCDC, kConsulta };
  explicit Ciclos(Panel& painel)
      : Rotulo(painel, "Ciclos a Pular:"), Ligado({DORSEL_CICLOS, 2495}, painel, 2, Msg(25), PermiteNumerico_BS_Enter) {
    Visible = false;
  }
  void Permite(Venda);
};

struct CodigoProduto : Rotulo, Ligado<Edit> {
  explicit CodigoProduto(Panel& painel)
      : Rotulo(painel, Msg(1146)),
        Ligado({DORSEL_CODIGO_PRODUTO, 1147}, painel, 4, Msg(131), PermiteNumerico_BS_Enter) {
    Visible = VerificaServico5("CMAT:", '1');
  }
  bool Grava() override { return !Visible || ::Grava(campo.id, PreencherZerosEsquerda(Valor(), 4)); }
};

// Whether there is a medical prescription, and who wrote it
class ReceitaMedica : public Panel, public Ligacao {
 public:
  explicit ReceitaMedica(Panel& painel);
  ListaLigada cbExisteReceita{{DORSEL_EXISTE_RECEITA, 1211}, *this, Msg(1212), {{"Sim", 1}, {"Não"_w, 0}}, Msg(1211)};
  struct Prescritor : Panel {
    explicit Prescritor(Panel& painel) : Panel(painel) {}
    Label lbCRM{*this, Msg(1303)};
    Ligado<Edit> edCRM{{DORSEL_CRM, 1307}, *this, 10, Msg(1526), Exceto<';', ','>};
    Label lbUF{*this, Msg(1304)};
    struct UF : Ligado<Edit> {
      using Ligado::Ligado;
      bool Valida(modelo::TFrmMod&) override;
    } edUF{DORSEL_UF, *this, 2, Msg(1317), SoLetras};
  } prescritor{*this};

  void Preenche() override;
  bool Grava() override;

 private:
  void MostraPrescritor();
};

class TFrmCrd_Trn : public TFrmTaxa_Trn<TFrmTrn_Mod> {
 public:
  CodPreAutorizacao edCodPreAutorizacao{pnCaptura};
  CodigoPlano edCodigoPlano{pnCaptura};
  ReceitaMedica receita{pnCaptura};
  ValorSaque edValorSaque{pnCaptura};
  Documento documento{pnCaptura};
  DadosAdicionais edDadosAdicionais{pnCaptura};
  DataEmbarque edDtEmbarque{pnCaptura};
  Ciclos edCiclos{pnCaptura};
  CodigoProduto edCodProd{pnCaptura};

  TFrmCrd_Trn();
  void IniciaCamposForm() override;
  bool GravaCamposKalvor() override;

 protected:
  void PermiteSaque();
};

}  // namespace generico
