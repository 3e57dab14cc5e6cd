// Has the module of a network do a part of the work: loaded for this one call, and gone when it ends.
#include <stdexcept>

#include "common/host_values.h"
#include "common/requests.h"
#include "common/zarod.h"

constexpr auto kGenericModule = "Modulos\\Generico.bpl";
constexpr const char* kEntries[] = {  // by Rotina, from 1
    "ExecutaVenda", "ExecutaFuncaoADM", "ExecutaConsultaCheque", "ExecutaPreAutorizacao", "ExecutaMirto",
    "ExecutaGenerico", "RealizaConsultaMenuOutros", "RealizaConsultaMenuOutrosMarlo", "RealizaBaixaTecnica",
    "VerificaRealizaBaixaTecnica", "ExecutaConsultaCredito"};
static bool TakesLabel(int rotina) {
  return rotina >= kRealizaConsultaMenuOutros && rotina <= kVerificaRealizaBaixaTecnica;
}

static std::string SectionOf(const IniFile& ini, const std::string& rede) {
  auto sections = ini.Sections();
  auto find = [&](auto same) { return std::find_if(sections.begin(), sections.end(), same); };
  auto section = find([&](auto& name) { return UpperCase(name) == UpperCase(rede); });
  if (section == sections.end())  // "45" and "0045" are the same network
    section = find([&](auto& name) { return MesmoNumero(name, rede); });
  return section == sections.end() ? rede : *section;
}
static std::string ModuleOf(const std::string& rede) {
  IniFile ini("Modulo.ini");
  auto section = SectionOf(ini, rede);
  if (ini.Number(section, "TrataSomenteOperacaoEspecial") == 1) return kGenericModule;
  return ini.Text(section, "Modulo", kGenericModule);
}

void GravaVersaoModuloIni(const std::string& rede, const std::string& versao) {
  IniFile ini("Modulo.ini");
  auto section = SectionOf(ini, rede);  // a second one for the same network would hide the name of its module
  if (ini.Text(section, "VERSAO") != versao) ini.Set(section, "VERSAO", versao);
}

static bool Runs(const std::string& rede, int rotina, int parametro, ui::Label* lbMensagem) {
  if (Trim(rede).empty() || rotina < 1 || rotina > int(std::size(kEntries))) return false;
  auto file = ModuleOf(rede);
  std::string entry = kEntries[rotina - 1];
  SharedLibrary module(file);
  auto address = module.Entry(entry.c_str());
  if (!address.address) {
    GravaAudit(0, "Modulo " + file + " sem " + entry + ": " + module.error);
    return false;
  }
  GravaAudit(0, "Entrou no Modulo " + file);
  bool ended = false;
  try {
    if (TakesLabel(rotina)) {
      void (*run)(ui::Label*) = address;
      run(lbMensagem);
    } else {
      void (*run)(int) = address;
      run(parametro);
    }
    ended = true;
  } catch (const std::exception& e) {  // the module's own class, perhaps: it must be gone before the module is
    CapturaErro(nullptr, e);
  } catch (const ui::ScriptError&) {  // the end of a test
    throw;
  } catch (...) {
    CapturaErro(nullptr, std::runtime_error("unknown exception"));
  }
  GravaAudit(0, "Saiu do Modulo " + file);
  return ended;
}

bool CarregaModulos(const std::string& rede, int rotina, int parametro, ui::Label* lbMensagem) {
  GravaAudit(0, "Entrou em CarregaModulos");
  bool ended = Runs(rede, rotina, parametro, lbMensagem);
  if (!ended && Resultado() == 0) PresetaRecusa();  // callers inside other modules look at the answer next
  GravaAudit(0, "Saiu de CarregaModulos");
  return ended;
}
