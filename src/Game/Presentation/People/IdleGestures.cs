using Engine;

namespace Game;

/// <summary>Now and then a <see cref="Person"/> who stands laughs, shrugs, or cannot believe it.</summary>
sealed class IdleGestures(IReadOnlyList<string> clips) : Component
{
    float secondsLeft;

    protected override void OnStarted() => secondsLeft = Rng.Float(4, 30);

    protected override void OnUpdate()
    {
        if (Object is not Person { Speed: 0 } person || (secondsLeft -= Clock.Delta) > 0) return;
        secondsLeft = Rng.Float(12, 40);
        person.React(clips[Rng.Int(0, clips.Count)]);
    }
}
