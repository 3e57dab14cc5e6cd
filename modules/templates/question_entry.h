// The masked edit for one question, be it the host's or a card's.
#pragma once

#include <algorithm>

#include "modules/templates/linked_field.h"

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
  // `simples`: a question without a format. It needs its least length even when empty, and its answer stays as typed.
  EntradaPergunta(Panel& painel, const TPergunta& p, bool simples)
      : Rotulo(painel, p.texto), Edit(painel, p.maximo, Formata(Msg(1168), {p.texto})), pergunta(p), simples(simples) {
    UpperCase = !simples;
    if (simples && Hint.ends_with(':')) Hint.pop_back();
    SetMask(formato.Mascara(p.maximo));
    if (formato.Data()) MaxLength = 10;  // or the edit is too narrow for its slashes
    if (formato.Escondida()) Password = '*';
    if (formato.SimOuNao()) Hint += " " + Msg(1639);
    // An answer must not look like two, nor, where it keeps its punctuation, like one with another kind.
    OnKeyPress = formato.SimOuNao() ? So<'S', 'N', 's', 'n'> : simples ? Exceto<';', ','> : Exceto<';'>;
  }
  const TPergunta pergunta;
  const FormatoPergunta formato{pergunta.tipo};
  const bool simples;

  std::string Resposta() const { return simples ? Text() : RemoveFormato(Text()); }
  bool Valida(TFrmMod& form) {
    auto resposta = Resposta();
    if (resposta.empty() && !simples && !formato.Obrigatoria()) return true;
    if (int(resposta.size()) < pergunta.minimo)
      return form.Recusa(Formata(Msg(1186), {pergunta.texto, pergunta.minimo}), *this);
    return !formato.Data() || ParseDate(resposta) || form.Recusa(787, *this);
  }
};

}  // namespace modelo
