#pragma once

#include "Tessagram/Controls/Gradients/GradientLibrary.h"

/// The file of a library: a property list whose "Gradients" are records in their stream form.
class GradientFile
{
public:
    explicit GradientFile(const QString& path) : mPath(path) {}

    /// Where there is no file, one is made with the factory's gradients. So it is for a file that cannot be
    /// read, which is kept under another name; the user is told.
    Gradients Load();
    /// A failure is logged.
    void Save(const Gradients& gradients) const;

private:
    void SetDamagedFileAside();

    QString mPath;
    bool mMayReplace = true;
};

/// Those that the program comes with.
Gradients FactoryGradients();
/// Takes out each factory gradient that repeats an earlier one under another name, unless it is the last in
/// the library that looks so.
void RemoveDuplicateFactoryGradients(Gradients& library, const Gradients& factory);
