namespace Engine;

// Compiles the lines inside a node: speech, answers, control flow, assignments and commands.
public sealed partial class DialogueCompiler
{
    static readonly string[] keywords = ["node", "declare", "set", "if", "else", "end"];

    void CompileSpeech(ScriptSourceLine line, ExpressionParser parser)
    {
        var (text, placeholderCount) = parser.ParseText();
        if (text.StartsWith(':')) text = EscapeSpeaker(text[1..].Trim());
        Emit(new SayLine(DefineLine(line, text, placeholderCount)));
    }

    void CompileOption(ScriptSourceLine line, ExpressionParser parser, bool isFirst)
    {
        if (isFirst) blocks.Push(new(location, line.Indentation, isChoice: true));
        parser.Expect("*");

        if (parser.TryTake("["))
        {
            parser.ParseCondition();
            parser.Expect("]");
        }
        else
        {
            Emit(new Push(true));
        }

        var (text, placeholderCount) = parser.ParseText();
        blocks.Peek().JumpOverBranch = Emit(new AddOption(DefineLine(line, EscapeSpeaker(text), placeholderCount)));
    }

    void CompileStatement(ScriptSourceLine line, ExpressionParser parser, bool continuesBlock)
    {
        switch (parser.Take())
        {
            case "if":
                blocks.Push(new(location, line.Indentation));
                CompileIf(parser);
                break;
            case "else" when !continuesBlock:
                blocks.Push(new(location, line.Indentation));       // so that its body causes no further errors
                throw new ContentError("this 'else' has no 'if' above it");
            case "else" when parser.TryTake("if"):
                CompileIf(parser);
                break;
            case "else":
                blocks.Peek().HasElse = true;
                CompileInlineJump(parser);
                break;
            case "set":
                CompileAssignment(parser);
                break;
            case "->":
                CompileJump(parser);
                break;
            case "end":
                Emit(new EndDialogue());
                break;
            case ['$', ..] name:
                throw new ContentError($"use 'set' to change a variable: set {name} = ...");
            case var name:
                CompileCommand(name, parser);
                break;
        }
    }

    void CompileIf(ExpressionParser parser)
    {
        parser.ParseCondition();
        blocks.Peek().JumpOverBranch = Emit(new JumpIfFalse());
        CompileInlineJump(parser);
    }

    /// <summary>
    /// Compiles the "->" jump to a dialogue node that may follow an <c>if</c> or <c>else</c> on the same line, in place
    /// of an indented body.
    /// </summary>
    void CompileInlineJump(ExpressionParser parser)
    {
        if (!parser.TryTake("->")) return;

        CompileJump(parser);
        blocks.Peek().BodyIndentation = int.MaxValue;               // the branch has its body: no line can join it
    }

    void CompileJump(ExpressionParser parser)
    {
        string? literalName = parser.ParseArgument("the node", typeof(string));
        if (literalName is not null && !nodes.ContainsKey(literalName))
            throw new ContentError($"there is no node '{literalName}'{Spelling.Suggest(literalName, nodes.Keys)}");

        Emit(new EnterNode());
    }

    void CompileAssignment(ExpressionParser parser)
    {
        var variable = parser.GetVariable(parser.Take());
        parser.Expect("=");
        parser.ParseValue(variable.Name, variable.Type);
        Emit(new WriteVariable(variable));
    }

    void CompileCommand(string name, ExpressionParser parser)
    {
        if (!registry.Commands.TryGetValue(name, out var command))
        {
            string hint = Spelling.Suggest(name, registry.Commands.Keys.Concat(keywords));
            if (hint == "") hint = "; a speaker is one word, a colon and a space";
            throw new ContentError($"there is no command '{name}'{hint}");
        }

        parser.ParseArguments(command);
        Emit(new RunCommand(command));
    }

    /// <summary>
    /// Checks the text and id of a spoken line or answer in a dialogue script, and creates its entry for the table of
    /// translatable lines.
    /// </summary>
    ScriptLine DefineLine(ScriptSourceLine line, string text, int placeholderCount)
    {
        if (new LocalizedLine("", text, [], []).Text == "") throw new ContentError("this line has no text");
        if (line.LineId is { } writtenId && !LineIds.IsValid(writtenId))
            throw new ContentError($"'{writtenId}' is not a valid line id: delete it and add a new one");

        string id = line.LineId ?? $"line:{location}";              // a temporary id until the line is given one
        Define(id);
        return new(id, text, [.. line.Tags.Where(tag => tag != id)], placeholderCount);
    }

    /// <summary>Prefixes a colon to a text like "Tea: yes, please", so that "Tea" is not read as a speaker.</summary>
    static string EscapeSpeaker(string text) => LocalizedLine.HasSpeaker(text) ? $": {text}" : text;
}
