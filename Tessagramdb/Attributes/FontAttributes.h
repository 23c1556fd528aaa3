#pragma once

#include "Platform/Text/Font.h"

#include <QVariantMap>

/// Converts between fonts and their form in dictionaries.
QVariantMap FontAttributes(const Platform::Font& font);
Platform::Font FontWithAttributes(const QVariantMap& attributes);
