namespace Engine;

/// <summary>Finds the texts that dialogue scripts expect of a variable but never give it.</summary>
static class ScriptTexts
{
    /// <summary>
    /// Returns an error for each comparison of a variable with a text that it never has. Variables that also get texts
    /// which are not written out, or that no script sets, can have any.
    /// </summary>
    /// <param name="comparedElsewhere">The comparisons outside the scripts.</param>
    public static IEnumerable<ContentError> FindUnknown(
        IEnumerable<DialogueNode> nodes, IEnumerable<(string Variable, string Text, string Location)> comparedElsewhere)
    {
        Instruction[][] scripts = [.. nodes.Select(static node => node.Instructions.ToArray())];
        var given = scripts.SelectMany(FindGiven).ToLookup(static pair => pair.Variable, static pair => pair.Text);
        return
            from compared in scripts.SelectMany(FindCompared).Concat(comparedElsewhere)
            let texts = given[compared.Variable].ToHashSet()
            where compared.Text != "" && texts.Count > 0 && !texts.Contains(null) && !texts.Contains(compared.Text)
            let hint = Spelling.SuggestOrList(compared.Text, [.. texts.OfType<string>()])
            select new ContentError($"{compared.Variable} is never '{compared.Text}'{hint}", compared.Location);
    }

    /// <summary>Lists what variables are set to: a text, or null for one that is not written out.</summary>
    static IEnumerable<(string Variable, string? Text)> FindGiven(Instruction[] code) =>
        from pair in code.Zip(code.Skip(1))
        let write = pair.Second as WriteVariable
        where write is not null
        select (write.Variable.Name, (pair.First as Push)?.Value as string);

    static IEnumerable<(string Variable, string Text, string Location)> FindCompared(Instruction[] code)
    {
        for (int i = 2; i < code.Length; i++)
        {
            if (code[i] is not ApplyOperator { Operator.Symbol: "==" or "!=" }) continue;

            var (variable, text) = (code[i - 2], code[i - 1]);
            if (variable is Push) (variable, text) = (text, variable);
            if (variable is ReadVariable read && text is Push { Value: string written })
                yield return (read.Variable.Name, written, code[i].Location);
        }
    }
}
