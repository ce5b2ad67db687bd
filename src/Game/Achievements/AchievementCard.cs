/*
 * Builds the rows once and refills them for one achievement at a time. AchievementsSheet calls
 * Show for the first listed badge on each refresh, and a badge calls it when it gets the focus.
 */
using Engine;
using Framework;

namespace Game;

/// <summary>The card beside the badges, which says what an achievement takes and how far the player has come.</summary>
sealed class AchievementCard : ExplanationCard
{
    readonly Image badge = new() { Size = new(280), IsHitTarget = false };
    readonly Image fill = new("kit/slider-fill") { Anchor = Anchors.Fill };
    readonly NumberText percentage = new();
    readonly Row progress, earned;

    public AchievementCard() : base("Card")
    {
        progress = new()
        {
            Spacing = 20, Align = Anchors.Left,
            Children =
            [
                new UIObject
                {
                    Height = 20, Grow = 1, Children = [new Image("kit/slider-track") { Anchor = Anchors.Fill }, fill],
                },
                percentage,
            ],
        };
        earned = new()
        {
            Spacing = 12, Align = Anchors.Left,
            Children =
            [
                new Image("icons/confirm") { Size = new(42) },
                new NameText(Text.Key("Achievements_Earned")) { Colour = UIColours.GoodNews },
            ],
        };
        // Index 0 moves the badge ahead of the rows that the base card already holds; the next two
        // stay behind them.
        Rows.Add(new Row { Align = Anchors.Centre, Children = [badge] }).SiblingIndex = 0;
        Rows.Add(progress);
        Rows.Add(earned);
    }

    public void Show(Achievement achievement)
    {
        // The record is a value copy, so later progress appears only after another call.
        var record = achievement.Record;
        badge.Picture = achievement.badge;
        Heading.Text = achievement.Title;
        Description.Text = achievement.Description;
        // Exactly one of the two rows is active, split at 100 percent.
        earned.Active = record.IsUnlocked;
        progress.Active = !record.IsUnlocked;
        // A record of 45 fills 0.45 of the bar, which "P0" multiplies by 100 again for the text.
        fill.FillAmount = (float)record.Percent / 100;
        percentage.Text = Text.Plain(fill.FillAmount.ToString("P0", LocalizationManager.cultureInfo));
    }
}
