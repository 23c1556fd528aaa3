#pragma once

#include "TessagramPro/ProceduralScenario.h"
#include "TessagramProTools/FernworksDRec.h"

/// For tools whose settings only their options reach.
class SettingScenario : public ProceduralScenario
{
protected:
    SettingScenario()
    {
        db->SetDefaultUnits(TGUnitRecord(kInches, 3));
        db->SetGridSnap(false); // the new units have brought a grid
    }

    /// As the user's file would; what is not named stays.
    static void Set(const QString& key, const QVariant& value) { FernworksDRec().Read({{key, value}}); }
    static QVariant Setting(const QString& key)
    {
        QVariantMap stored;
        FernworksDRec().Write(stored);
        return stored.value(key);
    }
    void SetScale(double scale) { db->SetEffectiveScale(scale); }

    /// Plays the gesture while the keys are held.
    void With(std::vector<Qt::Key> keys, const std::function<void()>& gesture)
    {
        for (const Qt::Key key : keys)
            player->KeyDown(key);
        gesture();
        for (const Qt::Key key : keys)
            player->KeyUp(key);
        player->Run();
    }

    TGObject Last() const { return Objects().back(); }
    /// The object at that place in the stacking order.
    void Lock(int place)
    {
        for (TGObject& object : db->CurrentList())
            if (!object.Deleted() && object.NotEmptyObject() && place-- == 0)
                object.SetLocked(true);
    }
};
