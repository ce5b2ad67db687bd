using Engine;

namespace Framework;

/// <summary>Base class of a player setting, which converts its value to and from text and applies it.</summary>
public abstract class BaseSettingBehavior : ITooltip
{
    public LocalizedString description = "";    // defaults to the key "<SettingID>_D"

    /// <summary>Raised after the setting's value has changed and taken effect.</summary>
    public event Action? OnChanged;

    /// <summary>Whether the setting has a description that a tooltip can show.</summary>
    public bool IsTooltipAble => !description.IsKeyNullOrEmpty;

    public TooltipData GetTooltipData() => new("", description.GetPropertyClean());

    /// <summary>Prepares the setting. Called once at start-up, before its first value is assigned.</summary>
    public virtual void Setup() { }

    public abstract string ToSavableString();

    /// <summary>
    /// Sets the setting from its saved text. Returns false and changes nothing if the text is invalid.
    /// </summary>
    public abstract bool TryAssignFromString(string text);

    /// <summary>Returns whether a saved text stands for the setting's current value.</summary>
    public abstract bool IsCurrentValue(string text);

    /// <summary>Writes to the log that the setting has changed.</summary>
    public void LogChange() => Log.Message($"Setting {GetType().Name} changed");

    protected void InvokeChange() => OnChanged.InvokeSafely(GetType().Name);
}
