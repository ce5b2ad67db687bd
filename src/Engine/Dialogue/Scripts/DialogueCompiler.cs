using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// Turns scripts into a <see cref="DialogueProject"/>, row by row. What is indented under an <c>if</c> or an answer belongs
/// to it. The mistakes of all files are reported together.
/// </summary>
public sealed partial class DialogueCompiler
{
    const int OfNode = int.MinValue;                            // an indentation: every row belongs to it

    static readonly string[] keywords = ["node", "declare", "set", "if", "else", "end"];

    readonly DialogueRegistry registry;
    readonly Dictionary<string, DialogueNode> nodes = [];
    readonly Dictionary<string, ScriptVariable> variables = [];
    readonly Dictionary<string, string> places = [];            // where each node, variable and line id stands
    readonly List<string> mistakes = [];
    readonly Stack<ScriptBlock> blocks = new();                 // the innermost on top, the node at the bottom
    List<Instruction> steps = [];
    string place = "";

    DialogueCompiler(DialogueRegistry registry) => this.registry = registry;

    public static DialogueProject Compile(IEnumerable<(string Name, string Text)> files, DialogueRegistry registry)
    {
        var compiler = new DialogueCompiler(registry);
        var scripts = files.Select(file => (file.Name, Rows: file.Text.Split('\n').Select(row => new ScriptSourceLine(row)).ToArray())).ToArray();
        foreach (var row in scripts.SelectMany(script => script.Rows)) compiler.Announce(row.Text);
        foreach (var (name, rows) in scripts) compiler.Compile(name, rows);
        return compiler.mistakes.Count == 0 ? new(compiler.nodes.Values) : throw new ContentError(string.Join('\n', compiler.mistakes));
    }

    /// <summary>
    /// Returns the initial value of every variable that the scripts declare, by name, without compiling the scripts.
    /// </summary>
    public static Dictionary<string, object> FindVariables(IEnumerable<(string Name, string Text)> files)
    {
        var compiler = new DialogueCompiler(registry: null!);       // declarations name no commands or functions
        foreach (string line in files.SelectMany(static file => file.Text.Split('\n')))
            compiler.Announce(new ScriptSourceLine(line).Text);

        return compiler.variables.ToDictionary(static pair => pair.Key, static pair => pair.Value.Neutral);
    }

    /// <summary>Every row knows the nodes and variables of all scripts.</summary>
    void Announce(string row)
    {
        if (NodeRow().Match(row) is { Success: true } node)
            nodes.TryAdd(node.Groups[1].Value, new(node.Groups[1].Value, []));
        if (DeclareRow().Match(row) is { Success: true } declare)
        {
            object neutral = declare.Groups[2].Value switch { "0" => 0.0, "false" => false, _ => "" };
            variables.TryAdd(declare.Groups[1].Value, new(declare.Groups[1].Value, neutral));
        }
    }

    void Compile(string file, ScriptSourceLine[] rows)
    {
        for (int i = 0; i < rows.Length; i++)
        {
            place = $"{file}({i + 1})";
            try { Compile(rows[i], new(rows[i].Text, registry, variables, step => Emit(step))); }
            catch (ContentError mistake) { Report(place, mistake.Message); }
        }
        CloseNode();
    }

    void Compile(ScriptSourceLine row, ExpressionParser reader)
    {
        switch (reader.Next)
        {
            case "": return;
            case "declare": Declare(row.Text); return;
            case "node": OpenNode(row.Text); return;
        }
        if (blocks.Count == 0) throw new ContentError("this stands above the first node");
        bool goesOn = GoesOn(row);
        if (row.IsAnswer) Answer(row, reader, isFirst: !goesOn);
        else if (row.IsSpoken) Say(row, reader);
        else Act(row, reader, goesOn);
        reader.Expect("");
    }

    void Declare(string row)
    {
        var declare = DeclareRow().Match(row);
        if (!declare.Success) throw new ContentError("a variable begins as 0, false or \"\": declare $pears = 0");
        Claim(declare.Groups[1].Value);
    }

    void OpenNode(string row)
    {
        CloseNode();
        blocks.Push(new(place, OfNode));
        var node = NodeRow().Match(row);
        if (!node.Success) throw new ContentError("the name of a node is one word: node Pim_Hop");
        steps = nodes[node.Groups[1].Value].Steps;
        Claim(node.Groups[1].Value);
    }

    void CloseNode()
    {
        if (blocks.Count == 0) return;
        while (blocks.TryPop(out var block)) Close(block);
        Emit(new EndDialogue());
    }

    /// <summary>Closes what ends above the row. True when the row goes on with a block: an else, or a further answer.</summary>
    bool GoesOn(ScriptSourceLine row)
    {
        while (blocks.Peek() is var block && block.Indentation >= row.Indentation)
        {
            if (block.GoesOnWith(row))
            {
                ClosePart(block);
                block.Place = place;
                return true;
            }
            Close(blocks.Pop());
        }
        blocks.Peek().Inside ??= row.Indentation;
        if (blocks.Peek().Inside == row.Indentation) return false;
        Report(place, "the indentation fits no row above");
        blocks.Push(new(place, row.Indentation - 1) { Inside = row.Indentation });      // so that it is said only once
        return false;
    }

    void Close(ScriptBlock block)
    {
        ClosePart(block);
        if (block.IsChoice) Emit(new ChooseAnswer { Place = block.Place });
        foreach (var end in block.Ends) end.Target = steps.Count;
    }

    void ClosePart(ScriptBlock block)
    {
        if (block is { Inside: null, IsChoice: false })
            Report(block.Place, block.Indentation == OfNode ? "this node is empty" : "nothing is indented under this row");
        block.Ends.Add(Emit(new Jump()));
        block.Skip?.Target = steps.Count;
        block.Skip = null;
        block.Inside = null;
    }

    void Say(ScriptSourceLine row, ExpressionParser reader)
    {
        var (text, gaps) = reader.Words();
        Emit(new SayLine(Line(row, text.StartsWith(':') ? Unspoken(text[1..].Trim()) : text, gaps)));
    }

    void Answer(ScriptSourceLine row, ExpressionParser reader, bool isFirst)
    {
        if (isFirst) blocks.Push(new(place, row.Indentation, isChoice: true));
        reader.Expect("*");
        if (reader.TryTake("["))
        {
            reader.Condition();
            reader.Expect("]");
        }
        else Emit(new Push(true));
        var (text, gaps) = reader.Words();
        blocks.Peek().Skip = Emit(new OfferAnswer(Line(row, Unspoken(text), gaps)));
    }

    void Act(ScriptSourceLine row, ExpressionParser reader, bool goesOn)
    {
        switch (reader.Take())
        {
            case "if":
                blocks.Push(new(place, row.Indentation));
                If(reader);
                break;
            case "else" when !goesOn:
                blocks.Push(new(place, row.Indentation));
                throw new ContentError("this 'else' has no 'if' above it");
            case "else" when reader.TryTake("if"):
                If(reader);
                break;
            case "else":
                blocks.Peek().HasElse = true;
                TryJump(reader);
                break;
            case "set":
                var variable = reader.Variable(reader.Take());
                reader.Expect("=");
                reader.Value(variable.Name, variable.Neutral.GetType());
                Emit(new WriteVariable(variable));
                break;
            case "->":
                Jump(reader);
                break;
            case "end":
                Emit(new EndDialogue());
                break;
            case ['$', ..] name:
                throw new ContentError($"a variable is changed with 'set': set {name} = ...");
            case var name:
                Command(name, reader);
                break;
        }
    }

    void If(ExpressionParser reader)
    {
        reader.Condition();
        blocks.Peek().Skip = Emit(new JumpUnless());
        TryJump(reader);
    }

    /// <summary>An <c>if</c> may lead to another node at once, instead of to rows of its own.</summary>
    void TryJump(ExpressionParser reader)
    {
        if (!reader.TryTake("->")) return;
        Jump(reader);
        blocks.Peek().Inside = int.MaxValue;
    }

    void Jump(ExpressionParser reader)
    {
        if (reader.Argument("the node", typeof(string)) is { } name && !nodes.ContainsKey(name))
            throw new ContentError($"there is no node '{name}'{Spelling.Suggest(name, nodes.Keys)}");
        Emit(new EnterNode());
    }

    void Command(string name, ExpressionParser reader)
    {
        if (!registry.Commands.TryGetValue(name, out var command))
        {
            string hint = Spelling.Suggest(name, registry.Commands.Keys.Concat(keywords));
            throw new ContentError($"there is no command '{name}'{(hint == "" ? "; a speaker is one word, a colon and a blank" : hint)}");
        }
        reader.Arguments(command);
        Emit(new RunCommand(command));
    }

    ScriptLine Line(ScriptSourceLine row, string text, int gaps)
    {
        if (new LocalizedLine("", text, [], []).Text == "") throw new ContentError("the words are missing");
        if (row.LineId is { } given && !LineIds.IsValid(given)) throw new ContentError($"'{given}' is no line id: delete it and add a new one");
        string id = row.LineId ?? $"line:{place}";              // will do until the line gets one
        Claim(id);
        return new(id, text, [.. row.Tags.Where(tag => tag != id)], gaps);
    }

    /// <summary>Keeps "Tea: yes, please" from being spoken by somebody called Tea.</summary>
    static string Unspoken(string text) => LocalizedLine.HasSpeaker(text) ? $": {text}" : text;

    void Claim(string name)
    {
        if (!places.TryAdd(name, place)) throw new ContentError($"'{name}' stands already in {places[name]}");
    }

    T Emit<T>(T step) where T : Instruction
    {
        if (step.Place == "") step.Place = place;
        steps.Add(step);
        return step;
    }

    void Report(string where, string mistake) => mistakes.Add($"{where}: {mistake}");

    [GeneratedRegex(@"^node\s+(\w+)$")]
    private static partial Regex NodeRow();

    [GeneratedRegex("""^declare\s+(\$\w+)\s*=\s*(0|false|"")$""")]
    private static partial Regex DeclareRow();
}
