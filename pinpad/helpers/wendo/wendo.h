// Reads a grid card in the pinpad's chip reader, with the port for itself. Called in this order; 0 is success.
#pragma once

extern "C" {
int PP_OpenGrid(const char* porta);
int PP_StartGetCardGrid();
int PP_GetCardGrid(char* dados);  // 1: no card yet; 13: cancelled by the customer. At most 140 characters
int PP_AbortGrid();
int PP_StartRemoveCardGrid(const char* texto);
int PP_RemoveCardGrid();  // 1: still in the reader; takes half a second
int PP_CloseGrid(const char* texto);
}
