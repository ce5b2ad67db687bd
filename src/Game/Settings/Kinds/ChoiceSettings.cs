namespace Game;

/// <summary>A setting with a few fixed choices.</summary>
public interface ISettingsEnumerator
{
    /// <summary>Of the choices, in the player's language.</summary>
    IEnumerable<string> Names { get; }

    int GetCurrentIndex();
    void SetCurrent(int index);
}

/// <summary>One of several values. Anything else leaves the present one in place.</summary>
public abstract class ChoiceSetting<T> : BaseSettingValue<T>, ISettingsEnumerator
{
    public IEnumerable<string> Names => Choices.Select(NameOf);

    protected abstract IReadOnlyList<T> Choices { get; }

    public int GetCurrentIndex() => Choices.Index().First(choice => Equals(choice.Item, Nearest(Value))).Index;

    public void SetCurrent(int index)
    {
        if (index >= 0 && index < Choices.Count) Value = Choices[index];
    }

    protected abstract string NameOf(T choice);
    protected virtual T Nearest(T value) => Choices.Contains(value) ? value : Choices.Contains(Value) ? Value : Choices[0];
    protected override T Validate(T value) => Nearest(value);
}

/// <summary>A member of an enumeration.</summary>
/// <param name="choices">All, if nothing is said.</param>
public abstract class EnumSetting<T>(params T[] choices) : ChoiceSetting<T> where T : struct, Enum
{
    protected override IReadOnlyList<T> Choices { get; } = choices.Length > 0 ? choices : Enum.GetValues<T>();

    protected override string Format(T value) => $"{value}";
    protected override bool TryParse(string text, out T value) => Enum.TryParse(text, out value) && Enum.IsDefined(value);
}
