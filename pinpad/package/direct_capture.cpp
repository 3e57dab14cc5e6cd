// Digits that the POS wants typed on the pinpad and gets in clear: a telephone, a document. On the same keypad
// customers type their PINs. So no text may ask for a secret, the provider has to say who he is, and only the host link
// opens what was typed.
#include <set>

#include "pinpad/package/card_form.h"
#include "pinpad/package/fictitious_card.h"
#include "pinpad/package/keypad_field.h"
#include "pinpad/package/pinpad.h"

using namespace pinpad;

static void Audita(const std::string& texto) { GravaAudit(0, "ObtemDadosPinpadDireto(): " + texto); }

namespace {
struct Recusa {  // the capture ends; mensagem 0: the answer fields say why already
  int mensagem;
  std::string motivo;
};
}  // namespace

// ---- what must not be asked

constexpr const char* kProibidas[] = {"SENH", "S3NH", "PASSWORD", "P4SSWORD", "PASWORD", "P4SWORD", "CLAV", "CL4V",
    "SECRET", "SECR3T", "S3CRET", "S3CR3T", "ACESSO", "4CESSO", "ACESS0", "4CESS0", "AC3SSO", "4C3SSO", "AC3SS0",
    "4C3SS0", "PROTEGID", "PR0TEGID", "PROT3GID", "PROTEG1D", "PR0T3GID", "PR0TEG1D", "PROT3G1D", "PR0T3G1D", "SIGILO",
    "S1GILO", "SIG1LO", "SIGIL0", "S1G1LO", "S1G1L0", "S1GIL0", "SIG1L0", "CONFIDENCIAL", "C0NFIDENCIAL",
    "C0NF1DENCIAL", "C0NF1D3NCIAL", "C0NF1D3NC1AL", "C0NF1D3NC14L", "CONF1DENCIAL", "CONF1D3NCIAL", "CONF1D3NC1AL",
    "CONF1D3NC14L", "CONFID3NCIAL", "CONFID3NC1AL", "CONFID3NC14L", "CONFIDENC1AL", "CONFIDENC14L", "CONFIDENCI4L",
    "CONFID3NCI4L", "CONF1DENCI4L", "C0NFIDENCI4L", "CONF1DENC1AL", "C0NFIDENC1AL", "C0NFID3NCIAL", "C0NFID3NC14L",
    "C0NF1DENC14L", "C0NF1DENCI4L", "CONF1D3NCI4L", "C0NFID3NC1AL", "C0NFIDENC14L", "CONF1DENC14L", "C0NF1D3NCI4L",
    "C0NF1DENC1AL", "C0NFID3NCI4L", "RESERVAD", "R3SERVAD", "RES3RVAD", "RESERV4D", "RES3RV4D", "R3S3RVAD", "R3SERV4D",
    "R3S3RV4D", "PESSOAL", "P3SSOAL", "PESS0AL", "PESSO4L", "P3SS0AL", "P3SSO4L", "PESS04L", "P3SS04L"};

static void VerificaListaPalavrasProibidas(const std::string& texto) {
  auto maiusculas = UpperCase(texto);
  for (auto* palavra : kProibidas)
    if (maiusculas.find(palavra) != maiusculas.npos)
      throw Recusa{0, "Encontrou Palavra proibida:[" + std::string(palavra) + "]"};
}

// ---- the request

namespace {
struct Item {
  int minimo = 0, maximo = 0;
  std::string pergunta, confirmacao, mascara;
};

class Pedido {  // field 1499, read from left to right
 public:
  explicit Pedido(std::string texto) : texto_(std::move(texto)) {}

  std::vector<Item> Itens() {  // all of them, before the customer types the first
    int quantos = Numero2();
    if (quantos < 1) throw Recusa{792, Formata("Qtd campos a coletar invalido: [%d]", {quantos})};
    std::vector<Item> itens;
    for (int i = 0; i < quantos; ++i) itens.push_back(Proximo());
    return itens;
  }

 private:
  int Numero2() { return int(Numero(Toma(2), -1)); }
  Item Proximo() {
    Item item{Numero2(), Numero2(), Toma(32), "", ""};
    constexpr int kMaximo = 24;
    if (item.minimo < 0 || item.maximo > kMaximo || item.minimo > item.maximo)
      throw Recusa{792, Formata("Tamanhos Invalidos: Min:[%d] Max:[%d]", {item.minimo, item.maximo})};
    VerificaListaPalavrasProibidas(item.pergunta);
    item.confirmacao = Confirmacao();
    VerificaListaPalavrasProibidas(item.confirmacao);
    item.mascara = Mascara();
    return item;
  }
  std::string Toma(std::size_t n) {
    if (texto_.size() - posicao_ < n) throw Recusa{792, "Campo 565-009 termina antes do fim"};
    posicao_ += n;
    return texto_.substr(posicao_ - n, n);
  }
  // 16 characters, or fewer in brackets
  std::string Confirmacao() {
    auto inicio = texto_.substr(posicao_, kColunas);
    auto abre = inicio.find('['), fecha = inicio.find(']', std::min(abre, inicio.size()));
    if (abre == inicio.npos) return Toma(kColunas);
    if (fecha == inicio.npos) throw Recusa{0, "Faltou ] na confirmacao"};
    posicao_ += fecha + 1;
    return inicio.substr(abre + 1, fecha - abre - 1);
  }
  // "|" and 16 characters, or "|", two digits and as many. The last one may be shorter.
  std::string Mascara() {
    if (texto_.compare(posicao_, 1, "|") != 0) return "";
    ++posicao_;
    auto tamanho = kColunas;
    if (VerificaSeStringNumerica(texto_.substr(posicao_, 1))) tamanho = std::size_t(std::max(0, Numero2()));
    auto mascara = texto_.substr(posicao_, tamanho);
    posicao_ += mascara.size();
    return mascara.substr(0, 2 * kColunas);
  }

  static constexpr std::size_t kColunas = 16;
  const std::string texto_;
  std::size_t posicao_ = 0;
};
}  // namespace

// What the customer reads before he confirms: the data stand in the places marked X, from the right.
static std::string MontaMsgConfirmacao(const Item& item, const std::string& dados) {
  constexpr std::size_t kColunas = 16, kVisor = 32;
  auto mostra = item.mascara.empty() ? dados.substr(0, kColunas) : item.mascara;
  std::size_t restam = item.mascara.empty() ? 0 : dados.size();
  for (auto c = mostra.rbegin(); !item.mascara.empty() && c != mostra.rend(); ++c)
    if (*c == 'X' || *c == 'x') *c = restam > 0 ? dados[--restam] : ' ';
  auto texto = item.confirmacao.substr(0, kColunas) + mostra;
  if (texto.size() > kVisor) throw Recusa{792, Formata("Msg Confirmacao ultrapassa 32 caracteres: %d", {texto.size()})};
  return texto;
}

// ---- the provider and his key

static std::string Provedor() {
  auto campo = Trim(LeCampo(DORSEL_PROVEDOR_CAPTURA_PINPAD));
  if (campo.empty()) throw Recusa{2538, "Identificacao do Provedor ausente."};
  auto igual = campo.find('=');
  if (igual == campo.npos || igual == 0) throw Recusa{792, "Formato do campo 565-008 Invalido:[" + campo + "]"};
  constexpr int kPorCnpj = 2;
  auto id = Numero(campo.substr(0, igual), 0);
  if (id != kPorCnpj) throw Recusa{792, Formata("Id do campo 565-008 Invalido:[%d]", {id})};
  auto cnpj = RemoveFormato(campo.substr(igual + 1, campo.find(';', igual) - igual - 1));
  if (!VerificaCNPJ(cnpj)) throw Recusa{2538, "Identificacao do Provedor Invalido: [" + cnpj + "]"};
  return cnpj;
}

namespace {
struct Chave {
  const std::string cnpj = Provedor();
  const Secret acesso = LeSegredo(DORSEL_CHAVE_CAPTURA_PINPAD, 512);  // the POS may send none
  PPBuffer<20> identidade;
  PPBuffer<3> informacao;
  PPBuffer<32> bloco;

  void Obtem() {
    if (acesso.empty()) Audita("Nao passou Chave de Acesso.");
    auto n1 = Capacidade(identidade), n2 = Capacidade(informacao), n3 = Capacidade(bloco);
    int status = KalvorQZSegurancaCapturaDadosPinpadObtemChave(
        cnpj.c_str(), Acesso(), identidade.data, &n1, informacao.data, &n2, bloco.data, &n3);
    if (status != 0)
      throw Recusa{2539, Formata("Erro em KalvorQZSegurancaCapturaDadosPinpadObtemChave(): [%d]", {status})};
  }
  Secret Abre(const Secret& cifrado) const {
    PPBuffer<12> aberto;
    auto n = Capacidade(aberto);
    int status = KalvorQZSegurancaCapturaDadosPinpadObtemDadoAberto(
        cnpj.c_str(), Acesso(), identidade.data, bloco.data, cifrado.c_str(), aberto.data, &n);
    if (status != 0)
      throw Recusa{2539, Formata("KalvorQZSegurancaCapturaDadosPinpadObtemDadoAberto() retornou erro: [%d]", {status})};
    return Secret(aberto.data);
  }

 private:
  static std::uint16_t Capacidade(const PPOutput& o) { return std::uint16_t(o.capacity); }
  const char* Acesso() const { return acesso.empty() ? nullptr : acesso.c_str(); }
};

// ---- the capture

class Captura {
 public:
  Captura(const Chave& chave, const std::string& titulo) : chave_(chave), titulo_(titulo) {}

  Secret Obtem(const Item& item) {
    for (;;) {
      if (int status = AnalisaDadosCartao())
        throw Recusa{2539, Formata("AnalisaDadosCartao() retornou erro: [%d]", {status})};
      auto leituras = Digita(item);
      std::vector<std::string> textos;
      for (auto& dados : leituras) textos.push_back(MontaMsgConfirmacao(item, dados));
      if (std::set(textos.begin(), textos.end()).size() < textos.size())
        throw Recusa{2539, "A mascara nao mostra o que foi digitado"};
      for (std::size_t i = 0; i < leituras.size(); ++i)
        if (Confirma(textos[i])) return leituras[i];
    }
  }

 private:
  static constexpr int kPorParte = 12;  // the pinpad enciphers no more at a time
  using Leituras = std::vector<Secret>;

  Leituras Digita(const Item& item) {
    auto leituras = Parte(item.pergunta, std::min(item.minimo, kPorParte), std::min(item.maximo, kPorParte));
    if (item.maximo <= kPorParte || leituras[0].size() < kPorParte) return leituras;
    auto fim = Parte(Padr(Msg(2540), 32), std::max(0, item.minimo - kPorParte), item.maximo - kPorParte);
    for (auto& dados : fim) dados.insert(0, leituras[0]);
    return fim;
  }
  // The pinpad puts zeros in front of fewer than four digits. Where the customer may have typed so few, only he can
  // tell which zeros are his: these are all the texts that it may have been.
  Leituras Parte(const std::string& pergunta, int minimo, int maximo) {
    constexpr std::size_t kCompletados = 4;
    int status = ObtemCampo({pergunta, Msg(2542), titulo_, minimo, maximo});
    if (status != 0)
      throw Recusa{status == -1           ? 801
                   : status == kCancelled ? 1901
                                          : 2539,
          Formata("Pinpad retornou erro:[%d] - TamMax:[%d] TamMin[%d]", {status, maximo, minimo})};
    auto digitos = chave_.Abre(LeSegredo(KALVOR_DIGITADO_NO_PINPAD));
    auto zeros = digitos.size() > kCompletados ? 0 : std::min(digitos.find_first_not_of('0'), digitos.size());
    Leituras leituras;
    for (auto n = std::max(digitos.size() - zeros, std::size_t(minimo)); n <= digitos.size(); ++n)
      if (n <= std::size_t(maximo)) leituras.emplace_back(digitos.substr(digitos.size() - n));
    if (leituras.empty()) throw Recusa{2539, Formata("Pinpad devolveu %d digitos", {digitos.size()})};
    return leituras;
  }

  bool Confirma(const std::string& texto) {
    auto& form = Cartao();
    int resposta = -1;
    form.Executa(titulo_, Trim(Msg(2543)), [&] { resposta = ObtemConfirmacao(texto); });
    if (form.Cancelou()) throw Recusa{0, "Confirmacao cancelada"};
    if (resposta != 0 && resposta != kClienteRecusou)
      throw Recusa{1933, Formata("Pinpad retornou erro..:[%d]", {resposta})};
    return resposta == 0;
  }

  const Chave& chave_;
  const std::string& titulo_;
};
}  // namespace

static void ObtemDados(const std::string& titulo) {
  constexpr std::size_t kMenorPedido = 54, kMaiorPedido = 512;
  Chave chave;
  auto pedido = LeCampo(DORSEL_FORMATO_CAPTURA_PINPAD).substr(0, kMaiorPedido);
  if (pedido.size() < kMenorPedido) throw Recusa{792, "Campo 565-009 Invalido: [" + pedido + "]"};
  auto itens = Pedido(pedido).Itens();
  chave.Obtem();
  CartaoFicticio cartao(chave.identidade.data, Secret(std::string(chave.informacao.data) + chave.bloco.data));

  auto doisDigitos = [](std::size_t n) { return PreencherZerosEsquerda(std::to_string(n), 2); };
  Secret resposta(doisDigitos(itens.size()));
  resposta.reserve(2 + 26 * itens.size());  // or growing would leave a copy behind
  for (auto& item : itens) {
    auto dados = Captura(chave, titulo).Obtem(item);
    resposta += doisDigitos(dados.size());
    resposta += dados;
  }
  GravaSegredo(DORSEL_DADOS_CAPTURA_PINPAD, resposta);
}

int ObtemDadosPinpadDireto(const std::string& titulo) {
  return Transacao("ObtemDadosPinpadDireto", [&] {
    try {
      ObtemDados(titulo);
    } catch (const Recusa& r) {
      Audita(r.motivo);
      if (r.mensagem) PresetaRecusa(r.mensagem);
      return -1;
    }
    Grava({{DORSEL_STATUS_TRANSACAO, "00"}, {DORSEL_MENSAGEM_OPERADOR, Msg(2541)}});
    return 0;
  });
}
