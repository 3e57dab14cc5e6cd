// Reads a grid card in the pinpad's chip reader, with the port for itself. Called in this order; 0 is success.
#pragma once

extern "C" {
int PP_OpenGrid(const char* porta);
int PP_StartGetCardGrid();
// `dados` has room for 140 characters and a zero byte; a whole number has 24. 1: no card yet; 10: aborted; 13:
// cancelled by the customer; 31: the line failed; 62: a card of another kind; 68: the card refused a command.
int PP_GetCardGrid(char* dados);
int PP_AbortGrid();
int PP_StartRemoveCardGrid(const char* texto);
int PP_RemoveCardGrid();  // 1: still in the reader; takes half a second
// When the text cannot be shown, the port stays open until the library is unloaded.
int PP_CloseGrid(const char* texto);
}
