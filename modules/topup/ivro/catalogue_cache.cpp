// The catalogue in "Recargas.ini". The host signs it, "general:062:own:F1-1,F1-3;063:own:F1-1;", and only an authoriser
// whose own signature has changed is asked again. A signature is stored last, when all that it covers has come.
#include "modules/topup/ivro/ivro.h"

namespace ivro {
namespace {

constexpr auto kArquivo = "Recargas.ini", kGeral = "Geral";
constexpr const char* TipoTrnConsConc[] = {"101", "121", "51"};  // the queries of the functions 1 to 3

// ---- an authoriser's section. Its lists are a count, and a code and a name for each position

struct Chaves {
  std::string conta, codigo, nome;  // the position follows the last two
  int digitos = 3;                  // of the count
};
Chaves Operadoras() { return {"Num_Conc_F1-1", "Cod_Conc_F1-1_", "Nome_Conc_F1-1_"}; }
Chaves Tipos(const std::string& tipo = {}) {
  return {"QtdTiposConcess_F1-3", "TipoConcessionaria_F1-3_", "Nome_Tipo_Concess_" + tipo + "_F1-3_", 2};
}
Chaves Concessionarias(const std::string& tipo) {
  auto de = "_" + tipo + "_F1-3";
  return {"Qtd_Concess_Tipo" + de, "Cod_Concess_Tipo" + de + "_", "Nome_Concess_Tipo_Concess" + de + "_"};
}
Chaves Filiais(const std::string& tipo, const std::string& concessionaria) {
  auto de = "_Tipo_" + tipo + "_Cod_Concess_" + concessionaria + "_F1-3";
  return {"Qtd_Filiais" + de, "Cod_Filial" + de + "_", "Nome_Filial" + de + "_"};
}
std::string RealizaTrn(int funcao) { return Formata("RealizaTrn_F1-%d", {funcao}); }

struct Secao {
  IniFile& ini;
  std::string autorizador;

  void GravaConta(const Chaves& chaves, std::size_t n) {
    ini.Set(autorizador, chaves.conta, PreencherZerosEsquerda(std::to_string(n), chaves.digitos));
  }
  void GravaItem(const Chaves& chaves, int posicao, const auto& item) {
    ini.Set(autorizador, chaves.codigo + std::to_string(posicao), item.codigo);
    ini.Set(autorizador, chaves.nome + std::to_string(posicao), Trim(item.nome));
  }
  void GravaLista(const Chaves& chaves, const auto& lista) {
    GravaConta(chaves, lista.size());
    for (int posicao = 1; auto& item : lista) GravaItem(chaves, posicao++, item);
  }
  void GravaTipos(const std::vector<TipoConcessionaria>& tipos) {
    GravaConta(Tipos(), tipos.size());
    for (int posicao = 1; auto& tipo : tipos) {
      GravaItem(Tipos(tipo.codigo), posicao++, tipo);
      GravaLista(Concessionarias(tipo.codigo), tipo.concessionarias);
      for (auto& c : tipo.concessionarias) GravaLista(Filiais(tipo.codigo, c.codigo), c.vendedores);
    }
  }
  void Esvazia(int funcao, bool realiza) {
    for (auto& chave : ini.Keys(autorizador))
      if (chave.find(Formata("_F1-%d", {funcao})) != chave.npos) ini.EraseKey(autorizador, chave);
    ini.Set(autorizador, RealizaTrn(funcao), realiza ? "1" : "0");
  }

  std::vector<Vendedor> Lista(const Chaves& chaves, int digitosDoCodigo = 0) const {
    std::vector<Vendedor> lista;
    for (int n = 1; n <= std::min(ini.Number(autorizador, chaves.conta), 999LL); ++n)
      lista.push_back(
          {PreencherZerosEsquerda(ini.Text(autorizador, chaves.codigo + std::to_string(n)), digitosDoCodigo),
              ini.Text(autorizador, chaves.nome + std::to_string(n))});
    return lista;
  }
  void LeTipos(std::vector<TipoConcessionaria>& tipos) const {
    for (int posicao = 1; auto& lido : Lista(Tipos())) {
      auto& tipo = lido.codigo;
      tipos.push_back({autorizador, tipo, ini.Text(autorizador, Tipos(tipo).nome + std::to_string(posicao++)), {}});
      for (auto& [codigo, nome] : Lista(Concessionarias(tipo)))
        tipos.back().concessionarias.push_back(
            {PreencherZerosEsquerda(codigo, 3), nome, Lista(Filiais(tipo, codigo), 11)});
    }
  }
};

// ---- keeping it in step

bool EmDia(const IniFile& ini, const std::string& secao, const std::string& assinatura) {
  return !assinatura.empty() && ini.Text(secao, "Hash").substr(0, 8) == assinatura.substr(0, 8);
}

// 0, or the message that tells why the old entries stay.
int GravaDadosConsultaConcessionariasV5(Secao& secao, int funcao) {
  bool respondeu = Realiza_Consulta_ConcessionariasV5(secao.autorizador, TipoTrnConsConc[funcao - 1]);
  if (funcao == kInternacional) return secao.Esvazia(funcao, true), 0;  // no flow sells from its reply
  if (!respondeu) return 991;
  if (funcao == kCelularNacional) {
    auto operadoras = OrganizaConcessionariasV5();
    if (!operadoras) return 976;
    secao.Esvazia(funcao, true);
    secao.GravaLista(Operadoras(), *operadoras);
  } else {
    auto tipos = OrganizaConcessionariasOutrosProdutos();
    if (!tipos) return 1694;
    secao.Esvazia(funcao, true);
    secao.GravaTipos(*tipos);
  }
  return 0;
}

int Atualiza(Secao secao, const std::string& assinatura, const std::string& funcoes) {  // 0, or as above
  if (EmDia(secao.ini, secao.autorizador, assinatura)) return 0;
  secao.ini.EraseKey(secao.autorizador, "Hash");
  int erro = 0;
  std::vector<int> ausentes{kCelularNacional, kInternacional, kOutros};
  for (auto& nome : Separa(funcoes, ",")) {
    int funcao = int(Numero(RightString(nome, 1), kCelularNacional));
    if (nome.empty() || std::erase(ausentes, funcao) == 0) continue;
    if (int falha = GravaDadosConsultaConcessionariasV5(secao, funcao))
      erro = falha;
    else
      secao.ini.Set(secao.autorizador, "RealizaTrn_" + nome, "1");
  }
  for (int funcao : ausentes) secao.Esvazia(funcao, false);
  if (erro == 0) secao.ini.Set(secao.autorizador, "Hash", assinatura);
  return erro;
}

// ---- loading

std::string ChaveDoAutorizador(int posicao) { return Formata("Cod_Autorizador_%d", {posicao}); }
int NumAutorizadores() { return int(std::clamp(IniFile(kArquivo).Number(kGeral, "NumAutorizadores"), 0LL, 999LL)); }

bool Carrega(Funcao funcao) {  // false: nobody serves it
  auto& modulo = Estado<TIvroMain>();
  IniFile ini(kArquivo);
  for (int n = 1, todos = NumAutorizadores(); n <= todos; ++n) {
    Secao secao{ini, ini.Text(kGeral, ChaveDoAutorizador(n))};
    if (secao.autorizador.empty() || !ini.Flag(secao.autorizador, RealizaTrn(funcao))) continue;
    if (funcao == kOutros)
      secao.LeTipos(modulo.ConsultaConcessOutrosProdutos);
    else
      modulo.ConsultaConcess.push_back({secao.autorizador, "", secao.Lista(Operadoras())});
  }
  return !modulo.ConsultaConcess.empty() || !modulo.ConsultaConcessOutrosProdutos.empty();
}

// Where the file has nobody, the host may have a newer signature.
bool VerificaSeSemAutorizadoresRealizaConsulta(const std::function<bool()>& encontra, int& semNada) {
  Rastro rastro("VerificaSeSemAutorizadoresRealizaConsulta");
  if (encontra()) return true;
  GravaAudit(0, "VerificaSeSemAutorizadoresRealizaConsulta - Sem Concessionárias - Verificando Q048"_w);
  if (!Realiza_Consulta_Servico_Q048()) return false;
  semNada = VerificaTrataAvisoServicosRecarga();
  return encontra();
}

}  // namespace

int VerificaTrataAvisoServicosRecarga() {
  constexpr int kSemConcessionarias = 991;
  Rastro rastro("VerificaTrataAvisoServicosRecarga");
  GravaAudit(0, "VerificaTrataAvisoServicosRecarga - IniRecarga = Nil");
  IniFile ini(kArquivo);
  auto assinatura = LeCampo(KALVOR_DADOS_RECARGA), geral = assinatura.substr(0, assinatura.find(':'));
  if (EmDia(ini, kGeral, geral)) return kSemConcessionarias;

  GravaAudit(0, "VerificaTrataAvisoServicosRecarga - Hash GerPdv Diferentes");
  ini.EraseSection(kGeral);
  int erro = 0, n = 0;
  for (auto& bloco : Separa(Trecho(assinatura, geral.size() + 2, assinatura.size()), ";")) {
    auto partes = Separa(bloco, ":");
    partes.resize(3);
    if (!VerificaSeStringNumerica(partes[0])) continue;  // it becomes the name of a section
    ini.Set(kGeral, "NumAutorizadores", std::to_string(++n));
    ini.Set(kGeral, ChaveDoAutorizador(n), partes[0]);
    if (int falha = Atualiza({ini, partes[0]}, partes[1], partes[2])) erro = falha;
  }
  if (erro == 0) ini.Set(kGeral, "Hash", geral);
  return erro ? erro : kSemConcessionarias;
}

bool CarregaConcessionarias(Funcao funcao, int semNada) {
  Rastro rastro("CarregaConcessionarias");
  if (!VerificaSeSemAutorizadoresRealizaConsulta([] { return NumAutorizadores() > 0; }, semNada))
    GravaAudit(0, "CarregaConcessionarias - iNumAutorizadores = 0");
  else if (!VerificaSeSemAutorizadoresRealizaConsulta([=] { return Carrega(funcao); }, semNada))
    GravaAudit(0, Formata("CarregaConcessionarias - iNumAutorizadoresTrn = 0 (%d)", {funcao == kOutros ? 2 : 1}));
  else
    return true;
  if (!KalvorRespondida()) NegaPedido(semNada);
  return false;
}

}  // namespace ivro
