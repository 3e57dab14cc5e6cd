// Who sells what. The host tells it at the start of each flow, or once for each signature of KALVOR_DADOS_RECARGA.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace ivro {

struct Vendedor {  // a carrier, a publisher or a branch
  std::string codigo, nome;
};
struct Autorizador {  // or a concessionaire with its branches
  std::string codigo, nome;
  std::vector<Vendedor> vendedores;
};
using Autorizadores = std::vector<Autorizador>;
struct TipoConcessionaria {
  std::string autorizador, codigo, nome;
  Autorizadores concessionarias;
};

// ---- the last reply. Nothing: its record is missing, cut or malformed

std::optional<Autorizadores> OrganizaConcessionarias();                                     // service C
std::optional<std::vector<Vendedor>> OrganizaConcessionariasV5();                           // Q 017C
std::optional<Autorizadores> OrganizaAutorizadoresPublishers(const std::string& registro);  // Q 017J, 017A
std::optional<std::vector<TipoConcessionaria>> OrganizaConcessionariasOutrosProdutos();     // Q 017H

// ---- queries. False: the operator and the POS have been told

bool Realiza_Consulta_Concessionarias();
bool Realiza_Consulta_Autorizadores_Publishers();
bool Realiza_Consulta_Autorizadores_Pin_Recarga();
bool Realiza_Consulta_Servico_Q048();  // its reply may bring another signature
// This one tells nobody.
bool Realiza_Consulta_ConcessionariasV5(const std::string& autorizador, const std::string& grupo);

// ---- "Recargas.ini"

enum Funcao { kCelularNacional = 1, kInternacional, kOutros };

// Asks the host for what has changed. Whatever fails keeps its old entries and is asked again the next time. Gives the
// message for a flow that finds nothing to sell afterwards.
int VerificaTrataAvisoServicosRecarga();
bool CarregaConcessionarias(Funcao, int semNada);  // into the module's variables. False: the POS has its refusal

}  // namespace ivro
