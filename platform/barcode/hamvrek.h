// A bar-code reader at a serial port. The host link loads this library by name.
#pragma once

extern "C" {
int AbreSerial(const char* port);  // "1" or "COM1", or the name of a device; a handle, below 0: it does not open
int RxSerialTimeout(int handle, char* data, int capacity, int ms);  // bytes read; 0: nothing came in time
void FechaSerial(int handle);
}
