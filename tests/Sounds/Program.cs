using System.Text;
using Engine;

// Writes every sound into artifacts/sounds, to be listened to after every change of a recipe, and says how loud its loudest
// moment is: "dotnet run --project tests/Sounds". With names behind "--" only those; "ui-*" stands for all that begin like this.
string[] recipes = Directory.GetFiles("content/sounds", "*.txt");
SoundLibrary.LoadRecipes(recipes.Order(StringComparer.Ordinal).Select(file => (Path.GetFileName(file), File.ReadAllText(file))));
string folder = Directory.CreateDirectory("artifacts/sounds").FullName;
foreach (var clip in SoundLibrary.All)
{
    if (args.Length > 0 && !args.Any(name => name.EndsWith('*') ? clip.Name.StartsWith(name[..^1], StringComparison.Ordinal) : clip.Name == name)) continue;
    await clip.Load();
    float[] heard = Hear(clip);
    Save(Path.Combine(folder, $"{clip.Name}.wav"), heard);
    Console.WriteLine($"{clip.Name,-20} {clip.Seconds,6:0.0} s  {Loudest(heard),6:0.0} dB");
}

// What repeats is heard a little longer, so that one can tell whether its ends meet.
static float[] Hear(SoundClip clip)
{
    const int More = 10 * Mixer.SampleRate;
    bool repeats = clip.TailFrames > 0;
    var voice = new Voice { Clip = clip, Loop = repeats };
    World.Add(new SceneObject { Components = [voice] });
    voice.Play();
    float[] heard = new float[(clip.Frames + (repeats ? More : 0)) * 2];
    Mixer.Mix(heard);
    World.Clear();
    Mixer.Mix(new float[Mixer.SampleRate]);
    return heard;
}

// In any twentieth of a second. Low sounds count less, as they do for the ear and for small speakers.
static double Loudest(float[] heard)
{
    const int Moment = Mixer.SampleRate / 20 * 2;
    const float Share = 0.065f;                 // about 500 hertz
    double loudest = 0, sum = 0;
    float[] low = [0, 0];                       // for each ear
    for (int i = 0; i < heard.Length; i++)
    {
        if (i % Moment == 0) sum = 0;
        low[i % 2] += Share * (heard[i] - low[i % 2]);
        sum += (heard[i] - low[i % 2]) * (heard[i] - low[i % 2]);
        loudest = Math.Max(loudest, sum / Moment);
    }
    return 10 * Math.Log10(loudest + 1e-12);
}

static void Save(string file, float[] heard)
{
    const int Bytes = sizeof(short), FrameBytes = 2 * Bytes;
    using var writer = new BinaryWriter(File.Create(file), Encoding.ASCII);
    writer.Write("RIFF"u8);
    writer.Write(36 + heard.Length * Bytes);
    writer.Write("WAVEfmt "u8);
    writer.Write(16);                           // bytes up to "data"
    writer.Write((short)1);                     // plain samples
    writer.Write((short)2);                     // ears
    writer.Write(Mixer.SampleRate);
    writer.Write(Mixer.SampleRate * FrameBytes);
    writer.Write((short)FrameBytes);
    writer.Write((short)(8 * Bytes));
    writer.Write("data"u8);
    writer.Write(heard.Length * Bytes);
    foreach (float sample in heard) writer.Write((short)(sample * short.MaxValue));
}
