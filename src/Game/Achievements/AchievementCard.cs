using Engine;

namespace Game;

/// <summary>The card beside the badges, which says what an achievement takes and how far the player has come.</summary>
sealed class AchievementCard : Panel
{
    readonly Image badge = new() { Size = new(280), IsHitTarget = false };
    readonly Title title = new(size: 38) { MinFontSize = 24 };
    readonly BodyText description = new() { Components = [ObjectAdjuster.ForMobileUI(new SetFontSize(34))] };
    readonly Image fill = new("kit/slider-fill") { Anchor = Anchors.Fill };
    readonly NumberText percentage = new();
    readonly Row progress, earned;

    public AchievementCard() : base("Card")
    {
        Kind = PanelKind.Card;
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
        Add(new Column
        {
            Anchor = Anchors.Fill, Align = Anchors.StretchTop, Padding = new(40, 36), Spacing = 18,
            Children = [new Row { Align = Anchors.Centre, Children = [badge] }, title, description, progress, earned],
        });
    }

    public void Show(Achievement achievement)
    {
        var record = achievement.Record;
        badge.Picture = achievement.badge;
        title.Text = achievement.Title;
        description.Text = achievement.Description;
        earned.Active = record.IsUnlocked;
        progress.Active = !record.IsUnlocked;
        fill.FillAmount = (float)record.Percent / 100;
        percentage.Text = Text.Plain(fill.FillAmount.ToString("P0", LocalizationManager.cultureInfo));
    }
}
