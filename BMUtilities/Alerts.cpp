/*
 * Shows modal messages and turns old system error codes into text. The short functions for
 * confirming, warning and reporting all end in TGStandardAlert3(), which fills in the parameters
 * kept by TGParamText(), builds the buttons and returns the number of the chosen one. Disk errors
 * take the same path through SetDiskError(), which keeps the latest code in a global and shows a
 * message only for the first one after ClearDiskError().
 */
#include "BMUtilities/Alerts.h"

#include "BMUtilities/SystemExtensions.h"
#include "Kitextras/Strings.h"
#include "Platform/Bundle.h"

#include <QApplication>
#include <QMessageBox>
#include <QPushButton>

#include <array>

namespace {

constexpr short kWarningKind = 0;
constexpr short kInformationKind = 2;

// Stay in force for all later alerts until the next call of TGParamText(), which replaces all
// four. An empty entry leaves its ^n visible in the text.
std::array<QString, 4> gParams;
short gDiskError = 0;

struct SysError
{
    long code;
    const char* text;
};

constexpr SysError kSysErrors[] = {
    {-13001, "That command has not been implemented."},
    {-5000,
     "An error (-5000) occurred while accessing this file.  Please check the ownership and permissions on "
     "the file."},
    {-4101, "Can't find printer."},
    {-196, "Remove resource failed(-196)."},
    {-194, "Add resource failed(-194)."},
    {-193, "Resource file not found(-193)."},
    {-192, "Resource not found error(-192)."},
    {-108, "There is not enough memory to perform that command."},
    {-54, "Attempt to gain write permission to a locked file(-54)."},
    {-51, "Refnum specifies a non-existent access path(-51)."},
    {-49, "Only one access path can allow writing at one time(-49)."},
    {-47, "File busy error(-47)."},
    {-46, "The disk is locked(-46)."},
    {-45, "The document is locked(-45)."},
    {-44, "The disk is locked(-44)."},
    {-43, "File not found(-43)."},
    {-39, "EOF error(-39)."},
    {-37, "Bad file name error."},
    {-36, "This disk appears to be damaged(-36)."},
    {-35, "Specified volume doesn't exist(-35)."},
    {-34, "The disk is full(-34)."},
    {-33, "The disk directory is full(-33)."},
};

QString Localized(const char* text)
{
    return Platform::Bundle(u":/Tessagram"_qs).Text(text, u"TessagramErrors"_qs);
}

QString SysErrorText(long code)
{
    for (const SysError& error : kSysErrors) {
        if (error.code == code)
            return Localized(error.text);
    }
    // The null string makes ReportSysError() fall back to its general message, which shows the
    // number.
    return {};
}

/// The active window. If that has closed, the window that it belonged to: a menu is deleted after it has
/// closed, and a message that belongs to it would be deleted, too.
QWidget* OwnerForAlert()
{
    QWidget* window = QApplication::activeWindow();
    while (window && !window->isVisible())
        window = window->parentWidget() ? window->parentWidget()->window() : nullptr;
    return window;
}

} // namespace

void TGParamText(const QString& p0, const QString& p1, const QString& p2, const QString& p3)
{
    gParams = {p0, p1, p2, p3};
}

QString FillInParams(const QString& text)
{
    QString filled;
    for (int i = 0; i < text.size(); ++i) {
        // The digit after the caret becomes an index: "^2" gives 2. A caret at the end of the text
        // gives -1, and "^7" gives 7, which fails the range test below, so both are copied as they
        // stand.
        const int param = text.at(i) == '^' && i + 1 < text.size() ? text.at(i + 1).unicode() - '0' : -1;
        if (param >= 0 && param < 4 && !gParams[param].isEmpty()) {
            // The inserted text is not searched again: if parameter 0 is "^1", the result contains
            // "^1" literally. The extra increment skips the digit.
            filled += gParams[param];
            ++i;
        } else {
            filled += text.at(i);
        }
    }
    return filled;
}

short TGStandardAlert3(short kind, const QString& message, const QString& informativeText,
                       const QString& button1, const QString& button2, const QString& button3,
                       short defaultButton)
{
    QMessageBox alert(OwnerForAlert());
    alert.setIcon(kind == kWarningKind ? QMessageBox::Warning : QMessageBox::Information);
    alert.setText(LiteralText(FillInParams(message)));
    alert.setInformativeText(LiteralText(FillInParams(informativeText)));

    // Holds only buttons with a title, so positions here are the numbers that callers get. With
    // "OK", an empty title and "Cancel", Cancel is number 2.
    std::vector<QAbstractButton*> buttons;
    for (const QString& title : {button1, button2, button3}) {
        if (title.isEmpty())
            continue;
        // Escape and the window's close button must only trigger a button that changes nothing.
        const bool isCancel = title == "Cancel";
        buttons.push_back(
            alert.addButton(title, isCancel ? QMessageBox::RejectRole : QMessageBox::AcceptRole));
    }
    // defaultButton counts from 1 among the buttons with a title and must not exceed their number.
    if (!buttons.empty())
        alert.setDefaultButton(static_cast<QPushButton*>(buttons[size_t(defaultButton - 1)]));

    BMU::TGSysBeep(1);
    alert.exec();
    // The result of clickedButton() is looked up, not trusted to be in the list: if it is null, or
    // a button that QMessageBox added itself because there were no titles, the search reaches the
    // end and the result is 3.
    const auto chosen = std::find(buttons.begin(), buttons.end(), alert.clickedButton());
    return chosen == buttons.end() ? 3 : static_cast<short>(chosen - buttons.begin() + 1);
}

bool TGStandardAlert2(short kind, const QString& message, const QString& informativeText,
                      const QString& button1, const QString& button2, short defaultButton)
{
    // Both the second button (2) and closing without a button (3) count as a refusal.
    return TGStandardAlert3(kind, message, informativeText, button1, button2, {}, defaultButton) == 1;
}

short TGStandardAlert1(short kind, const QString& message, const QString& informativeText,
                       const QString& button1)
{
    return TGStandardAlert3(kind, message, informativeText, button1, {}, {});
}

bool Confirm(const QString& message)
{
    return TGStandardAlert2(kInformationKind, message, {}, u"OK"_qs, u"Cancel"_qs);
}

bool ConfirmLoss(const QString& message)
{
    // The 2 selects Cancel, so pressing Return does not confirm the loss.
    return TGStandardAlert2(kInformationKind, message, {}, u"OK"_qs, u"Cancel"_qs, 2);
}

short Warning(const QString& message)
{
    return TGStandardAlert1(kInformationKind, message, {}, u"OK"_qs);
}

short Error(const QString& message, const QString& informativeText)
{
    return TGStandardAlert1(kInformationKind, message, informativeText, u"OK"_qs);
}

void ReportSysError(long code)
{
    if (code == 0)
        return;
    QString text = SysErrorText(code);
    if (text.isEmpty())
        text = Localized("Tessagram encountered an error.\tID =   (%@)").replace("%@", QString::number(code));
    Error(text);
}

void SetDiskError(short code)
{
    // A successful result must not erase an earlier failure. Only ClearDiskError() does that.
    if (code == 0)
        return;
    // Must be read before the assignment, which makes DiskErrorSet() true. If -34 is followed by
    // -36, one message appears, for -34, and -36 is kept.
    const bool isFirst = !DiskErrorSet();
    gDiskError = code; // set before the alert, since timers run while it is open, and may fail, too
    if (isFirst)
        ReportSysError(code);
}

void ClearDiskError()
{
    gDiskError = 0;
}

bool DiskErrorSet()
{
    return gDiskError != 0;
}
