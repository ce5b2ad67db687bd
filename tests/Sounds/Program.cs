using System.Text;
using Engine;

// Renders every sound to a WAV file in artifacts/sounds, to listen to after a recipe has changed, and prints each
// sound's duration and peak loudness.
//
//     dotnet run --project tests/Sounds                    all sounds
//     dotnet run --project tests/Sounds -- knock "ui-*"    only those named; a trailing * matches any ending
//     dotnet run --project tests/Sounds -- Day             a minute of the busiest day in the game
//     dotnet run --project tests/Sounds -- Day "sound_Step*"   the same with only these effects
if (args is ["Day", .. var effects])
{
    float[] day = DayRecording.Record(effect => effects.Length == 0 || effects.Any(name => Matches(effect, name)));
    Save("day", day);
    return;
}

var recipeFiles = Directory.GetFiles("content/sounds", "*.txt").Order(StringComparer.Ordinal);
SoundLibrary.LoadRecipes(recipeFiles.Select(file => (Path.GetFileName(file), File.ReadAllText(file))));

foreach (var clip in SoundLibrary.All)
{
    if (args.Length > 0 && !args.Any(pattern => Matches(clip.Name, pattern))) continue;

    await clip.Load();
    Save(clip.Name, Record(clip));
}

static void Save(string name, float[] samples)
{
    string folder = Directory.CreateDirectory("artifacts/sounds").FullName;
    WriteWav(Path.Combine(folder, $"{name}.wav"), samples);
    float seconds = samples.Length / 2f / Mixer.SampleRate;
    float peak = samples.Max(MathF.Abs);
    Console.WriteLine($"{name,-20} {seconds,6:0.0} s  {MeasurePeakLoudness(samples),6:0.0} dB  peak {peak:0.00}");
}

static bool Matches(string name, string pattern) =>
    pattern.EndsWith('*') ? name.StartsWith(pattern[..^1], StringComparison.Ordinal) : name == pattern;

// Plays a clip through the mixer. A loop is recorded past its end, so that the loop point can be heard.
static float[] Record(SoundClip clip)
{
    const int ExtraLoopFrames = 10 * Mixer.SampleRate;
    bool isLoop = clip.TailFrames > 0;
    var voice = new Voice { Clip = clip, Loop = isLoop };
    World.Add(new SceneObject { Components = [voice] });
    voice.Play();

    float[] samples = new float[(clip.Frames + (isLoop ? ExtraLoopFrames : 0)) * 2];
    Mixer.Mix(samples);

    // Stop the voice and discard its fade-out, so that the next recording starts in silence.
    World.Clear();
    Mixer.Mix(new float[Mixer.SampleRate]);
    return samples;
}

// Returns the RMS level of the loudest 50 ms window, in decibels. A high-pass filter makes bass count less, as it
// does for the ear and for small speakers.
static double MeasurePeakLoudness(float[] samples)
{
    const int WindowSamples = Mixer.SampleRate / 20 * 2;
    const float HighPassCoefficient = 0.065f;   // a cutoff of about 500 Hz

    float[] bass = [0, 0];                      // for each channel
    double peakPower = 0, sumOfSquares = 0;
    for (int i = 0; i < samples.Length; i++)
    {
        if (i % WindowSamples == 0) sumOfSquares = 0;

        int channel = i % 2;
        bass[channel] += HighPassCoefficient * (samples[i] - bass[channel]);
        float filtered = samples[i] - bass[channel];

        sumOfSquares += filtered * filtered;
        peakPower = Math.Max(peakPower, sumOfSquares / WindowSamples);
    }
    return 10 * Math.Log10(peakPower + 1e-12);
}

static void WriteWav(string file, float[] samples)
{
    const short PcmFormat = 1, Channels = 2;
    const int SampleBytes = sizeof(short), FrameBytes = Channels * SampleBytes;
    const int FormatChunkBytes = 16;
    const int RemainingHeaderBytes = 36;        // after the RIFF chunk's size field

    int dataBytes = samples.Length * SampleBytes;
    using var writer = new BinaryWriter(File.Create(file), Encoding.ASCII);
    writer.Write("RIFF"u8);
    writer.Write(RemainingHeaderBytes + dataBytes);

    writer.Write("WAVEfmt "u8);
    writer.Write(FormatChunkBytes);
    writer.Write(PcmFormat);
    writer.Write(Channels);
    writer.Write(Mixer.SampleRate);
    writer.Write(Mixer.SampleRate * FrameBytes);
    writer.Write((short)FrameBytes);
    writer.Write((short)(8 * SampleBytes));

    writer.Write("data"u8);
    writer.Write(dataBytes);
    foreach (float sample in samples) writer.Write((short)(sample * short.MaxValue));
}
