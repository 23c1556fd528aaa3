#pragma once

#include <QString>

// Modal messages. In their texts, ^0 to ^3 are replaced by the four parameters.

void TGParamText(const QString& p0, const QString& p1 = {}, const QString& p2 = {}, const QString& p3 = {});
QString FillInParams(const QString& text);

/// Kind 0 shows a warning icon, all others an information icon. Returns the number of the chosen button, from
/// 1, where buttons without a title don't count. Returns 3 if the alert is closed without a button. The
/// default button reacts to Return.
short TGStandardAlert3(short kind, const QString& message, const QString& informativeText,
                       const QString& button1, const QString& button2, const QString& button3,
                       short defaultButton = 1);
/// Returns true if the user chose the first button.
bool TGStandardAlert2(short kind, const QString& message, const QString& informativeText,
                      const QString& button1, const QString& button2, short defaultButton = 1);
short TGStandardAlert1(short kind, const QString& message, const QString& informativeText,
                       const QString& button1);

/// Returns true if the user chose OK, not Cancel.
bool Confirm(const QString& message);
/// Like Confirm, for actions that destroy much work: Cancel is the default button.
bool ConfirmLoss(const QString& message);
short Warning(const QString& message);
short Error(const QString& message, const QString& informativeText = {});

/// Shows a message for an error code of the old system. Does nothing for 0.
void ReportSysError(long code);

// Remembers that a file operation failed. Only the first failure is reported until the error is cleared.
void SetDiskError(short code);
void ClearDiskError();
bool DiskErrorSet();
