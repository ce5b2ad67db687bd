using Engine;
using Framework;

namespace Game;

/// <summary>
/// The card beside the settings, which explains the one that the player looks at. A setting that changes how the world
/// is drawn comes with a photograph of it, and all others with the wren.
/// </summary>
sealed class SettingNote : ExplanationCard
{
    readonly WorldPhoto photo = new() { Grow = 1, Active = false };
    readonly Image wren = new("wren")
    {
        Anchor = Anchors.Bottom, Offset = new(0, 44), Size = new(260, 200), IsHitTarget = false,
    };

    public SettingNote() : base("Note")
    {
        Rows.Add(photo);
        Add(wren);
    }

    public void Show(SettingRow row)
    {
        Heading.Text = row.Title;
        var setting = row.Setting.GetBehavior<BaseSettingBehavior>();
        Description.Text = setting is { IsTooltipAble: true } ? setting.description : Text.None;
        photo.Active = row.ChangesWorld;
        wren.Active = !row.ChangesWorld;
    }
}
