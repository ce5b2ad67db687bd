namespace Framework;

/// <summary>The heading and body of a tooltip or pop-up, as translated rich text. Either may be empty.</summary>
public sealed record TooltipData(string H1, string Body)
{
    // The texts that put markup around a heading ("$H1") or a body ("$Body").
    static readonly LocalizedString TooltipFormatH1 = "Tooltip_Format_H1", TooltipFormatBody = "Tooltip_Format_Body";
    static readonly LocalizedString PopUpFormatH1 = "Pop_Up_Format_H1", PopUpFormatBody = "Pop_Up_Format_Body";
    static readonly LocalizedString Empty = "Empty";

    /// <summary>
    /// Creates tooltip data from a list: a single text is the body; of several, the first is the heading.
    /// </summary>
    public static TooltipData FromTexts(params string[] texts) => texts switch
    {
        [] => new("", ""),
        [var body] => new("", body),
        [var heading, var body, ..] => new(heading, body),
    };

    /// <summary>Creates tooltip data from a localized text whose wordings are "heading;body", or just a body.</summary>
    public static TooltipData FromLocalizedString(LocalizedString text) => FromTexts(text.GetColonSeparatedStrings());

    /// <summary>Returns heading and body as one rich text, in the markup of the tooltip panel.</summary>
    public string GetTooltipFormatted() => GetFormatted(TooltipFormatH1, TooltipFormatBody);

    /// <summary>Returns heading and body as one rich text, in the markup of pop-ups.</summary>
    public string GetPopUpFormatted() => GetFormatted(PopUpFormatH1, PopUpFormatBody);

    /// <summary>
    /// Returns heading and body as one rich text, each put into a template. A part that is empty or has no template is
    /// left out.
    /// </summary>
    public string GetFormatted(LocalizedString? headingFormat, LocalizedString? bodyFormat) =>
        Format(headingFormat, "$H1", H1) + Format(bodyFormat, "$Body", Body);

    static string Format(LocalizedString? format, string token, string text) =>
        text == "" ? "" : (format ?? Empty).GetModifiedProperty(new StaticReplacementPair(token, text));
}
