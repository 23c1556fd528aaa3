#pragma once

#include "Tessagramdb/Preferences/PreferredLength.h"

#include <QString>
#include <QVariantList>

#include <functional>
#include <memory>

class QWidget;

/// The preferences of one of the two tools that make parallel copies.
struct OffsetOptions
{
    template <typename T>
    struct Preference
    {
        T (*get)();
        std::function<void(const T&)> set;
    };

    const char* table;
    const char* title;
    Preference<bool> interactive;
    Preference<bool> singleIncrement;
    Preference<int> count;
    PreferredLength offset;
    Preference<bool> useObjectAttributes;
    Preference<QVariantList> recentOffsets;

    std::unique_ptr<QWidget> Strip() const;
};

extern const OffsetOptions kParallelOffsetOptions;
extern const OffsetOptions kOffsetLineOptions;

/// Shows the options of one of the two tools as a dialog, which also offers the most recent distances.
void DoRunParallelOffsetDialog(bool ofParallelOffsets);
