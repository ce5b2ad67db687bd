using Engine;
using Framework;

namespace Game;

/// <summary>
/// Makes one visitor and throws it away while a location loads, so that the code has been compiled before the first
/// real visitor is made in a visible frame.
/// </summary>
public sealed class LookWarmUp : Component
{
    protected override void OnStarted()
    {
        if (!Window.IsOpen || CMSManager.GetAtomsOfType<VisitorTemplate>().FirstOrDefault() is not { } kind) return;

        // The day's random numbers must be the same with and without a window.
        var shared = Rng.Source;
        Rng.Source = new Random(0);
        try
        {
            if (kind.GenerateStack() is { visitorPrefab: { } prefab } stack) Rehearse(VisitorBody.Create(prefab), stack);
        }
        finally
        {
            Rng.Source = shared;
        }
    }

    void Rehearse(Visitor visitor, CharacterVisStack stack)
    {
        Object.Add(visitor.Object);
        visitor.SetCharacterVisualization(new(stack, visitor));
        visitor.characterVisualization!.Init();
        visitor.Object.Destroy();
    }
}
