namespace Engine;

/// <summary>A named unit of dialogue, compiled to a list of instructions.</summary>
sealed record DialogueNode(string Name, List<Instruction> Instructions)
{
    /// <summary>The dialogue node's spoken lines and player answers, in script order.</summary>
    public IEnumerable<ScriptLine> Lines => Instructions.Select(GetLine).OfType<ScriptLine>();

    /// <summary>Returns the line that a dialogue instruction says or offers as an answer, or null.</summary>
    public static ScriptLine? GetLine(Instruction instruction) => instruction switch
    {
        SayLine say => say.Line,
        AddOption option => option.Line,
        _ => null,
    };
}
