using Engine;
using Framework;

namespace Game.Tests;

/// <summary>Records what the player hears of the busiest day.</summary>
public static class DayRecording
{
    /// <summary>
    /// Plays the game without a window, and returns its mixed sound with a crowd in view, in interleaved stereo.
    /// </summary>
    /// <param name="isHeard">Tells by its name whether a sound effect is audible.</param>
    /// <param name="isAsDelivered">
    /// Whether the volume settings are those of a new player. By default all are at their maximum.
    /// </param>
    public static float[] Record(
        int seconds, Func<string, bool> isHeard, Weather weather = Weather.Storm, bool isAsDelivered = false)
    {
        AudioDevice.OpenForRecording();
        try
        {
            return PlayAndRecord(seconds, isHeard, weather, isAsDelivered);
        }
        finally
        {
            AudioDevice.Close();
        }
    }

    static float[] PlayAndRecord(int seconds, Func<string, bool> isHeard, Weather weather, bool isAsDelivered)
    {
        using var game = new GameHost();
        float[] frame = new float[(int)(Mixer.SampleRate * game.FrameSeconds) * 2];
        List<float> recording = [];
        game.OnFrame += Listen;

        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).GoTo(SceneLoader.MAP_SCENE);
        foreach (var effect in CMSManager.GetAtomsOfType<AudioEffect>())
        {
            // Every effect gets a range, so that the same random numbers are drawn whatever is heard.
            float[] range = effect.volumeRange ?? [effect.volume, effect.volume];
            effect.volumeRange = isHeard(effect.name) ? range : [0, 0];
        }

        if (!isAsDelivered)
        {
            for (var volume = SettingID.MasterVolume; volume <= SettingID.AmbientSFXVolume; volume++)
                volume.TrySetValue(1f);
        }

        Rng.Source = new(1);
        Rng.PresentationSource = new(1);
        TestCrowd.InviteBusyDays();
        TestCrowd.PrepareDay(weather);
        game.GoTo(TestCrowd.BusiestPlace).OpenShop().UntilBusy();
        recording.Clear();
        game.Play(seconds);
        return [.. recording];

        void Listen()
        {
            // Game time runs faster than workers can synthesize.
            while (World.GetAll<Voice>(activeOnly: true).Any(IsWaiting)) Thread.Sleep(1);
            Mixer.Mix(frame);
            recording.AddRange(frame);
        }

        static bool IsWaiting(Voice voice) => voice.Clip?.State is SoundClipState.Loading;
    }
}
