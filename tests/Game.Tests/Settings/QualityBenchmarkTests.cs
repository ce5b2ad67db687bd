using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Lets the game adapt its quality to computers of different speed, with a monitor of 60 Hz.</summary>
public sealed class QualityBenchmarkTests : GameTest
{
    static SettingsTemplate[] Presets =>
    [
        .. CMSManager.GetAtomsOfType<SettingsTemplate>()
            .Where(static template => template.isQualitySetting)
            .OrderByDescending(static template => template.priority),
    ];

    static SettingsTemplate ActivePreset => Presets.Single(static preset =>
        preset.save.All(static entry => SettingsManager.Instance!.Find(entry.Key)!.IsCurrentValue(entry.Value)));

    static bool IsMeasuring => SettingID.AutoAdjustQuality.GetValue(false);

    [Theory]
    [InlineData(new[] { 300, 300, 300, 300 }, "quality_Rich", 60)]
    [InlineData(new[] { 300, 300, 90, 61 }, "quality_High", 60)]
    [InlineData(new[] { 300, 62, 40, 300 }, "quality_Medium", 60)]
    [InlineData(new[] { 45, 300, 300, 300 }, "quality_Plain", 60)]
    [InlineData(new[] { 5, 3, 2, 1 }, "quality_Plain", 30)]
    public void The_richest_quality_that_is_drawn_fast_enough_is_kept(int[] fps, string best, int frameLimit)
    {
        using var game = new GameHost(PlayerFolder).UntilIn("MainMenu").Play(1);
        game.OnFrameStarting += () => game.FrameSeconds = 1f / fps[Array.IndexOf(Presets, ActivePreset)];
        SettingID.AutoAdjustQuality.TrySetValue(true);
        game.Until(static () => !IsMeasuring);
        Assert.Equal((best, frameLimit, false), (ActivePreset.name, Display.FrameRateLimit, Display.IsUncapped));
    }

    [Theory]
    [InlineData(0, 21)]
    [InlineData(60, 60)]
    [InlineData(90, 90)]
    [InlineData(144, 72)]
    [InlineData(240, 60)]
    public void The_target_is_the_refresh_rate_or_a_fraction_of_it(float refreshRate, float target) =>
        Assert.Equal(target, QualityBenchmark.GetTarget(refreshRate));

    [Fact]
    public void A_start_waits_for_the_benchmark_and_the_next_start_has_none()
    {
        using (var game = new GameHost(PlayerFolder).UntilIn("MainMenu"))
        {
            SettingID.AutoAdjustQuality.TrySetValue(true);
            game.Until(static () => SettingsManager.Instance!.Save().IsCompleted);
        }

        using (var game = new GameHost(PlayerFolder) { FrameSeconds = 1 / 300f })
        {
            game.Until(static () => SceneLoader.LoadingState is SceneLoader.SceneLoadingState.FadeIn);
            Assert.True(IsMeasuring);
            game.UntilIn("MainMenu");
            Assert.Equal((false, "quality_Rich"), (IsMeasuring, ActivePreset.name));
        }

        using (var game = new GameHost(PlayerFolder))
        {
            game.Until(static () => SceneLoader.LoadingState is SceneLoader.SceneLoadingState.FadeIn);
            Assert.False(IsMeasuring);
        }
    }

    [Fact]
    public void A_loading_screen_does_not_wait_long_for_the_benchmark()
    {
        using var game = new GameHost(PlayerFolder).UntilIn("MainMenu");
        var setting = SettingID.AutoAdjustQuality.GetBehavior<AutoAdjustQuality>()!;
        setting.minSamples = int.MaxValue;
        setting.maxSeconds = 0.1f;
        setting.Value = true;
        game.GoTo("Map");
        Assert.Equal((false, "quality_Plain"), (IsMeasuring, ActivePreset.name));
    }
}
