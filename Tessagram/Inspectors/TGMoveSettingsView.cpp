/*
 * Shows a pane that moves the selection to a point, by an offset, or by a length and an angle. All
 * three modes share one stored point, which the fields read and write through Point(). Typing also
 * marks directions in mTyped: Return moves only in those, while the button moves in both. After a
 * move, Move() puts what was done at the front of the recent moves and stores the settings with
 * the scale of their lengths. Lengths must be read through Settings(), which first converts them
 * to the scale of the selection's layer.
 */
#include "Platform/Defaults.h"
#include "Tessagram/Dialogs/TypedStep.h"
#include "Tessagram/Inspectors/TGObjectInspectorView.h"
#include "Tessagram/Tools/TGDrawingToolBase.h"
#include "TessagramPro/Text/UnitConversions.h"
#include "Tessagramdb/DB/TGDB.h"
#include "Tessagramdb/DB/TGRedraw.h"
#include "Tessagramdb/Layers/StLayerOfList.h"
#include "Tessagramdb/Lists/TGSelectionInfo.h"
#include "Tessagramdb/Preferences/TGMoveSettings.h"
#include "Tessagramdb/Preferences/TGUserDefaults.h"

#include <QKeyEvent>

#include <numbers>

namespace {

using enum TGMoveMode;

constexpr size_t kRecentsKept = 10;
const QString kScale = u"TX10_MoveSettingsScale"_qs;
constexpr Qt::Orientations kBoth = Qt::Horizontal | Qt::Vertical;

/// Counter-clockwise, as users count angles, though v points down.
double AngleOf(const TGPoint& vector)
{
    // If Angle() is -π/2 for a vector that points up, the result is π/2, and for one that points
    // down it is 3π/2. abs() only turns -0.0 into 0, so that no minus sign is shown.
    const double angle = -vector.Angle();
    return angle < 0 ? angle + 2 * std::numbers::pi : std::abs(angle);
}

/// Moves the selection by typed values.
class TGMoveSettingsView : public InspectorPane
{
public:
    TGMoveSettingsView() : InspectorPane("TGMoveSettingsView")
    {
        FollowDrawing(u"TGDBSelectionInfoInvalidNotification"_qs);
        segments(
            "modeControl", {"To Point", "By Offset", "By Angle"},
            [this] { return mSettings.Current().Mode(); },
            [this](TGMoveMode mode) {
                // The point keeps its numbers, which now have another meaning. With mTyped empty,
                // Return moves nothing until something is typed in the new mode.
                mSettings.Current().Mode() = mode;
                mTyped = {}; // a position is not an offset
            });
        const auto x = [this] { return Point().h; };
        const auto y = [this] { return Point().v; };
        const auto setX = [this](double typed) { Point().h = typed; };
        const auto setY = [this](double typed) { Point().v = typed; };
        Moves(field({"xField", "X:"}, kXCoordinateUnit, x, setX), absolute, Qt::Horizontal);
        Moves(field({"yField", "Y:"}, kYCoordinateUnit, y, setY), absolute, Qt::Vertical);
        Moves(field({"deltaXField", "Delta X:"}, kXLengthUnit, x, setX), relative, Qt::Horizontal);
        // With a flipped axis, typing 5 stores -5, and the field shows 5 again.
        Moves(field(
                  {"deltaYField", "Delta Y:"}, kYLengthUnit, [this] { return AsRulersCount(Point().v); },
                  [this](double deltaY) { Point().v = AsRulersCount(deltaY); }),
              relative, Qt::Vertical);
        // Length and angle each change both coordinates, so either one counts for both directions.
        Moves(length(
                  {"lengthField", "Length:"}, [this] { return Point().Length(); },
                  [this](double length) { Aim(length, Angle()); }),
              byAngle, kBoth);
        // Not passed to Moves(), since an angle has no length unit to set.
        Counts(angle(
                   {"angleField", "Angle:"}, [this] { return Angle(); },
                   [this](double angle) { Aim(Point().Length(), angle); })
                   .VisibleWhen(In(byAngle)),
               kBoth);
        choice(
            {"recentsPopUp", "Recent:"}, {}, [this] { return PlaceInRecents(); },
            [this](int place) { Recall(place); })
            .Choices([this] { return RecentChoices(); })
            .EnabledWhen([this] { return !mSettings.Recents().empty(); });
        button({"moveButton", "Move"}, [this] { Move(kBoth); }).EnabledWhen([this] {
            return HasSelection();
        });
    }

    void setDb(TGPtr<TGDB> db) override
    {
        // The stored lengths mean nothing without the scale they were stored at, so both are
        // loaded together, and before the base class gets the drawing. Values typed but not used
        // for a move are lost here.
        mSettings = TGMoveSettings(TGUserDefaults::MoveSettings());
        mScale = Platform::Defaults::Standard().Real(kScale);
        InspectorPane::setDb(db);
    }

protected:
    /// Return moves the selection by everything that was typed since the last move, in one field or several.
    void keyPressEvent(QKeyEvent* event) override
    {
        const bool isReturn = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
        // Found out before the base class handles the key, since that may move the focus.
        const bool isInField = qobject_cast<QLineEdit*>(focusWidget());
        const bool isEscape = event->key() == Qt::Key_Escape;
        InspectorPane::keyPressEvent(event);
        if (isReturn && isInField)
            Act([this] { Move(mTyped); });
        if (isEscape)
            mTyped = {};
    }

private:
    /// A field that is visible in that mode, and the directions to which its length applies.
    void Moves(FormRow& row, TGMoveMode mode, Qt::Orientations directions)
    {
        row.InUnits([this] { return UnitsOfSelection(); }).VisibleWhen(In(mode));
        Counts(row, directions);
    }
    /// After typing in this row, the next Return moves the selection in these directions.
    void Counts(FormRow& row, Qt::Orientations directions)
    {
        // textEdited is sent for typing only, not when the program fills the field. The cast
        // requires a row whose control is a QLineEdit.
        QObject::connect(static_cast<QLineEdit*>(row.Control()), &QLineEdit::textEdited, this,
                         [this, directions] { mTyped |= directions; });
    }

    /// Lengths are stored on paper, at the scale of the selection's layer. If that scale has changed,
    /// converts them, so that the fields keep showing what was typed.
    TGMoveSettings& Settings()
    {
        // Length times scale stays the same: 10 at scale 100 becomes 20 at scale 50. The current
        // move and the recent ones are converted together, so that PlaceInRecents() still finds
        // equal moves. An unknown scale converts nothing and is only replaced.
        const double before = std::exchange(mScale, UnitsOfSelection().Scale());
        if (before > 0 && before != mScale) {
            ScaleMove(mSettings.Current(), before / mScale);
            for (TGMoveData& recent : mSettings.Recents())
                ScaleMove(recent, before / mScale);
        }
        return mSettings;
    }
    void ScaleMove(TGMoveData& move, double factor) const
    {
        // Positions are scaled from the user's zero point, offsets from (0, 0). With the zero
        // point at 100 and a factor of 2, position 130 becomes 160.
        const TGPoint from = move.Mode() == absolute ? GetOurZeroPt(db()) : TGPoint();
        move.Pt() = from + (move.Pt() - from) * factor;
    }
    TGPoint& Point() { return Settings().Current().Pt(); }
    FormRow::Condition In(TGMoveMode mode)
    {
        return [this, mode] { return mSettings.Current().Mode() == mode; };
    }
    /// Converts a vertical distance in the drawing to the direction of the rulers, or back.
    double AsRulersCount(double deltaY) const { return IsAxisFlipped() ? -deltaY : deltaY; }
    bool IsAxisFlipped() const { return db() && db()->VerticalAxisFlipped(); }
    /// At the scale of the selection's layer, like a ruler on that layer.
    TGUnitRecord UnitsOfSelection() const
    {
        const TGPtr<TGDB> drawing = db();
        if (!drawing)
            return {};
        // Needs a name, so that it lasts until EffectiveUnits() has returned.
        const StLayerOfList layer(drawing, ListOfSelection(drawing));
        return drawing->EffectiveUnits();
    }
    bool HasSelection() const { return db() && db()->GetSelectionInfo()->Count() > 0; }

    double Angle() { return Point().Null() ? mAngleWithoutLength : AngleOf(Point()); }
    void Aim(double length, double angle)
    {
        // Kept before the vector is set, which is null if the length is 0. If 30° is typed first
        // and then a length of 5, Angle() still returns the 30° for the second call.
        mAngleWithoutLength = angle;
        Point() = {length, 0};
        // The inverse of AngleOf(): length 10 and angle π/2 give (0, -10), which points up.
        Point().Rotate(-angle);
    }

    void Move(Qt::Orientations directions)
    {
        TGDrawingToolBase::cancelToolInSession();
        if (!HasSelection())
            return;
        const TGPtr<TGDB> drawing = db();
        const TGMoveMode mode = mSettings.Current().Mode();
        // A position is meant for the middle of the selection, while offsets start at zero.
        const TGPoint start = mode == absolute ? drawing->SelectedBounds().MidPt() : TGPoint();
        // A direction that isn't wanted gets the coordinate of the start, so the difference there
        // is 0. If the middle is at (40, 60) and only X was typed as 100, the selection moves by
        // (60, 0).
        const TGPoint end(directions & Qt::Horizontal ? Point().h : start.h,
                          directions & Qt::Vertical ? Point().v : start.v);
        const TypedStep step(drawing);
        // Compared first, so that permission isn't asked for when nothing would move. mTyped stays
        // as it is, so Return can try again.
        if (end == start || !drawing->UnlockedOrModifyPermissionGranted())
            return;
        MoveSelection(drawing, end - start);
        drawing->UpdateSelectionPresentation();
        mTyped = {};
        // Stores the move as it was done, not as the fields show it: with only Delta X typed as 5,
        // the entry is (5, 0), whatever Delta Y shows.
        Remember({end, mode});
    }

    void Remember(const TGMoveData& move)
    {
        std::vector<TGMoveData>& recents = Settings().Recents();
        // A repeated move goes to the front instead of appearing twice. The argument must not
        // refer to an element of this vector, which is changed here.
        std::erase(recents, move);
        recents.insert(recents.begin(), move);
        recents.resize(std::min(recents.size(), kRecentsKept));
        TGUserDefaults::SetMoveSettings(mSettings);
        Platform::Defaults::Standard().Set(kScale, mScale);
    }

    int PlaceInRecents() const
    {
        const std::vector<TGMoveData>& recents = mSettings.Recents();
        const auto found = std::ranges::find(recents, mSettings.Current());
        return found == recents.end() ? -1 : int(found - recents.begin());
    }

    void Recall(int place)
    {
        // Ignores the -1 of PlaceInRecents(). The mode is copied too, so other fields may appear.
        // Nothing counts as typed, so the move is carried out with the button.
        if (place >= 0 && place < std::ssize(mSettings.Recents()))
            mSettings.Current() = mSettings.Recents()[size_t(place)];
    }

    FormChoices RecentChoices()
    {
        FormChoices choices;
        if (!db())
            return choices;
        // In the order of the vector, since PlaceInRecents() and Recall() use the index of a
        // choice as its place there.
        for (const TGMoveData& recent : Settings().Recents())
            choices.emplace_back(Describe(recent));
        return choices;
    }

    QString Describe(const TGMoveData& move) const
    {
        const auto written = [this](TGUnitType type, double value) {
            TGUnitRecord units = UnitsOfSelection();
            units.SetYFlipped(IsAxisFlipped());
            // A temporary field writes the number, so that the menu shows it like the fields of
            // the pane.
            TGUnitTextField field;
            field.setUnitValue(value, units, type);
            return field.text();
        };
        const TGPoint point = move.Pt();
        if (move.Mode() == absolute)
            return Text(u"To %1, %2"_qs)
                .arg(written(kXCoordinateUnit, point.h), written(kYCoordinateUnit, point.v));
        if (move.Mode() == byAngle)
            return Text(u"%1 at %2"_qs)
                .arg(written(kLengthUnit, point.Length()), written(kAngleUnit, AngleOf(point)));
        // The vertical offset is converted as for the Delta Y field.
        return Text(u"By %1, %2"_qs)
            .arg(written(kXLengthUnit, point.h), written(kYLengthUnit, AsRulersCount(point.v)));
    }

    TGMoveSettings mSettings;
    double mScale = 0; ///< the scale of the stored lengths; 0 if unknown
    /// The directions in which something was typed since the last move.
    Qt::Orientations mTyped;
    /// The angle may be typed before the length, and a null vector can't store it.
    double mAngleWithoutLength = 0;
};

// Not used by name: constructing it connects the pane to its identifier.
const Inspector<TGMoveSettingsView> kMove(TGAssignedUUID::moveSettingsID);

} // namespace
