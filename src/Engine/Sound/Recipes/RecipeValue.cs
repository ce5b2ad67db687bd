using System.Globalization;

namespace Engine;

/// <summary>
/// A number in a sound recipe. <c>400..900</c> is drawn anew each time, <c>800>200</c> glides from one to the other,
/// <c>x2</c> is twice what the played note says, and <c>A4</c> is the pitch of that note.
/// </summary>
readonly record struct RecipeValue(RecipeValue.Draw From, RecipeValue.Draw To)
{
    /// <summary>Exactly what the played note says.</summary>
    public static readonly RecipeValue Note = new(new(1, 1, IsMultiple: true), new(1, 1, IsMultiple: true));

    public static implicit operator RecipeValue(float value) => new(new(value, value), new(value, value));

    /// <param name="note">What a multiple is a multiple of.</param>
    public Glide Pick(Random chance, float note = 1)
    {
        float from = From.Pick(chance, note);
        return new(from, From == To ? from : To.Pick(chance, note));
    }

    public float Most(float note = 1) => MathF.Max(From.Most(note), To.Most(note));

    public static bool TryParse(string text, out RecipeValue amount)
    {
        string[] ends = text.Split('>');
        amount = default;
        if (ends.Length > 2 || !Draw.TryParse(ends[0], out var from) || !Draw.TryParse(ends[^1], out var to)) return false;
        amount = new(from, to);
        return true;
    }

    public readonly record struct Draw(float Low, float High, bool IsMultiple = false)
    {
        public float Pick(Random chance, float note) => (Low == High ? Low : float.Lerp(Low, High, chance.NextSingle())) * (IsMultiple ? note : 1);
        public float Most(float note) => MathF.Max(Low, High) * (IsMultiple ? note : 1);

        public static bool TryParse(string text, out Draw draw)
        {
            bool isMultiple = text.StartsWith('x');
            string[] ends = text[(isMultiple ? 1 : 0)..].Split("..");
            draw = default;
            if (ends.Length > 2 || !TryParseNumber(ends[0], out float low) || !TryParseNumber(ends[^1], out float high)) return false;
            draw = new(low, high, isMultiple);
            return true;
        }

        static bool TryParseNumber(string text, out float number) =>
            float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number) || ChromaticScale.TryParse(text, out number);
    }
}

/// <summary>A value on its way from one to the other: pitches by equal steps for the ear, everything else in a straight line.</summary>
readonly record struct Glide(float From, float To)
{
    public Glide(float value) : this(value, value) { }

    public float At(float share) => From == To ? From
        : From > 0 && To > 0 ? From * MathF.Pow(To / From, share)
        : float.Lerp(From, To, share);
}
