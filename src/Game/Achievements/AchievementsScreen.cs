using Engine;
using Framework;

namespace Game;

/// <summary>The overview of the player's achievements in all runs.</summary>
public sealed class AchievementsScreen : OverlayScreen
{
    readonly AchievementsSheet sheet;

    public AchievementsScreen() : base("Achievements")
    {
        sheet = new(Close);
        Add(new NavigatableGroup
        {
            resetLastOnDisable = true, onCancel = new(Close),
            moveBehavior = new GetNextDirection { wrapAround = false },     // which would end on the way back
        });
        Add(new Desk());
        Add(sheet);
    }

    public override void Open()
    {
        if (IsOpen) return;

        sheet.Refresh();
        _ = PicturePreloader.Preload(this);
        base.Open();
    }
}
