using System.Globalization;
using System.Text;
using Engine;
using Framework;
using Game.Tests;

// Renders every sound to a WAV file in artifacts/sounds, to listen to after a recipe has changed. Prints each sound's
// duration, its loudness as a whole and in its loudest tenth of a second, how much of its energy lies where the ear is
// most sensitive, its peak, how much left and right are alike, and the times of its clicks.
//
//     dotnet run --project tests/Sounds                    all sounds
//     dotnet run --project tests/Sounds -- knock "ui-*"    only those named; a trailing * matches any ending
//     dotnet run --project tests/Sounds -- music-map@7     another performance of a piece of music; any number will do
//     dotnet run --project tests/Sounds -- Loudness        all music, and how much its loudness differs
//     dotnet run --project tests/Sounds -- Day             a minute of the busiest day in the game, at full volume
//     dotnet run --project tests/Sounds -- Delivered       the same as a new player hears it
//     dotnet run --project tests/Sounds -- Day "sound_Step*"   the same with only these effects
//     dotnet run --project tests/Sounds -- Days            what a player hears in 12 days, or another number
//
// The last one plays the game without a window, and prints how often each section and tune of the music and each effect
// is heard, how much two performances of a piece have in common, and how much of the time is without music. It exits
// with 1 if any of that would tire a player in an evening.
GameHost.RecordInitialState();

if (args is ["Day" or "Delivered", .. var effects])
{
    const int Seconds = 60;
    Save(args[0].ToLowerInvariant(), DayRecording.Record(Seconds, IsHeard, isAsDelivered: args[0] == "Delivered"));
    return;

    bool IsHeard(string effect) => effects.Length == 0 || effects.Any(pattern => Matches(effect, pattern));
}

if (args is ["Days", .. var number])
{
    int days = number is [] ? DaysTrial.DaysOfEvening : int.Parse(number[0], CultureInfo.InvariantCulture);
    Environment.ExitCode = await DaysTrial.Run(days) ? 0 : 1;
    return;
}

if (args is ["Loudness"])
{
    await CMSManager.BuildCMSTree();
    var recordings = await SoundRecorder.RecordMusic();
    foreach (var (name, recording) in recordings) Save(name, recording);

    double[] loudness = [.. recordings.Values.Select(static recording => LoudnessMeter.Measure(recording))];
    Console.WriteLine($"difference {loudness.Max() - loudness.Min():0.0} LU");
    return;
}

var recipeFiles = Directory.GetFiles("content/sounds", "*.txt").Order(StringComparer.Ordinal);
SoundLibrary.LoadRecipes(recipeFiles.Select(file => (Path.GetFileName(file), File.ReadAllText(file))));

foreach (string argument in args.Where(static argument => argument.Contains('@')))
{
    string[] words = argument.Split('@');
    int seed = int.Parse(words[1], CultureInfo.InvariantCulture);
    Save(argument, await SoundRecorder.Record(SoundLibrary.Get(words[0]).PerformAnew(seed)));
}

foreach (var clip in SoundLibrary.All)
{
    if (args.Length > 0 && !args.Any(pattern => Matches(clip.Name, pattern))) continue;

    const int ExtraLoopSeconds = 10;
    bool isLoop = clip is { TailFrames: > 0, RestSeconds: 0 };
    Save(clip.Name, await SoundRecorder.Record(clip, isLoop ? ExtraLoopSeconds : 0));
}

static void Save(string name, float[] samples)
{
    string folder = Directory.CreateDirectory("artifacts/sounds").FullName;
    WriteWav(Path.Combine(folder, $"{name}.wav"), samples);

    float seconds = samples.Length / 2f / Mixer.SampleRate;
    double loudness = LoudnessMeter.Measure(samples), loudest = LoudnessMeter.MeasureLoudest(samples);
    Console.WriteLine(
        $"{name,-24} {seconds,6:0.0} s  {loudness,6:0.0} LUFS  loudest {loudest,6:0.0}  "
        + $"shrill {SpectrumMeter.MeasureShrillness(samples),4:0 %}  "
        + $"peak {LoudnessMeter.MeasureTruePeak(samples):0.00}  "
        + $"correlation {StereoMeter.MeasureCorrelation(samples):0.00}  {DescribeClicks(samples)}");
}

static string DescribeClicks(float[] samples)
{
    const int MaxShown = 5;
    var clicks = ClickDetector.Find(samples);
    string times = string.Join(", ", clicks.Take(MaxShown).Select(static second => $"{second:0.000}"));
    return clicks.Count == 0 ? "" : $"{clicks.Count} clicks: {times}";
}

static bool Matches(string name, string pattern) =>
    pattern.EndsWith('*') ? name.StartsWith(pattern[..^1], StringComparison.Ordinal) : name == pattern;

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
