#pragma once

#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"

#include <QVariant>

#include <functional>

class TGDB;

/// Gives the text tool the style of another tool in the active drawing, until this object is destroyed or the
/// next one is created. A drawing gets its own style back when another drawing is activated.
class LentTextState
{
public:
    using Lend = std::function<TGTextStyleRecord(TGPtr<TGDB>)>;
    /// Called if the user has changed the style in the meantime.
    using Keep = std::function<void(TGPtr<TGDB>, const TGTextStyleRecord&)>;

    LentTextState(Lend lend, Keep keep);
    ~LentTextState() { End(); }
    LentTextState(const LentTextState&) = delete;
    LentTextState& operator=(const LentTextState&) = delete;

private:
    void LendTo(TGPtr<TGDB> db);
    void TakeBack();
    void End();

    Lend mLend;
    Keep mKeep;
    QVariant mAsLent;
    TGPtr<TGDB> mDB;
    Platform::NotificationObserver mObserver;
};

/// The same for a tool's activate procedure, with a style that the tool uses in all drawings.
void LendTextState(bool active, TGTextStyleRecord& style);
