using Engine;
using Framework;
using Game.Tests;

/// <summary>Counts how often a sound effect was heard, and with which clips.</summary>
sealed class HeardEffect(AudioEffect effect)
{
    readonly HashSet<SoundClip> clips = [];
    readonly Dictionary<int, int> timesByDay = [];

    public string Name => effect.name;
    public int Times => timesByDay.Values.Sum();
    public int TimesOnBusiestDay => timesByDay.Values.Max();
    public bool IsAlwaysTheSame => clips.Count == 1 && effect is { pitchRange: null, volumeRange: null };

    /// <summary>What makes one playback differ from the next: the clips, and the ranges of pitch and volume.</summary>
    public string Variety =>
        $"{clips.Count,5}  {Describe(effect.pitchRange),-10}  {Describe(effect.volumeRange),-10}".TrimEnd();

    public void Note(SoundClip clip)
    {
        int today = Date.Today.TotalDays;
        clips.Add(clip);
        timesByDay[today] = timesByDay.GetValueOrDefault(today) + 1;
    }

    /// <summary>Returns the share of energy between 2 and 5 kHz in the shrillest of the clips that were heard.</summary>
    public async Task<double> MeasureShrillness()
    {
        double shrillest = 0;
        foreach (var clip in clips)
        {
            float[] recording = await SoundRecorder.Record(clip);
            shrillest = Math.Max(shrillest, SpectrumMeter.MeasureShrillness(recording));
        }
        return shrillest;
    }

    static string Describe(float[]? range) => range is [var min, var max] ? $"{min:0.00}-{max:0.00}" : "";
}
