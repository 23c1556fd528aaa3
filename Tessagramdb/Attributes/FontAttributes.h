#pragma once

#include "Platform/Text/Font.h"

#include <QVariantMap>

/// A font as dictionaries describe it.
QVariantMap FontAttributes(const Platform::Font& font);
Platform::Font FontWithAttributes(const QVariantMap& attributes);
