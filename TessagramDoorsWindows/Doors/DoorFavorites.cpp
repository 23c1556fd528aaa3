/*
 * Keeps lists of standard door widths and thicknesses and shows them as a strip of buttons. Sizes
 * are entered in millimeters or inches but stored in points, together with their unit. DrawButtons
 * copies a list into the strip, makes buttons if their number has changed, and checks the one that
 * equals the current size. A click looks up its index in that copy and hands the length in points
 * to the callback.
 */
#include "TessagramDoorsWindows/Doors/DoorFavorites.h"

#include "TessagramPro/Feedback/ToolColors.h"
#include "TessagramPro/Geometry/PlaneAngles.h"
#include "TessagramPro/Runtime/LibraryVariables.h"
#include "TessagramPro/Text/UnitText.h"
#include "Tessagramdb/DB/TGActiveDrawing.h"
#include "Tessagramdb/Forms/FormWidgets.h"

#include <QButtonGroup>
#include <QGridLayout>

namespace {

constexpr int kButtonsInARow = 5;

BaseOffset Favorite(double length, aFWSizeUnit unit = kSizeInPoints)
{
    BaseOffset size;
    size.TheOffset = length;
    size.SizeUnit = unit;
    return size;
}

} // namespace

QString StandardSizeText(TGPtr<TGDB> db, double length)
{
    constexpr EAccuracy kThousandthsOrEighths = 3;
    TGUnitRecord units(GetUnitsSafe(db).Units(), kThousandthsOrEighths);
    // With a scale of 1, the text gives the real size of the door, whatever the scale of the
    // drawing.
    units.SetScale(1);
    return UnitsToOffsetString(db, units, length);
}

// The lists

void FavoriteDoorWidths::SetUpOurDoors(bool metric)
{
    if (metric)
        AddMillimetres({526, 626, 635, 726, 760, 826, 885, 926, 1010, 1135, 1260});
    else
        AddInches({12, 14, 16, 18, 20, 22, 24, 26, 28, 30, 32, 34, 36, 42, 48, 60, 72});
}

void FavoriteDoorThicks::SetUpOurDoorThicks(bool metric)
{
    if (metric)
        AddMillimetres({35, 40, 44, 54});
    else
        AddInches({0.75, 1.125, 1.375, 1.75, 2.25});
}

void BaseFavoriteWidths::AddMillimetres(std::initializer_list<double> sizes)
{
    for (const double size : sizes)
        AddSetup(Favorite(Millimeters2Points(size), kSizeInMillimetres));
}

void BaseFavoriteWidths::AddInches(std::initializer_list<double> sizes)
{
    for (const double size : sizes)
        AddSetup(Favorite(Inches2Points(size), kSizeInInches));
}

QString BaseFavoriteWidths::Label(long index) const
{
    return StandardSizeText(ActiveDrawingWindow(), GetSetup(index).TheOffset);
}

long BaseFavoriteWidths::MatchingOffset(const BaseOffset& size) const
{
    return Find(size, &BaseOffset::SameOffset);
}

// Ignores the unit, so a size in points can match one entered in inches; MatchingOffset uses the
// stricter comparison.
long BaseFavoriteWidths::OurSetup(const BaseOffset& size) const
{
    return Find(size, &BaseOffset::OffsetsMatchIgnoreUnits);
}

long BaseFavoriteWidths::Find(const BaseOffset& size,
                              bool (BaseOffset::*matches)(const BaseOffset&) const) const
{
    // The size searched for is the object of the comparison, and each favorite is its argument. Of
    // several matches the first counts, and -1 means none.
    const auto found = std::ranges::find_if(SetUps, std::bind_front(matches, size));
    return found == SetUps.end() ? -1 : found - SetUps.begin();
}

// Their buttons

FavoriteStrip::FavoriteStrip(const QString& outlet, const QString& title, std::function<void(double)> pick)
    : mButtons(new QButtonGroup(this)), mGrid(new QGridLayout(this))
{
    setObjectName(outlet);
    mGrid->setContentsMargins({});
    mGrid->setSpacing(2);
    mGrid->addWidget(new QLabel(title), 0, 0, 1, kButtonsInARow);
    mButtons->setExclusive(false); // a typed size may match no button
    connect(mButtons, &QButtonGroup::idClicked, this,
            [this, pick](int index) { pick(mFavorites.GetSetup(index).TheOffset); });
}

void FavoriteStrip::DrawButtons(const BaseFavoriteWidths& favorites, double current)
{
    // The copy has to come first, because MakeButtons counts the entries in mFavorites and clicks
    // read their length from it.
    mFavorites = favorites;
    // Switching widths from inches to millimeters goes from 17 entries to 11 and needs new
    // buttons. With an equal number, the old ones just get new texts.
    if (mButtons->buttons().size() != favorites.Count())
        MakeButtons();
    // When nothing matches, this is -1, which equals no index, so every button ends up unchecked.
    const long chosen = favorites.OurSetup(Favorite(current));
    for (int index = 0; index < favorites.Count(); ++index) {
        QAbstractButton* const button = mButtons->button(index);
        button->setText(favorites.Label(index));
        button->setChecked(index == chosen);
        ColorText(*button, QPalette::ButtonText, CurrentUnitColor(ActiveDrawingWindow()).GetNSColor());
    }
}

void FavoriteStrip::MakeButtons()
{
    // Deleting a button also takes it out of the group and the grid, which leaves the indexes free
    // for the new ones.
    qDeleteAll(mButtons->buttons());
    for (int index = 0; index < mFavorites.Count(); ++index) {
        auto* const button = new SegmentButton;
        button->setObjectName(objectName() + QString::number(index));
        button->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
        mButtons->addButton(button, index);
        // Row 0 holds the title, so the button with index 7 goes to row 1 + 7 / 5 = 2 and column 7
        // % 5 = 2.
        mGrid->addWidget(button, 1 + index / kButtonsInARow, index % kButtonsInARow);
    }
}
