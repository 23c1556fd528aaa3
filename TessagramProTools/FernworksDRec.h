#pragma once

#include <QVariantMap>

/// Reads and writes the settings of this plug-in's tools, in the user's file "TessagramPro.plist". The values
/// themselves are globals of the tools. Unknown keys in the file are preserved.
class FernworksDRec
{
public:
    /// Settings whose value is missing or invalid stay unchanged.
    void Read(const QVariantMap& dictionary);
    void Write(QVariantMap& dictionary) const;

    void ReadIn();
    void WriteOut() const;

private:
    QVariantMap mStored;
};
