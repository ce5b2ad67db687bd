using Engine;
using Framework;

namespace Game;

/// <summary>
/// The achievements on the desk: the badges on a page, and beside it a card about the one that the player looks at.
/// </summary>
sealed class AchievementsSheet : TwoColumnSheet
{
    const float PageTop = 157, PageHeight = 768;
    const int Columns = 5;
    const float GridLeft = 46, GridTop = 72, ColumnDistance = 212, RowDistance = 168;

    readonly AchievementBadge[] badges;
    readonly AchievementCard card = new() { Size = new(CardWidth, PageHeight) };
    readonly NameText count = new() { Anchor = Anchors.TopRight, Offset = new(-40, -24), Colour = UIColours.SoftInk };

    /// <param name="close">Leaves the screen.</param>
    public AchievementsSheet(Action close) : base("Sheet")
    {
        badges = [.. AchievementManager.achievements.Select(one => new AchievementBadge(one, card.Show))];
        var page = new Panel("Badges") { Size = new(PageWidth, PageHeight) };
        page.Add(count);
        for (int i = 0; i < badges.Length; i++)
        {
            PlaceAt(badges[i], GridLeft + i % Columns * ColumnDistance, GridTop + i / Columns * RowDistance);
            page.Add(badges[i]);
        }

        Place(page, PageLeft, PageTop);
        Place(new Ribbon(Text.Key("Achievements_Title")), PageLeft - 24, PageTop - 32);
        Place(card, CardLeft, PageTop);
        Place(new TextButton(Text.Key("Back"))
        {
            Icon = "back", OnSubmit = close, PromptAction = InputActionIds.UICancel,
        }, PageLeft, ButtonsTop);
    }

    /// <summary>Shows how far the player has come, and nothing of what is still a secret.</summary>
    public void Refresh()
    {
        foreach (var badge in badges) badge.Refresh();

        var listed = Array.FindAll(badges, static badge => badge.Active);
        count.Text = Text.Key("Fill_Out_Of_Total")
            .With("$Fill", listed.Count(static badge => badge.Achievement.Record.IsUnlocked))
            .With("$Total", listed.Length);
        card.Show(listed[0].Achievement);
    }
}
