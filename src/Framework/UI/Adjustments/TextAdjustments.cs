/*
 * Changes how a label's text looks and puts the old look back. Most classes here only hand a
 * getter and a setter to SetTextProperty, whose Do reads the old value before writing the new one.
 * SetAutoFontSizeEnabled keeps its own state instead, because its undo may have to restore the
 * font size along with the minimum.
 */
using Engine;

namespace Framework;

public sealed class SetFontSize() : SetTextProperty<float>(
    static text => text.FontSize, static (text, value) => text.FontSize = value)
{
    public SetFontSize(float value) : this() => this.value = value;
}

public sealed class SetFontColor : SetTextProperty<Colour>
{
    /// <summary>
    /// With RestoresOnce, a second Undo without a Do in between leaves the colour alone, so a
    /// colour set since then survives.
    /// </summary>
    public SetFontColor()
        : base(static text => text.Colour, static (text, value) => text.Colour = value) =>
        RestoresOnce = true;

    public SetFontColor(Colour value) : this() => this.value = value;
}

public sealed class SetFontSpacingCharacter() : SetTextProperty<float>(
    static text => text.LetterSpacing, static (text, value) => text.LetterSpacing = value)
{
    public SetFontSpacingCharacter(float value) : this() => this.value = value;
}

public sealed class SetFontSpacingLine() : SetTextProperty<float>(
    static text => text.LineSpacing, static (text, value) => text.LineSpacing = value)
{
    public SetFontSpacingLine(float value) : this() => this.value = value;
}

public sealed class SetUnderlineEnabled : SetTextProperty<bool>
{
    public SetUnderlineEnabled()
        : base(static text => text.IsUnderlined, static (text, value) => text.IsUnderlined = value) =>
        RestoresOnce = true;

    public SetUnderlineEnabled(bool value) : this() => this.value = value;
}

/// <summary>An adjustment that lets a text shrink until it fits its rectangle, or keeps it from doing so.</summary>
public sealed class SetAutoFontSizeEnabled : IAdjustAction
{
    const float DefaultMinSize = 18;

    public bool value = true;

    (float? MinSize, float Size)? previous;

    public SetAutoFontSizeEnabled() { }
    public SetAutoFontSizeEnabled(bool value) => this.value = value;

    public bool MayApplyTo(AdjustmentContext context) => context.text is not null;

    public void Do(AdjustmentContext context)
    {
        var text = context.text!;
        previous = (text.MinFontSize, text.FontSize);
        // A minimum that the text already has wins over the default: 12 stays 12, while null
        // becomes 18. False clears it.
        text.MinFontSize = value ? text.MinFontSize ?? DefaultMinSize : null;
    }

    public void Undo(AdjustmentContext context)
    {
        if (previous is not { } old) return;

        context.text!.MinFontSize = old.MinSize;
        // A text that had no minimum also gets its font size back: from (null, 30) it returns to
        // null and 30. From (12, 30) only the 12 is written.
        if (old.MinSize is null) context.text.FontSize = old.Size;
    }
}

/// <summary>
/// An adjustment that sets the font sizes between which a text shrinks to fit. A text that does not shrink is left
/// alone, so this comes after a <see cref="SetAutoFontSizeEnabled"/>.
/// </summary>
public sealed class SetMinMaxFontSize() : SetTextProperty<(float Min, float Max)>(
    static text => (text.MinFontSize!.Value, text.FontSize),
    static (text, range) => (text.MinFontSize, text.FontSize) = range)
{
    public SetMinMaxFontSize(float min, float max) : this() => value = (min, max);

    /// <summary>
    /// The getter unwraps MinFontSize, so null has to be refused here. TryUndo asks too: in an
    /// AdjustMany, SetAutoFontSizeEnabled is undone first, and if that clears the minimum, this
    /// undo is skipped.
    /// </summary>
    public override bool MayApplyTo(AdjustmentContext context) => context.text is { MinFontSize: not null };
}
