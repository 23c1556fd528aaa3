#pragma once

#include "TessagramPro/Feedback/ToolColors.h"

#include <QVariantList>

// The fills that the options offer, from "BalloonData.plist": a list of pale colors for black text, and one
// of dark colors for white text. For missing entries, these return an empty list or name.

const QVariantList& GetBalloonData();
QVariantList GetBalloonDataByIndex(const QVariantList& data, short index);
QVariantList GetBalloonBlackTextColorList(const QVariantList& data);
QVariantList GetBalloonWhiteTextColorList(const QVariantList& data);

QString FillColorNameFromList(const QVariantList& list, long index);
/// Components that are missing in the entry keep their value.
void GetBalloonColorsFromList(const QVariantList& list, short index, FernColor& color);
/// Components that are missing in the entry are those of white.
void GetBalloonRGBColorsFromList(const QVariantList& list, short index, RGBColor& color);
/// Returns all colors of the list, for a picker.
std::vector<RGBColor> BalloonRGBColors(const QVariantList& list);
