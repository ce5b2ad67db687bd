using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The way out for sound. Without a device the game runs on in silence.</summary>
public static unsafe class AudioDevice
{
    /// <summary>False: nobody hears anything, so nothing needs to be mixed.</summary>
    [field: OutlivesRestart("the device stays open")] public static bool IsOpen { get; private set; }

    public static void Open()
    {
        if (IsOpen) return;
        if (OperatingSystem.IsLinux()) SilenceAlsa();
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.SampleRate };
        IsOpen = SDL_Init(SDL_InitFlags.SDL_INIT_AUDIO)
            && SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, 0) is var stream and not null
            && SDL_ResumeAudioStreamDevice(stream);
        if (!IsOpen) Log.Message($"[Speakers] no sound: {SDL_GetError()}");
    }

    /// <summary>Fades out first: sound that breaks off in the middle of a wave clicks.</summary>
    public static void Close()
    {
        const int FadeMilliseconds = 60;                // what the device has already taken included
        if (!IsOpen) return;
        Mixer.Master.Volume.TrySet(Mixer.Master.Volume.Least);
        SDL_Delay(FadeMilliseconds);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        IsOpen = false;
    }

    /// <summary>Called by the sound thread whenever the device wants more.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Feed(nint _, SDL_AudioStream* stream, int bytesWanted, int total)
    {
        const int Length = Mixer.BlockFrames * 2;
        float* samples = stackalloc float[Length];
        for (int left = bytesWanted; left > 0; left -= Length * sizeof(float))
        {
            Mixer.Mix(new(samples, Length));
            SDL_PutAudioStreamData(stream, (nint)samples, Length * sizeof(float));
        }
    }

    /// <summary>Where there is no device, the system's library writes ten lines of its own. One is enough.</summary>
    static void SilenceAlsa()
    {
        if (!NativeLibrary.TryLoad("libasound.so.2", out nint library) || !NativeLibrary.TryGetExport(library, "snd_lib_error_set_handler", out nint setHandler)) return;
        ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<nint, int, nint, int, nint, void>, int>)setHandler)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Ignore(nint file, int line, nint function, int error, nint format) { }
}
