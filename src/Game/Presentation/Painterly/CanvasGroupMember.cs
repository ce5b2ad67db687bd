using Engine;

namespace Game;

/// <summary>A component that lets a painterly object fade with the UI element that it belongs to.</summary>
public sealed class CanvasGroupMember : Component, IContentComponent
{
    public required PainterlyUIObject myPainterlyUIObject;

    /// <summary>The element whose opacity counts. Defaults to the nearest one at or above the component.</summary>
    public UIObject? myCanvasGroup;

    protected override void OnLateUpdate()
    {
        if ((myCanvasGroup ?? Object.GetInParents<UIObject>()) is { } group) TrySetAlpha(group.EffectiveAlpha);
    }

    void TrySetAlpha(float alpha)
    {
        if (alpha != myPainterlyUIObject.GetAlpha()) myPainterlyUIObject.SetAlpha(alpha);
    }
}
