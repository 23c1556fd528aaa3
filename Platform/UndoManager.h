#pragma once

#include <QString>

#include <functional>
#include <vector>

namespace Platform {

/// An undo stack and a redo stack. Each call of Register makes one entry, unless a group collects several.
/// Actions registered while an entry is undone form the entry that redoes it, and vice versa.
class UndoManager
{
public:
    using Action = std::function<void()>;

    void Register(Action action, const QString& title = {});

    /// For an entry that is made before it is known whether anything will change. While `isEmpty` returns
    /// true, the entry does not count: Undo drops it, and undoes the entry before it.
    void RegisterUnlessEmpty(Action action, std::function<bool()> isEmpty);

    /// Sets the title of the newest entry or the open group, which is shown in the menu.
    void SetTitle(const QString& title);

    /// Everything registered until the matching EndGroup becomes one entry. Groups can be nested. An empty
    /// group makes no entry.
    void BeginGroup(const QString& title = {});
    void EndGroup();

    bool CanUndo() const;
    bool CanRedo() const;
    void Undo();
    void Redo();
    bool IsUndoing() const { return mState == State::Undoing; }
    bool IsRedoing() const { return mState == State::Redoing; }

    /// The title of the next entry to undo or redo. Empty if it has none.
    QString UndoTitle() const;
    QString RedoTitle() const;

    /// The maximum number of entries; older ones are dropped. 0 means no limit.
    int Levels() const { return mLevels; }
    void SetLevels(int levels);

    void Clear();

    /// Identifies the current state: changes with each new entry, and returns to an earlier value when
    /// entries are undone or redone. Store it when saving, to find out later whether there are unsaved
    /// changes.
    quint64 Place() const { return mUndo.empty() ? mFirstPlace : mUndo.back().place; }

    /// The number of entries and their titles, newest last, for logs.
    QString UndoStackDescription() const;
    QString RedoStackDescription() const;
    QString UndoRedoStackDescription() const;

private:
    enum class State { Idle, Undoing, Redoing };
    struct Entry
    {
        QString title;
        std::vector<Action> actions;
        quint64 place = 0; ///< the state after this entry, see UndoManager::Place
        std::function<bool()> isEmpty = {};

        bool Counts() const { return !isEmpty || !isEmpty(); }
    };
    using Stack = std::vector<Entry>;

    Stack::const_reverse_iterator NextUndo() const;
    void Run(Stack& from, Stack& to, State state);
    void Push(Stack& stack, Entry entry);
    void Trim(Stack& stack);
    static QString Description(const Stack& stack);

    Stack mUndo;
    Stack mRedo;
    Entry mGroup;
    int mGroupDepth = 0;
    int mLevels = 0;
    State mState = State::Idle;
    quint64 mFirstPlace = 0; ///< the state before the oldest entry
    quint64 mLastPlace = 0;
};

} // namespace Platform
