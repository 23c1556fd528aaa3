#pragma once

#include "Tessagram/Controls/Gradients/GradientLibrary.h"

/// The file of a gradient library: a property list whose "Gradients" are streamed TGGradient records.
class GradientFile
{
public:
    explicit GradientFile(const QString& path) : mPath(path) {}

    /// Reads the file. If it is missing or unreadable, creates one with the factory gradients. An unreadable
    /// file is renamed first, and the user is told.
    Gradients Load();
    /// A failure is logged.
    void Save(const Gradients& gradients) const;

private:
    void SetDamagedFileAside();

    QString mPath;
    bool mMayReplace = true;
};

/// The gradients that come with the program.
Gradients FactoryGradients();
/// Removes each factory gradient that looks like an earlier one, if the library has another gradient with the
/// same look.
void RemoveDuplicateFactoryGradients(Gradients& library, const Gradients& factory);
