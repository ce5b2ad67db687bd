using Engine;
using Framework;

namespace Game;

/// <summary>
/// The HUD plate that shows the player's money. The sum bounces at every change, and beside a gain the coin spins.
/// </summary>
public sealed class MoneyPlate : HudPlate
{
    const float SpinSeconds = 0.45f;
    const float CoinSwell = 0.25f, GainSwell = 0.2f;          // as extra scale at the peak

    readonly Image coin;
    readonly NumberText gain;
    readonly InventoryDeltaDisplayElement? gainDisplay;

    /// <param name="showsGain">Whether the change since the plate first showed today stands beside the sum.</param>
    public MoneyPlate(bool showsGain = false) : this(CreateIcon("icons/money"), new(), new(), showsGain) { }

    MoneyPlate(Image coin, NumberText sum, NumberText gain, bool showsGain) : base(coin, sum, gain)
    {
        this.coin = coin;
        this.gain = gain;
        Name = "Money";
        sum.Name = "Sum";
        gain.Name = "Gain";
        gain.FontSize = 25;
        gain.Active = false;

        var money = new AintListener(ListenType.Money);
        Add(money);
        Add(new InventoryDisplayElement(money, sum) { ShowsMoneySymbol = false });
        Add(new AintBounceUI(money, sum) { maxBounceStrength = 0.15f });
        if (!showsGain) return;

        gainDisplay = new(money, gain) { ShowsMoneySymbol = false, OnDeltaChanged = ShowGain };
        Add(gainDisplay);
    }

    /// <summary>Hides the gain until the money changes again, and counts it from then on.</summary>
    public void ResetGain() => gainDisplay?.Reset();

    void ShowGain(int delta)
    {
        if (delta == 0) return;

        gain.Colour = delta > 0 ? UIColours.GoodNews : UIColours.Warning;
        if (UIMotion.IsReduced) return;

        Tween.FinishAll(coin);
        Tween.Run(coin, SpinSeconds, Celebrate, Easing.OutCubic);
    }

    /// <summary>Poses the coin within one turn about its upright axis, and the gain within one swell.</summary>
    void Celebrate(float progress)
    {
        float arc = MathF.Sin(progress * MathF.PI);
        float size = 1 + CoinSwell * arc;
        coin.LocalScale = new(size * MathF.Abs(MathF.Cos(progress * MathF.Tau)), size, 1);
        gain.LocalScale = new(1 + GainSwell * arc);
    }
}

/// <summary>The HUD plate that shows how many books stand on the shelves.</summary>
public sealed class StockPlate : HudPlate
{
    public StockPlate() : this(new NumberText()) { }

    StockPlate(NumberText count) : base(CreateIcon("icons/book"), count)
    {
        Name = "Stock";
        var books = new AintListener(ListenType.GenreShop, Genre.All);
        Add(books);
        Add(new InventoryDisplayElement(books, count));
        Add(new AintBounceUI(books, count) { maxBounceStrength = 0.2f });
    }
}

/// <summary>A column of small plates that show how many books of each genre stand on the shelves.</summary>
public sealed class GenrePlates : Column
{
    public GenrePlates() : base("Genres")
    {
        Spacing = 12;
        foreach (var genre in GenreUtility.All) Add(new GenrePlate(genre));
    }
}

/// <summary>A small plate with the number of shelved books of one genre. When they are sold out, it fades.</summary>
public sealed class GenrePlate : Image
{
    const float SoldOutAlpha = 0.35f;

    static readonly Gradient soldOutToStocked =
        new(new Dictionary<float, Colour> { [0] = UIColours.Warning, [1] = UIColours.Ink });

    public GenrePlate(Genre genre) : base("kit/label", $"Stock_{genre}")
    {
        Size = new(120, 48);
        var icon = Add(new GenreIcon(genre, size: 38) { Anchor = Anchors.Left, Offset = new(10, 1) });
        var count = Add(new NumberText { FontSize = 28, Anchor = Anchors.Right, Offset = new(-16, 1) });

        var books = new AintListener(ListenType.GenreShop, genre);
        Add(books);
        Add(new InventoryDisplayElement(books, count));
        Add(new AintTextTinterUI(books, count, soldOutToStocked) { max = 1 });
        Add(new AintBounceUI(books, this));
        Add(new SoldOutFader(books, icon));
        Add(new Tooltip(new GenreTooltip(genre)) { tooltipType = TooltipType.Immediate });
    }

    /// <summary>Shows a genre's icon pale while its counter is zero.</summary>
    sealed class SoldOutFader(AintListener books, Image icon) : CounterDisplay(books)
    {
        protected override void ValueChanged(int value) => icon.Alpha = value > 0 ? 1 : SoldOutAlpha;

        protected override void OnEnabled()
        {
            base.OnEnabled();
            ValueChanged(Listener.MyValue);
        }
    }
}
