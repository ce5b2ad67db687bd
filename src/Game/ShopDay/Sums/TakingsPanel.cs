using Engine;
using Framework;

namespace Game;

/// <summary>The dark panel on which the money earned on a day stands in large card letters.</summary>
sealed class TakingsPanel : Panel, IDataVisualization
{
    readonly CardTitle amount = new(size: 96) { Name = "Takings" };
    int earned, shown;

    public TakingsPanel()
    {
        Kind = PanelKind.Night;
        Size = new(760, 204);

        var rays = new Image("kit/rays") { Size = new(1200, 640), Offset = new(0, -80), Alpha = 0.07f };
        Add(new UIObject { Size = new(748, 188), Offset = new(0, 2), ClipsChildren = true, Children = [rays] });

        var coin = new Image("kit/roundel")
        {
            Size = new(104, 108),
            Children = [new Image("icons/money") { Size = new(84, 84), Offset = new(0, 2) }],
        };
        Figure = Add(new Row { Offset = new(0, 20), Spacing = 20, Align = Anchors.Left, Children = [coin, amount] });
        Add(new NameText(Text.Key("Day_Earned"))
        {
            Anchor = Anchors.Bottom, Offset = new(0, 16), Colour = UIColours.Cream, FontSize = 28,
        });
    }

    public bool HasEarned => earned > 0;

    /// <summary>The coin together with the amount.</summary>
    public UIObject Figure { get; }

    public void Apply(DayData data)
    {
        Active = true;
        earned = data.MoneyEarned;
        ShowAmount(earned);
    }

    public void Hide() => Active = false;

    /// <summary>
    /// Fills the amount with every digit in each of its places, since the place decides how a card letter is tilted.
    /// </summary>
    public void Prepare()
    {
        const int Digits = 10, Places = 5;
        var rows = Enumerable.Range(0, Digits).Select(static first =>
            string.Concat(Enumerable.Range(first, Places).Select(static digit => digit % Digits)));
        amount.Text = Text.Plain("+" + string.Join(new string(' ', CardLetterStyle.TiltCycle - Places), rows));
    }

    /// <summary>Shows a share, from 0 to 1, of the day's takings.</summary>
    public void CountTo(float share)
    {
        int counted = (int)MathF.Round(earned * share);
        if (counted != shown) ShowAmount(counted);
    }

    void ShowAmount(int money)
    {
        shown = money;
        amount.Text = Text.Computed(() => money.ToString("+#,0;-#,0;0", LocalizationManager.cultureInfo));
    }
}
