namespace Engine;

/// <summary>Finds the lines of dialogue scripts that no dialogue can reach.</summary>
static class ScriptFlow
{
    /// <summary>
    /// Returns an error for each group of lines that follow the unconditional end of a dialogue, or a jump to another
    /// node. It names the first line of the group.
    /// </summary>
    public static IEnumerable<ContentError> FindUnreached(DialogueNode node)
    {
        var code = node.Instructions;
        var reached = FindReached(code);
        bool isInGroup = false;
        for (int i = 0; i < code.Count; i++)
        {
            if (code[i] is Jump or EndDialogue) continue;       // the compiler adds these to the end of each block

            bool startsGroup = !reached.Contains(i) && !isInGroup;
            isInGroup = !reached.Contains(i);
            if (!startsGroup) continue;

            yield return new(
                "this line is never reached, because the dialogue has ended or gone to another node: "
                + "move it up, or delete it",
                code[i].Location);
        }
    }

    static HashSet<int> FindReached(List<Instruction> code)
    {
        var reached = new HashSet<int>();
        var pending = new Stack<int>([0]);
        while (pending.TryPop(out int index))
        {
            if (!reached.Add(index)) continue;

            var instruction = code[index];
            if (instruction is JumpInstruction jump) pending.Push(jump.Target);
            if (instruction is not (Jump or EnterNode or EndDialogue)) pending.Push(index + 1);
        }
        return reached;
    }
}
