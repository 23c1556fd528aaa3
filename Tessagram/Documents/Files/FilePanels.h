#pragma once

#include "Platform/Error.h"
#include "Tessagramdb/External/TGFileTranslator.h"

#include <QFileDialog>

using Translator = std::shared_ptr<TGFileTranslatorBase>;
using Translators = std::vector<Translator>;

/// The file translators that pass the test.
Translators Chosen(const std::function<bool(const TGFileTranslatorBase&)>& test);

struct PanelResult
{
    QStringList paths;
    Translator translator; ///< of the chosen format
};

/// Runs a file dialog over the main window, if there is one. When it returns, any window or document may have
/// been closed. For saving, suggests `file`, but in the user's home folder if its own can't be written.
PanelResult RunPanel(const char* title, QFileDialog::AcceptMode mode, const Translators& translators,
                     const QString& file = {}, bool several = false);

/// Adds a missing extension to a name. Qt only adds it to names without a dot, so it has not asked about
/// replacing the file with the complete name: this does. Returns false if the user wants to keep that file.
bool AddExtension(QString& path, const QString& extension);

/// The format to save in. An extension typed by the user takes precedence over the format chosen in the
/// dialog.
Translator FormatOf(const QString& path, const PanelResult& chosen, const Translators& translators);

/// Shows an error message. Does nothing if the error has no text, since the user has already been told.
void Tell(const char* message, const QString& name, const Platform::Error& error);
