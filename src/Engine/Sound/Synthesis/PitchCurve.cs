namespace Engine;

/// <summary>The pitch of a layer while it sounds: it may glide, and waver.</summary>
/// <param name="Note">What is played, in hertz.</param>
readonly record struct PitchCurve(float Note, Glide Hertz, int Frames, float WobblesPerSecond, float WobbleSteps)
{
    const float Bloom = 0.4f;               // seconds: players let a note stand before they make it waver

    public float At(int frame)
    {
        if (WobbleSteps == 0) return Hertz.At((float)frame / Frames);
        float seconds = (float)frame / Mixer.SampleRate;
        float steps = WobbleSteps * MathF.Min(seconds / Bloom, 1) * MathF.Sin(seconds * WobblesPerSecond * MathF.Tau);
        return Hertz.At((float)frame / Frames) * MathF.Pow(2, steps / 12);
    }
}
