using System.Globalization;

namespace Game;

/// <summary>How a date is written. Readers count from 1.</summary>
public sealed partial class Date
{
    /// <summary>
    /// The tokens through which a text can show parts of this date. "$Day" stands last, or it would spoil the longer ones.
    /// </summary>
    public BaseReplacementPair[] ReplacementPairs => field ??=
    [
        new DynamicReplacementPair("$Season", ToSeason),
        new DynamicReplacementPair("$Weekday", ToWeekday),
        new DynamicReplacementPair("$DayNumeric", () => Digits(day)),
        new DynamicReplacementPair("$DayNumber", () => Digits(day)),
        new DynamicReplacementPair("$DayOrdinal", () => (day + 1).ToOrdinal(richText: true)),
        new DynamicReplacementPair("$YearOrdinal", () => (year + 1).ToOrdinal(richText: true)),
        new DynamicReplacementPair("$YearCardinal", () => (year + 1).ToCardinal()),
        new DynamicReplacementPair("$YearNumber", () => Digits(year)),
        new DynamicReplacementPair("$YearNumeric", () => Digits(year)),
        new DynamicReplacementPair("$Day", () => (day + 1).ToOrdinal(richText: true)),
    ];

    public static string ToSeason(int season) => ((SeasonEnum)season).ToString().Localize();
    public static string ToWeekday(int day) => ((WeekdayEnum)(day % WEEKDAYS)).ToString().Localize();

    public string ToSeason() => ToSeason(season);
    public string ToWeekday() => ToWeekday(day);

    /// <summary>The whole date as the current language writes it.</summary>
    public override string ToString() => "Date_Format".Localize(ReplacementPairs);
    public string ToStringWithoutYear() => "Date_Format_Without_Year".Localize(ReplacementPairs);

    /// <summary>Any text, with this date's tokens filled in.</summary>
    public string ToString(string format) => ReplacementPairs.ApplyTo(format);

    static string Digits(int countedFromZero) => (countedFromZero + 1).ToString(CultureInfo.InvariantCulture);
}
