// Audit lines and the error log.
#pragma once

#include <exception>
#include <string>

#include "platform/forms/forms.h"

void GravaAudit(int tipo, const std::string& linha);
void CapturaErro(ui::Form*, const std::exception&);  // into the error log; never throws
void GravaArquivoIniTrace(const std::string& arquivo);
