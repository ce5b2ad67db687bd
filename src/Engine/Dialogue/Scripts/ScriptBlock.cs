namespace Engine;

/// <summary>
/// The dialogue compiler's state for an open block: an <c>if</c> with its <c>else</c> branches, a choice with one
/// branch for each answer, or a whole node.
/// </summary>
sealed class ScriptBlock(string location, int indentation, bool isChoice = false)
{
    /// <summary>The indentation of the lines that start the block's branches.</summary>
    public readonly int Indentation = indentation;

    public readonly bool IsChoice = isChoice;

    /// <summary>The jumps from the end of each branch to the end of the block, patched when the block closes.</summary>
    public readonly List<JumpInstruction> JumpsToEnd = [];

    /// <summary>The script file and line at which the block's current branch starts.</summary>
    public string BranchLocation = location;

    /// <summary>The indentation of the lines inside the block's current branch; null until the first one.</summary>
    public int? BodyIndentation;

    /// <summary>The jump that skips the block's current branch, patched when that branch closes.</summary>
    public JumpInstruction? JumpOverBranch;

    public bool HasElse;

    /// <summary>Whether a script line starts this block's next branch: a further answer, or an <c>else</c>.</summary>
    public bool IsContinuedBy(ScriptSourceLine line) =>
        line.Indentation == Indentation && (IsChoice ? line.IsOption : line.IsElse && !HasElse);
}
