#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Settings/BaseOffset.h"

#include <QWidget>

class QButtonGroup;
class QGridLayout;
class TGDB;

/// Returns a real-world length in the drawing's units, in the same form as the fields beside it, without the
/// name of the unit.
QString StandardSizeText(TGPtr<TGDB> db, double length);

/// A list of standard sizes, as real-world lengths.
class BaseFavoriteWidths
{
public:
    long Count() const { return std::ssize(SetUps); }
    long LastSetupIndex() const { return Count() - 1; }
    const BaseOffset& GetSetup(long index) const { return SetUps.at(size_t(index)); }
    void AddSetup(const BaseOffset& size) { SetUps.push_back(size); }
    /// The text for a button or a menu.
    QString Label(long index) const;

    // Both return the index of the first size that matches, or -1. MatchingOffset also requires the same
    // units.
    long MatchingOffset(const BaseOffset& size) const;
    long OurSetup(const BaseOffset& size) const;

protected:
    void AddMillimetres(std::initializer_list<double> sizes);
    void AddInches(std::initializer_list<double> sizes);

private:
    long Find(const BaseOffset& size, bool (BaseOffset::*matches)(const BaseOffset&) const) const;

    std::vector<BaseOffset> SetUps;
};

struct FavoriteDoorWidths : BaseFavoriteWidths
{
    void SetUpOurDoors(bool metric);
};

struct FavoriteDoorThicks : BaseFavoriteWidths
{
    void SetUpOurDoorThicks(bool metric);
};

/// Shows a button for each size in such a list, below a title. The button of the current size is pressed.
class FavoriteStrip : public QWidget
{
public:
    FavoriteStrip(const QString& outlet, const QString& title, std::function<void(double size)> pick);

    void DrawButtons(const BaseFavoriteWidths& favorites, double current);

private:
    void MakeButtons();

    BaseFavoriteWidths mFavorites;
    QButtonGroup* mButtons;
    QGridLayout* mGrid;
};
