// A desktop cheque scanner. The cheque module loads this library by name for each scan. Results: 0, or an error code.
#pragma once

#include <cstdint>

extern "C" {
int SAL_Open(int device);  // a SAL_DEVICE_ of common/constants.h, which names the error codes too
int SAL_IsOpen();          // not 0: it is
// Waits for a cheque. Both images go back with SAL_Free; the text stays the library's.
int SAL_Scan(char** front, std::uint32_t* frontSize, char** rear, std::uint32_t* rearSize, char** cmc7);
int SAL_Eject();
int SAL_Close();
int SAL_Free(void* image);
const char* SAL_GetMessage(int result);
}
