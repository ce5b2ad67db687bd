using static System.FormattableString;

namespace Engine;

/// <summary>
/// What may follow a word of a recipe, written as its reader sees it: <c>PAINT "path" [thickness]</c>. Capitals stand for words
/// of that kind, small letters for numbers, quotes for a text, "slot=paint" for any number of those. Square brackets hold
/// what may be left out, round ones what may be repeated. The name of a number says what it can be: a count is whole, a width above 0.
/// </summary>
public sealed class ClauseSyntax
{
    /// <summary>Of anything in one line. More is a slip of the finger, and would take minutes to build.</summary>
    internal const int MaxCount = 2000;

    readonly string text;
    readonly List<string> kinds = [], numbers = [];
    readonly HashSet<int> counts = [];      // how many numbers there may be
    readonly int fewestWords, repeated;
    readonly bool hasSlots, repeatsWords;

    public ClauseSyntax(string text)
    {
        this.text = text;
        bool isOptional = false, isRepeated = false;
        foreach (string word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (word[0] == '[') { isOptional = true; counts.Add(numbers.Count); }
            isRepeated |= word[0] == '(';
            string name = word.Trim('[', ']', '(', ')');
            if (name[0] == '"') TextKind = name.Trim('"');
            else if (name.Contains('=')) hasSlots = true;
            else if (!char.IsUpper(name[0])) { numbers.Add(name); if (isRepeated) repeated++; }
            else
            {
                kinds.Add(name);
                repeatsWords = isRepeated;
                if (!isOptional) fewestWords++;
            }
            if (word[^1] is ']' or ')') isOptional = isRepeated = false;
        }
        counts.Add(numbers.Count);
    }

    public static implicit operator ClauseSyntax(string text) => new(text);

    public string? TextKind { get; }

    public override string ToString() => text;

    /// <summary>The kind of the word at a place.</summary>
    public string WordKindAt(int i) => kinds[Math.Min(i, kinds.Count - 1)];

    /// <summary>Complains about whatever cannot be meant.</summary>
    /// <param name="modifiers">What a word too many may have been meant to be.</param>
    public void Check(Clause phrase, IEnumerable<string> modifiers)
    {
        if (phrase.Words.Count > kinds.Count && !repeatsWords) throw Needless(phrase.Words[kinds.Count]);
        if (phrase.Slots.Count > 0 && !hasSlots) throw Wrong($"'{phrase.Slots.Keys.First()}=' means nothing here");
        if (phrase.Words.Count < fewestWords) throw Wrong($"there is no {WordKindAt(phrase.Words.Count)}");
        if (phrase.Text != "" != TextKind is not null) throw Wrong(TextKind is null ? "a text means nothing here" : "there is no text");
        if (!Fits(phrase.Numbers.Count))
            throw Wrong(phrase.Numbers.Count < counts.Max() ? "a number is missing" : repeated > 0 ? "the last point is not whole" : "there are too many numbers");
        foreach (var (name, number) in numbers.Zip(phrase.Numbers))
            if (!numbers.TakeLast(repeated).Contains(name) && Demand(name, number) is { } demand) throw Wrong(Invariant($"{number} is not {demand}"));

        ContentError Needless(string word) => word[0] == '#' ? phrase.Line.Error("a comment needs a space after its '#'")
            : Spelling.Suggest(word, modifiers) is { Length: > 0 } guess ? phrase.Line.Error($"'{word}' means nothing here{guess}")
            : Wrong($"'{word}' means nothing here");
        ContentError Wrong(string problem) => phrase.Line.Error($"{problem}; it is written: {phrase.Name} {text}".TrimEnd());
    }

    /// <summary>What a number of that name would have to be, if it is not.</summary>
    static string? Demand(string name, float number) => name switch
    {
        "count" or "crests" or "tongues" when number < 1 || !float.IsInteger(number) => "a whole number above 0",
        "3-or-more" when number < 3 || !float.IsInteger(number) => "a whole number above 2",
        "count" or "crests" or "tongues" or "3-or-more" when number > MaxCount => $"{MaxCount} or less",
        "width" or "height" or "depth" or "length" or "thickness" or "radius" or "size" or "plank" when number <= 0 => "above 0",
        "share" or "opacity" when number is < 0 or > 1 => "between 0 and 1",
        _ => null,
    };

    bool Fits(int count) => counts.Contains(count) || repeated > 0 && count > counts.Max() && (count - counts.Max()) % repeated == 0;
}
