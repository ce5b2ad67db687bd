using System.Globalization;
using Soak;

// Plays 1,000 random days of the real game without a window: "dotnet run -c Release --project tests/Soak".
// Another number of days, and a seed, may follow after "--". Exits with 1 after a fault: a day that does not end, a
// book or a mark that is not accounted for, statistics that disagree, input that does nothing, or a logged error.
// Loading takes real time and so a varying number of frames, which lets two runs from one seed drift apart. A fault is
// therefore printed with the moves that led to it.
//
// "-- Furnish 10000" instead makes 10,000 random placings, removals and layout changes; a seed may follow as well. Here
// it is a fault if a thing is lost or doubled, if a boost is left over, or if a restart of the game changes the shop.
//
// "-- Inputs 200000" instead sends 200,000 random inputs of all devices, beginning with a new run and with each premade
// save in turn. Every 250 inputs, a player with a single device has to find the way on from wherever the game is.
//
// "-- Careless 1000" instead lets careless players play 1,000 days of the story side by side, from mornings of every
// season. Between sensible moves they press beside, twice and too early, let go anywhere, mash keys, and change the
// device, the window and the language. Here it is also a fault if a press changes what it was not for.
if (args is ["careless", var days, var runSeed])
{
    CarelessTrial.PlayRun(Parse(days), Parse(runSeed));
    return 0;
}

string mode = args is ["Furnish" or "Inputs" or "Careless", ..] ? args[0] : "";
string[] numbers = mode.Length > 0 ? args[1..] : args;
int length = numbers.Length > 0 ? Parse(numbers[0]) : 1000;
int seed = numbers.Length > 1 ? Parse(numbers[1]) : 1;
if (mode == "Careless") return new CarelessTrial().Play(length, seed) ? 0 : 1;

using var run = new SoakRun(seed);
bool isClean = mode switch
{
    "Furnish" => run.Furnish(length),
    "Inputs" => run.SendInputs(length, seed),
    _ => run.Play(length),
};
return isClean ? 0 : 1;

static int Parse(string number) => int.Parse(number, CultureInfo.InvariantCulture);
