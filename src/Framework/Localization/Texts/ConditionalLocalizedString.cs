namespace Framework;

/// <summary>
/// A text that is chosen by a condition whenever it is shown. Each of the two choices can itself be conditional.
/// </summary>
public sealed class ConditionalLocalizedString : LocalizedText
{
    public required Conditional condition;
    public LocalizedText trueValue = "Empty", falseValue = "Empty";

    public override string Name => Get().Name;
    public override int Entries => Get().Entries;

    public override IEnumerable<Conditional> Conditions =>
        [condition, .. trueValue.Conditions, .. falseValue.Conditions];

    /// <summary>Returns the text that the condition chooses now.</summary>
    public LocalizedText Get() => condition.Evaluate() ? trueValue : falseValue;

    public override string GetVariant(int index) => Get().GetVariant(index);
}
