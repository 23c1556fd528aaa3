/*
 * Reads a tool's stored line-cutting choice and builds the option strip that changes it, both
 * through the same preference key.
 */
#include "Tessagram/Tools/Construct/CuttingOption.h"

#include "BMUtilities/PreferenceManager.h"
#include "Tessagramdb/Forms/FormPane.h"

#include <cmath>

LineCutting CuttingOption::Value() const
{
    const double stored = std::round(CPreferenceManager::GetDouble(QString::fromLatin1(key)));
    // NaN fails both comparisons and gives kLeave, as does a stored 2 when cutBackTitle is null.
    return stored >= 0 && stored <= int(cutBackTitle ? kCutBack : kSplit) ? LineCutting(stored) : kLeave;
}

std::unique_ptr<QWidget> CuttingOption::Strip(const QString& table) const
{
    // The titles must keep the order of LineCutting, whose values the strip reads and stores.
    FormChoices choices = {"Leave", splitTitle};
    if (cutBackTitle)
        choices.push_back(cutBackTitle);
    auto strip = std::make_unique<FormPane>(table, Form::Strip);
    strip->segments(
        {"trimOptionsControl", "Lines:"}, choices, [this] { return Value(); },
        [this](int value) { CPreferenceManager::Set(QString::fromLatin1(key), value); });
    return strip;
}
