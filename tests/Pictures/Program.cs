using Engine;
using Framework;
using Game.Tests;

// Writes screenshots into artifacts/pictures, for a person to look at after every visual change.
//
//   dotnet run --project tests/Pictures             every screen
//   ... -- Map Advice                               the screens of the named subjects, which are listed below
//   ... -- Day Park                                 the screens of a shop day in another place than the first
//
//   ... -- Places                                   every place in every season, light and hour
//   ... -- Places Park Winter Snow Noon             only the pictures whose names have those words
//   ... -- Places Park Summer Clear Noon BandDay    the same with a feast, or whatever else comes and goes
//   ... -- Places Park Summer Clear Dusk Open       the same with the shop open
//   ... -- Views Harbour                            the outermost views of the named places, or of all
//   ... -- Looks                                    a crowd of random visitors in each season
//   ... -- Gestures Pim                             the gestures of the named characters, or of all six
//   ... -- bench HatDay                             the named models, each alone
//
//   ... -- WholeDay Harbour Summer                  a film of a shop day in the named places and seasons, or in all
//   ... -- Crowd Harbour Rain                       a film of a crowded day in the named places, or in all
//   ... -- Life Park Winter                         a film of what moves there by itself, from morning to night
//   ... -- Sales                                    a film of sale bubbles, barks and offers
//   ... -- Visit                                    one visitor, greeted, and filmed on the steps
//   ... -- Lines Harbour Ada_Hook                   the named dialogues at a place, a picture of each line
//   ... -- Unfolding                                a film of the village that stands up out of its page
//
// Every command also takes a size such as "3840x2160", the word "German" for that language, and the word "Large" for
// the interface of small screens. The word "Flat" leaves out the world behind the interface, which is much faster. With
// the word "Check" it paints nothing, whether "Flat" or not, and looks for faults on its screens instead.
//
// Pictures show what most players see: the graphics quality "High". The words "Plain", "Medium" and "Rich" choose
// another preset of content/assets/settings.json. "Plain" is what players without a graphics card have.
(string Name, Action<Album> Render)[] screens =
[
    ("MainMenu", MainMenuPictures.Render),
    ("Settings", SettingsPictures.Render),
    ("Achievements", AchievementPictures.Render),
    ("Credits", CreditsPictures.Render),
    ("BugReport", BugReportPictures.Render),
    ("Map", MapPictures.Render),
    ("Newspaper", NewspaperPictures.Render),
    ("Journal", JournalPictures.Render),
    ("Stocking", StockingPictures.Render),
    ("Wagon", WagonPictures.Render),
    ("Furnishing", FurnishingPictures.Render),
    ("Notices", NoticePictures.Render),
    ("Letters", LetterPictures.Render),
    ("Day", ShopDayPictures.Render),
    ("Advice", AdvicePictures.Render),
    ("Offers", OfferPictures.Render),
    ("Dialogue", DialoguePictures.Render),
    ("StoryThings", StoryThingsPictures.Render),
    ("Tutorial", TutorialPictures.Render),
    ("TextChecks", TextCheckPictures.Render),
    ("DebugMenu", DebugMenuPictures.Render),
    ("UIKit", UIKitSheet.Render),
    ("Glyphs", ButtonGlyphSheet.Render),
    ("Things", ThumbnailSheet.Render),
    ("Live", LivePictures.Render),
];
(string Name, Action<Album> Render)[] others =
[
    ("Places", PlacePictures.Render),
    ("Views", ViewPictures.Render),
    ("Looks", LookSheets.Render),
    ("Gestures", GestureSheets.Render),
    ("WholeDay", WholeDayFilm.Render),
    ("Crowd", CrowdFilm.Render),
    ("Life", LifeFilm.Render),
    ("Sales", SalesFilm.Render),
    ("Visit", VisitFilm.Render),
    ("Lines", LinesFilm.Render),
    ("Unfolding", UnfoldingFilm.Render),
];

GameHost.RecordInitialState();

var words = args.Where(static word => char.IsUpper(word[0])).ToList();
var models = args.Where(static word => char.IsLower(word[0])).ToList();
int[] size = [.. (Array.Find(args, static word => char.IsDigit(word[0])) ?? "1280x720").Split('x').Select(int.Parse)];
string language = words.Remove("German") ? "de" : "en";
bool isLarge = words.Remove("Large");
string quality = Array.Find(["Plain", "Medium", "Rich"], words.Remove) ?? "High";
ScreenInspector? inspector = words.Remove("Check") ? new(Console.Out) : null;
bool isFlat = words.Remove("Flat") && inspector is null;    // without a camera, a check could point at nothing in the world
var commands = screens.Concat(others).Where(command => words.Remove(command.Name)).ToArray();
if (commands.Length == 0) models.AddRange(words);           // with a command, they are its filters

var folder = new PictureFolder((isLarge ? "-Large" : "") + (language == "de" ? "-German" : ""), Console.Out);
Console.SetOut(TextWriter.Null);            // the game's log would bury the file names
if (inspector is null) GameHost.OpenWindow(size[0], size[1]);
else SimulatedInput.ResizeWindow(new(size[0], size[1]));

foreach (string model in models) folder.Write(ModelPicture.Render(model, language), model);
if (commands.Length == 0 && models.Count == 0) commands = screens;

// Each command has a new game, so its pictures are the same whatever was painted before them.
foreach (var (_, render) in commands)
{
    using var game = new GameHost(systemLanguage: language) { FrameSeconds = 1 / 20f };
    using var gamepad = new SimulatedGamepad();
    game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
    if (isFlat) game.OnFrameStarting += static () => MainCamera.transform?.Get<MainCamera>()!.SetCameraEnabled(false);
    SettingID.UpscaleUI.TrySetValue(isLarge);
    render(new Album(game, gamepad, words, folder)
    {
        Preset = CMSManager.Get<SettingsTemplate>($"quality_{quality}"),
        Inspector = inspector,
        IsFlat = isFlat,
    });
}

return inspector is { FaultCount: > 0 } ? 1 : 0;
