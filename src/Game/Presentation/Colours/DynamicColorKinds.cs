using Engine;

namespace Game;

public sealed class ConstantColor : DynamicColor
{
    public Colour color;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override Colour Calculate(Date date) => color;
}

public sealed class ConditionalColor : DynamicColor
{
    public required Condition conditional;
    public DynamicColor trueColor = new Colour(0, 1, 0), falseColor = Colour.Red;

    protected override IEnumerable<IUpdatable> Sources => [conditional, trueColor, falseColor];
    protected override Colour Calculate(Date date) => (conditional.Evaluate(date) ? trueColor : falseColor).GetColor(date);
}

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

/// <summary>As the player wants it.</summary>
public sealed class GenreColor : DynamicColor
{
    public Genre genre;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            changed => genre.ToSettingID().Subscribe(changed),
            changed => genre.ToSettingID().Unsubscribe(changed)),
    ];

    protected override Colour Calculate(Date date) => genre.ToColor();
}

/// <summary>One of a palette, drawn by lot. Whoever listens keeps the one that was drawn first.</summary>
public sealed class RandomPaletteColor : DynamicColor
{
    public required ColorPaletteAsset colorPaletteAsset;
    public SeedProvider seed = SeedProvider.Day;
    public int seedOffset;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override Colour Calculate(Date date) => colorPaletteAsset.GetRandomColor(unchecked(seedOffset + seed.GetSeed()));
}

/// <summary>Another hue, or richer, or darker.</summary>
public sealed class AdjustedColor : DynamicColor
{
    public required DynamicColor colorSource;
    public HSLOffset hslOffset = new();

    protected override IEnumerable<IUpdatable> Sources => [colorSource];
    protected override Colour Calculate(Date date) => hslOffset.Adjust(colorSource.GetColor(date));
}

public sealed class BlendedColor : DynamicColor
{
    public required DynamicColor a, b;
    public DynamicFloat factor = 0.5f;          // 0 is a, 1 is b

    protected override IEnumerable<IUpdatable> Sources => [a, b, factor];
    protected override Colour Calculate(Date date) => Colour.Lerp(a.GetColor(date), b.GetColor(date), Math.Clamp(factor.GetPercentage(date), 0, 1));
}

/// <summary>The first colour, with all others added, taken away or multiplied one after the other.</summary>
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

/// <summary>The same colour, more or less transparent.</summary>
public sealed class AlphaBlendColor : DynamicColor
{
    public required DynamicColor a;
    public DynamicFloat alpha = 0.5f, factor = 0.5f;

    protected override IEnumerable<IUpdatable> Sources => [a, alpha, factor];

    protected override Colour Calculate(Date date)
    {
        var colour = a.GetColor(date);
        return colour with { A = float.Lerp(colour.A, alpha.GetPercentage(date), Math.Clamp(factor.GetPercentage(date), 0, 1)) };
    }
}

/// <summary>Follows the light of the world, which may change in every frame.</summary>
public abstract class LightColor : DynamicColor
{
    protected override IEnumerable<IUpdatable> Sources => [ChangeSource.EveryLateUpdate];
}

/// <summary>The sky above the horizon.</summary>
public sealed class AmbientLightColor : LightColor
{
    protected override Colour Calculate(Date date) => ShaderManager.ambientLight;
}

/// <summary>What full light falls on white paper.</summary>
public sealed class AmbientTintColor : LightColor
{
    protected override Colour Calculate(Date date) => ShaderManager.ambientTint;
}

/// <summary>What is below the horizon.</summary>
public sealed class NadirColor : LightColor
{
    protected override Colour Calculate(Date date) => ShaderManager.bottomColor;
}
