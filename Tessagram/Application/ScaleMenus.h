#pragma once

#include <QStringList>

class TGUnitRecord;

// The scales that menus offer, as the texts that they show: "1 : 50", "1/4" = 1'". Paper comes first. A scale
// as a number tells how many times larger the real thing is.

/// The values of the preference ScaleMenu.
enum TGScaleMenuKind { kArchitecturalScales, kEngineeringScales, kLandscapeScales };

/// English or metric, as the units are; for any other kind plain ratios.
QStringList copyScaleMenu(int kind, const TGUnitRecord& units);

/// Null when the menu does not have it.
QString FindScaleMenuWithScale(const QStringList& menu, double scale);
/// The architectural text for the scale of these units; null when there is none.
QString FindScaleMenuItemWithScale(const TGUnitRecord& units);

/// At the first ":" or "=". Without one both sides are "1".
void splitScaleString(const QString& text, QString& numerator, QString& denominator);
/// 1 for a text that gives no scale.
double scaleMenuStringToScale(const QString& text);
bool TextMeansScale(const QString& text, double scale);
