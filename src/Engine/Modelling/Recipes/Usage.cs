namespace Engine;

/// <summary>
/// What may follow a word of a recipe, written as its reader sees it: <c>PAINT "path" [thickness]</c>. Capitals stand for words
/// of that kind, small letters for numbers, quotes for a text, "slot=paint" for any number of those. Square brackets hold
/// what may be left out, round ones what may be repeated.
/// </summary>
public sealed class Usage
{
    readonly string text;
    readonly List<string> kinds = [];
    readonly HashSet<int> counts = [];      // how many numbers there may be
    readonly int fewestWords, repeated;
    readonly bool hasSlots, repeatsWords;

    public Usage(string text)
    {
        this.text = text;
        int numbers = 0;
        bool isOptional = false, isRepeated = false;
        foreach (string word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (word[0] == '[') { isOptional = true; counts.Add(numbers); }
            isRepeated |= word[0] == '(';
            string name = word.Trim('[', ']', '(', ')');
            if (name[0] == '"') KindOfText = name.Trim('"');
            else if (name.Contains('=')) hasSlots = true;
            else if (!char.IsUpper(name[0])) { numbers++; if (isRepeated) repeated++; }
            else
            {
                kinds.Add(name);
                repeatsWords = isRepeated;
                if (!isOptional) fewestWords++;
            }
            if (word[^1] is ']' or ')') isOptional = isRepeated = false;
        }
        counts.Add(numbers);
    }

    public static implicit operator Usage(string text) => new(text);

    public string? KindOfText { get; }

    /// <summary>The kind of the word at a place.</summary>
    public string KindAt(int i) => kinds[Math.Min(i, kinds.Count - 1)];

    /// <summary>Complains about whatever cannot be meant.</summary>
    public void Check(Phrase phrase)
    {
        if (phrase.Words.Count > kinds.Count && !repeatsWords) throw Wrong($"'{phrase.Words[kinds.Count]}' means nothing here");
        if (phrase.Slots.Count > 0 && !hasSlots) throw Wrong($"'{phrase.Slots.Keys.First()}=' means nothing here");
        if (phrase.Words.Count < fewestWords) throw Wrong($"there is no {KindAt(phrase.Words.Count)}");
        if (phrase.Text != "" != KindOfText is not null) throw Wrong(KindOfText is null ? "a text means nothing here" : "there is no text");
        if (!Fits(phrase.Numbers.Count)) throw Wrong($"{phrase.Numbers.Count} numbers do not fit");

        ContentError Wrong(string problem) => phrase.Line.Error($"{problem}; it is written: {phrase.Name} {text}".TrimEnd());
    }

    bool Fits(int count) => counts.Contains(count) || repeated > 0 && count > counts.Max() && (count - counts.Max()) % repeated == 0;
}
