#pragma once

#include <QString>

// Messages that stop the program until the user answers. Texts may hold the markers ^0 to ^3, which stand for
// the four parameters.

void TGParamText(const QString& p0, const QString& p1 = {}, const QString& p2 = {}, const QString& p3 = {});
QString FillInParams(const QString& text);

/// Kind 0 warns, every other one informs. The answer counts the buttons that have a title, from 1; 3 is also
/// anything else. Return presses the first button unless another one is named.
short TGStandardAlert3(short kind, const QString& message, const QString& informativeText,
                       const QString& button1, const QString& button2, const QString& button3,
                       short defaultButton = 1);
/// True when the first button was chosen.
bool TGStandardAlert2(short kind, const QString& message, const QString& informativeText,
                      const QString& button1, const QString& button2, short defaultButton = 1);
short TGStandardAlert1(short kind, const QString& message, const QString& informativeText,
                       const QString& button1);

/// True when the user chose OK and not Cancel.
bool Confirm(const QString& message);
/// The same, before much is lost: Return cancels.
bool ConfirmLoss(const QString& message);
short Warning(const QString& message);
short Error(const QString& message, const QString& informativeText = {});

/// Says in words what a code of the old system stands for; nothing for 0.
void ReportSysError(long code);

// Remembers that a file operation failed, and reports the first failure only, until it is cleared.
void SetDiskError(short code);
void ClearDiskError();
bool DiskErrorSet();
