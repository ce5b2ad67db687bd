using Xunit;

namespace Game.Tests;

public class ContentTests
{
    [Fact]
    public void The_font_lies_beside_the_program() =>
        Assert.True(File.Exists(Path.Combine(AppContext.BaseDirectory, "engine", "fonts", "OpenSans-Medium.ttf")));
}
