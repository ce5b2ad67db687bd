using System.Globalization;
using System.Numerics;
using Engine;

namespace Game;

/// <summary>Logs how a number, a colour and a size are written to the settings file, when a developer asks.</summary>
public static class SettingTester
{
    public static void TestSaving()
    {
        string number = 1.2f.ToString(CultureInfo.InvariantCulture);
        Log.Message($"{float.Parse(number, CultureInfo.InvariantCulture)}");
        Log.Message(SaveJson.Write(Colour.Black));
        Log.Message(SaveJson.Write(Vector2.One));
    }
}
