namespace Engine;

/// <summary>Whether the samples of a sound clip are absent, being rendered, or complete.</summary>
public enum SoundClipState { Unloaded, Loading, Loaded }

/// <summary>
/// A playable piece of stereo audio. A worker thread renders its samples on first use, and playback can start as soon
/// as the first ones exist, so long music starts at once.
/// </summary>
/// <param name="frames">Length in sample frames, without the tail. A looping clip restarts after this many.</param>
/// <param name="tailFrames">Length of the decay after the end. In a loop it overlaps the next repetition.</param>
public abstract class SoundClip(string name, int frames, int tailFrames = 0)
{
    const int LargeClipFrames = 20 * Mixer.SampleRate;      // about 4 MB of samples

    readonly Lock loadLock = new();
    Task renderTask = Task.CompletedTask;

    public string Name => name;

    /// <summary>Length of the sound clip in sample frames, without the decay that follows its end.</summary>
    public int Frames => frames;

    /// <summary>Length in sample frames of the decay that follows the sound clip's end or loop point.</summary>
    public int TailFrames => tailFrames;

    /// <summary>Duration of the clip in seconds, including its tail.</summary>
    public float Seconds => (float)(frames + tailFrames) / Mixer.SampleRate;

    /// <summary>
    /// Seconds of silence that follow a piece of music before the next one; 0 for a clip that loops without a pause.
    /// </summary>
    public virtual float RestSeconds => 0;

    /// <summary>Whether the clip takes enough memory to be worth unloading when the scene changes.</summary>
    public bool IsLarge => frames > LargeClipFrames;

    /// <summary>
    /// Whether anything has asked the sound library for the clip. The others are never played by themselves, but only
    /// as parts of other sounds.
    /// </summary>
    internal bool IsRequested { get; set; }

    public SoundClipState State => Samples switch
    {
        null => SoundClipState.Unloaded,
        { IsComplete: true } => SoundClipState.Loaded,
        _ => SoundClipState.Loading,
    };

    internal SampleBuffer? Samples { get; private set; }

    public static implicit operator SoundClip(string name) => SoundLibrary.Get(name);

    /// <summary>
    /// Starts rendering the clip's samples on a worker thread, unless that has been done. Playing the clip calls this
    /// too; calling it earlier avoids a delay at the first playback.
    /// </summary>
    /// <param name="firstFrame">The sample frame that is needed, and so rendered, first.</param>
    /// <returns>A task that completes when rendering has ended. Rendering errors are logged, not thrown.</returns>
    public Task Load(int firstFrame = 0)
    {
        lock (loadLock)
        {
            if (Samples is null) StartRendering(firstFrame);
            return renderTask;
        }
    }

    /// <summary>Returns the clip as it sounds another time. Only music differs.</summary>
    /// <param name="seed">Decides what the score of the music leaves open.</param>
    public virtual SoundClip PerformAnew(int seed) => this;

    /// <summary>
    /// Returns the first sample frame, from a given one on, at which music that was left can go on: the next section. It
    /// is the clip's end if there is none.
    /// </summary>
    public virtual int FindEntrance(int frame) => frame;

    /// <summary>Frees the clip's samples and cancels any rendering in progress.</summary>
    public void Unload()
    {
        Samples?.Dispose();
        Samples = null;
    }

    public override string ToString() => $"{GetType().Name} {name}";

    /// <summary>
    /// Writes all samples of the clip to the buffer: from the buffer's first frame to the end, then those before it. Runs
    /// on a worker thread; two calls can overlap if the clip is unloaded and loaded again.
    /// </summary>
    protected abstract void Render(SampleBuffer samples);

    void StartRendering(int firstFrame)
    {
        var samples = new SampleBuffer(frames + tailFrames, firstFrame);
        Samples = samples;
        renderTask = Task.Run(() => RenderAndLogErrors(samples));
    }

    void RenderAndLogErrors(SampleBuffer samples)
    {
        try
        {
            Render(samples);
        }
        catch (OperationCanceledException)
        {
            // The clip was unloaded before it was finished.
        }
        catch (Exception error)
        {
            Log.Exception(this, error);
        }
    }
}
