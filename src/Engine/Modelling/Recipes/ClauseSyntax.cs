using static System.FormattableString;

namespace Engine;

/// <summary>
/// The argument signature of a keyword in a model recipe or animation file, against which its uses are validated. It is
/// written the way error messages show it: <c>PAINT "path" [thickness]</c>.
/// </summary>
/// <remarks>
/// Capitals stand for a name of that kind, lower case for a number, quotes for a text, and "slot=paint" for any number
/// of slot assignments. Square brackets enclose optional arguments, round brackets repeatable ones. The name of a
/// number implies its range: a "count" is a whole number, a "width" is above 0.
/// </remarks>
public sealed class ClauseSyntax
{
    /// <summary>
    /// The most copies or sides that a shape in a 3D model recipe may have. More would take minutes to build.
    /// </summary>
    internal const int MaxCount = 2000;

    readonly string signature;
    readonly List<string> wordKinds = [];
    readonly List<string> numberNames = [];
    readonly HashSet<int> validNumberCounts = [];
    readonly int minWords;
    readonly int repeatedNumbers;               // the length of the repeatable group at the end, or 0
    readonly bool hasSlots;
    readonly bool isLastWordRepeatable;

    public ClauseSyntax(string signature)
    {
        this.signature = signature;

        bool isOptional = false, isRepeatable = false;
        foreach (string token in signature.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (token[0] == '[')
            {
                isOptional = true;
                validNumberCounts.Add(numberNames.Count);
            }
            if (token[0] == '(') isRepeatable = true;

            string name = token.Trim('[', ']', '(', ')');
            if (name[0] == '"')
            {
                TextKind = name.Trim('"');
            }
            else if (name.Contains('='))
            {
                hasSlots = true;
            }
            else if (char.IsUpper(name[0]))
            {
                wordKinds.Add(name);
                isLastWordRepeatable = isRepeatable;
                if (!isOptional) minWords++;
            }
            else
            {
                numberNames.Add(name);
                if (isRepeatable) repeatedNumbers++;
            }

            if (token[^1] is ']' or ')')
            {
                isOptional = false;
                isRepeatable = false;
            }
        }
        validNumberCounts.Add(numberNames.Count);
    }

    /// <summary>
    /// What the quoted argument of a model recipe keyword holds, such as "path" for SVG path data, or null if the
    /// keyword takes no quoted argument.
    /// </summary>
    public string? TextKind { get; }

    public static implicit operator ClauseSyntax(string signature) => new(signature);

    /// <summary>
    /// Returns what the nth name argument of a model recipe keyword must refer to, such as "PAINT" for a palette
    /// colour.
    /// </summary>
    public string WordKindAt(int index) => wordKinds[Math.Min(index, wordKinds.Count - 1)];

    /// <summary>
    /// Throws a <see cref="ContentError"/> if the arguments of a command in a model recipe or animation file do not
    /// match its keyword's signature.
    /// </summary>
    /// <param name="modifiers">The modifier names to suggest when a surplus word looks like a misspelled one.</param>
    public void Validate(Clause clause, IEnumerable<string> modifiers)
    {
        if (clause.Words.Count > wordKinds.Count && !isLastWordRepeatable)
        {
            string surplus = clause.Words[wordKinds.Count];
            if (surplus[0] == '#') throw clause.Line.Error("a comment needs a space after its '#'");

            string suggestion = Spelling.Suggest(surplus, modifiers);
            if (suggestion.Length > 0) throw clause.Line.Error($"'{surplus}' is not expected here{suggestion}");
            throw ErrorWithSignature($"'{surplus}' is not expected here");
        }

        string? error = FindArgumentError(clause) ?? FindNumberError(clause.Numbers);
        if (error is not null) throw ErrorWithSignature(error);

        ContentError ErrorWithSignature(string message) =>
            clause.Line.Error($"{message}; usage: {clause.Name} {signature}".TrimEnd());
    }

    public override string ToString() => signature;

    string? FindArgumentError(Clause clause)
    {
        if (clause.Slots.Count > 0 && !hasSlots) return $"'{clause.Slots.Keys.First()}=' is not expected here";
        if (clause.Words.Count < minWords) return $"a {WordKindAt(clause.Words.Count)} name is missing";

        bool hasText = clause.Text != "";
        if (hasText && TextKind is null) return "a text is not expected here";
        if (!hasText && TextKind is not null) return "a quoted text is missing";
        return null;
    }

    string? FindNumberError(List<float> numbers)
    {
        if (!validNumberCounts.Contains(numbers.Count))
        {
            int surplus = numbers.Count - numberNames.Count;
            if (surplus < 0) return "a number is missing";
            if (repeatedNumbers == 0) return "there are too many numbers";
            if (surplus % repeatedNumbers != 0) return "the last point is incomplete";
        }

        foreach (var (name, number) in numberNames.Zip(numbers))
        {
            // The coordinates of repeated points have no range: a lathe's radius may be 0.
            if (numberNames.TakeLast(repeatedNumbers).Contains(name)) continue;
            if (FindViolatedRange(name, number) is { } range) return Invariant($"{number} is not {range}");
        }
        return null;
    }

    /// <summary>
    /// Checks a numeric argument in a model recipe against the range that its name, such as "width", implies. Returns
    /// the range in words for an error message, or null if the number is valid.
    /// </summary>
    static string? FindViolatedRange(string name, float number) => name switch
    {
        "count" or "crests" or "flaps" when number < 1 || !float.IsInteger(number) => "a whole number above 0",
        "3-or-more" when number < 3 || !float.IsInteger(number) => "a whole number above 2",
        "count" or "crests" or "flaps" or "3-or-more" when number > MaxCount => $"{MaxCount} or less",
        "width" or "height" or "depth" or "length" when number <= 0 => "above 0",
        "thickness" or "radius" or "size" or "plank" when number <= 0 => "above 0",
        "fraction" or "opacity" when number is < 0 or > 1 => "between 0 and 1",
        _ => null,
    };
}
