using System.Globalization;
using Story;

// Lets 50 random players play the first two years, and with them the whole story, in the real game without a window:
// "dotnet run -c Release --project tests/Story". Half of them end the game now and then, whatever is going on in it, and
// come back. Another number of players, and the seed of the first, may follow after "--". It prints the nodes of the
// scripts that nobody has reached, and exits with 1 at any fault: a scene out of order, a line that was not true when it
// was said, a dialogue that hangs, a day that does not end, a story without an end, a logged error.
//
// With "saves" after "--", one player makes the premade saves in content/saves anew instead.
if (args is ["player", var seed])
{
    new StoryRun(Parse(seed)).Play();
    return 0;
}

if (args is ["saves"])
{
    PremadeSaves.Play(Console.Out);
    return 0;
}

int count = args.Length > 0 ? Parse(args[0]) : 50;
int firstSeed = args.Length > 1 ? Parse(args[1]) : 1;
return new StorySupervisor().Run(Enumerable.Range(firstSeed, count)) ? 0 : 1;

static int Parse(string number) => int.Parse(number, CultureInfo.InvariantCulture);
