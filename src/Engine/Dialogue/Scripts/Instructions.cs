namespace Engine;

/// <summary>
/// One step of a compiled script. Values are worked out on a stack, so that no script, however long, needs recursion.
/// </summary>
abstract record Instruction
{
    /// <summary>File and line, for whoever looks for a mistake.</summary>
    public string Place = "";
}

sealed record Push(object Value) : Instruction;
sealed record ReadVariable(ScriptVariable Variable) : Instruction;
sealed record WriteVariable(ScriptVariable Variable) : Instruction;
sealed record Join(ScriptOperator Operator) : Instruction;
sealed record CallFunction(ScriptMethod Function) : Instruction;
sealed record RunCommand(ScriptMethod Command) : Instruction;

/// <summary>Puts the last values into the numbered gaps of a text.</summary>
sealed record FillText(string Text, int Gaps) : Instruction;

sealed record SayLine(ScriptLine Line) : Instruction;

/// <summary>Goes on elsewhere in the same node.</summary>
abstract record Branch : Instruction { public int Target; }
sealed record Jump : Branch;
sealed record JumpUnless : Branch;

/// <summary>Adds an answer to the coming choice. What follows belongs to it and is left out for now.</summary>
sealed record OfferAnswer(ScriptLine Line) : Branch;
sealed record ChooseAnswer : Instruction;

/// <summary>Takes the name of the next node from the stack.</summary>
sealed record EnterNode : Instruction;
sealed record EndDialogue : Instruction;

/// <param name="Neutral">The value of a variable that was never set: 0, false or an empty text. It fixes the type, too.</param>
sealed record ScriptVariable(string Name, object Neutral);

/// <param name="Text">With the speaker's name, and numbered gaps for the values worked out before.</param>
sealed record ScriptLine(string Id, string Text, string[] Tags, int Gaps);
