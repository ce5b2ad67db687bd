using System.Globalization;

namespace Engine;

/// <summary>
/// A numeric value in the definition of a synthesized sound. Besides a plain number it can be a random range
/// (<c>400..900</c>), a glide (<c>800>200</c>), a multiple of the played note's pitch or duration (<c>x2</c>), or a
/// note name (<c>A4</c>).
/// </summary>
readonly record struct RecipeValue(RecipeValue.Interval From, RecipeValue.Interval To)
{
    /// <summary>The synthesis parameter value <c>x1</c>: exactly the played note's pitch or duration.</summary>
    public static readonly RecipeValue SameAsNote = new(new(1, 1, IsMultiple: true), new(1, 1, IsMultiple: true));

    public static implicit operator RecipeValue(float value) => new(new(value, value), new(value, value));

    /// <summary>
    /// Picks the start and end of a sound synthesis parameter at random from their ranges. The two are equal unless the
    /// parameter is written as a sweep.
    /// </summary>
    /// <param name="noteValue">The note's pitch or duration, for a value that is a multiple of it.</param>
    public Glide Pick(Random random, float noteValue = 1)
    {
        float from = From.Pick(random, noteValue);
        float to = From == To ? from : To.Pick(random, noteValue);
        return new(from, to);
    }

    /// <summary>
    /// Returns the largest number that a random or sweeping sound synthesis parameter can take; for a plain number,
    /// that number.
    /// </summary>
    public float Max(float noteValue = 1) => MathF.Max(From.Max(noteValue), To.Max(noteValue));

    public static bool TryParse(string text, out RecipeValue value)
    {
        value = default;
        string[] ends = text.Split('>');
        if (ends.Length > 2) return false;
        if (!Interval.TryParse(ends[0], out var from) || !Interval.TryParse(ends[^1], out var to)) return false;

        value = new(from, to);
        return true;
    }

    /// <summary>A range in a sound recipe from which a number is drawn at random. Both ends may be equal.</summary>
    /// <param name="IsMultiple">Whether the number is a factor on the played note's pitch or duration.</param>
    public readonly record struct Interval(float Low, float High, bool IsMultiple = false)
    {
        public float Pick(Random random, float noteValue)
        {
            float number = Low == High ? Low : float.Lerp(Low, High, random.NextSingle());
            return IsMultiple ? number * noteValue : number;
        }

        public float Max(float noteValue) => MathF.Max(Low, High) * (IsMultiple ? noteValue : 1);

        public static bool TryParse(string text, out Interval interval)
        {
            interval = default;
            bool isMultiple = text.StartsWith('x');
            string[] ends = (isMultiple ? text[1..] : text).Split("..");
            if (ends.Length > 2) return false;
            if (!TryParseNumber(ends[0], out float low) || !TryParseNumber(ends[^1], out float high)) return false;

            interval = new(low, high, isMultiple);
            return true;
        }

        static bool TryParseNumber(string text, out float number) =>
            float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number)
            || ChromaticScale.TryParseNote(text, out number);
    }
}
