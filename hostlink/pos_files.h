// The files between the POS and this program: a request becomes fields, fields become its answer. One request gets one
// answer. Results are those of kalvor.h.
#pragma once

namespace hostlink {

// The function code of the next request, or -1: none, or a module waits for the host. `keepFields`: the POS decides
// about the running request, whose fields and transactions stay.
int ReadRequest(bool keepFields);
int WriteAnswer();     // KalvorGravaArquivo, by field 10236
int WriteReprint();    // the last receipt as the answer
bool IsAnswered();     // also when there is nothing to answer
int Word(bool holds);  // the POS's word on the references in field 1024; its status file follows

// A part of the request that another module carries out: its answers answer nobody.
int BeginPart();
int EndPart(int part, bool holds);

void DeleteStaleFiles(bool requestsToo);  // at the start. Words on earlier sales stay

}  // namespace hostlink
