#pragma once

#include <QStringList>

class TGUnitRecord;

// The scales in menus, as the texts that they show: "1 : 50", "1/4" = 1'". The length on paper comes first.
// As a number, a scale is the real length divided by the length on paper: 50 for "1 : 50".

/// The values of the preference ScaleMenu.
enum TGScaleMenuKind { kArchitecturalScales, kEngineeringScales, kLandscapeScales };

/// The scales of a TGScaleMenuKind, English or metric like the units. Any other kind returns plain ratios.
QStringList copyScaleMenu(int kind, const TGUnitRecord& units);

/// The text of that scale in the menu; null if the menu has none.
QString FindScaleMenuWithScale(const QStringList& menu, double scale);
/// The architectural scale that matches the scale of the units; null if there is none.
QString FindScaleMenuItemWithScale(const TGUnitRecord& units);

/// Splits at the first ":" or "=". Without a separator, both parts are "1".
void splitScaleString(const QString& text, QString& numerator, QString& denominator);
/// Returns 1 if the text is not a scale.
double scaleMenuStringToScale(const QString& text);
bool TextMeansScale(const QString& text, double scale);
