using Engine;

namespace Game;

/// <summary>Makes a standing character play a random gesture, such as a laugh or a shrug, now and then.</summary>
sealed class IdleGestures(IReadOnlyList<string> clips) : Component
{
    float secondsLeft;

    protected override void OnStarted() => secondsLeft = Rng.PresentationSource.NextFloat(4, 30);

    protected override void OnUpdate()
    {
        if (Object is not Person { Speed: 0 } person) return;

        secondsLeft -= Clock.Delta;
        if (secondsLeft > 0) return;

        secondsLeft = Rng.PresentationSource.NextFloat(12, 40);
        person.React(clips[Rng.PresentationSource.Next(clips.Count)]);
    }
}
