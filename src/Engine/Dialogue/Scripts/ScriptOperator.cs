namespace Engine;

/// <summary>
/// How scripts join two values. Both sides are always worked out, also those of <c>and</c> and <c>or</c>: functions only
/// answer, they change nothing.
/// </summary>
/// <param name="Strength">What binds stronger is worked out first.</param>
/// <param name="Operands">The type of both sides; null for any.</param>
sealed record ScriptOperator(string Symbol, int Strength, Type? Operands, Type Result, Func<object, object, object> Join)
{
    static readonly ScriptOperator[] all =
    [
        Logic("or", 1, (a, b) => a || b),
        Logic("and", 2, (a, b) => a && b),
        new("==", 3, null, typeof(bool), (a, b) => a.Equals(b)),
        new("!=", 3, null, typeof(bool), (a, b) => !a.Equals(b)),
        Comparison("<", (a, b) => a < b),
        Comparison("<=", (a, b) => a <= b),
        Comparison(">", (a, b) => a > b),
        Comparison(">=", (a, b) => a >= b),
        Sum("+", 4, (a, b) => a + b),
        Sum("-", 4, (a, b) => a - b),
        Sum("*", 5, (a, b) => a * b),
        Sum("/", 5, (a, b) => a / b),
        Sum("%", 5, (a, b) => a % b),
    ];

    /// <summary>0 when the symbol joins nothing.</summary>
    public static int StrengthOf(string symbol) => Array.Find(all, one => one.Symbol == symbol)?.Strength ?? 0;

    public static ScriptOperator Find(string symbol, Type left, Type right) =>
        Array.Find(all, one => one.Symbol == symbol && left == right && (one.Operands ?? left) == left)
        ?? throw new ContentError($"'{symbol}' cannot join {ScriptValue.NameOf(left)} and {ScriptValue.NameOf(right)}");

    public object Apply(object[] pair) => Join(pair[0], pair[1]);

    static ScriptOperator Logic(string symbol, int strength, Func<bool, bool, bool> join) =>
        new(symbol, strength, typeof(bool), typeof(bool), (a, b) => join((bool)a, (bool)b));

    static ScriptOperator Comparison(string symbol, Func<double, double, bool> join) =>
        new(symbol, 3, typeof(double), typeof(bool), (a, b) => join((double)a, (double)b));

    static ScriptOperator Sum(string symbol, int strength, Func<double, double, double> join) =>
        new(symbol, strength, typeof(double), typeof(double), (a, b) => join((double)a, (double)b));
}
