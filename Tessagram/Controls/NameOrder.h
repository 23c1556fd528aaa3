#pragma once

#include <QCollator>

/// Orders names as people do: whatever their case, and "Layer 2" before "Layer 10". A comparison for sorting.
inline QCollator NameOrder()
{
    // The C locale knows nothing of numbers.
    QCollator collator(QLocale().language() == QLocale::C ? QLocale(QLocale::English) : QLocale());
    collator.setCaseSensitivity(Qt::CaseInsensitive);
    collator.setNumericMode(true);
    return collator;
}
