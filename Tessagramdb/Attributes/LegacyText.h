#pragma once

#include <QByteArray>
#include <QString>

/// Decodes a name from an old drawing: as UTF-8 if the bytes are valid UTF-8, otherwise as Mac OS Roman.
QString TextWithLegacyBytes(const QByteArray& bytes);
