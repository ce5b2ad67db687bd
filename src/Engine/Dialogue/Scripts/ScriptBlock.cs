namespace Engine;

/// <summary>What is indented under a row: an <c>if</c> with its <c>else</c>, all answers of a choice, or a whole node.</summary>
sealed class ScriptBlock(string place, int indentation, bool isChoice = false)
{
    /// <summary>Where the present part begins: the last <c>else</c> or answer.</summary>
    public string Place = place;
    public readonly int Indentation = indentation;
    public readonly bool IsChoice = isChoice;

    /// <summary>Indentation of the rows that belong to the present part, known from the first of them.</summary>
    public int? Inside;
    public bool HasElse;

    /// <summary>Leads past the present part.</summary>
    public Branch? Skip;
    /// <summary>Lead from the end of each part past the whole block.</summary>
    public readonly List<Branch> Ends = [];

    public bool GoesOnWith(ScriptSourceLine row) =>
        row.Indentation == Indentation && (IsChoice ? row.IsAnswer : row.IsElse && !HasElse);
}
