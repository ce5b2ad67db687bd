namespace Engine;

/// <summary>Finds the names that dialogue scripts write out as arguments of commands and functions.</summary>
static class ScriptNames
{
    /// <summary>Returns an error for each written name that content does not define, with file and line.</summary>
    public static IEnumerable<ContentError> FindUnknown(IEnumerable<DialogueNode> nodes)
    {
        // Listing the names of a kind takes much longer than looking one up.
        var defined = new Dictionary<Type, HashSet<string>>();
        foreach (var (names, written, location) in nodes.SelectMany(static node => FindWritten(node.Instructions)))
        {
            if (!defined.TryGetValue(names.GetType(), out var known))
                defined[names.GetType()] = known = [.. names.Defined];

            if (names.FindError(written, known) is { } error) yield return new(error, location);
        }
    }

    static IEnumerable<(NameAttribute Names, string Written, string Location)> FindWritten(List<Instruction> code)
    {
        for (int i = 0; i < code.Count; i++)
        {
            var method = code[i] switch
            {
                RunCommand run => run.Command,
                CallFunction call => call.Function,
                _ => null,
            };

            int argument = i - 1;
            foreach (var names in method?.Names.Reverse() ?? [])
            {
                if (names is not null && code[argument] is Push { Value: string written })
                    yield return (names, written, code[i].Location);
                argument = SkipValue(code, argument);
            }
        }
    }

    /// <summary>
    /// Returns the index of the instruction before all those that compute a value, of which the last one is given.
    /// </summary>
    static int SkipValue(List<Instruction> code, int last)
    {
        int operandCount = code[last] switch
        {
            ApplyOperator => 2,
            FormatText format => format.PlaceholderCount,
            CallFunction call => call.Function.Parameters.Length,
            _ => 0,
        };

        int previous = last - 1;
        for (int i = 0; i < operandCount; i++) previous = SkipValue(code, previous);
        return previous;
    }
}
