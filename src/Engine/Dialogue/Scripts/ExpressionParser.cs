using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// Reads the inside of a row: expressions, arguments, words with {values} among them. Checks every name and type, and
/// writes the steps that work the values out.
/// </summary>
sealed partial class ExpressionParser(
    string text, DialogueRegistry registry, IReadOnlyDictionary<string, ScriptVariable> variables, Action<Instruction> emit)
{
    const int MaxDepth = 100;       // brackets inside brackets: the only recursion a script can cause
    int at, depth;

    /// <summary>The next word, number, "text" or sign; empty at the end of the row.</summary>
    public string Next => Token().Match(text, at).Groups[1].Value;

    public string Take()
    {
        var token = Token().Match(text, at);
        at += token.Length;
        return token.Groups[1].Value;
    }

    public bool TryTake(string token)
    {
        if (Next != token) return false;
        Take();
        return true;
    }

    public void Expect(string token)
    {
        string found = Take();
        if (found != token) throw new ContentError($"{Quote(token)} is expected here, not {Quote(found)}");
    }

    /// <param name="strength">Operators up to this strength are left to the caller.</param>
    public void Condition(int strength = 0)
    {
        var type = Expression(strength);
        if (Next == "=") throw new ContentError("two values are compared with '=='");
        if (type != typeof(bool)) throw new ContentError($"a condition is true or false, this is {ScriptValue.NameOf(type)}");
    }

    public void Value(string name, Type type) => Check(name, type, Expression());

    /// <summary>The rest of the row; what stands in braces leaves a numbered gap.</summary>
    public (string Text, int Gaps) Words()
    {
        var (words, gaps) = Words('\0');
        return (words.Trim(), gaps.Count);
    }

    public void Arguments(ScriptMethod command)
    {
        foreach (var parameter in command.Parameters)
        {
            if (Next == "") throw new ContentError(command.Usage);
            Argument(parameter.Name!, parameter.ParameterType);
        }
        if (Next != "") throw new ContentError(command.Usage);
    }

    /// <summary>A word, a "quoted text" or {a value}. Returns the words, if nothing in them has to be worked out.</summary>
    public string? Argument(string name, Type type)
    {
        while (at < text.Length && text[at] == ' ') at++;
        bool isQuoted = at < text.Length && text[at] == '"';
        if (isQuoted) at++;
        var (words, gaps) = Words(isQuoted ? '"' : ' ');
        if (isQuoted && at++ == text.Length) throw new ContentError("a quote is missing at the end");
        if (gaps.Count == 0)
        {
            emit(new Push(ScriptValue.Parse(type, words) ?? throw Mismatch(name, type, $"'{words}'{(words.StartsWith('$') ? ": a value stands in braces" : "")}")));
            return words;
        }
        if (words != "{0}") emit(new FillText(words, gaps.Count));
        Check(name, type, words == "{0}" ? gaps[0] : typeof(string));
        return null;
    }

    public ScriptVariable Variable(string name) => variables.GetValueOrDefault(name)
        ?? throw new ContentError($"{name} is declared nowhere{Spelling.Suggest(name, variables.Keys)}");

    Type Expression(int strength = 0)
    {
        var type = Operand();
        while (ScriptOperator.StrengthOf(Next) > strength)
        {
            string symbol = Take();
            type = Join(symbol, type, Expression(ScriptOperator.StrengthOf(symbol)));
        }
        return type;
    }

    Type Operand()
    {
        if (++depth > MaxDepth) throw new ContentError("too many brackets inside each other");
        var type = Take() switch
        {
            "(" => Bracket(),
            "not" => Not(),
            "-" => Join("-", Constant(0.0), Operand()),
            "true" => Constant(true),
            "false" => Constant(false),
            ['"', .. var words, '"'] => Constant(words),
            ['$', _, ..] variable => Read(Variable(variable)),
            [>= '0' and <= '9', ..] number => Constant(double.Parse(number, CultureInfo.InvariantCulture)),
            [var first, ..] function when char.IsLetter(first) && TryTake("(") => Call(function),
            "" => throw new ContentError("a value is missing at the end"),
            var other => throw new ContentError($"{Quote(other)} is no value: texts stand in quotes, variables begin with $, functions end with ()"),
        };
        depth--;
        return type;
    }

    Type Bracket()
    {
        var type = Expression();
        Expect(")");
        return type;
    }

    Type Not()
    {
        Condition(ScriptOperator.StrengthOf("and"));
        return Join("==", typeof(bool), Constant(false));
    }

    Type Constant(object value)
    {
        emit(new Push(value));
        return value.GetType();
    }

    Type Read(ScriptVariable variable)
    {
        emit(new ReadVariable(variable));
        return variable.Neutral.GetType();
    }

    Type Join(string symbol, Type left, Type right)
    {
        var found = ScriptOperator.Find(symbol, left, right);
        emit(new Join(found));
        return found.Result;
    }

    Type Call(string name)
    {
        var function = registry.Functions.GetValueOrDefault(name)
            ?? throw new ContentError($"there is no function '{name}'{Spelling.Suggest(name, registry.Functions.Keys)}");
        foreach (var parameter in function.Parameters)
        {
            if (Next == ")" || parameter.Position > 0 && !TryTake(",")) throw new ContentError(function.Usage);
            Value(parameter.Name!, parameter.ParameterType);
        }
        if (!TryTake(")")) throw new ContentError(function.Usage);
        emit(new CallFunction(function));
        return function.Result;
    }

    (string Text, List<Type> Gaps) Words(char end)
    {
        var words = new StringBuilder();
        var gaps = new List<Type>();
        while (at < text.Length && text[at] != end)
        {
            if (text[at] != '{')
            {
                words.Append(text[at++]);
                continue;
            }
            Expect("{");
            words.Append(CultureInfo.InvariantCulture, $"{{{gaps.Count}}}");
            gaps.Add(Expression());
            Expect("}");
        }
        return (words.ToString(), gaps);
    }

    /// <summary>Everything can be written as a text; nothing else changes its type by itself.</summary>
    static void Check(string name, Type type, Type given)
    {
        if (type != typeof(string) && ScriptValue.TypeOf(type) != given) throw Mismatch(name, type, ScriptValue.NameOf(given));
    }

    static ContentError Mismatch(string name, Type type, string given) => new($"{name} is {ScriptValue.NameOf(type)}, not {given}");

    static string Quote(string token) => token == "" ? "the end" : $"'{token}'";

    [GeneratedRegex("""\G\s*(->|[=!<>]=|\d+(?:\.\d+)?|"[^"]*"|\$?\w+|\S|$)""")]
    private static partial Regex Token();
}
