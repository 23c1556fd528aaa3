#pragma once

#include "Platform/NotificationCenter.h"
#include "QuorCommon/TGPtr.h"
#include "Tessagramdb/Attributes/TGTextStyleRecord.h"

#include <QVariant>

#include <functional>

class TGDB;

/// Until it ends or the next one begins, the text tool has a style of another tool in the drawing in front.
/// Every drawing gets its own style back when it goes to the back.
class LentTextState
{
public:
    using Lend = std::function<TGTextStyleRecord(TGPtr<TGDB>)>;
    /// Hears what somebody has made of the style meanwhile.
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

/// The same for a tool's activate procedure, with a style that the tool has in all drawings.
void LendTextState(bool active, TGTextStyleRecord& style);
