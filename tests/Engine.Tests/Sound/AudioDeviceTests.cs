using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;
using Xunit;
using static SDL.SDL3;

namespace Engine.Tests;

/// <summary>
/// Tests that the game goes on when its audio device does not. The device is a file, which can only be opened while its
/// folder exists.
/// </summary>
public sealed unsafe class AudioDeviceTests : EngineTest
{
    class Tone() : SoundClip("tone", 2 * Mixer.SampleRate)
    {
        protected override void Render(SampleBuffer samples)
        {
            for (int i = 0; i < Frames; i++) samples.Write([0.5f, 0.5f]);
        }
    }

    static readonly string folder = Path.Combine(Path.GetTempPath(), $"device-{Environment.ProcessId}");
    static readonly string output = Path.Combine(folder, "output.raw");

    public AudioDeviceTests()
    {
        // A machine without a sound card may name another driver in its environment.
        SDL_SetHintWithPriority(SDL_HINT_AUDIO_DRIVER, "disk"u8, SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, output);
        Mixer.SetGroup("Master", decibels: 0);
    }

    public override void Dispose()
    {
        base.Dispose();
        AudioDevice.Close();
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        SDL_ResetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE);
        Mixer.SetGroup("Master", decibels: 0);
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Sound_comes_back_by_itself_when_a_device_is_plugged_in()
    {
        AudioDevice.Open();
        Assert.False(AudioDevice.IsOpen);
        var music = Play(loop: true);
        Frame.Step(0.1f);

        PlugIn();
        AssertHeard();
        Unplug();
        Assert.Equal((false, true), (AudioDevice.IsOpen, music.IsPlaying));
        PlugIn();
        AssertHeard();
    }

    [Fact]
    public void Sounds_end_on_time_while_there_is_no_device()
    {
        Directory.CreateDirectory(folder);
        AudioDevice.Open();
        var sound = Play(loop: false);
        Unplug();
        Frame.Step(1);
        Assert.True(sound.IsPlaying);
        Frame.Step(1);
        Assert.False(sound.IsPlaying);
    }

    static Voice Play(bool loop)
    {
        var voice = new Voice { Clip = new Tone(), Loop = loop };
        World.Add(new SceneObject { Components = [voice] });
        voice.Play();
        return voice;
    }

    static void PlugIn()
    {
        Directory.CreateDirectory(folder);
        Announce(SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED);
        Assert.True(AudioDevice.IsOpen);
    }

    static void Unplug()
    {
        Directory.Delete(folder, recursive: true);
        Announce(SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED);
    }

    static void Announce(SDL_EventType type)
    {
        var change = new SDL_Event { adevice = new() { type = type } };
        SDL_PushEvent(&change);
        Frame.Step(0.01f);
    }

    /// <summary>Waits until the device has received the tone.</summary>
    static void AssertHeard()
    {
        long start = Stopwatch.GetTimestamp();
        while (!IsHeard())
        {
            Assert.True(Stopwatch.GetElapsedTime(start).TotalSeconds < 10, "the device stays silent");
            Thread.Sleep(10);
        }

        static bool IsHeard()
        {
            using var file = new FileStream(output, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            byte[] bytes = new byte[file.Length / sizeof(float) * sizeof(float)];
            file.ReadExactly(bytes);
            return MemoryMarshal.Cast<byte, float>(bytes).Contains(0.5f);
        }
    }
}
