using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Streams the mixer's output to the default audio device. Without a device the game runs silently, until one is
/// plugged in.
/// </summary>
public static unsafe class AudioDevice
{
    const string OpenReason = "the device stays open";

    [OutlivesRestart(OpenReason)] static SDL_AudioStream* stream;       // null without a device
    [OutlivesRestart(OpenReason)] static bool isRecording, isStale;

    /// <summary>Whether an audio device is playing. If not, no sound needs to be rendered or mixed.</summary>
    public static bool IsOpen => stream is not null || isRecording;

    /// <summary>Opens the default audio device and starts the audio thread. A failure is only logged.</summary>
    public static void Open()
    {
        if (IsOpen) return;
        if (OperatingSystem.IsLinux()) SuppressAlsaErrors();

        if (SDL_Init(SDL_InitFlags.SDL_INIT_AUDIO)) OpenStream();
        if (!IsOpen) Log.Message($"[AudioDevice] cannot be opened, so the game is silent: {SDL_GetError()}");
    }

    /// <summary>
    /// Lets the game sound without an audio device. The caller has to call <see cref="Mixer.Mix"/> for all the time
    /// that passes, as a recording does.
    /// </summary>
    public static void OpenForRecording() => isRecording = true;

    /// <summary>
    /// Ends a recording, or fades the output to silence to avoid a click and closes the audio device. The fade blocks
    /// for 60 ms.
    /// </summary>
    public static void Close()
    {
        const int FadeMilliseconds = 60;        // includes what the device has already buffered
        isRecording = false;
        if (stream is not null)
        {
            Mixer.Master.Volume.TrySet(Mixer.Master.Volume.Min);
            SDL_Delay(FadeMilliseconds);
            CloseStream();
        }
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>
    /// Notes that an audio device was plugged in or removed. The next <see cref="Refresh"/> looks for one to play on if
    /// there was none, or if it may have been the one that was removed.
    /// </summary>
    internal static void HandleChange(bool wasRemoved) => isStale |= wasRemoved || stream is null;

    /// <summary>
    /// Moves the output to the present default device after a change. The mixer advances all sounds while there is
    /// none, so that they go on where they would be. Call once a frame.
    /// </summary>
    internal static void Refresh()
    {
        if (!isStale) return;

        isStale = false;
        CloseStream();
        OpenStream();
        Log.Message($"[AudioDevice] {(IsOpen ? "opened again" : "missing, so the game is silent")}");
    }

    /// <summary>Starts the audio thread on the default device, or on the first other one that can be opened.</summary>
    static void OpenStream()
    {
        if (!TryOpenStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK))
        {
            using var devices = SDL_GetAudioPlaybackDevices();
            for (int i = 0; i < devices?.Count && !TryOpenStream(devices[i]); i++) { }
        }
        if (stream is null) return;

        // Sounds that began without a device have not been rendered.
        Mixer.LoadPlayingClips();
        _ = SoundLibrary.PreloadShortClips();
    }

    static bool TryOpenStream(SDL_AudioDeviceID device)
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.SampleRate };
        stream = SDL_OpenAudioDeviceStream(device, &format, &FillStream, 0);
        if (stream is not null && !SDL_ResumeAudioStreamDevice(stream)) CloseStream();
        return stream is not null;
    }

    /// <summary>Closes the device. When this returns, the audio thread no longer mixes.</summary>
    static void CloseStream()
    {
        SDL_DestroyAudioStream(stream);
        stream = null;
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
