using Engine;

namespace Framework;

/// <summary>A dynamic number that is the width of the display in pixels, whatever the size of the window.</summary>
public sealed class ScreenWidth : DynamicFloat
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override float Calculate(Date date) => Display.Current.Width;
}

/// <summary>A dynamic number that is the height of the display in pixels, whatever the size of the window.</summary>
public sealed class ScreenHeight : DynamicFloat
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override float Calculate(Date date) => Display.Current.Height;
}

/// <summary>A dynamic integer that gives content files the machine's RAM in megabytes, at least 1024.</summary>
public sealed class SystemRAM : DynamicInt
{
    const int MinMegabytes = 1024;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override int CalculateInt(Date date) => Math.Max(MinMegabytes, Device.MemoryMegabytes);
}

/// <summary>A dynamic number that is the window's aspect ratio: its width divided by its height.</summary>
public sealed class AspectRatioDynamicFloat : DynamicFloat
{
    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => GameInitializerManaged.OnResolutionChanged += changed,
            static changed => GameInitializerManaged.OnResolutionChanged -= changed),
    ];

    protected override float Calculate(Date date) => MathF.Max(0.01f, Screen.Size.X / MathF.Max(1, Screen.Size.Y));
}
