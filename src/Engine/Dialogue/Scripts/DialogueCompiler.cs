using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// The compiler for dialogue scripts: translates them line by line into instructions for the dialogue virtual machine.
/// Indentation defines the blocks of an <c>if</c> or an answer. See <c>content/dialogues/README.md</c>.
/// </summary>
public sealed partial class DialogueCompiler
{
    const int NodeIndentation = int.MinValue;   // less than any line's, so every line is inside the node's block

    readonly DialogueRegistry registry;
    readonly Dictionary<string, DialogueNode> nodes = [];
    readonly Dictionary<string, ScriptVariable> variables = [];
    readonly Dictionary<string, string> definitionLocations = [];       // of every node, variable and line id
    readonly List<string> errors = [];
    readonly Stack<ScriptBlock> blocks = new();                         // innermost on top, the node at the bottom
    List<Instruction> instructions = [];                                // of the current node
    string location = "";                                               // the current file and line

    DialogueCompiler(DialogueRegistry registry) => this.registry = registry;

    /// <summary>Compiles dialogue scripts, checking their commands and functions against the registry.</summary>
    /// <exception cref="ContentError">The scripts have errors. The message lists all, with file and line.</exception>
    public static DialogueProject Compile(IEnumerable<(string Name, string Text)> files, DialogueRegistry registry)
    {
        var compiler = new DialogueCompiler(registry);
        var scripts = files.Select(file => (file.Name, Lines: SplitLines(file.Text))).ToArray();

        foreach (var line in scripts.SelectMany(script => script.Lines)) compiler.CollectSymbols(line.Text);
        foreach (var (name, lines) in scripts) compiler.CompileFile(name, lines);

        if (compiler.errors.Count > 0) throw new ContentError(string.Join('\n', compiler.errors));
        return new(compiler.nodes.Values);
    }

    /// <summary>
    /// Returns the initial value of every variable that dialogue scripts declare, by name, without compiling them.
    /// </summary>
    public static Dictionary<string, object> FindVariables(IEnumerable<(string Name, string Text)> files)
    {
        var compiler = new DialogueCompiler(new DialogueRegistry());    // declarations name no commands or functions
        foreach (var line in files.SelectMany(static file => SplitLines(file.Text))) compiler.CollectSymbols(line.Text);

        return compiler.variables.ToDictionary(static pair => pair.Key, static pair => pair.Value.DefaultValue);
    }

    static ScriptSourceLine[] SplitLines(string text) =>
        [.. text.Split('\n').Select(line => new ScriptSourceLine(line))];

    /// <summary>
    /// The dialogue compiler's first pass: records the nodes and variables that a script declares, to allow forward
    /// references.
    /// </summary>
    void CollectSymbols(string line)
    {
        if (NodePattern().Match(line) is { Success: true } node)
        {
            string name = node.Groups[1].Value;
            nodes.TryAdd(name, new(name, []));
        }

        if (DeclarationPattern().Match(line) is { Success: true } declaration)
        {
            string name = declaration.Groups[1].Value;
            object defaultValue = declaration.Groups[2].Value switch { "0" => 0.0, "false" => false, _ => "" };
            variables.TryAdd(name, new(name, defaultValue));
        }
    }

    void CompileFile(string file, ScriptSourceLine[] lines)
    {
        for (int i = 0; i < lines.Length; i++)
        {
            location = $"{file}({i + 1})";
            try
            {
                CompileLine(lines[i]);
            }
            catch (ContentError error)
            {
                ReportError(location, error.Message);
            }
        }
        CloseNode();
    }

    void CompileLine(ScriptSourceLine line)
    {
        var parser = new ExpressionParser(line.Text, registry, variables, instruction => Emit(instruction));
        switch (parser.Peek())
        {
            case "":
                return;
            case "declare":
                CheckDeclaration(line.Text);
                return;
            case "node":
                OpenNode(line.Text);
                return;
        }
        if (blocks.Count == 0) throw new ContentError("this line comes before the first node");

        bool continuesBlock = CloseBlocksBefore(line);
        if (line.IsOption) CompileOption(line, parser, isFirst: !continuesBlock);
        else if (line.IsDialogueText) CompileSpeech(line, parser);
        else CompileStatement(line, parser, continuesBlock);
        parser.Expect("");
    }

    void CheckDeclaration(string line)
    {
        var declaration = DeclarationPattern().Match(line);
        if (!declaration.Success)
            throw new ContentError("a variable must start as 0, false or \"\": declare $pears = 0");

        Define(declaration.Groups[1].Value);
    }

    void OpenNode(string line)
    {
        CloseNode();
        blocks.Push(new(location, NodeIndentation));

        var node = NodePattern().Match(line);
        if (!node.Success) throw new ContentError("the name of a node must be one word: node Pim_Hop");

        string name = node.Groups[1].Value;
        instructions = nodes[name].Instructions;
        Define(name);
    }

    void CloseNode()
    {
        if (blocks.Count == 0) return;

        while (blocks.TryPop(out var block)) CloseBlock(block);
        Emit(new EndDialogue());
    }

    /// <summary>
    /// Closes the indented blocks of a dialogue script that end before a line, and checks the line's indentation.
    /// </summary>
    /// <returns>True if the line starts another branch of an open block: an <c>else</c>, or a further answer.</returns>
    bool CloseBlocksBefore(ScriptSourceLine line)
    {
        while (blocks.Peek().Indentation >= line.Indentation)
        {
            var block = blocks.Peek();
            if (block.IsContinuedBy(line))
            {
                CloseBranch(block);
                block.BranchLocation = location;
                return true;
            }
            CloseBlock(blocks.Pop());
        }

        CheckIndentation(line);
        return false;
    }

    void CheckIndentation(ScriptSourceLine line)
    {
        var block = blocks.Peek();
        block.BodyIndentation ??= line.Indentation;
        if (block.BodyIndentation == line.Indentation) return;

        // A dummy block keeps the following lines with the same indentation from being reported too.
        ReportError(location, "the indentation matches no line above");
        blocks.Push(new(location, line.Indentation - 1) { BodyIndentation = line.Indentation });
    }

    void CloseBlock(ScriptBlock block)
    {
        CloseBranch(block);
        if (block.IsChoice) Emit(new ShowOptions { Location = block.BranchLocation });
        foreach (var jump in block.JumpsToEnd) jump.Target = instructions.Count;
    }

    /// <summary>
    /// Ends the current branch of an <c>if</c> or a choice in a dialogue script: emits a jump to the end of the whole
    /// block, and patches the jump that skips this branch.
    /// </summary>
    void CloseBranch(ScriptBlock block)
    {
        if (block is { BodyIndentation: null, IsChoice: false })
        {
            bool isNode = block.Indentation == NodeIndentation;
            ReportError(block.BranchLocation, isNode ? "this node is empty" : "nothing is indented under this line");
        }

        block.JumpsToEnd.Add(Emit(new Jump()));
        block.JumpOverBranch?.Target = instructions.Count;
        block.JumpOverBranch = null;
        block.BodyIndentation = null;
    }

    /// <summary>
    /// Records where in the dialogue scripts a node, variable or line id is defined, and throws if it is defined twice.
    /// </summary>
    void Define(string name)
    {
        if (!definitionLocations.TryAdd(name, location))
            throw new ContentError($"'{name}' is already defined in {definitionLocations[name]}");
    }

    T Emit<T>(T instruction) where T : Instruction
    {
        if (instruction.Location == "") instruction.Location = location;
        instructions.Add(instruction);
        return instruction;
    }

    void ReportError(string errorLocation, string message) => errors.Add($"{errorLocation}: {message}");

    [GeneratedRegex(@"^node\s+(\w+)$")]
    private static partial Regex NodePattern();

    [GeneratedRegex("""^declare\s+(\$\w+)\s*=\s*(0|false|"")$""")]
    private static partial Regex DeclarationPattern();
}
