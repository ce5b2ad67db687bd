using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// The tokenizer and recursive-descent parser for one line of a dialogue script. It parses expressions, command
/// arguments and text with {expressions} in it, checks names and types, and emits the instructions that compute the
/// values. Errors are thrown as <see cref="ContentError"/>.
/// </summary>
sealed partial class ExpressionParser(
    string source,
    DialogueRegistry registry,
    IReadOnlyDictionary<string, ScriptVariable> variables,
    Action<Instruction> emit)
{
    const int MaxDepth = 100;                   // limits nesting, so that no script can overflow the stack
    const char EndOfLine = '\0';

    int position;
    int depth;

    /// <summary>
    /// Returns the next token of a dialogue script line without consuming it, or "" at the end of the line.
    /// </summary>
    public string Peek() => TokenPattern().Match(source, position).Groups[1].Value;

    /// <summary>
    /// Consumes and returns the next token of a dialogue script line: a word, number, quoted string or symbol.
    /// </summary>
    public string Take()
    {
        var match = TokenPattern().Match(source, position);
        position += match.Length;
        return match.Groups[1].Value;
    }

    /// <summary>
    /// Consumes the next token of a dialogue script line if it equals the given one, and returns whether it did.
    /// </summary>
    public bool TryTake(string token)
    {
        if (Peek() != token) return false;

        Take();
        return true;
    }

    /// <summary>
    /// Consumes the next token of a dialogue script line, and throws unless it is the given one. An empty string
    /// expects the line's end.
    /// </summary>
    public void Expect(string token)
    {
        string found = Take();
        if (found != token) throw new ContentError($"{Quote(token)} is expected here, not {Quote(found)}");
    }

    /// <summary>Parses a script expression that must be Boolean.</summary>
    /// <param name="stopPrecedence">Operators of this precedence or lower are left to the caller.</param>
    public void ParseCondition(int stopPrecedence = 0)
    {
        var type = ParseExpression(stopPrecedence);
        if (Peek() == "=") throw new ContentError("use '==' to compare two values");
        if (type != typeof(bool))
            throw new ContentError($"a condition must be true or false, not {ScriptValue.Describe(type)}");
    }

    /// <summary>Parses a script expression whose value goes to a variable or parameter of the given type.</summary>
    /// <param name="name">The variable or parameter, for error messages.</param>
    public void ParseValue(string name, Type type) => CheckType(name, type, ParseExpression());

    /// <summary>Parses the rest of the line as text, replacing each {expression} by a numbered placeholder.</summary>
    public (string Text, int PlaceholderCount) ParseText()
    {
        var (text, placeholderTypes) = ParseTextUntil(EndOfLine);
        return (text.Trim(), placeholderTypes.Count);
    }

    /// <summary>Parses the rest of a dialogue script line as a command's arguments, separated by spaces.</summary>
    public void ParseArguments(ScriptMethod command)
    {
        foreach (var parameter in command.Parameters)
        {
            if (Peek() == "") throw new ContentError(command.Usage);
            ParseArgument(parameter.Name!, parameter.ParameterType);
        }
        if (Peek() != "") throw new ContentError(command.Usage);
    }

    /// <summary>
    /// Parses one argument of a command in a dialogue script: a word or a quoted string, which may contain
    /// {expressions}.
    /// </summary>
    /// <returns>The argument's text if it is a literal, or null if it is computed at run time.</returns>
    public string? ParseArgument(string name, Type type)
    {
        var (text, placeholderTypes) = ParseWordOrQuotedText();
        if (placeholderTypes.Count == 0)
        {
            string hint = text.StartsWith('$') ? ": put a variable in braces" : "";
            emit(new Push(ScriptValue.Parse(type, text) ?? throw TypeMismatch(name, type, $"'{text}'{hint}")));
            return text;
        }

        // A lone {expression} keeps its type; anything else becomes a string.
        bool isSingleExpression = text == "{0}";
        if (!isSingleExpression) emit(new FormatText(text, placeholderTypes.Count));
        CheckType(name, type, isSingleExpression ? placeholderTypes[0] : typeof(string));
        return null;
    }

    /// <summary>Returns the declaration of a script variable, and throws if there is none.</summary>
    public ScriptVariable GetVariable(string name) =>
        variables.GetValueOrDefault(name)
        ?? throw new ContentError($"{name} is not declared{Spelling.Suggest(name, variables.Keys)}");

    /// <summary>Parses a script expression by precedence climbing, and returns the type of its value.</summary>
    Type ParseExpression(int stopPrecedence = 0)
    {
        var type = ParseOperand();
        while (ScriptOperator.GetPrecedence(Peek()) > stopPrecedence)
        {
            string symbol = Take();
            var rightType = ParseExpression(ScriptOperator.GetPrecedence(symbol));
            type = EmitOperator(symbol, type, rightType);
        }
        return type;
    }

    Type ParseOperand()
    {
        depth++;
        if (depth > MaxDepth) throw new ContentError("the expression is nested too deeply");

        var type = Take() switch
        {
            "(" => ParseParenthesized(),
            "not" => ParseNot(),
            "-" => EmitOperator("-", EmitConstant(0.0), ParseOperand()),
            "true" => EmitConstant(true),
            "false" => EmitConstant(false),
            ['"', .. var text, '"'] => EmitConstant(text),
            ['$', _, ..] name => EmitRead(GetVariable(name)),
            [>= '0' and <= '9', ..] number => EmitConstant(double.Parse(number, CultureInfo.InvariantCulture)),
            [var first, ..] name when char.IsLetter(first) && TryTake("(") => ParseCall(name),
            "" => throw new ContentError("a value is missing at the end"),
            var other => throw new ContentError(
                $"{Quote(other)} is not a value: texts need quotes, variables begin with $, functions end with ()"),
        };

        depth--;
        return type;
    }

    Type ParseParenthesized()
    {
        var type = ParseExpression();
        Expect(")");
        return type;
    }

    Type ParseNot()
    {
        ParseCondition(ScriptOperator.GetPrecedence("and"));
        return EmitOperator("==", typeof(bool), EmitConstant(false));
    }

    Type ParseCall(string name)
    {
        if (!registry.Functions.TryGetValue(name, out var function))
            throw new ContentError($"there is no function '{name}'{Spelling.Suggest(name, registry.Functions.Keys)}");

        foreach (var parameter in function.Parameters)
        {
            if (Peek() == ")") throw new ContentError(function.Usage);
            if (parameter.Position > 0 && !TryTake(",")) throw new ContentError(function.Usage);
            ParseValue(parameter.Name!, parameter.ParameterType);
        }
        if (!TryTake(")")) throw new ContentError(function.Usage);

        emit(new CallFunction(function));
        return function.ResultType;
    }

    (string Text, List<Type> PlaceholderTypes) ParseWordOrQuotedText()
    {
        while (IsAt(' ')) position++;
        if (!IsAt('"')) return ParseTextUntil(' ');

        position++;
        var quoted = ParseTextUntil('"');
        if (!IsAt('"')) throw new ContentError("the closing quote is missing");
        position++;
        return quoted;
    }

    (string Text, List<Type> PlaceholderTypes) ParseTextUntil(char terminator)
    {
        var text = new StringBuilder();
        var placeholderTypes = new List<Type>();
        while (position < source.Length && !IsAt(terminator))
        {
            if (IsAt('{'))
            {
                Expect("{");
                text.Append(CultureInfo.InvariantCulture, $"{{{placeholderTypes.Count}}}");
                placeholderTypes.Add(ParseExpression());
                Expect("}");
            }
            else
            {
                text.Append(source[position]);
                position++;
            }
        }
        return (text.ToString(), placeholderTypes);
    }

    bool IsAt(char character) => position < source.Length && source[position] == character;

    Type EmitConstant(object value)
    {
        emit(new Push(value));
        return value.GetType();
    }

    Type EmitRead(ScriptVariable variable)
    {
        emit(new ReadVariable(variable));
        return variable.Type;
    }

    Type EmitOperator(string symbol, Type left, Type right)
    {
        var op = ScriptOperator.Get(symbol, left, right);
        emit(new ApplyOperator(op));
        return op.ResultType;
    }

    /// <summary>Throws unless a script value fits the expected type. Only strings accept values of any type.</summary>
    static void CheckType(string name, Type expected, Type actual)
    {
        if (expected != typeof(string) && ScriptValue.GetScriptType(expected) != actual)
            throw TypeMismatch(name, expected, ScriptValue.Describe(actual));
    }

    static ContentError TypeMismatch(string name, Type expected, string actual) =>
        new($"{name} is {ScriptValue.Describe(expected)}, not {actual}");

    static string Quote(string token) => token == "" ? "the end" : $"'{token}'";

    [GeneratedRegex("""\G\s*(->|[=!<>]=|\d+(?:\.\d+)?|"[^"]*"|\$?\w+|\S|$)""")]
    private static partial Regex TokenPattern();
}
