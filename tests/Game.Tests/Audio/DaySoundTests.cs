using Xunit;

namespace Game.Tests;

/// <summary>Tests the mixed sound of the real game.</summary>
public class DaySoundTests
{
    [Fact]
    public void The_busiest_day_neither_clips_nor_clicks()
    {
        const float LimiterThreshold = 0.8f;            // above it, the mixer would distort what it lets through
        float[] day = DayRecording.Record(seconds: 10, isHeard: static _ => true);
        Assert.InRange(LoudnessMeter.MeasureTruePeak(day), 0.1f, LimiterThreshold);
        Assert.Empty(ClickDetector.Find(day));
    }

    [Theory]
    [InlineData(Weather.Sunny)]
    [InlineData(Weather.Storm)]
    public void A_new_player_hears_the_busiest_day_as_loud_as_other_games(Weather weather)
    {
        const int Seconds = 30;                         // so that soft and loud sections of the music are heard
        float[] day = DayRecording.Record(Seconds, isHeard: static _ => true, weather, isAsDelivered: true);
        Assert.InRange(LoudnessMeter.Measure(day), -22, -18);
    }
}
