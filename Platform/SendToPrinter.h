#pragma once

class QPrinter;
class QString;

namespace Platform {

/// Makes Avahi look for printers until the program ends. Call it before anything asks for all printers: Qt's
/// print dialog does so up to 11 times, and each answer takes a second if no search is running yet.
void KeepLookingForPrinters();

/// Sends a PDF file to the printer, with the options that the user chose in the system's print dialog.
/// Returns false if the printing system refuses the job. `problem` then gets the printer's name and the
/// reason.
bool SendToPrinter(const QPrinter& printer, const QString& file, QString* problem = nullptr);

} // namespace Platform
