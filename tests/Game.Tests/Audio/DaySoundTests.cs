using Xunit;

namespace Game.Tests;

/// <summary>Tests the mixed sound of the real game.</summary>
public class DaySoundTests
{
    [Fact]
    public void The_busiest_day_neither_clips_nor_clicks()
    {
        const int Seconds = 10;
        const float LimiterThreshold = 0.8f;            // above it, the mixer would distort what it lets through
        float[] day = DayRecording.Record(Seconds, isHeard: static _ => true);
        Assert.InRange(LoudnessMeter.MeasureTruePeak(day), 0.1f, LimiterThreshold);
        Assert.Empty(ClickDetector.Find(day));
    }
}
