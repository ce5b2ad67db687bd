using Engine;

namespace Game;

/// <summary>Lays the text of its label out anew in every frame, to find what goes wrong only then.</summary>
public sealed class TextRenderTester : Component
{
    /// <summary>Tests all labels that exist at present, or none.</summary>
    public static void TestAll(bool isOn)
    {
        foreach (var label in World.GetAll<Label>())
        {
            if (label.Get<TextRenderTester>() is { } tester) tester.Enabled = isOn;
            else if (isOn) label.Add(new TextRenderTester());
        }
    }

    protected override void OnUpdate() => ((Label)Object).Refresh();
}
