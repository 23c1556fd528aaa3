#pragma once

#include "Platform/Input/Event.h"

#include <QMap>

/// For trace lines.
const QMap<Platform::Event::Type, QString>& eventTypeDict();
