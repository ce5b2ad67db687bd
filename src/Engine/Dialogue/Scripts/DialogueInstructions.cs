namespace Engine;

/// <summary>
/// Base class of the instructions that dialogue scripts compile to. Their operands are on a value stack, so the virtual
/// machine needs no recursion however long an expression is.
/// </summary>
abstract record Instruction
{
    /// <summary>The script file and line that the instruction was compiled from, for error messages.</summary>
    public string Location = "";
}

/// <summary>Dialogue instruction: pushes a constant onto the value stack.</summary>
sealed record Push(object Value) : Instruction;

/// <summary>Dialogue instruction: pushes the value of a script variable.</summary>
sealed record ReadVariable(ScriptVariable Variable) : Instruction;

/// <summary>Dialogue instruction: pops a value and stores it in a script variable.</summary>
sealed record WriteVariable(ScriptVariable Variable) : Instruction;

/// <summary>Dialogue instruction: pops two operands and pushes the result of a binary operator.</summary>
sealed record ApplyOperator(ScriptOperator Operator) : Instruction;

/// <summary>Dialogue instruction: pops the arguments of a game function, calls it and pushes its result.</summary>
sealed record CallFunction(ScriptMethod Function) : Instruction;

/// <summary>Dialogue instruction: pops the arguments of a game command, runs it and waits until it is done.</summary>
sealed record RunCommand(ScriptMethod Command) : Instruction;

/// <summary>Dialogue instruction: pops a value for each placeholder of a text and pushes the filled text.</summary>
sealed record FormatText(string Text, int PlaceholderCount) : Instruction;

/// <summary>Dialogue instruction: pops a line's placeholder values, shows the line and waits for the views.</summary>
sealed record SayLine(ScriptLine Line) : Instruction;

/// <summary>Base class of the dialogue instructions that can jump within their node.</summary>
abstract record JumpInstruction : Instruction
{
    /// <summary>The index of the instruction to jump to, patched in by the compiler once it is known.</summary>
    public int Target;
}

/// <summary>Dialogue instruction: an unconditional jump.</summary>
sealed record Jump : JumpInstruction;

/// <summary>Dialogue instruction: pops a condition and jumps if it is false.</summary>
sealed record JumpIfFalse : JumpInstruction;

/// <summary>
/// Dialogue instruction: pops an answer's placeholder values and condition, adds the answer to the next choice, and
/// jumps over the answer's body, which follows.
/// </summary>
sealed record AddOption(ScriptLine Line) : JumpInstruction;

/// <summary>Dialogue instruction: shows the collected answers and jumps to the body of the chosen one.</summary>
sealed record ShowOptions : Instruction;

/// <summary>Dialogue instruction: pops the name of a node and continues at the start of that node.</summary>
sealed record EnterNode : Instruction;

/// <summary>Dialogue instruction: ends the dialogue.</summary>
sealed record EndDialogue : Instruction;
