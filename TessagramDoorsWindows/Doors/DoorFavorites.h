#pragma once

#include "QuorCommon/TGPtr.h"
#include "TessagramPro/Settings/BaseOffset.h"

#include <QWidget>

class QButtonGroup;
class QGridLayout;
class TGDB;

/// A length of the building in the drawing's units, as the fields beside it have them, without their name.
QString StandardSizeText(TGPtr<TGDB> db, double length);

/// A list of standard sizes, as lengths of the building.
class BaseFavoriteWidths
{
public:
    long Count() const { return std::ssize(SetUps); }
    long LastSetupIndex() const { return Count() - 1; }
    const BaseOffset& GetSetup(long index) const { return SetUps.at(size_t(index)); }
    void AddSetup(const BaseOffset& size) { SetUps.push_back(size); }
    /// As a button or a menu shows it.
    QString Label(long index) const;

    // The first of that size, or -1: in the same units; in any.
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

/// The buttons of such a list under a title. That of the present size is down.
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
