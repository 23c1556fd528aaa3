#pragma once

#include <QByteArray>
#include <QString>

/// A name out of an old drawing: UTF-8 where the bytes are valid as such, otherwise Mac OS Roman.
QString TextWithLegacyBytes(const QByteArray& bytes);
