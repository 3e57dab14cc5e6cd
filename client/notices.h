// Texts that the operator only reads.
#pragma once

#include "client/base_form.h"

namespace client {

class Aviso {  // the operator's notice, on the screen for as long as the object lives
 public:
  explicit Aviso(const std::string& texto);
  ~Aviso();
  Aviso(const Aviso&) = delete;
};
std::string AvisoConectando();  // "Aguarde... Conectando Trivo..."

// Counts the seconds down in front of the operator.
class TFrmContagem : public TFrmMod {
 public:
  TFrmContagem(const std::string& titulo, const std::string& texto);
  int Conta(int segundos);  // mrOk at their end, unless a button gives another result before

 private:
  void MostraTempo();
  void TSegundoTimer();
  int segundos_ = 0;
  Label lbAlerta{pnCorpo}, lbTempo{pnCorpo};
  Timer TSegundo{*this, 1000, &TFrmContagem::TSegundoTimer};
};
void MostraAvisoDesenvolvimento();  // before every module call of a version that is not for shops

Label& Progresso();  // where steps without a window of their own report how far they are

}  // namespace client
