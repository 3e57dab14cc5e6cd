// Reads a grid card in the pinpad, with a library that has the pinpad's port for itself meanwhile.
#include "pinpad/helpers/grid_card/grid_card.h"

#include "pinpad/package/outside_readers.h"

namespace pinpad {

static constexpr int kAberta = 0, kJaAberta = 14, kOcupado = 30, kEspera = 1, kCancelado = 13;

int WendoObtemTrilha(TFrmCartao& form, PPOutput& dados) {
  auto nome = ProgramFolder() + "Wendo.dll";
  SharedLibrary library(nome);
  if (!Carregada(library, nome, 1863)) return -1;
  OUTSIDE_ENTRY(library, PP_OpenGrid);
  OUTSIDE_ENTRY(library, PP_CloseGrid);
  OUTSIDE_ENTRY(library, PP_StartGetCardGrid);
  OUTSIDE_ENTRY(library, PP_GetCardGrid);
  OUTSIDE_ENTRY(library, PP_AbortGrid);
  OUTSIDE_ENTRY(library, PP_StartRemoveCardGrid);
  OUTSIDE_ENTRY(library, PP_RemoveCardGrid);

  auto porta = IniFile("Cliente.ini").Text("CLIENTTRIVO", "PortaPIN", "1");
  int r = PP_OpenGrid(porta.c_str());
  for (int tentativa = 1; r != kAberta && r != kJaAberta; ++tentativa) {
    PP_CloseGrid("");
    if (r != kOcupado || tentativa > 3) return r;
    Delay(10);
    r = PP_OpenGrid(porta.c_str());
  }
  struct Fecha {
    const Entry<decltype(::PP_CloseGrid)>& close;
    int operator()() { return std::exchange(aberta, false) ? close("") : 0; }
    ~Fecha() { (*this)(); }
    bool aberta = true;
  } fecha{PP_CloseGrid};

  form.Pede(Msg(1864));
  if (r = PP_StartGetCardGrid(); r != 0) return r;
  PPBuffer<140> lido;
  while ((r = PP_GetCardGrid(lido.area)) == kEspera) {
    if (form.Cancelou()) {
      PP_AbortGrid();
      return kCancelado;
    }
    Delay(10);
  }

  form.btCancelar.Enabled = false;
  form.Pede(Msg(1865));
  form.Mostra(Msg(1865));
  PP_StartRemoveCardGrid("");
  constexpr int kUmMinuto = 120;  // the reader answers twice in a second
  int retirada = kEspera;
  for (int i = 0; retirada == kEspera && i < kUmMinuto; ++i) {
    retirada = PP_RemoveCardGrid();
    Delay(10);
  }
  form.Pede("");
  form.Mostra("");
  if (r != 0) return r;
  if (retirada != 0 && retirada != kEspera) return retirada;
  dados.size = std::min(int(std::string_view(lido.area).size()), dados.capacity - 1);
  std::copy_n(lido.area, dados.size + 1, dados.data);
  return fecha();
}

}  // namespace pinpad
