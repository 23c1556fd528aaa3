#pragma once

// The user's gradients, shared by all drawings, and the current gradient, which the gradient tool applies and
// its options show.

#include "Tessagramdb/Attributes/TGGradient.h"
#include "Tessagramdb/Attributes/TGSharedResource.h"

#include <vector>

using GradientRef = TGSharedResource<TGGradient>;
using Gradients = std::vector<GradientRef>;

inline const QString TGCurrentGradientChangedNotification = u"TGCurrentGradientChangedNotification"_qs;

/// Later calls do nothing.
void LoadGradients();
/// Writes the library to the disk. AddGradient and DeleteGradient don't do that.
void SaveGradients();
/// Restores the gradients that come with the program, also on the disk.
void ResetGradients();

Gradients GradientList();
/// Keeps the library sorted by name. Names need not be unique: a gradient of the same name stays if it looks
/// different.
void AddGradient(const GradientRef& gradient);
void DeleteGradient(const GradientRef& gradient);
/// The gradient's text in a list. Never empty.
QString GradientTitle(const GradientRef& gradient);

/// Never null: a gradient from black to white until another one is set.
GradientRef CurrentGradient();
/// Posts TGCurrentGradientChangedNotification, and stores the gradient for the next start.
void SetCurrentGradient(const GradientRef& gradient);
/// A gradient without a name, for one that has been edited.
GradientRef NamelessGradient(const TGGradientData& data);
