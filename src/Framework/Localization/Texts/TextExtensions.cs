using Engine;

namespace Framework;

/// <summary>Adds factory methods to <see cref="Text"/> for the texts that follow the current language.</summary>
public static class TextExtensions
{
    extension(Text)
    {
        /// <summary>
        /// Creates a text that is looked up by key in the current language. A missing key shows in red.
        /// </summary>
        public static LocalizedString Key(string key) => key;

        /// <summary>Creates a text that shows a whole number with the current language's digit grouping.</summary>
        public static Text Number(int number) =>
            Text.Computed(() => number.ToString("N0", LocalizationManager.cultureInfo));

        /// <summary>Creates a text that shows a day of the game's calendar in the current language.</summary>
        public static Text Date(Date date) => Framework.Date.DateFormat.With(date.ReplacementPairs);

        /// <summary>Creates a text that shows a day of the game's calendar and its year.</summary>
        public static Text DateWithYear(Date date) => Text.Key("Date_Format_With_Year").With(date.ReplacementPairs);

        /// <summary>
        /// Creates a text that shows a real-world date and time in the current language's short form.
        /// </summary>
        public static Text Timestamp(DateTime time) =>
            Text.Computed(() => time.ToString("g", LocalizationManager.cultureInfo));
    }
}
