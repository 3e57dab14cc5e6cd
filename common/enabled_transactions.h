// What terminal, POS and card allow.
#pragma once

#include <string>

bool TransacoesHabilitadas(int cartao, int pdv), TransacoesHabilitadasDorsel(int pdv);
bool TransacoesHabilitadasFarmacia(int posicao), TransacoesHabilitadasXFarmacia(int posicao);
bool TrataServicoC_TransacoesHabilitadasTerminal(int posicao);
bool CompreSaqueHabilitado(int posicao), ColetaHabilitada(int posicao);
bool PermiteAlterarDados(), PermiteAlterarCodigoPre(), VerificaNovaAtivacaoGiftAtivada();
std::string NumeroCartao();  // out of KALVOR_CARTAO, which may hold tracks; "" without a card
bool CartaoProcessaChip(), EhCartaoChipComContato(), EhCartaoEMV(), VerificaSeCartaoLidoCHIP(), EhCartaoDigitado();
bool VerificaSeAlteracaoCampoValorHabilitado(), VerificaIniInjecaoChaves(int operacao);
bool bVerificaTrnEspecificaCapturaSenhaDiferenteDefault(const std::string& codigo);  // the PIN is asked for it
void SetaCapturaSenha(bool captura);
