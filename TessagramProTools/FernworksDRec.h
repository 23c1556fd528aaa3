#pragma once

#include <QVariantMap>

/// The settings of all tools of this plug-in, in the user's file "TessagramPro.plist". The values are the
/// tools' own globals; this only carries them to the file and back. Keys that it does not know are kept.
class FernworksDRec
{
public:
    /// A value that is missing or of no use leaves its setting as it is.
    void Read(const QVariantMap& dictionary);
    void Write(QVariantMap& dictionary) const;

    void ReadIn();
    void WriteOut() const;

private:
    QVariantMap mStored;
};
