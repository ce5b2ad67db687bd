using Engine;

namespace Game;

public sealed class ConstantColor : DynamicColor
{
    public Colour color;

    public override Colour GetColor(Date date) => color;
}

public sealed class ConditionalColor : DynamicColor
{
    public required Condition conditional;
    public DynamicColor trueColor = new Colour(0, 1, 0), falseColor = Colour.Red;

    protected override IEnumerable<IUpdatable> Sources => [conditional, trueColor, falseColor];
    public override Colour GetColor(Date date) => (conditional.Evaluate(date) ? trueColor : falseColor).GetColor(date);
}

public sealed class ColorSlotColor : DynamicColor
{
    public required SlotReference _slotReference;

    public override void Setup(Action changed) => ColorManager.Subscribe(_slotReference, changed);
    public override void Dispose(Action changed) => ColorManager.UnSubscribe(_slotReference, changed);
    public override Colour GetColor(Date date) => ColorManager.GetColor(_slotReference);
}

/// <summary>As the player wants it.</summary>
public sealed class GenreColor : DynamicColor
{
    public Genre genre;

    public override void Setup(Action changed) => genre.ToSettingID().Subscribe(changed);
    public override void Dispose(Action changed) => genre.ToSettingID().Unsubscribe(changed);
    public override Colour GetColor(Date date) => genre.ToColor();
}

/// <summary>One of a palette, drawn by lot. Whoever listens keeps the one that was drawn first.</summary>
public sealed class RandomPaletteColor : DynamicColor
{
    public required ColorPaletteAsset colorPaletteAsset;
    public SeedProvider seed = SeedProvider.Day;
    public int seedOffset;

    public override Colour GetColor(Date date) => colorPaletteAsset.GetRandomColor(unchecked(seedOffset + seed.GetSeed()));
}

/// <summary>Another hue, or richer, or darker.</summary>
public sealed class AdjustedColor : DynamicColor
{
    public required DynamicColor colorSource;
    public HSLOffset hslOffset = new();

    protected override IEnumerable<IUpdatable> Sources => [colorSource];
    public override Colour GetColor(Date date) => hslOffset.Adjust(colorSource.GetColor(date));
}

public sealed class BlendedColor : DynamicColor
{
    public required DynamicColor a, b;
    public DynamicFloat factor = 0.5f;          // 0 is a, 1 is b

    protected override IEnumerable<IUpdatable> Sources => [a, b, factor];
    public override Colour GetColor(Date date) => Colour.Lerp(a.GetColor(date), b.GetColor(date), Math.Clamp(factor.GetPercentage(date), 0, 1));
}

/// <summary>The first colour, with all others added, taken away or multiplied one after the other.</summary>
public sealed class CombinedColor : DynamicColor
{
    public DynamicColor[] colors = [];
    public MathOperation combination = MathOperation.Multiply;

    protected override IEnumerable<IUpdatable> Sources => colors;

    public override Colour GetColor(Date date)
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

    public override Colour GetColor(Date date)
    {
        var colour = a.GetColor(date);
        return colour with { A = float.Lerp(colour.A, alpha.GetPercentage(date), Math.Clamp(factor.GetPercentage(date), 0, 1)) };
    }
}

/// <summary>Follows the light of the world, which may change in every frame.</summary>
public abstract class LightColor : DynamicColor
{
    public override void Setup(Action changed) => GameInitializerManaged.OnLateUpdate += changed;
    public override void Dispose(Action changed) => GameInitializerManaged.OnLateUpdate -= changed;
}

/// <summary>The sky above the horizon.</summary>
public sealed class AmbientLightColor : LightColor
{
    public override Colour GetColor(Date date) => ShaderManager.ambientLight;
}

/// <summary>What full light falls on white paper.</summary>
public sealed class AmbientTintColor : LightColor
{
    public override Colour GetColor(Date date) => ShaderManager.ambientTint;
}

/// <summary>What is below the horizon.</summary>
public sealed class NadirColor : LightColor
{
    public override Colour GetColor(Date date) => ShaderManager.bottomColor;
}
