/*
 * Turns a seed into a list of operations and replays it in a fresh Run, which performs each
 * operation on a drawing and on the model side by side. After each operation the lines of both
 * layers, a spec held across steps and the columns of the lists with undo are checked. The first
 * failure cuts the list off, and further replays find out which operations can be left out. This
 * relies on replays being repeatable, so randomness comes only from the seeded generator and is
 * settled before a run starts.
 */
#include "Harness/SavedDrawing.h"
#include "Tessagramdb/DB/DuplicateOffsets.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/Lists/TGObjectSequence.h"
#include "Tessagramdb/Lists/TGUndoListChanges.h"
#include "Tessagramdb/Object/TGObject.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <iterator>
#include <optional>
#include <random>
#include <sstream>

// Performs random operations on a drawing, and compares it with a simple model of the expected result. The
// model stores complete copies of its state, so its undo can't be wrong. If a run fails, it is shortened
// before it is printed.

namespace {

// A line of the drawing as the model sees it: place is the h of its first point, and number is the
// v, which no operation changes afterwards. All values are whole numbers, so comparing the doubles
// for equality is exact.
struct Line
{
    double place;
    double number;
    bool locked;

    bool operator==(const Line&) const = default;
};
using Layer = std::vector<Line>;
using State = std::vector<Layer>;

// The numbers a and b are raw random values, which each operation reduces with a modulo to what it
// needs, so it still fits when others before it are removed. The order of the kinds matters:
// kNames follows it, Perform tests for kinds up to duplicate, and RunRandomly for those from
// forgetHistory on.
struct Operation
{
    enum Kind {
        append,
        appendAndDelete,
        remove,
        edit,
        editTwice,
        move,
        duplicate,
        lock,
        bringToFront,
        sendBackward,
        emptyStep,
        undo,
        redo,
        compact,
        switchLayer,
        forgetHistory,
        saveAndReopen,
        count
    };
    Kind kind;
    unsigned a;
    unsigned b;
};

constexpr const char* kNames[] = {
    "append",       "append and delete", "delete",         "edit",       "edit twice", "move", "duplicate",
    "lock",         "bring to front",    "send backward",  "empty step", "undo",       "redo", "compact",
    "switch layer", "forget history",    "save and reopen"};
// Only the number of names is checked; their order has to be kept by hand.
static_assert(std::size(kNames) == Operation::count);

constexpr unsigned kLayers = 2;

class Run
{
public:
    explicit Run(unsigned lines)
    {
        mDrawing.AddLayer();
        mDrawing.ChangeCurrentLayer(0UL);
        for (unsigned number = 0; number < lines; ++number)
            Append(number);
        mDrawing.ResetAllUndos();
    }

    /// Performs the operation, and returns what is wrong afterwards.
    std::optional<std::string> Do(const Operation& operation)
    {
        Perform(operation);
        if (auto difference = CompareStates())
            return difference;
        if (auto difference = CompareHeld())
            return difference;
        return CheckColumns();
    }

private:
    TGObjectList List() { return mDrawing.CurrentList(); }
    Layer& Model() { return mState[mCurrent]; }

    std::vector<unsigned long> LivePlaces(const TGObjectList& list)
    {
        std::vector<unsigned long> places;
        for (unsigned long place = 0; place < list.size(); ++place)
            if (list[place].NotEmptyObject() && !list[place].Deleted())
                places.push_back(place);
        return places;
    }

    /// Selects a few neighboring lines, sometimes many, and returns their indices in the model.
    std::vector<std::size_t> Select(const Operation& operation)
    {
        mDrawing.UnselectAll(false);
        std::vector<std::size_t> chosen;
        const std::vector<unsigned long> live = LivePlaces(List());
        if (live.empty())
            return chosen;
        // With a = 7, b = 4 and six live lines, the start is 1, the step 2 and the limit 4, which
        // chooses 1, 3 and 5. The indices are ascending, which the callers rely on when they erase
        // or swap.
        const std::size_t step = 1 + operation.b % 3;
        const std::size_t most = operation.b % 16 == 0 ? live.size() : 4;
        for (std::size_t index = operation.a % live.size(); index < live.size() && chosen.size() < most;
             index += step) {
            List()[live[index]].Select();
            chosen.push_back(index);
        }
        return chosen;
    }

    /// Opens an undo step in the model. A step without changes can't be undone.
    void Step(bool changes)
    {
        // Has to happen before the model changes, because the state to return to is stored here.
        // Even a step without changes ends the chance to redo.
        mUndone.clear();
        if (changes)
            mPast.push_back(mState);
    }

    void Append(unsigned number)
    {
        TGObject line(TGObjectType::line);
        line.SetLine({TGPoint(0, number), TGPoint(10, number)});
        List().Append(&mDrawing, line);
        Model().push_back({0, double(number), false});
    }

    void Move(TGObject& object, Line& line, double distance)
    {
        object.SetLine({object.Line().p1 + TGPoint(distance, 0), object.Line().p2 + TGPoint(distance, 0)});
        line.place += distance;
    }

    /// Simulates that the user is asked to unlock objects, and agrees.
    void Unlock(const std::vector<std::size_t>& chosen)
    {
        const auto isLocked = [this](std::size_t index) { return Model()[index].locked; };
        if (std::none_of(chosen.begin(), chosen.end(), isLocked))
            return;
        // Unlocking is a step of its own, so bringing a locked line to the front needs two undos
        // to take back.
        Step(true);
        mDrawing.UnlockSelected(true);
        for (const std::size_t index : chosen)
            Model()[index].locked = false;
    }

    void Perform(const Operation& operation);

    std::optional<std::string> CompareStates();
    std::optional<std::string> CompareHeld();
    std::optional<std::string> CheckColumns();

    TGDB mDrawing;
    State mState = State(kLayers);
    std::size_t mCurrent = 0;
    // The states before the steps done, the newest last; mUndone holds those that redo brings
    // back. Each contains all layers, so an undo can change a layer that isn't current.
    std::vector<State> mPast;
    std::vector<State> mUndone;

    /// A spec that is used across undo steps, and the corresponding line in the model.
    TGObjectSpec mHeld;
    std::size_t mHeldLayer = 0;
    std::size_t mHeldIndex = 0;
};

void Run::Perform(const Operation& operation)
{
    using O = Operation;
    Layer& model = Model();
    const std::vector<unsigned long> live = LivePlaces(List());
    // True for kinds that leave the index of every existing line as it was; new lines go to the
    // end.
    const bool keepsOrder = operation.kind <= O::duplicate && operation.kind != O::remove;
    // The held spec is given up before operations that may reorder, remove or bring back lines, as
    // mHeldIndex could then be wrong. Locking, empty steps, compacting and switching layers let it
    // live on, but no new one is kept there.
    if (!keepsOrder && operation.kind != O::lock && operation.kind != O::emptyStep &&
        operation.kind != O::compact && operation.kind != O::switchLayer)
        mHeld.Reset();
    if (!mHeld && !live.empty()) {
        mHeldLayer = mCurrent;
        mHeldIndex = operation.a % live.size();
        mHeld = TGObjectSpec(live[mHeldIndex], List());
        if (!keepsOrder)
            mHeld.Reset();
    }

    switch (operation.kind) {
    case O::append:
        Step(true);
        mDrawing.SetUndo();
        for (unsigned k = 0; k <= operation.b % 3; ++k)
            Append(operation.a % 1000 + k);
        break;
    case O::appendAndDelete:
        Step(true);
        mDrawing.SetUndo();
        Append(operation.a % 1000);
        List()[List().size() - 1].VirtualDelete(&mDrawing);
        model.pop_back();
        Append(operation.b % 1000);
        break;
    case O::remove: {
        const std::vector<std::size_t> chosen = Select(operation);
        Step(!chosen.empty());
        mDrawing.SetUndo();
        mDrawing.DeleteUndoSelected();
        for (auto index = chosen.rbegin(); index != chosen.rend(); ++index)
            model.erase(model.begin() + long(*index));
        break;
    }
    case O::edit:
    case O::editTwice: {
        Step(!live.empty());
        if (live.empty()) {
            mDrawing.SetUndo();
            break;
        }
        const std::size_t index = operation.a % live.size();
        const TGObjectSpec spec(live[index], List());
        mDrawing.SetObjectUndo(spec);
        Move(spec, model[index], operation.b % 7);
        if (operation.kind == O::editTwice) {
            // Recording the same object again within the step must not open another one, as the
            // model has stored only one state.
            SetUndoOne(&mDrawing, spec);
            Move(spec, model[index], operation.b % 5);
        }
        break;
    }
    case O::move: {
        const std::vector<std::size_t> chosen = Select(operation);
        Step(!chosen.empty());
        mDrawing.SetSelectUndo();
        mDrawing.OffsetSelection(TGPoint(operation.b % 9, 0));
        // Locked lines move along; only the two operations that change the order ask for
        // unlocking.
        for (const std::size_t index : chosen)
            model[index].place += operation.b % 9;
        break;
    }
    case O::duplicate: {
        const std::vector<std::size_t> chosen = Select(operation);
        if (chosen.empty())
            break;
        Step(true);
        autoOffset = TGPoint(operation.b % 9, 0);
        mDrawing.DuplicateSelection();
        for (const std::size_t index : chosen) {
            Line line = model[index];
            line.place += operation.b % 9;
            line.locked = false;
            model.push_back(line);
        }
        break;
    }
    case O::lock: {
        const std::vector<std::size_t> chosen = Select(operation);
        if (chosen.empty())
            break;
        Step(true);
        mDrawing.LockSelected();
        for (const std::size_t index : chosen)
            model[index].locked = true;
        break;
    }
    case O::bringToFront: {
        const std::vector<std::size_t> chosen = Select(operation);
        if (chosen.empty())
            break;
        // Comes before Step, as unlocking is the earlier step, and before the lines are copied, so
        // that the copies are unlocked.
        Unlock(chosen);
        Step(true);
        mDrawing.BringToFront();
        // The chosen lines keep their order among themselves: from A, B, C, D with A and C chosen
        // comes B, D, A, C.
        Layer front;
        for (const std::size_t index : chosen)
            front.push_back(model[index]);
        for (auto index = chosen.rbegin(); index != chosen.rend(); ++index)
            model.erase(model.begin() + long(*index));
        model.insert(model.end(), front.begin(), front.end());
        break;
    }
    case O::sendBackward: {
        const std::vector<std::size_t> chosen = Select(operation);
        if (chosen.empty())
            break;
        Unlock(chosen);
        // The first objects in the list have nothing behind them.
        std::size_t stay = 0;
        // With 0, 1 and 4 chosen, the first two stay and only 4 changes places with 3. If all
        // stay, there is nothing to undo.
        while (stay < chosen.size() && chosen[stay] == stay)
            ++stay;
        Step(stay < chosen.size());
        mDrawing.SendBackward();
        // Ascending order moves a block as a whole: for 2 and 3, the line from 1 first goes to 2
        // and then to 3.
        for (std::size_t k = stay; k < chosen.size(); ++k)
            std::swap(model[chosen[k]], model[chosen[k] - 1]);
        break;
    }
    case O::emptyStep:
        Step(false);
        mDrawing.SetUndo();
        break;
    case O::undo:
        // The drawing is asked to undo even if the model has nothing to return to, and must then
        // stay as it is.
        if (!mPast.empty()) {
            mUndone.push_back(std::exchange(mState, mPast.back()));
            mPast.pop_back();
        }
        mDrawing.Undo();
        break;
    case O::redo:
        if (!mUndone.empty()) {
            mPast.push_back(std::exchange(mState, mUndone.back()));
            mUndone.pop_back();
        }
        mDrawing.Redo();
        break;
    case O::compact:
        // Must change neither the live lines nor the history, so the model does nothing.
        mDrawing.Compact();
        break;
    case O::switchLayer:
        mCurrent = (mCurrent + 1) % kLayers;
        mDrawing.ChangeCurrentLayer(mCurrent);
        break;
    case O::forgetHistory:
        mPast.clear();
        mUndone.clear();
        mDrawing.ResetAllUndos();
        break;
    case O::saveAndReopen: {
        // The history ends here, but the reopened drawing must show the same lines on both layers,
        // with the same layer current.
        mPast.clear();
        mUndone.clear();
        TGSimpleStream file(Saved(mDrawing), TGStreamBase::kWithHeader);
        mDrawing.Get(file);
        break;
    }
    case O::count:
        break;
    }
}

std::optional<std::string> Run::CompareStates()
{
    for (unsigned layer = 0; layer < kLayers; ++layer) {
        const TGObjectList list = mDrawing.GetLayer(layer)->LayerList();
        Layer found;
        for (const unsigned long place : LivePlaces(list)) {
            const TGPoint start = list[place].Line().p1;
            found.push_back({start.h, start.v, list[place].Locked()});
        }
        if (found == mState[layer])
            continue;
        const Layer& wanted = mState[layer];
        // Given both ends, mismatch also stops where the shorter list ends: if only the first
        // three of five lines were found, first is 3.
        const auto same = std::mismatch(wanted.begin(), wanted.end(), found.begin(), found.end()).first;
        const long first = same - wanted.begin();
        std::ostringstream text;
        const auto print = [&text, first](const char* title, const Layer& lines) {
            text << title;
            for (std::size_t k = std::size_t(first); k < lines.size() && k < std::size_t(first) + 8; ++k)
                text << " " << lines[k].number << "@" << lines[k].place << (lines[k].locked ? "L" : "");
        };
        text << "layer " << layer << " from line " << first << " on";
        print(" should hold", wanted);
        print(" and holds", found);
        return text.str();
    }
    return std::nullopt;
}

std::optional<std::string> Run::CompareHeld()
{
    if (!mHeld)
        return std::nullopt;
    const Line& line = mState[mHeldLayer][mHeldIndex];
    if (!mHeld->Deleted() && mHeld->Line().p1 == TGPoint(line.place, line.number))
        return std::nullopt;
    return "a spec names another object than before";
}

std::optional<std::string> Run::CheckColumns()
{
    for (const TGObjectList& list : ListsWithUndo(mDrawing)) {
        const TGObjectSequence& sequence = *list.Sequence();
        std::optional<std::pair<long, long>> range;
        // Walks along with the loop, as the next place that should hold a selected object. With 2
        // and 5 selected it starts at 2, and goes on to 5 when the loop reaches 2.
        long selected = sequence.NextSelected(0, 1);
        for (unsigned long place = 0; place < list.size(); ++place) {
            const TGObject& object = list[place];
            if (sequence.PlaceOf(object) != place || sequence.Flags()[place] != object.Flags() ||
                sequence.Kinds()[place] != unsigned(object.ObjectType()))
                return "columns differ from object " + std::to_string(place);
            if (object.Selected() != (selected == long(place)))
                return "the selected objects are not known";
            if (object.Selected())
                selected = sequence.NextSelected(long(place) + 1, 1);
            if (object.EmptyObject())
                continue;
            const long low = object.CreateNum();
            const long high = std::max(low, object.DeleteNum());
            range = range ? std::pair(std::min(range->first, low), std::max(range->second, high))
                          : std::pair(low, high);
        }
        if (range != sequence.NumberRange())
            return "the range of undo numbers is not known";
    }
    return std::nullopt;
}

using Operations = std::vector<Operation>;

/// The first failure, and the number of operations up to it.
std::optional<std::pair<std::size_t, std::string>> Failure(const Operations& operations, unsigned lines)
{
    // A fresh drawing each time, so that the outcome depends only on the operations and the number
    // of lines.
    Run run(lines);
    for (std::size_t done = 0; done < operations.size(); ++done)
        if (const auto failure = run.Do(operations[done]))
            return std::pair(done + 1, *failure);
    return std::nullopt;
}

/// Removes all operations that are not necessary to make the run fail.
Operations Shortest(Operations failing, unsigned lines)
{
    // Expects operations that fail and returns operations that fail, though perhaps for another
    // reason. Pieces are tried from half the length downwards, for 40 operations 20, 10, 5, 2 and
    // 1, and a size is repeated as long as it removed something.
    for (std::size_t piece = failing.size() / 2; piece > 0;) {
        bool shorter = false;
        for (std::size_t first = 0; first < failing.size();) {
            Operations attempt = failing;
            const auto begin = attempt.begin() + long(first);
            attempt.erase(begin, begin + long(std::min(piece, attempt.size() - first)));
            if (const auto failure = Failure(attempt, lines)) {
                // The position in first stays the same after a success, because the next piece has
                // moved there.
                attempt.resize(failure->first);
                failing = std::move(attempt);
                shorter = true;
            } else {
                first += piece;
            }
        }
        if (!shorter || piece > failing.size())
            piece /= 2;
    }
    return failing;
}

void RunRandomly(unsigned seed, unsigned length, unsigned lines = 0)
{
    std::mt19937 random(seed);
    Operations operations;
    for (unsigned k = 0; k < length; ++k) {
        // Undo and Redo are often repeated, as by users. The history is rarely cleared.
        auto kind = Operation::Kind(random() % Operation::count);
        // Keeps about one in sixteen of forgetHistory and saveAndReopen; the others become append,
        // so that the history can grow.
        if (kind >= Operation::forgetHistory && random() % 16 != 0)
            kind = Operation::append;
        const unsigned times = kind == Operation::undo || kind == Operation::redo ? 1 + random() % 6 : 1;
        for (unsigned n = 0; n < times; ++n)
            operations.push_back({kind, unsigned(random()), unsigned(random())});
    }
    const auto failure = Failure(operations, lines);
    if (!failure)
        return;
    operations.resize(failure->first);
    operations = Shortest(std::move(operations), lines);
    std::ostringstream text;
    for (const Operation& operation : operations)
        text << "\n  " << kNames[operation.kind] << " (" << operation.a << ", " << operation.b << ")";
    // Runs the shortened list once more for the message, because its failure can differ from the
    // first one found.
    FAIL() << "Seed " << seed << ": " << Failure(operations, lines)->second << ", after:" << text.str();
}

} // namespace

TEST(UndoModel, ManyShortRuns)
{
    // FAIL only leaves RunRandomly, so the loop itself has to stop after the first failing seed.
    for (unsigned seed = 0; seed < 200 && !HasFatalFailure(); ++seed)
        RunRandomly(seed, 40);
}

/// So many lines that the columns are searched in several parts.
TEST(UndoModel, ManyLines)
{
    for (unsigned seed = 500; seed < 502 && !HasFatalFailure(); ++seed)
        RunRandomly(seed, 100, 2500);
}

TEST(UndoModel, LongRuns)
{
    for (unsigned seed = 1000; seed < 1004 && !HasFatalFailure(); ++seed)
        RunRandomly(seed, 1000);
}
