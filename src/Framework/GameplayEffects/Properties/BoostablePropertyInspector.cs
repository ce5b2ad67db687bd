using Engine;

namespace Framework;

/// <summary>A component that keeps a label saying how much a property is boosted.</summary>
public sealed class BoostablePropertyInspector(BoostableProperty property, Label text) : Component
{
    bool isDirty;

    protected override void OnEnabled()
    {
        property.onBoostChanged += MarkDirty;
        Show();
    }

    protected override void OnDisabled() => property.onBoostChanged -= MarkDirty;

    protected override void OnLateUpdate()
    {
        if (isDirty) Show();
    }

    void MarkDirty() => isDirty = true;

    void Show()
    {
        isDirty = false;
        text.Text = Text.Computed(property.GetValueAsString);
    }
}
