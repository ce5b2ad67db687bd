using System.Numerics;

namespace Engine;

/// <summary>
/// A UI element that shows a <see cref="Engine.Text"/> as rich text. The text layout is cached until the text, a font
/// setting or the width changes. Sizes and character counts can be read at any time, even while the label is inactive.
/// </summary>
public class Label : UIObject
{
    /// <summary>The value of <see cref="VisibleCharacters"/> that shows the whole text.</summary>
    public const int AllCharacters = 9999;

    const float FitTolerance = 0.01f;       // canvas units

    static int currentGeneration;           // counts the calls of RefreshAll

    int generation = currentGeneration;
    string? resolvedText;                   // before preprocessing
    IReadOnlyList<StyledChar>? characters;
    TextLayout? unwrappedLayout, wrappedLayout, shrunkLayout;
    float wrappedForWidth;
    Vector2 shrunkForSize;

    public Label(Text? text = null, string name = "") : base(name) => Text = text ?? Text.None;

    /// <summary>
    /// Transforms the rich text of every label, after the label's own <see cref="Preprocessor"/>. The game inserts
    /// button glyphs and soft hyphens here.
    /// </summary>
    [field: OutlivesRestart("a restart keeps the language")]
    public static Func<string, Label, string>? CommonPreprocessor { get; set; }

    /// <summary>
    /// Returns the smallest font size at which a label can be read. Its text is never drawn smaller, whatever size the
    /// label asks for. Call <see cref="RefreshAll"/> when the answer changes.
    /// </summary>
    public static Func<Label, float>? FindReadableSize { get; set; }

    /// <summary>
    /// The text that the label shows. A text with another localization key gets a new random <see cref="Variant"/>
    /// (alternative wording). Setting a text that reads the same as before keeps the cached layout.
    /// </summary>
    public Text Text
    {
        get;
        set
        {
            bool isAnotherText = value.Name != field.Name;
            field = value;
            if (isAnotherText) PickVariant();
            else RefreshIfTextChanged();
        }
    } = Text.None;

    /// <summary>
    /// Selects which alternative wording the label shows, if its text has several. The choice survives a change of
    /// language or input device.
    /// </summary>
    public int Variant
    {
        get;
        set
        {
            field = value;
            RefreshIfTextChanged();
        }
    }

    /// <summary>
    /// An optional function that transforms this label's rich text string before the <see cref="CommonPreprocessor"/>
    /// of all labels runs.
    /// </summary>
    public Func<string, string>? Preprocessor { get; set => SetAndRefresh(ref field, value); }

    /// <summary>
    /// An optional function that inserts soft hyphens into this label's text. Null uses the hyphenation of the current
    /// language.
    /// </summary>
    public Func<string, string>? Hyphenator { get; set => SetAndRefresh(ref field, value); }

    public Font Font { get; set => SetAndRefresh(ref field, value); } = BodyFont.Instance;
    public FontWeight Weight { get; set => SetAndRefresh(ref field, value); }
    public float FontSize { get; set => SetAndRefresh(ref field, value); } = 28;

    /// <summary>
    /// Lets a text that overflows its rectangle, or would break a word, shrink down to this font size. Null never
    /// shrinks.
    /// </summary>
    public float? MinFontSize { get; set => SetAndRefresh(ref field, value); }

    /// <summary>Whether the text is rather left out than cut off where there is no room for all of it.</summary>
    public bool IsOptional { get; set => RedrawIfChanged(ref field, value); }

    /// <summary>Extra space between lines of text, in canvas units.</summary>
    public float LineSpacing { get; set => SetAndRefresh(ref field, value); }

    /// <summary>Extra space between characters, in canvas units.</summary>
    public float LetterSpacing { get; set => SetAndRefresh(ref field, value); }

    /// <summary>Whether lines of text wrap at the label's width.</summary>
    public bool WordWrap { get; set => SetAndRefresh(ref field, value); } = true;

    public bool IsUnderlined { get; set => RedrawIfChanged(ref field, value); }
    public Colour Colour { get; set => RedrawIfChanged(ref field, value); } = Colour.White;

    /// <summary>
    /// The style that draws the label's letters as cut-out card with an edge and a shadow, for large titles. Null draws
    /// them flat.
    /// </summary>
    public CardLetterStyle? CardStyle { get; set => RedrawIfChanged(ref field, value); }

    /// <summary>
    /// The alignment of the text inside the label's rectangle. A centred text wraps into lines of similar widths.
    /// </summary>
    public Anchors Align { get; set => SetAndRefresh(ref field, value); } = Anchors.TopLeft;

    /// <summary>How many characters are drawn, counted from the start, for a typewriter effect.</summary>
    public int VisibleCharacters { get; set => RedrawIfChanged(ref field, value); } = AllCharacters;

    /// <summary>The label's text as the player reads it, without tags and soft hyphens.</summary>
    public string ShownText => string.Concat(Characters.Where(IsVisible).Select(static character => character.Char));

    /// <summary>
    /// The number of characters in the text, without tags and soft hyphens. An inline picture is one.
    /// </summary>
    public int CharacterCount => Characters.Count(IsVisible);

    /// <summary>
    /// A number that changes whenever the label's text or its font settings do, for components that react to it.
    /// </summary>
    public int Revision
    {
        get
        {
            ClearCacheIfStale();
            return field;
        }
        private set;
    }

    /// <summary>The width of the text without word wrap, in canvas units.</summary>
    public float PreferredWidth => MathF.Ceiling(UnwrappedLayout.Width);

    /// <summary>The height of the text when wrapped at the label's current width, in canvas units.</summary>
    public float PreferredHeight => WrappedLayout.Height;

    /// <summary>Whether the text is larger than the label's rectangle, even after shrinking.</summary>
    public bool IsOverflowing => !Fits(ShownLayout);

    /// <summary>Whether there is no room for the text, which is optional.</summary>
    public bool IsLeftOut => IsOptional && IsOverflowing;

    /// <summary>The text layout that is drawn: wrapped, and shrunk if it overflows and may shrink.</summary>
    public TextLayout ShownLayout
    {
        get
        {
            var fullSize = WrappedLayout;
            if (MinFontSize is not { } minSize || FitsWhole(fullSize)) return fullSize;

            var available = new Vector2(Width, Height);
            if (shrunkLayout is not null && shrunkForSize == available) return shrunkLayout;

            shrunkForSize = available;
            float maxWidth = WordWrap ? Width : float.PositiveInfinity;
            for (float size = FontSize - 1; ; size--)
            {
                shrunkLayout = new(Characters, GetFontSettings(MathF.Max(size, minSize)), maxWidth);
                bool isSmallest = size <= minSize || shrunkLayout.Settings.Size <= shrunkLayout.Settings.MinSize;
                if (isSmallest || FitsWhole(shrunkLayout)) return shrunkLayout;
            }
        }
    }

    /// <summary>
    /// Where the text is drawn, in the label's local space. It can reach out of the label's rectangle.
    /// </summary>
    public Rectangle TextRectangle
    {
        get
        {
            var bounds = Rectangle;
            var textSize = new Vector2(ShownLayout.Width, ShownLayout.Height);
            return new(bounds.BottomLeft + (bounds.Size - textSize) * Align.Midpoint, textSize);
        }
    }

    /// <summary>The text layout at the label's current width and full font size.</summary>
    private protected TextLayout WrappedLayout
    {
        get
        {
            float width = Width;
            if (UnwrappedLayout.Width <= width + FitTolerance || !WordWrap) return UnwrappedLayout;
            if (wrappedLayout is not null && wrappedForWidth == width) return wrappedLayout;

            wrappedForWidth = width;
            var settings = GetFontSettings(FontSize);
            bool isCentred = Align.Midpoint.X == Anchors.Centre.Midpoint.X;
            wrappedLayout = isCentred
                ? TextLayout.WrapEvenly(Characters, settings, width)
                : new(Characters, settings, width);
            return wrappedLayout;
        }
    }

    TextLayout UnwrappedLayout
    {
        get
        {
            ClearCacheIfStale();
            return unwrappedLayout ??= new(Characters, GetFontSettings(FontSize));
        }
    }

    IReadOnlyList<StyledChar> Characters
    {
        get
        {
            ClearCacheIfStale();
            resolvedText ??= ResolveText();
            return characters ??= RichText.Parse(Preprocess(resolvedText));
        }
    }

    /// <summary>
    /// Makes every label resolve its text again before it is next measured or drawn, as after a change of the language
    /// or the input device.
    /// </summary>
    public static void RefreshAll()
    {
        currentGeneration++;
        foreach (var canvas in Canvas.All) canvas.MarkLayoutDirty();
    }

    /// <summary>
    /// Resolves this label's text again. Call this when the data behind a computed text or token changed.
    /// </summary>
    public void Refresh()
    {
        ClearCache();
        MarkLayoutDirty();
        RequestRedraw();
    }

    /// <summary>Picks at random which of its text's alternative wordings the label shows.</summary>
    public void PickVariant() => Variant = Rng.Wording();

    protected override float MeasureWidth() => PreferredWidth;
    protected override float MeasureHeight() => PreferredHeight;

    protected internal override void Draw(UIBatcher batcher)
    {
        if (IsLeftOut) return;

        var layout = ShownLayout;
        var bounds = Rectangle;
        float top = TextRectangle.Top;
        int firstQuad = batcher.BeginText();
        for (int i = 0; i < layout.Lines.Count; i++)
        {
            var line = layout.Lines[i];
            float left = bounds.X + (bounds.Width - line.Width) * Align.Midpoint.X;
            batcher.DrawTextLine(this, layout, line, new(left, top - line.Baseline));
        }
        batcher.EndText(firstQuad);
    }

    static bool IsVisible(StyledChar character) => character.Char != RichText.SoftHyphen;

    string ResolveText()
    {
        try
        {
            return Text.Resolve(Variant);
        }
        catch (Exception error)
        {
            return LogAndGetFallback(error);
        }
    }

    string Preprocess(string text)
    {
        try
        {
            text = Preprocessor?.Invoke(text) ?? text;
            return CommonPreprocessor?.Invoke(text, this) ?? text;
        }
        catch (Exception error)
        {
            return LogAndGetFallback(error);
        }
    }

    /// <summary>
    /// Logs an exception thrown while a label's text was resolved, and returns the text's name to show instead.
    /// </summary>
    string LogAndGetFallback(Exception error)
    {
        Log.Exception($"{nameof(Label)} \"{Text.Name}\"", error);
        return RichText.Escape(Text.Name);
    }

    bool FitsWhole(TextLayout layout) => Fits(layout) && !layout.BreaksWord;
    bool Fits(TextLayout layout) => layout.Width <= Width + FitTolerance && layout.Height <= Height + FitTolerance;

    /// <summary>
    /// Returns the font settings for a font size, or for the smallest that can be read. If the label's font lacks a
    /// character, the whole text falls back to the body font, with capitals of that size.
    /// </summary>
    FontSettings GetFontSettings(float size)
    {
        float minSize = FindReadableSize?.Invoke(this) ?? 0;
        if (Font is DisplayFont) minSize *= BodyFont.CapHeight;
        size = MathF.Max(size, minSize);

        foreach (var character in Characters)
        {
            if (Font.HasGlyph(character.Char)) continue;
            return new(
                BodyFont.Instance, size / BodyFont.CapHeight, FontWeight.ExtraBold, LineSpacing, LetterSpacing,
                minSize / BodyFont.CapHeight);
        }

        return new(Font, size, Weight, LineSpacing, LetterSpacing, minSize);
    }

    void SetAndRefresh<T>(ref T setting, T value)
    {
        setting = value;
        Refresh();
    }

    void RefreshIfTextChanged()
    {
        ClearCacheIfStale();
        if (resolvedText is null || resolvedText != ResolveText()) Refresh();
    }

    void ClearCacheIfStale()
    {
        if (generation != currentGeneration) ClearCache();
    }

    void ClearCache()
    {
        generation = currentGeneration;
        Revision++;
        resolvedText = null;
        characters = null;
        unwrappedLayout = null;
        wrappedLayout = null;
        shrunkLayout = null;
    }
}
