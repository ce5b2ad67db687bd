using Engine;

namespace Game;

/// <summary>One of the player's settings. It can be written as a text, for files, and makes its value felt by itself.</summary>
public abstract class BaseSettingBehavior : ITooltip
{
    public LocalizedString description = "";    // if nothing is said, that of its name

    /// <summary>The value is another one, and has already taken effect.</summary>
    public event Action? OnChanged;

    public TooltipData GetTooltipData() => new("", description.GetPropertyClean());

    /// <summary>Before the first value.</summary>
    public virtual void Setup() { }

    public abstract string ToSavableString();

    /// <summary>False when the setting does not understand the text: then it stays as it is.</summary>
    public abstract bool TryAssignFromString(string text);

    /// <summary>Whether the text means what is set already.</summary>
    public abstract bool IsCurrentValue(string text);

    protected void InvokeChange() => OnChanged.InvokeSafely(GetType().Name);
}
