using Engine;

namespace Game;

/// <summary>
/// The sounds of buttons, cards and pages, by the names of their effects: <c>InterfaceSounds.Play("sound_Press")</c>. Only one
/// is heard at a time: when several things happen at once, the last one says most.
/// </summary>
public static class InterfaceSounds
{
    const float ShortestPause = 0.05f, FadeSeconds = 0.01f;

    static AudioPoolContext last;
    static double lastTime;

    public static void Play(string effect)
    {
        if (!CMSManager.TryGetFirstByPath<AudioEffect>(effect, out var sound)) return;      // nothing is read yet while the game starts
        if (Clock.UnscaledTime - lastTime < ShortestPause) AudioEffect.FadeOutAndStop(last, FadeSeconds);
        last = sound.Play();
        lastTime = Clock.UnscaledTime;
    }
}
