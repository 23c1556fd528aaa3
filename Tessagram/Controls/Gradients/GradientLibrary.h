#pragma once

// The gradients that the user has saved, for all drawings, and the current one, which the gradient tool gives
// to objects and its options show.

#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <vector>

using GradientRef = TGSharedResource<TGGradient>;
using Gradients = std::vector<GradientRef>;

inline const QString TGCurrentGradientChangedNotification = u"TGCurrentGradientChangedNotification"_qs;

/// Once; later calls do nothing.
void LoadGradients();
/// Until then, adding and deleting change nothing on the disk.
void SaveGradients();
/// Back to those that the program comes with, on the disk too.
void ResetGradients();

Gradients GradientList();
/// Sorts the library by name. An entry of the same name and other colours stays.
void AddGradient(const GradientRef& gradient);
void DeleteGradient(const GradientRef& gradient);
/// What a list calls it: never empty.
QString GradientTitle(const GradientRef& gradient);

/// Never null: black to white until another one is set.
GradientRef CurrentGradient();
/// Announces it, and remembers it for the next start.
void SetCurrentGradient(const GradientRef& gradient);
/// A gradient that has been edited has no name.
GradientRef NamelessGradient(const TGGradientData& data);
