using Engine;

namespace Framework;

/// <summary>A setting that the player changes by picking from a list of named choices.</summary>
public interface ISettingsEnumerator
{
    /// <summary>Raised after the list of choices has changed, such as the resolutions of another monitor.</summary>
    event Action? onEnumeratorChanged;

    /// <summary>The display names of the setting's choices, in the current language.</summary>
    IEnumerable<string> Names { get; }

    int GetCurrentIndex();
    void SetCurrent(int index);
}

/// <summary>A setting whose value is one of a list. Assigning any other value keeps the current one.</summary>
public abstract class ChoiceSetting<T> : BaseSettingValue<T>, ISettingsEnumerator
{
    public event Action? onEnumeratorChanged;

    public IEnumerable<string> Names => Choices.Select(NameOf);

    protected abstract IReadOnlyList<T> Choices { get; }

    public int GetCurrentIndex() => Choices.Index().First(choice => Equals(choice.Item, GetNearestChoice(Value))).Index;

    public void SetCurrent(int index)
    {
        if (index >= 0 && index < Choices.Count) Value = Choices[index];
    }

    protected abstract string NameOf(T choice);

    /// <summary>
    /// Maps a value to one of the choices of a multiple-choice setting: the value itself, if it is among them.
    /// </summary>
    protected virtual T GetNearestChoice(T value)
    {
        if (Choices.Contains(value)) return value;
        return Choices.Contains(Value) ? Value : Choices[0];
    }

    protected override T Validate(T value) => GetNearestChoice(value);

    protected void InvokeEnumeratorChanged() => onEnumeratorChanged.InvokeSafely(GetType().Name);
}

/// <summary>A setting whose choices are identified by texts, which are saved as they are.</summary>
public abstract class StringBaseSettingValue : ChoiceSetting<string>
{
    protected override string Format(string value) => value;

    protected override bool TryParse(string text, out string value)
    {
        value = text;
        return true;
    }
}

/// <summary>A setting whose choices are members of an enum, saved by name.</summary>
/// <param name="choices">The members on offer, in order. Defaults to all.</param>
public abstract class EnumSetting<T>(params T[] choices) : ChoiceSetting<T> where T : struct, Enum
{
    protected override IReadOnlyList<T> Choices { get; } = choices.Length > 0 ? choices : Enum.GetValues<T>();

    protected override string Format(T value) => $"{value}";

    protected override bool TryParse(string text, out T value) =>
        Enum.TryParse(text, out value) && Choices.Contains(value);
}
