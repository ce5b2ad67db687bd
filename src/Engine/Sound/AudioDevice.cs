using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Streams the mixer's output to the default audio device. Without a device the game runs silently.</summary>
public static unsafe class AudioDevice
{
    /// <summary>Whether an audio device is playing. If not, no sound needs to be rendered or mixed.</summary>
    [field: OutlivesRestart("the device stays open")]
    public static bool IsOpen { get; private set; }

    /// <summary>Opens the default audio device and starts the audio thread. A failure is only logged.</summary>
    public static void Open()
    {
        if (IsOpen) return;
        if (OperatingSystem.IsLinux()) SuppressAlsaErrors();

        IsOpen = TryStartStream();
        if (!IsOpen) Log.Message($"[AudioDevice] cannot be opened, so the game is silent: {SDL_GetError()}");
    }

    /// <summary>
    /// Lets the game sound without an audio device. The caller has to call <see cref="Mixer.Mix"/> for all the time that
    /// passes, as a recording does.
    /// </summary>
    public static void OpenForRecording() => IsOpen = true;

    /// <summary>Fades the output to silence to avoid a click, then closes the audio device. Blocks for 60 ms.</summary>
    public static void Close()
    {
        const int FadeMilliseconds = 60;        // includes what the device has already buffered
        if (!IsOpen) return;

        Mixer.Master.Volume.TrySet(Mixer.Master.Volume.Min);
        SDL_Delay(FadeMilliseconds);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        IsOpen = false;
    }

    static bool TryStartStream()
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_AUDIO)) return false;

        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.SampleRate };
        var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &FillStream, 0);
        return stream is not null && SDL_ResumeAudioStreamDevice(stream);
    }

    /// <summary>The audio callback: mixes blocks until the device has enough. Runs on the audio thread.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void FillStream(nint userData, SDL_AudioStream* stream, int bytesNeeded, int totalBytes)
    {
        const int BlockSamples = Mixer.BlockFrames * 2;
        const int BlockBytes = BlockSamples * sizeof(float);

        float* samples = stackalloc float[BlockSamples];
        for (int remaining = bytesNeeded; remaining > 0; remaining -= BlockBytes)
        {
            Mixer.Mix(new(samples, BlockSamples));
            SDL_PutAudioStreamData(stream, (nint)samples, BlockBytes);
        }
    }

    /// <summary>Stops ALSA from printing its own error messages, about ten lines, when there is no device.</summary>
    static void SuppressAlsaErrors()
    {
        if (!NativeLibrary.TryLoad("libasound.so.2", out nint library)) return;
        if (!NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out nint address)) return;

        var setErrorHandler =
            (delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<nint, int, nint, int, nint, void>, int>)address;
        setErrorHandler(&IgnoreAlsaError);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void IgnoreAlsaError(nint file, int line, nint function, int error, nint format) { }
}
