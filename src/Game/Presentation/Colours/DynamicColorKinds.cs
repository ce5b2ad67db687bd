using Engine;
using Framework;

namespace Game;

/// <summary>A dynamic colour that never changes.</summary>
public sealed class ConstantColor : DynamicColor
{
    public Colour color;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override Colour Calculate(Date date) => color;
}

/// <summary>A dynamic colour that picks one of two colours, depending on a condition.</summary>
public sealed class ConditionalColor : DynamicColor
{
    public Condition conditional = true;
    public DynamicColor trueColor = new Colour(0, 1, 0);
    public DynamicColor falseColor = Colour.Red;

    protected override IEnumerable<IUpdatable> Sources => [conditional, trueColor, falseColor];

    protected override Colour Calculate(Date date) =>
        (conditional.Evaluate(date) ? trueColor : falseColor).GetColor(date);
}

/// <summary>A dynamic colour that follows a shared colour slot.</summary>
public sealed class ColorSlotColor : DynamicColor
{
    public required SlotReference _slotReference;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            changed => ColorManager.Subscribe(_slotReference, changed),
            changed => ColorManager.UnSubscribe(_slotReference, changed)),
    ];

    protected override Colour Calculate(Date date) => ColorManager.GetColor(_slotReference);
}

/// <summary>A dynamic colour that follows a book genre's colour in the player's settings.</summary>
public sealed class GenreColor : DynamicColor
{
    public Genre genre;

    // None and All have no colour in the settings.
    protected override IEnumerable<IUpdatable> Sources =>
        genre.IsReal() ? [genre.ToSettingID().ToChangeSource()] : [];

    protected override void OnSetup()
    {
        if (SettingsManager.Instance is null) Log.Warning("Could not subscribe GenreColor Dynamic Color");
    }

    protected override Colour Calculate(Date date) => genre.ToColor();
}

/// <summary>
/// A dynamic colour that is picked from a palette by a seed. It reports no changes, so a listener keeps the colour that
/// was picked first.
/// </summary>
public sealed class RandomPaletteColor : DynamicColor
{
    public required ColorPaletteAsset colorPaletteAsset;
    public SeedProvider seed = SeedProvider.Day;
    public int seedOffset;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override Colour Calculate(Date date) =>
        colorPaletteAsset.GetRandomColor(unchecked(seedOffset + seed.GetSeed()));
}

/// <summary>A dynamic colour that shifts the hue, saturation and value of another colour.</summary>
public sealed class AdjustedColor : DynamicColor
{
    public DynamicColor colorSource = Colour.Red;
    public HSLOffset hslOffset = new();

    protected override IEnumerable<IUpdatable> Sources => [colorSource];

    protected override Colour Calculate(Date date) => hslOffset.Adjust(colorSource.GetColor(date));
}

/// <summary>A dynamic colour that interpolates linearly between two colours.</summary>
public sealed class BlendedColor : DynamicColor
{
    public DynamicColor a = Colour.Red;
    public DynamicColor b = new Colour(0, 1, 0);
    public DynamicFloat factor = 0.5f;          // 0 is a, 1 is b

    protected override IEnumerable<IUpdatable> Sources => [a, b, factor];

    protected override Colour Calculate(Date date) =>
        Colour.Lerp(a.GetColor(date), b.GetColor(date), Math.Clamp(factor.GetPercentage(date), 0, 1));
}

/// <summary>A dynamic colour that combines a list of colours with one arithmetic operation, in order.</summary>
public sealed class CombinedColor : DynamicColor
{
    public DynamicColor[] colors = [];
    public MathOperation combination = MathOperation.Multiply;

    protected override IEnumerable<IUpdatable> Sources => colors;

    protected override Colour Calculate(Date date)
    {
        if (colors.Length == 0) return Colour.Black;

        var result = colors[0].GetColor(date);
        foreach (var other in colors.AsSpan(1)) result = combination.Operate(result, other.GetColor(date));
        return result;
    }
}

/// <summary>A dynamic colour that blends the alpha of another colour towards a target value.</summary>
public sealed class AlphaBlendColor : DynamicColor
{
    public DynamicColor a = Colour.Red;
    public DynamicFloat alpha = 0.5f;
    public DynamicFloat factor = 0.5f;          // 0 keeps the alpha of a, 1 replaces it

    protected override IEnumerable<IUpdatable> Sources => [a, alpha, factor];

    protected override Colour Calculate(Date date)
    {
        var colour = a.GetColor(date);
        float targetAlpha = alpha.GetPercentage(date);
        float amount = Math.Clamp(factor.GetPercentage(date), 0, 1);
        return colour with { A = float.Lerp(colour.A, targetAlpha, amount) };
    }
}
