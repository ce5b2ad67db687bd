namespace Engine;

/// <summary>
/// The dialogue compiler's state for an open block: an <c>if</c> with its <c>else</c> branches, a choice with one
/// branch for each answer, or a whole node.
/// </summary>
sealed class ScriptBlock(string location, int indentation, bool isChoice = false)
{
    /// <summary>
    /// The indentation of the dialogue script lines that start this block's branches: its <c>if</c> and <c>else</c>
    /// lines, or its answers.
    /// </summary>
    public readonly int Indentation = indentation;

    public readonly bool IsChoice = isChoice;

    /// <summary>
    /// The jump instructions from the end of each branch to the end of an <c>if</c> or choice block. The dialogue
    /// compiler patches their targets when the block closes.
    /// </summary>
    public readonly List<JumpInstruction> JumpsToEnd = [];

    /// <summary>
    /// The dialogue script's file and line at which the current branch of an <c>if</c> or choice block starts, for
    /// error messages.
    /// </summary>
    public string BranchLocation = location;

    /// <summary>
    /// The indentation of the dialogue script lines inside the current branch of an <c>if</c>, a choice or a node; null
    /// until the first such line.
    /// </summary>
    public int? BodyIndentation;

    /// <summary>
    /// The jump instruction that skips the current branch of an <c>if</c> or choice block. The dialogue compiler
    /// patches its target when that branch closes.
    /// </summary>
    public JumpInstruction? JumpOverBranch;

    public bool HasElse;

    /// <summary>
    /// Whether a line of a dialogue script starts this block's next branch: a further answer of a choice, or the
    /// <c>else</c> of an <c>if</c>.
    /// </summary>
    public bool IsContinuedBy(ScriptSourceLine line) =>
        line.Indentation == Indentation && (IsChoice ? line.IsOption : line.IsElse && !HasElse);
}
