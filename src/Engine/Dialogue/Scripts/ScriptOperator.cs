namespace Engine;

/// <summary>
/// A binary operator of the dialogue script language. Both operands are always evaluated: <c>and</c> and <c>or</c> do
/// not short-circuit, since script functions are meant to have no side effects.
/// </summary>
/// <param name="Precedence">A higher number binds more tightly.</param>
/// <param name="OperandType">The type of both operands; null for any type, as long as both have the same.</param>
sealed record ScriptOperator(
    string Symbol, int Precedence, Type? OperandType, Type ResultType, Func<object, object, object> Apply)
{
    static readonly ScriptOperator[] all =
    [
        Logical("or", 1, (a, b) => a || b),
        Logical("and", 2, (a, b) => a && b),
        new("==", 3, null, typeof(bool), (a, b) => a.Equals(b)),
        new("!=", 3, null, typeof(bool), (a, b) => !a.Equals(b)),
        Comparison("<", 3, (a, b) => a < b),
        Comparison("<=", 3, (a, b) => a <= b),
        Comparison(">", 3, (a, b) => a > b),
        Comparison(">=", 3, (a, b) => a >= b),
        Arithmetic("+", 4, (a, b) => a + b),
        Arithmetic("-", 4, (a, b) => a - b),
        Arithmetic("*", 5, (a, b) => a * b),
        Arithmetic("/", 5, (a, b) => a / b),
        Arithmetic("%", 5, (a, b) => a % b),
    ];

    /// <summary>Returns the precedence of an operator token, or 0 if the token is not a binary operator.</summary>
    public static int GetPrecedence(string token) => Array.Find(all, op => op.Symbol == token)?.Precedence ?? 0;

    /// <summary>Returns the script operator for a symbol and the types of its operands.</summary>
    /// <exception cref="ContentError">The operator does not accept these types.</exception>
    public static ScriptOperator Get(string symbol, Type left, Type right)
    {
        if (Array.Find(all, op => op.Symbol == symbol && op.Accepts(left, right)) is { } match) return match;

        string operands = $"{ScriptValue.Describe(left)} and {ScriptValue.Describe(right)}";
        throw new ContentError($"'{symbol}' cannot be applied to {operands}");
    }

    bool Accepts(Type left, Type right) => left == right && (OperandType is null || OperandType == left);

    static ScriptOperator Logical(string symbol, int precedence, Func<bool, bool, bool> apply) =>
        new(symbol, precedence, typeof(bool), typeof(bool), (a, b) => apply((bool)a, (bool)b));

    static ScriptOperator Comparison(string symbol, int precedence, Func<double, double, bool> apply) =>
        new(symbol, precedence, typeof(double), typeof(bool), (a, b) => apply((double)a, (double)b));

    static ScriptOperator Arithmetic(string symbol, int precedence, Func<double, double, double> apply) =>
        new(symbol, precedence, typeof(double), typeof(double), (a, b) => apply((double)a, (double)b));
}
