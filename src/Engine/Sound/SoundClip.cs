namespace Engine;

public enum SoundClipState { Unloaded, Loading, Loaded }

/// <summary>
/// Something to play. A worker thread makes its samples when they are first needed, and it can be heard as soon as its
/// beginning is there: long music starts at once.
/// </summary>
/// <param name="frames">Its length. Repeated, it starts again after this time.</param>
/// <param name="tailFrames">What still rings afterwards, over the new beginning if it is repeated.</param>
public abstract class SoundClip(string name, int frames, int tailFrames = 0)
{
    const int LargeFrames = 20 * Mixer.SampleRate;            // 4 MB

    readonly Lock gate = new();
    Task making = Task.CompletedTask;

    public string Name => name;
    public float Seconds => (float)(frames + tailFrames) / Mixer.SampleRate;

    /// <summary>Worth unloading when the scene changes.</summary>
    public bool IsLarge => frames > LargeFrames;

    public SoundClipState State => Samples switch
    {
        null => SoundClipState.Unloaded,
        { IsComplete: true } => SoundClipState.Loaded,
        _ => SoundClipState.Loading,
    };

    public int Frames => frames;
    public int TailFrames => tailFrames;
    internal SampleBuffer? Samples { get; private set; }

    public static implicit operator SoundClip(string name) => SoundLibrary.Get(name);

    /// <summary>Playing does this by itself; before, it saves the first listener a moment. Ends when all samples are there.</summary>
    public Task Load()
    {
        lock (gate)
        {
            if (Samples is not null) return making;
            var samples = Samples = new(frames + tailFrames);
            return making = Task.Run(() => Fill(samples));
        }
    }

    public void Unload()
    {
        Samples?.Abandon();
        Samples = null;
    }

    /// <summary>Writes all samples, from the first to the last. Runs on a worker thread, possibly twice at once.</summary>
    protected abstract void Render(SampleBuffer samples);

    void Fill(SampleBuffer samples)
    {
        try { Render(samples); }
        catch (OperationCanceledException) { }          // unloaded before it was finished
        catch (Exception error) { Log.Exception(this, error); }
    }

    public override string ToString() => $"{GetType().Name} {name}";
}
