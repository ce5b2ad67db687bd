using Engine;

namespace Framework;

public sealed class SetFontSize(float targetValue) : SetTextProperty<float>(
    static text => text.FontSize, static (text, value) => text.FontSize = value, targetValue);

public sealed class SetFontColor : SetTextProperty<Colour>
{
    public SetFontColor(Colour newColor)
        : base(static text => text.Colour, static (text, value) => text.Colour = value, newColor) =>
        RestoresOnce = true;
}

public sealed class SetFontSpacingCharacter(float targetValue) : SetTextProperty<float>(
    static text => text.LetterSpacing, static (text, value) => text.LetterSpacing = value, targetValue);

public sealed class SetFontSpacingLine(float targetValue) : SetTextProperty<float>(
    static text => text.LineSpacing, static (text, value) => text.LineSpacing = value, targetValue);

public sealed class SetUnderlineEnabled : SetTextProperty<bool>
{
    public SetUnderlineEnabled(bool underlineEnabled)
        : base(static text => text.IsUnderlined, static (text, value) => text.IsUnderlined = value, underlineEnabled) =>
        RestoresOnce = true;
}

/// <summary>An adjustment that lets a text shrink until it fits its rectangle, or keeps it from doing so.</summary>
public sealed class SetAutoFontSizeEnabled(bool state) : SetTextProperty<(float? MinSize, float? FixedSize)>(
    static text => (text.MinFontSize, text.MinFontSize is null ? text.FontSize : null), Restore, default)
{
    const float DefaultMinSize = 18;

    protected override void Change(Label text, (float? MinSize, float? FixedSize) targetValue) =>
        text.MinFontSize = state ? text.MinFontSize ?? DefaultMinSize : null;

    static void Restore(Label text, (float? MinSize, float? FixedSize) old)
    {
        text.MinFontSize = old.MinSize;
        if (old.FixedSize is { } size) text.FontSize = size;
    }
}

/// <summary>
/// An adjustment that sets the font sizes between which a text shrinks to fit. A text that does not shrink is left
/// alone, so this comes after a <see cref="SetAutoFontSizeEnabled"/>.
/// </summary>
public sealed class SetMinMaxFontSize(float min, float max) : SetTextProperty<(float? Min, float Max)>(
    static text => (text.MinFontSize, text.FontSize),
    static (text, range) => (text.MinFontSize, text.FontSize) = range,
    (min, max))
{
    public override bool MayApplyTo(AdjustmentContext context) => context.text is { MinFontSize: not null };
}
