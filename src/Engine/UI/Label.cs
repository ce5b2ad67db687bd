using System.Numerics;

namespace Engine;

/// <summary>
/// Shows a text with tags (see <see cref="RichText"/>). It is shaped only when it or its width changes; sizes and counts
/// can be asked for at any time, also while the label is switched off.
/// </summary>
public class Label : UIObject
{
    public const int AllCharacters = 9999;

    const float Tolerance = 0.01f;
    static int textsGeneration;

    IReadOnlyList<StyledChar>? symbols;
    TextLayout? natural, wrapped, shrunk;
    float wrappedAt;
    Vector2 shrunkIn;
    int generation = textsGeneration;

    public Label(string text = "", string name = "") : base(name) => Text = text;

    /// <summary>As it was set, with all tokens. Setting the same text again runs the preprocessor again.</summary>
    public string Text { get; set { field = value; Variant = Rng.Int(0, int.MaxValue); } }

    /// <summary>Chooses among the wordings of a text that has several. It is drawn whenever a text is set, and stays until the next.</summary>
    public int Variant { get; set { field = value; Reshape(); } }

    /// <summary>Makes what is shown out of what was set: a translation, pictures of buttons.</summary>
    public Func<string, string>? Preprocessor { get; set { field = value; Reshape(); } }

    /// <summary>The preprocessor of all labels that have none of their own.</summary>
    [field: OutlivesRestart("a restart goes on in the same language")] public static Func<Label, string>? CommonPreprocessor { get; set; }

    public Font Font { get; set { field = value; Reshape(); } } = BodyFont.Instance;
    public FontWeight Weight { get; set { field = value; Reshape(); } }
    public float FontSize { get; set { field = value; Reshape(); } } = 28;

    /// <summary>A text that does not fit into its rectangle becomes smaller, down to this size.</summary>
    public float? MinFontSize { get; set { field = value; Reshape(); } }

    public float LineSpacing { get; set { field = value; Reshape(); } }
    public float LetterSpacing { get; set { field = value; Reshape(); } }

    /// <summary>False for what players wrote: it is shown letter by letter.</summary>
    public bool IsRichText { get; set { field = value; Reshape(); } } = true;

    /// <summary>False keeps the text on one line, however long.</summary>
    public bool WordWrap { get; set { field = value; Reshape(); } } = true;

    public bool IsUnderlined { get; set { field = value; RequestRedraw(); } }
    public Colour Colour { get; set { if (field == value) return; field = value; RequestRedraw(); } } = Colour.White;

    /// <summary>Set for large titles, whose letters are pieces of card.</summary>
    public CardLetterStyle? CardStyle { get; set { field = value; RequestRedraw(); } }

    /// <summary>Where the text stands in the rectangle.</summary>
    public Anchors Align { get; set { field = value; RequestRedraw(); } } = Anchors.TopLeft;

    /// <summary>How many characters are shown, for texts that appear letter by letter.</summary>
    public int VisibleCharacters { get; set { if (field == value) return; field = value; RequestRedraw(); } } = AllCharacters;

    /// <summary>What can be read, without tags.</summary>
    public string ShownText => string.Concat(Symbols.Select(static symbol => symbol.Char).Where(static letter => letter != RichText.SoftHyphen));

    /// <summary>Characters without their tags; an inline picture counts as one.</summary>
    public int CharacterCount => Symbols.Count(static symbol => symbol.Char != RichText.SoftHyphen);

    /// <summary>The width of the text when no line is broken.</summary>
    public float PreferredWidth => MathF.Ceiling(Natural.Width);

    /// <summary>The height at the present width.</summary>
    public float PreferredHeight => Wrap(Width).Height;

    /// <summary>True when the text is larger than its rectangle.</summary>
    public bool IsOverflowing => !Fits(Shape());

    /// <summary>Another language, another device: all labels make their texts anew before the next picture.</summary>
    public static void RefreshAll()
    {
        textsGeneration++;
        foreach (var canvas in Canvas.All) canvas.MarkLayoutDirty();
    }

    protected override float MeasureWidth() => PreferredWidth;
    protected override float MeasureHeight() => PreferredHeight;

    protected internal override void Draw(UIBatcher painter)
    {
        var shaped = Shape();
        var rectangle = Rectangle;
        float top = rectangle.Top - (rectangle.Height - shaped.Height) * (1 - Align.Midpoint.Y);
        for (int i = 0; i < shaped.Lines.Count; i++)
        {
            var line = shaped.Lines[i];
            painter.DrawLine(this, shaped, line, new(rectangle.X + (rectangle.Width - line.Width) * Align.Midpoint.X, top - line.Baseline));
        }
    }

    private protected TextLayout WrappedLayout => Wrap(Width);

    IReadOnlyList<StyledChar> Symbols
    {
        get
        {
            if (generation != textsGeneration) Forget();
            if (symbols is not null) return symbols;
            if (!IsRichText) return symbols = [.. Text.Select(letter => new StyledChar(letter, TextStyle.Plain))];
            return symbols = RichText.Parse(Process());
        }
    }

    /// <summary>What fails is shown as it was set, and all other texts have their turn.</summary>
    string Process()
    {
        try { return Preprocessor?.Invoke(Text) ?? CommonPreprocessor?.Invoke(this) ?? Text; }
        catch (Exception error)
        {
            Log.Exception($"{nameof(Label)} \"{Text}\"", error);
            return Text;
        }
    }

    TextLayout Natural
    {
        get
        {
            var all = Symbols;              // may find that the layout is out of date
            return natural ??= new(all, SetIn(FontSize));
        }
    }

    /// <summary>The lines for the present rectangle.</summary>
    TextLayout Shape()
    {
        var lines = Wrap(Width);
        if (MinFontSize is not { } least || Fits(lines)) return lines;
        var room = new Vector2(Width, Height);
        if (shrunk is not null && shrunkIn == room) return shrunk;
        shrunkIn = room;
        for (float size = FontSize - 1; ; size--)
        {
            shrunk = new(Symbols, SetIn(MathF.Max(size, least)), WordWrap ? Width : float.PositiveInfinity);
            if (size <= least || Fits(shrunk)) return shrunk;
        }
    }

    TextLayout Wrap(float width)
    {
        if (Natural.Width <= width + Tolerance || !WordWrap) return Natural;
        if (wrapped is not null && wrappedAt == width) return wrapped;
        wrappedAt = width;
        return wrapped = new(Symbols, SetIn(FontSize), width);
    }

    bool Fits(TextLayout lines) => lines.Width <= Width + Tolerance && lines.Height <= Height + Tolerance;

    /// <summary>A title with a letter that its alphabet lacks is set in the body font as a whole.</summary>
    FontSettings SetIn(float size)
    {
        foreach (var symbol in Symbols)
            if (!Font.HasGlyph(symbol.Char)) return new(BodyFont.Instance, size / BodyFont.CapHeight, FontWeight.ExtraBold, LineSpacing, LetterSpacing);
        return new(Font, size, Weight, LineSpacing, LetterSpacing);
    }

    void Reshape()
    {
        Forget();
        MarkLayoutDirty();
        RequestRedraw();
    }

    void Forget()
    {
        generation = textsGeneration;
        symbols = null;
        natural = wrapped = shrunk = null;
    }
}
