using Engine;

namespace Game;

/// <summary>Lays the text of its label out anew in every frame, to find what goes wrong only then.</summary>
public sealed class TextRenderTester : Component
{
    protected override void OnUpdate() => ((Label)Object).Refresh();
}
