#pragma once

#include <QString>

#include <span>

struct StandardPaperSize
{
    QStringView name;
    /// Width and height of the upright sheet with their units, joined by " × ". "-" where the entry only
    /// parts two families.
    QStringView size;
};

/// In the order of a menu.
extern const std::span<const StandardPaperSize> standardPaperSizes;

/// The size of the entry with this name; null when there is none.
QString StandardPaperSizeText(QStringView name);
