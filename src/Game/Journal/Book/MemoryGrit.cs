using Engine;
using Framework;

namespace Game;

/// <summary>
/// Brings the parts of a journal page that depend on conditions up to date whenever the page opens, and lays out the
/// rest around them. Add it to the element that holds those parts.
/// </summary>
public sealed class MemoryGrit : Component, IContentComponent
{
    protected override void OnEnabled()
    {
        foreach (var member in Object.GetAll<ConditionalObject>()) member.EvaluateAndApply();
        (Object as UIObject)?.MarkLayoutDirty();
    }
}
