using Engine;
using Framework;

namespace Game;

/// <summary>The card beside the settings, which explains the one that the player looks at.</summary>
sealed class SettingNote : ExplanationCard
{
    public SettingNote() : base("Note") => Add(new Image("wren")
    {
        Anchor = Anchors.Bottom, Offset = new(0, 44), Size = new(260, 200), IsHitTarget = false,
    });

    public void Show(SettingRow row)
    {
        Heading.Text = row.Title;
        var setting = row.Setting.GetBehavior<BaseSettingBehavior>();
        Description.Text = setting is { IsTooltipAble: true } ? setting.description : Text.None;
    }
}
