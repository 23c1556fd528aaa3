#pragma once

#include <QString>

#include <functional>
#include <vector>

namespace Platform {

/// Two stacks of actions. Each registration makes one entry, unless a group gathers several. What is
/// registered while an entry is undone makes the entry that redoes it, and the other way round.
class UndoManager
{
public:
    using Action = std::function<void()>;

    void Register(Action action, const QString& title = {});

    /// For an entry that is made before it is known whether anything will change. While `isEmpty` answers
    /// true it does not count, and an undo drops it on the way to the entry before.
    void RegisterUnlessEmpty(Action action, std::function<bool()> isEmpty);

    /// Names the newest entry or the open group, for the menu.
    void SetTitle(const QString& title);

    /// Everything registered until the matching EndGroup becomes one entry. Groups nest; an empty one leaves
    /// none.
    void BeginGroup(const QString& title = {});
    void EndGroup();

    bool CanUndo() const;
    bool CanRedo() const;
    void Undo();
    void Redo();
    bool IsUndoing() const { return mState == State::Undoing; }
    bool IsRedoing() const { return mState == State::Redoing; }

    /// The title of the entry that would be undone or redone; empty when it has none.
    QString UndoTitle() const;
    QString RedoTitle() const;

    /// How many entries are kept, the newest ones; 0 keeps all.
    int Levels() const { return mLevels; }
    void SetLevels(int levels);

    void Clear();

    /// Names what the steps have led to: another number after each new step, and the same one again
    /// once they are undone or redone. Who saves keeps it, to know later whether there are changes.
    quint64 Place() const { return mUndo.empty() ? mFirstPlace : mUndo.back().place; }

    /// The number of entries and their titles, the newest last, for logs.
    QString UndoStackDescription() const;
    QString RedoStackDescription() const;
    QString UndoRedoStackDescription() const;

private:
    enum class State { Idle, Undoing, Redoing };
    struct Entry
    {
        QString title;
        std::vector<Action> actions;
        quint64 place = 0; ///< that it leads to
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
    quint64 mFirstPlace = 0; ///< before the oldest entry that is kept
    quint64 mLastPlace = 0;
};

} // namespace Platform
