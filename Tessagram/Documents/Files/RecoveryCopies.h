#pragma once

#include <QLockFile>
#include <QTemporaryDir>

#include <chrono>
#include <memory>
#include <optional>

class TGDocument;

/// What a document holds and its file does not, in a folder beside the user's settings. It goes with the
/// document, unless the program ends by force: the next one offers it then.
class RecoveryCopy
{
public:
    /// Does nothing while the last copy is young, or as good. A large drawing waits until the hands have
    /// rested since the last call. A failure is only logged.
    void Renew(TGDocument& document);
    /// For a document that was saved.
    void Remove() { mKept.reset(); }

private:
    struct Kept
    {
        Kept();

        QTemporaryDir folder;
        std::unique_ptr<QLockFile> lock; ///< tells other programs that this one still runs
        quint64 state = 0;
    };

    std::optional<Kept> mKept;
    std::chrono::steady_clock::time_point mNextTime;
    std::chrono::steady_clock::duration mTaken{}; ///< by the last copy
    quint64 mEventsBefore = 0;
};

/// Asks whether to open what programs have left that ended by force. Each document comes as an untitled one.
void OfferRecoveredDocuments();
