namespace Engine;

/// <summary>Finds the names that dialogue scripts write out as arguments of commands and functions.</summary>
static class ScriptNames
{
    /// <summary>Lists the written names, each with what it may name and with its file and line.</summary>
    public static IEnumerable<(NameAttribute Names, string Written, string Location)> Find(
        IEnumerable<DialogueNode> nodes) =>
        nodes.SelectMany(static node => FindWritten(node.Instructions));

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
