#pragma once

#include "Platform/Error.h"
#include "Tessagramdb/External/TGFileTranslator.h"

#include <QFileDialog>

using Translator = std::shared_ptr<TGFileTranslatorBase>;
using Translators = std::vector<Translator>;

/// Those that pass the test.
Translators Chosen(const std::function<bool(const TGFileTranslatorBase&)>& test);

struct PanelResult
{
    QStringList paths;
    Translator translator; ///< the chosen format
};

/// Runs a panel over the window, if there is one. Both may be gone when it ends.
PanelResult RunPanel(const char* title, QFileDialog::AcceptMode mode, const Translators& translators,
                     const QString& file = {}, bool several = false);

/// For a name that lacks it. The toolkit adds one only to names without a dot, so it has not asked about the
/// file that is meant. False when that is to stay.
bool AddExtension(QString& path, const QString& extension);

/// A name typed with the ending of another format means that format.
Translator FormatOf(const QString& path, const PanelResult& chosen, const Translators& translators);

/// Without an error text the user knows already.
void Tell(const char* message, const QString& name, const Platform::Error& error);
