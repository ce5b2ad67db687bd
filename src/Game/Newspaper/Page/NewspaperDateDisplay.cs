using System.Globalization;
using Engine;
using Framework;

namespace Game;

/// <summary>The newspaper's date line, on a label.</summary>
public sealed class NewspaperDateDisplay : NewspaperMember
{
    static readonly BaseReplacementPair[] _replacementPairs =
    [
        new DynamicReplacementPair("$Weekday", static () => Date.Today.ToWeekday()),
        new DynamicReplacementPair("$Day_Ordinal", static () => (Date.Today.day + 1).ToOrdinal(richText: true)),
        new DynamicReplacementPair("$Season", static () => Date.Today.ToSeason()),
        new DynamicReplacementPair("$Year_Cardinal", static () => (Date.Today.year + 1).ToCardinal()),
        .. CreateNumberPairs("$Day", static () => Date.Today.day),
        .. CreateNumberPairs("$Year", static () => Date.Today.year),
    ];

    public override void UpdateDisplay() =>
        Object.Get<Label>()!.Text = Text.Plain("Newspaper_Date".Localize(_replacementPairs));

    /// <summary>Creates the two spellings of a token for a number, which the player sees counted from 1.</summary>
    static IEnumerable<BaseReplacementPair> CreateNumberPairs(string token, Func<int> getIndex)
    {
        string GetNumber() => (getIndex() + 1).ToString(CultureInfo.InvariantCulture);
        return
        [
            new DynamicReplacementPair($"{token}_Number", GetNumber),
            new DynamicReplacementPair($"{token}Number", GetNumber),
        ];
    }
}
