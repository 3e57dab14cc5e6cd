// The masked edit for one question, be it the host's or a card's.
#pragma once

#include <algorithm>

#include "modules/templates/confirm.h"

namespace modelo {

struct FormatoPergunta {  // 1, hidden, compulsory, kind (two digits); without a 1 in front it is none
  explicit FormatoPergunta(const std::string& tipo)
      : codigo(Numero(tipo, 0)), valido(codigo >= 10000 && codigo < 20000) {}
  long long codigo;
  bool valido;
  bool Escondida() const { return valido && codigo / 1000 % 10 == 1; }
  bool Obrigatoria() const { return valido && codigo / 100 % 10 > 0; }
  bool Data() const { return valido && codigo % 100 == 3; }
  bool SimOuNao() const { return valido && codigo % 100 == 4; }
  std::string Mascara(int maximo) const {
    switch (valido ? codigo % 100 : 0) {
      case 1:
        return std::string(std::size_t(std::max(maximo, 0)), '9') + ";1;_";
      case 2:
        return std::string(std::size_t(std::max(maximo, 0)), 'a') + ";1;_";
      case 3:
        return "99/99/9999;1;_";
      case 4:
        return "l;1;_";
      case 5:
        return "9999999999.99;1;_";
      default:
        return "";
    }
  }
};

struct EntradaPergunta : Rotulo, Edit {
  EntradaPergunta(Panel& painel, const TPergunta& p, bool exigeMinimo)
      : Rotulo(painel, p.texto),
        Edit(painel, p.maximo, Formata(Msg(1168), {p.texto})),
        pergunta(p),
        exigeMinimo(exigeMinimo) {
    UpperCase = true;
    SetMask(formato.Mascara(p.maximo));
    if (formato.Data()) MaxLength = 10;  // or the edit is too narrow for its slashes
    if (formato.Escondida()) Password = '*';
    if (formato.SimOuNao()) Hint += " " + Msg(1639);
    OnKeyPress = formato.SimOuNao() ? So<'S', 'N', 's', 'n'> : SemSeparador;
  }
  const TPergunta pergunta;
  const FormatoPergunta formato{pergunta.tipo};
  const bool exigeMinimo;

  static void SemSeparador(char& tecla) {  // an answer must not look like two
    if (tecla == ';') tecla = kNone;
  }
  std::string Resposta() const { return RemoveFormato(Text()); }
  bool Valida(TFrmMod& form) {
    auto resposta = Resposta();
    if (resposta.empty() && !exigeMinimo && !formato.Obrigatoria()) return true;
    if (int(resposta.size()) < pergunta.minimo)
      return form.Recusa(Formata(Msg(1186), {pergunta.texto, pergunta.minimo}), *this);
    return !formato.Data() || ParseDate(resposta) || form.Recusa(787, *this);
  }
};

}  // namespace modelo
