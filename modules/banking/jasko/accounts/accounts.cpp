#include "modules/banking/jasko/accounts/accounts.h"

#include <algorithm>

namespace jasko {

// ---- a service of several screens

int EncerraServico(Form* menu) {
  FechaPinpadCBAberto();
  if (menu->ModalResult != mrOk) static_cast<TFrmMod*>(menu)->Encerra(801);
  return mrOk;
}
bool EnviaConsultaComChip(TFrmMod& form) {
  HelperExchange soConsulta(HelperExchange::kAsked);
  form.VerificaAutorizaTransacao();
  if (Resultado() == 0) return true;
  form.SegundoPassoDoChip();
  return false;
}

// ---- the host's records

RegistroFixo RegistroA(const std::string& codigo) {
  return {ProcuraServico(true, KALVOR_SERVICO_A_DADOS, 'A', codigo)};
}

std::vector<RegistroFixo> Entradas(const RegistroFixo& registro, std::size_t de, std::size_t ate, std::size_t tamanho) {
  std::vector<RegistroFixo> entradas;
  auto quantas = registro.Numero(de, ate);
  for (auto fim = ate + tamanho; std::ssize(entradas) < quantas && fim <= registro.dados.size(); fim += tamanho)
    entradas.push_back({registro(fim - tamanho + 1, fim)});
  return entradas;
}

// ---- the customer

bool GravaTrilha(unsigned campo) {
  auto trilha = LeSegredo(KALVOR_TRILHA_2);
  return !trilha.empty() && Grava(campo, trilha);
}

RegistroFixo TFrmClientePelaConta::ContaNaTela() const {
  auto texto = conta.Texto();
  std::ranges::replace(texto, ' ', '0');
  return {std::move(texto)};
}

bool ValidaSenha(TFrmMod& form, int tipo, const std::string& qual, unsigned ocorrencia) {
  auto CapturaSenhaCB = [&](const std::string& pedido) {
    return form.LeSenhaDoBanco({.operacaoSemCartao = tipo, .aviso = pedido + qual});
  };
  do {
    if (!CapturaSenhaCB("Digite a senha ")) return false;
    auto primeira = LeSegredo(KALVOR_BLOCO_SENHA);
    if (!CapturaSenhaCB("Redigite a senha ")) return false;
    if (primeira == LeSegredo(KALVOR_BLOCO_SENHA)) return Grava(KALVOR_RESPOSTA_PERGUNTA_5, primeira, ocorrencia);
  } while (form.Caixa("Senha não confere. Tentar cadastrar novamente ?"_w, bxYesNo | bxInfo) == mrYes);
  return form.Encerra(801);
}

// ---- controls

bool PedeCodigoSeguranca() {
  return Modulo().h.Rede(ServicoHzinho_Informacoes_Gerais_CB) == kRedeDoPinpadCB || !VerificaSeCartaoLidoCHIP();
}

Pessoa::Pessoa(Panel& painel) : Panel(painel) {
  cbTipoPessoa.OnChange = [this] { ComboBoxTipoPessoaChange(cbTipoPessoa, lbCPFCGC, 1, edCPFCGC); };
}
bool Pessoa::Valida(modelo::TFrmMod& base) {
  auto& form = static_cast<TFrmMod&>(base);
  if (!Tipo()) return form.ExibeMsgErroRepeteCampo("Tipo de Pessoa Inválido"_w, cbTipoPessoa);
  if (Tipo() == 'F' && !VerificaCPF(Documento()))
    return form.ExibeMsgErroRepeteCampo("Número de CPF inválido"_w, edCPFCGC);
  return Tipo() != 'J' || VerificaCNPJ(Documento()) ||
         form.ExibeMsgErroRepeteCampo("Número de CNPJ inválido"_w, edCPFCGC);
}

void DataDoExtrato::Preenche() {
  if (auto data = Trim(LeCampo(campo.id)); doPos && !data.empty())
    TFrmMod::Preenche(*this, Trecho(data, 1, 2) + "/" + Trecho(data, 3, 4) + "/" + Trecho(data, 5, 8));
}
bool DataDoExtrato::Valida(modelo::TFrmMod& form) {
  if (!Visible || (!obrigatoria && Valor().empty())) return true;
  if (!ParseDate(Text())) return form.Recusa("Data da transação inválida"_w, *this);
  return DataAteHoje(Text()) || form.Recusa(787, *this);
}

}  // namespace jasko
