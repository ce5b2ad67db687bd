using System.Globalization;

namespace Framework;

// The localized text forms of a date. The player sees days and years counted from 1.
public sealed partial class Date
{
    /// <summary>The text by which each language writes a whole date.</summary>
    public static readonly LocalizedString DateFormat = "Date_Format";

    /// <summary>
    /// The text tokens, such as "$Season" and "$Weekday", that insert parts of this date into a localized text.
    /// </summary>
    public BaseReplacementPair[] ReplacementPairs => field ??=
    [
        new DynamicReplacementPair("$Season", ToSeason),
        new DynamicReplacementPair("$Weekday", ToWeekday),
        new DynamicReplacementPair("$DayNumeric", () => FormatOneBased(day)),
        new DynamicReplacementPair("$DayNumber", () => FormatOneBased(day)),
        new DynamicReplacementPair("$DayOrdinal", () => (day + 1).ToOrdinal(richText: true)),
        new DynamicReplacementPair("$YearOrdinal", () => (year + 1).ToOrdinal(richText: true)),
        new DynamicReplacementPair("$YearCardinal", () => (year + 1).ToCardinal()),
        new DynamicReplacementPair("$YearNumber", () => FormatOneBased(year)),
        new DynamicReplacementPair("$YearNumeric", () => FormatOneBased(year)),

        // Last, because it is a prefix of other tokens.
        new DynamicReplacementPair("$Day", () => (day + 1).ToOrdinal(richText: true)),
    ];

    /// <summary>Returns the localized name of a season, given as an index from 0 for spring.</summary>
    public static string ToSeason(int season) => ((SeasonEnum)season).ToString().Localize();

    /// <summary>Returns the localized weekday name of a day of the season, counted from 0.</summary>
    public static string ToWeekday(int day) => ((WeekdayEnum)(day % WEEKDAYS)).ToString().Localize();

    public string ToSeason() => ToSeason(season);
    public string ToWeekday() => ToWeekday(day);

    /// <summary>Returns the whole date, with its year, in the format of the current language.</summary>
    public override string ToString() => DateFormat.GetModifiedProperty(ReplacementPairs);

    public string ToStringWithoutYear() => "Date_Format_Without_Year".Localize(ReplacementPairs);

    /// <summary>Returns a text with its date tokens, such as "$Season", replaced by the parts of this date.</summary>
    public string ToString(string format) => ReplacementPairs.ApplyTo(format);

    static string FormatOneBased(int index) => (index + 1).ToString(CultureInfo.InvariantCulture);
}
