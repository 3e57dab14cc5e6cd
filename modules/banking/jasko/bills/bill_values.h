// The amounts and the due date of a bill. The host says of each what the operator may do with it.
#pragma once

#include "modules/banking/jasko/bill_controls.h"

namespace jasko {

enum Modo : char { kAlteravel = '1', kMostrado = '2', kEnviado = '3', kDuasVezes = '4' };  // any other: empty, locked
inline bool Aberto(char modo) { return modo == kAlteravel || modo == kDuasVezes; }

class ValoresDaConta : public Panel, public Ligacao {
 public:
  explicit ValoresDaConta(Panel& painel);

  template <class E>
  struct Campo : Rotulo, E {
    template <class... Resto>
    Campo(Panel& painel, const char* rotulo, const char* deNovo, Resto... resto)
        : Rotulo(painel, rotulo), E(painel, resto...), deNovo(deNovo) {
      this->Enabled = false;
    }
    void Segue(char modo, const std::string& doHost = {}) {
      this->Enabled = Aberto(modo);
      duasVezes = modo == kDuasVezes;
      if (Aberto(modo) || modo == kMostrado) this->SetText(doHost);
    }
    long long Digitos() const { return Numero(RemoveFormato(this->Text()), 0); }

    const char* deNovo;
    bool duasVezes = false;
    long long primeira = 0;  // what was typed the first time
  };
  Campo<EditValor> edValor{*this, "Valor:", "Informe novamente o Valor", 12, "Informe o valor do documento"};
  Campo<MaskEdit> edVencimento{
      *this, "Vencimento:", "Informe novamente o Vencimento", DATA, "Informe a data do vencimento do documento"};
  Campo<EditValor> edAcrescimos{
      *this, "Acréscimos:"_w, "Informe novamente os acréscimos"_w, 12, "Informe o valor dos acréscimos do documento"_w};
  Campo<EditValor> edDesconto{
      *this, "Descontos:", "Informe novamente os descontos", 12, "Informe o valor dos descontos do documento"};
  Label lbPorcentagem{*this, "Porcentagem:"};
  Edit edPorcentagem{*this, 12, "Informe a porcentagem dos descontos do documento."};
  Campo<EditValor> edValorTotal{
      *this, "Valor Total:", "Informe novamente o valor total", 12, "Informe o valor total do documento"};

  DocumentoAceito Documento() const;  // with the entry type of the fields

  void Preenche() override { edPorcentagem.Enabled = edDesconto.Enabled; }
  bool Valida(modelo::TFrmMod&) override;
  bool Grava() override;  // a total that was left at 0 is worked out and shown

 private:
  template <class E>
  bool Repetido(Campo<E>&, const char* diferentes);
  bool Repetido(Campo<EditValor>&);
  bool DescontoCabe();
  void edDescontoExit(), edPorcentagemExit();
  bool Segue() const;  // the focus goes on, and not to "Retorna"
  TFrmMod& Formulario() const { return static_cast<TFrmMod&>(Owner()); }
};

std::string VencimentoDoHost(const RegistroFixo& ServACB);  // dd/mm/yyyy; "" when it knows none
// The document is added to the series, unless they cannot be paid together. The operator is told then.
void AceitaDocumento(TFrmMod&, const DocumentoAceito&, const std::string& formas);

}  // namespace jasko
