using Xunit;

namespace Engine.Tests;

public class OutputTests
{
    class Settings
    {
        [SavedAs("m_Keys", "m_Values")] public Dictionary<int, string> entries = new() { [10] = "0.8" };
        public Dictionary<string, int> counters = new() { ["Books \"sold\""] = 3 };
    }

    [Fact]
    public void Saves_have_their_exact_form()
    {
        const string Text = """{"entries":{"m_Keys":[10],"m_Values":["0.8"]},"counters":{"keyData":["Books \"sold\""],"valueData":[3]}}""";
        Assert.Equal(Text, SaveJson.Write(new Settings()));
        Assert.Equal(3, SaveJson.Read<Settings>(Text)!.counters["Books \"sold\""]);
    }
}
