/*
 * Shows the title and description of whichever settings row is passed to Show, above a fixed
 * picture. The constructor lays the card out once, and later calls only replace the two texts.
 */
using Engine;

namespace Game;

/// <summary>The card beside the settings, which explains the one that the player looks at.</summary>
sealed class SettingNote : Panel
{
    readonly Title heading = new(size: 38) { MinFontSize = 24 };
    readonly BodyText description = new() { Components = [ObjectAdjuster.ForMobileUI(new SetFontSize(34))] };

    public SettingNote() : base("Note")
    {
        Kind = PanelKind.Card;
        Add(new Column
        {
            Anchor = Anchors.Fill, Align = Anchors.StretchTop, Padding = new(40, 36), Spacing = 18,
            Children = [heading, description],
        });
        Add(new Image("wren")
        {
            Anchor = Anchors.Bottom, Offset = new(0, 44), Size = new(260, 200), IsHitTarget = false,
        });
    }

    public void Show(SettingRow row)
    {
        heading.Text = row.Title;
        var setting = row.Setting.GetBehavior<BaseSettingBehavior>();
        // Without a behaviour, or with one that allows no tooltip, the text is emptied, so that
        // the previous row's description does not stay under the new title.
        description.Text = setting is { IsTooltipAble: true } ? setting.description : Text.None;
    }
}
