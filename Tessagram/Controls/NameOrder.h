#pragma once

#include <QCollator>

/// A comparison for sorting names. Ignores case, and puts "Layer 2" before "Layer 10".
inline QCollator NameOrder()
{
    // The C locale does not support numeric sorting.
    QCollator collator(QLocale().language() == QLocale::C ? QLocale(QLocale::English) : QLocale());
    collator.setCaseSensitivity(Qt::CaseInsensitive);
    collator.setNumericMode(true);
    return collator;
}
