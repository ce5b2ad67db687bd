using Engine;
using Framework;

namespace Game;

/// <summary>Base class of the rows that show an entry of the debug menu: its label, and then its controls.</summary>
public abstract class DebugUIDisplay : Row
{
    const float LabelWidth = 360;

    protected DebugUIDisplay()
    {
        Spacing = 16;
        Align = Anchors.Left;
        MinSize = new(0, 66);
        Add(label);
        Add(new Unsubscriber(this));
    }

    /// <summary>The entry that the row shows, or null before <see cref="TrySetup"/>.</summary>
    public DebugUIEntry? UIEntry { get; protected set; }

    /// <summary>The kind of entry that such a row can show.</summary>
    public abstract Type GetTypeToDisplay { get; }

    protected SmallText label { get; } = new() { Width = LabelWidth };

    /// <summary>Shows an entry from now on. Returns false for an entry of another kind.</summary>
    public abstract bool TrySetup(DebugUIEntry entry);

    /// <summary>Shows the entry's texts as they are now.</summary>
    public virtual void RefreshUI() => label.Text = Text.Verbatim(UIEntry?.Label ?? "");

    /// <summary>Called when the entry's value has changed.</summary>
    protected virtual void OnEntryChanged() => RefreshUI();

    /// <summary>Stops a row from following its entry, which can outlive it.</summary>
    sealed class Unsubscriber(DebugUIDisplay display) : Component
    {
        protected override void OnDestroyed() => display.UIEntry?.OnValueChangedAction -= display.OnEntryChanged;
    }
}

/// <summary>Base class of the rows for one kind of entry.</summary>
public abstract class DebugUIDisplay<T> : DebugUIDisplay where T : class
{
    const float ApplyButtonWidth = 170;

    TextButton? applyButton;

    public sealed override Type GetTypeToDisplay => typeof(T);

    protected T Entry => (T)(object)UIEntry!;

    public sealed override bool TrySetup(DebugUIEntry entry)
    {
        if (entry is not T) return false;

        UIEntry = entry;
        CreateControls();
        RefreshUI();
        entry.OnValueChangedAction += OnEntryChanged;
        return true;
    }

    public override void RefreshUI()
    {
        base.RefreshUI();
        applyButton?.Text = Text.Verbatim(UIEntry!.ButtonText);
    }

    /// <summary>Adds the controls for the entry to the row.</summary>
    protected abstract void CreateControls();

    /// <summary>Adds the button that applies the entry.</summary>
    protected void AddApplyButton() => applyButton = Add(new TextButton(Text.None, $"Apply {UIEntry!.Label}")
    {
        IsCompact = true, Height = 62, Width = ApplyButtonWidth, OnSubmit = Apply,
    });

    void Apply()
    {
        UIEntry!.Apply();
        RefreshUI();
    }
}
