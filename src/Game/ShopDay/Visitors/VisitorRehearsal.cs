using Engine;
using Framework;

namespace Game;

/// <summary>
/// Makes one visitor who asks for a book, and throws both away while a place loads. What the first visitor of all
/// would otherwise prepare in a visible frame, such as compiled code and the tables of texts, is then ready.
/// </summary>
public sealed class VisitorRehearsal : Component
{
    protected override void OnStarted()
    {
        if (!Window.IsOpen) return;

        // Not somebody of the story, whose books the run remembers.
        var kinds = CMSManager.GetAtomsOfType<VisitorTemplate>();
        if (kinds.FirstOrDefault(static kind => kind is not SpecialVisitorTemplate) is not { } kind) return;

        // The day's random numbers must be the same with and without a window.
        var shared = Rng.Source;
        Rng.Source = new Random(0);
        try
        {
            if (kind.GenerateStack() is { visitorPrefab: { } prefab } stack) Dress(VisitorBody.Create(prefab), stack);
            if (kind.GetInstance(Genre.Classic) is { } taste)
                _ = new RecommendationRequest(taste, kind, isRecorded: false);
        }
        finally
        {
            Rng.Source = shared;
        }
    }

    void Dress(Visitor visitor, CharacterVisStack stack)
    {
        Object.Add(visitor.Object);
        visitor.SetCharacterVisualization(new(stack, visitor));
        visitor.characterVisualization!.Init();
        visitor.Object.Destroy();
    }
}
