#pragma once

#include "TessagramPro/Feedback/ToolColors.h"

#include <QVariantList>

// The fills that the options offer, from "BalloonData.plist": a list of pale ones for black text and one of
// dark ones for white text. What is missing gives an empty list or name.

const QVariantList& GetBalloonData();
QVariantList GetBalloonDataByIndex(const QVariantList& data, short index);
QVariantList GetBalloonBlackTextColorList(const QVariantList& data);
QVariantList GetBalloonWhiteTextColorList(const QVariantList& data);

QString FillColorNameFromList(const QVariantList& list, long index);
/// A component that the entry lacks stays as it is.
void GetBalloonColorsFromList(const QVariantList& list, short index, FernColor& color);
/// A component that the entry lacks is that of white.
void GetBalloonRGBColorsFromList(const QVariantList& list, short index, RGBColor& color);
/// All of them, for a picker.
std::vector<RGBColor> BalloonRGBColors(const QVariantList& list);
