// What the host's reply has besides fields.
#pragma once

#include <string>
#include <vector>

// Service 5 is a list of items, "DPCHIP:1;TDEB:11;". Only these routines match a tag where an item begins.
std::string VerificaServico5String(const std::string& tag, bool comTag = false);  // of the last such item; "" without
bool VerificaServico5(const std::string& tag, char flag = 0);  // its value begins so; 0: with anything
bool VerificaServico5MultiFlag(const std::string& tag, char flag, int posicao);
void AdicionaPrefixoServico5(const std::string& item);
void RemovePrefixoServico5(const std::string& tag);
bool VerificaServico4(const std::string& codigo);  // the operation is allowed

// registros: in the record store, by the letter; `campo` does nothing. Otherwise among the occurrences of `campo`, and
// the letter does nothing.
std::string ProcuraServico(
    bool registros, unsigned campo, char letra, const std::string& prefixo, std::size_t maximo = std::string::npos);
std::string ProcuraServicoEx(
    unsigned campo, char letra, const std::string& prefixo, std::size_t maximo = std::string::npos);
std::string ProcuraServicos(
    unsigned campo, char letra, const std::string& prefixo, int& quantos, const std::string& separador);
bool ProcuraRemoveServico(unsigned campo, char letra, const std::string& prefixo);
std::string ServicoQ(const std::string& codigo);  // what stands behind the sub-code: "010" gives the approved value
std::string CapturaRetornoQ031(const std::string& codigo, const std::string& tag);    // "CPLANO:1"
std::string CapturaRetornoQ031Ex(const std::string& codigo, const std::string& tag);  // "1", or "-1"
std::string VerificaRetornaServicoQ031(const std::string& chave);
std::string TrataServicoM(const std::string& sufixo, std::size_t maximo);
void TrataServico5TipoVenda(), TrataServico1BandeiraCartao();
std::vector<std::string> LinhasDoCupom();  // the receipt that the POS will get
void GravaLinhasDoCupom(const std::vector<std::string>&);
