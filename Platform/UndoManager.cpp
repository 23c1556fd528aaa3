/*
 * Keeps closures that reverse changes on two stacks, and runs them to move back and forth. While a
 * group is open, actions collect in mGroup, which becomes one entry when the outermost group ends.
 * Undo and Redo both go through Run: it takes an entry off one stack, opens a group of its own,
 * and pushes what the entry's actions register onto the other stack. The entry's place number
 * moves along, so that Place can recognize a state.
 */
#include "Platform/UndoManager.h"

#include <QStringList>

#include <algorithm>
#include <utility>

namespace Platform {

void UndoManager::Register(Action action, const QString& title)
{
    // A new change makes the redo entries obsolete. Actions called by Run also register here, and
    // must leave them alone.
    if (mState == State::Idle)
        mRedo.clear();
    if (mGroupDepth == 0) {
        Push(mUndo, Entry{title, {std::move(action)}, ++mLastPlace});
        return;
    }
    mGroup.actions.push_back(std::move(action));
    if (!title.isEmpty())
        mGroup.title = title;
}

void UndoManager::RegisterUnlessEmpty(Action action, std::function<bool()> isEmpty)
{
    Register(std::move(action));
    if (mGroupDepth == 0)
        mUndo.back().isEmpty = std::move(isEmpty);
}

void UndoManager::SetTitle(const QString& title)
{
    if (mGroupDepth > 0)
        mGroup.title = title;
    else if (!mUndo.empty())
        mUndo.back().title = title;
}

void UndoManager::BeginGroup(const QString& title)
{
    if (mGroupDepth++ == 0)
        mGroup = Entry{title, {}, ++mLastPlace};
}

void UndoManager::EndGroup()
{
    // While an entry is being undone or redone, the outermost group belongs to Run.
    const int outermost = mState == State::Idle ? 0 : 1;
    // Run holds depth 1 itself, so a surplus call by an action can't close its group and push it
    // onto mUndo.
    if (mGroupDepth <= outermost || --mGroupDepth > 0)
        return;
    Push(mUndo, std::exchange(mGroup, {}));
}

bool UndoManager::CanUndo() const
{
    return mState == State::Idle && (!mGroup.actions.empty() || NextUndo() != mUndo.rend());
}

bool UndoManager::CanRedo() const
{
    return mState == State::Idle && !mRedo.empty();
}

void UndoManager::Undo()
{
    Run(mUndo, mRedo, State::Undoing);
}

void UndoManager::Redo()
{
    Run(mRedo, mUndo, State::Redoing);
}

void UndoManager::Run(Stack& from, Stack& to, State state)
{
    if (mState != State::Idle)
        return;
    // Finishes an open group, so that its actions are undone as one entry. The caller's own
    // EndGroup then finds depth 0 and does nothing.
    while (mGroupDepth > 0)
        EndGroup();
    const auto newest = state == State::Redoing ? from.crbegin() : NextUndo();
    if (newest == from.rend())
        return;
    // base() points behind the chosen entry, so this drops the newer ones that don't count.
    from.erase(newest.base(), from.end());

    const Entry entry = std::move(from.back());
    from.pop_back();
    BeginGroup(entry.title);
    // With places 1 and 2 on the stack, Undo makes Place return 1, and Redo makes it return 2
    // again.
    mGroup.place = entry.place;
    mGroup.isEmpty = entry.isEmpty; // needed if the entry is redone and then undone again
    mState = state;
    for (auto action = entry.actions.rbegin(); action != entry.actions.rend(); ++action)
        (*action)();
    mState = State::Idle;
    // Also closes groups that the actions left open. EndGroup can't be used, since it pushes onto
    // mUndo in either direction.
    mGroupDepth = 0;
    Push(to, std::exchange(mGroup, {}));
}

void UndoManager::Push(Stack& stack, Entry entry)
{
    if (entry.actions.empty())
        return;
    stack.push_back(std::move(entry));
    Trim(stack);
}

void UndoManager::Trim(Stack& stack)
{
    const size_t levels = static_cast<size_t>(mLevels);
    if (levels == 0 || stack.size() <= levels)
        return;
    const auto kept = stack.end() - mLevels;
    // The newest dropped entry describes the state before the oldest kept one: with 2 levels and
    // places 1, 2 and 3, that is 1.
    if (&stack == &mUndo)
        mFirstPlace = std::prev(kept)->place;
    stack.erase(stack.begin(), kept);
}

UndoManager::Stack::const_reverse_iterator UndoManager::NextUndo() const
{
    return std::find_if(mUndo.rbegin(), mUndo.rend(), std::mem_fn(&Entry::Counts));
}

QString UndoManager::UndoTitle() const
{
    const auto next = NextUndo();
    return next == mUndo.rend() ? QString() : next->title;
}

QString UndoManager::RedoTitle() const
{
    return mRedo.empty() ? QString() : mRedo.back().title;
}

void UndoManager::SetLevels(int levels)
{
    mLevels = std::max(levels, 0);
    Trim(mUndo);
    Trim(mRedo);
}

void UndoManager::Clear()
{
    // Must come before the stacks are emptied, so that Place keeps its value.
    mFirstPlace = Place();
    mUndo.clear();
    mRedo.clear();
    mGroup.actions.clear();
}

QString UndoManager::UndoStackDescription() const
{
    return Description(mUndo);
}

QString UndoManager::RedoStackDescription() const
{
    return Description(mRedo);
}

QString UndoManager::UndoRedoStackDescription() const
{
    return UndoStackDescription() + '\n' + RedoStackDescription();
}

QString UndoManager::Description(const Stack& stack)
{
    QStringList titles;
    for (const Entry& entry : stack)
        titles.append(entry.title.isEmpty() ? QStringLiteral("untitled") : entry.title);
    return QStringLiteral("(%1 entries) %2").arg(stack.size()).arg(titles.join(", "));
}

} // namespace Platform
