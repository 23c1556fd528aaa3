#pragma once

#include "Platform/Input/Event.h"

#include <QMap>

/// The names of event types, for trace output.
const QMap<Platform::Event::Type, QString>& eventTypeDict();
