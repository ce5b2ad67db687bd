using Engine;

namespace Framework;

/// <summary>
/// Base class of components that react to the text of their label, once at the end of each frame in which the text, its
/// font or the language has changed, and once after the component was enabled.
/// </summary>
[AttachesTo(typeof(Label))]
public abstract class TextPostprocessor : Component
{
    int? processedRevision;

    protected abstract void PostProcessText(Label label);

    protected sealed override void OnLateUpdate()
    {
        var label = (Label)Object;
        if (label.Revision == processedRevision) return;

        PostProcessText(label);
        processedRevision = label.Revision;         // the component's own changes need no other round
    }

    protected sealed override void OnDisabled() => processedRevision = null;
}
