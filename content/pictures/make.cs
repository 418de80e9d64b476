#!/usr/bin/env dotnet
#:package SkiaSharp
#:package SkiaSharp.NativeAssets.Linux.NoDependencies
#:include drawing/*.cs

// Draws the pictures of the game: `dotnet run content/pictures/make.cs [FOLDER...] [--sheet FILE]`. Without a folder it draws all of them.
// --sheet also saves a page with the drawn pictures for a check.

using Dawnmere.Pictures;

var folders = new Dictionary<string, Action<Atlas>>
{
    ["common"] = atlas =>
    {
        Frames.Draw(atlas);
        Controls.Draw(atlas);
        Marks.Draw(atlas);
        Goods.Money(atlas);
    },
    ["icons"] = atlas =>
    {
        Quality.Draw(atlas);
        Weapons.Draw(atlas);
        Armour.Draw(atlas);
        Goods.Draw(atlas);
        Skills.Draw(atlas);
        Symbols.Draw(atlas);
    },
    ["awards"] = Awards.Draw,
    ["medals"] = Medals.Draw,
    ["plates"] = Frames.Plates,
    ["login"] = Gate.Draw,
    ["chat"] = Faces.Draw,
    ["heads"] = Heads.Draw,
    ["effects"] = Effects.Draw,
    ["brand"] = Brand.Draw,
};

var sheet = Array.IndexOf(args, "--sheet");
var wanted = args.Where((arg, i) => sheet < 0 || i < sheet).ToList();
var home = Path.GetDirectoryName(AppContext.GetData("EntryPointFilePath") as string) ?? Environment.CurrentDirectory;
foreach (var name in wanted.Count > 0 ? wanted : [.. folders.Keys])
{
    var atlas = new Atlas(name);
    folders[name](atlas);
    atlas.Save(Path.Combine(home, name));
    Console.WriteLine($"{name}: {atlas.Sprites.Count} pictures");
    if (sheet >= 0)
        atlas.SaveSheet(args[sheet + 1]);
}
