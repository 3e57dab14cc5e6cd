// The host's questions.
#pragma once

#include <string>
#include <vector>

#include "platform/forms/forms.h"

struct TPergunta {
  std::string id, texto, tipo;
  int minimo = 0, maximo = 0;
  std::string formato;
};
using TArrayPerguntas = std::vector<TPergunta>;
class EditResposta : public ui::Edit {  // takes the keys and the length that the format of its question allows
 public:
  using Edit::Edit;
  void Inicia(const TPergunta&);
  std::string Resposta() const;

 private:
  int casas_ = -1;  // decimals of an amount
};
struct TRespostasPerguntas {
  std::vector<std::string> teclado, pinpad, cartao;
};
struct TTabelaDePerguntas {
  int limite = 0, tipoLista = 0;
  TArrayPerguntas perguntas;
};
bool VerificaServico5Perguntas(TArrayPerguntas&, TRespostasPerguntas&);
TTabelaDePerguntas ParseLPerg(const std::string& lista);
int RealizaPerguntasCamposLPergEx(const std::string& titulo);  // 0: answered, or nothing to ask
int RealizaPerguntasLPergTipo3(const std::string& codigo, const std::string& titulo);
bool TrataServicoQ_031_TransacaoProduto(const std::string& codigo, const std::string& titulo);
