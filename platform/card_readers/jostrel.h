// The SmartNet reader, which takes a command buffer of the host and answers with one. 0 is success.
#pragma once

extern "C" {
int SmartNetCriaHandle(const char* porta, int zero);  // 0: no reader there
int SmartNetDestroiHandle(int handle);
int SmartNetObtemVersaoLeitora(int handle);  // below 1: the reader failed
int SmartNetObtemCampo(int handle, const char* buffer, int tamanho, int campo, char* valor, int maximo);  // 2: its NID
int SmartNetEnviaRecebeVenda(int handle, const char* buffer, int tamanho, char* saida, int maximo, int* tamanhoSaida);
int SmartNetObtemDadosUltimaTransacao(
    int handle, const char* buffer, int tamanho, char* saida, int maximo, int* tamanhoSaida, int espera);
}
